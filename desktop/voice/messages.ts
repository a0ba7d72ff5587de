import type { Speech, SpeechRequest } from "../../page/campaign/neighbours/desktop/records";

/** What the service asks of the narrator process; each message is answered once, by its id. */
export type Call = { id: number } & ({ type: "load" } | ({ type: "gen" } & SpeechRequest));

/** Has no answer, and is heard out of turn: lines with a lower token are no longer wanted. */
export interface Cancelling {
  type: "cancel";
  token: number;
}

export type Answer =
  ({ id: number; ok: true } & Speech) | { id: number; ok: false; error?: string };

/** The full model, computed on the processor. */
export const DEVICE = "native-cpu";

export const isToken = (token: unknown): boolean =>
  Number.isSafeInteger(token) && Number(token) >= 0;

export const isRequest = ({ text, voice, speed, token }: SpeechRequest): boolean =>
  typeof text === "string" &&
  text.length <= 1000 &&
  typeof voice === "string" &&
  /^[ab][fm]_[a-z]+$/.test(voice) &&
  Number.isFinite(speed) &&
  speed >= 0.5 &&
  speed <= 2 &&
  isToken(token);
