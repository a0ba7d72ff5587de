/*
 * Turns a failed HTTP response into an error that carries a sentence for the player, the status
 * and the service's own words. The body is searched for those words first, and the address then
 * decides how the sentence is built. The wording matters beyond display, because the retry logic
 * judges a failure by its message.
 */
import { isRecord } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { answered, NO_ANSWER } from "./no-answer";

/** The service answered, and the answer was no. */
export class ServiceFailure extends Refusal {
  readonly status: number;
  /** What the service itself said; empty when it said nothing readable. */
  readonly detail: string;

  constructor(message: string, status: number, detail: string) {
    super(message);
    this.status = status;
    this.detail = detail;
  }
}

const DETAIL_LENGTH = 300;

/** What the service says in a failed answer, wherever it says it. */
export function detailIn(answer: unknown): string {
  if (answer === null || answer === undefined) return "";
  const { error, message } = isRecord(answer) ? answer : {};
  // The first filled value wins: an error with an empty message and the status "BUSY" gives
  // "BUSY". With none filled, the start of the whole answer as JSON stands in.
  const told = isRecord(error) ? [error.message, error.status, message] : [error, message];
  return String(told.find(Boolean) ?? JSON.stringify(answer).slice(0, DETAIL_LENGTH));
}

/**
 * The first fit wins, so a 429 whose detail mentions an API key gets the key hint.
 */
const HINTS: readonly [fits: (status: number, detail: string) => boolean, hint: string][] = [
  [
    (status, detail) => status === 401 || status === 403 || /api.?key/i.test(detail),
    " — check the API key in Settings.",
  ],
  [(status) => status === 404, " — check the model name in Settings."],
  [
    (status) => status === 429,
    " — rate limit or out of credit; wait a minute or check your account.",
  ],
];

function messageFor(response: Response, detail: string, service: string): string {
  const { status, url } = response;
  if (!url.includes("/api/gm/")) {
    const hint = HINTS.find(([fits]) => fits(status, detail))?.[1] ?? "";
    return `${service} said ${status}: ${detail}${hint}`;
  }
  // Goes before the detail, so an ended sign-in reads the same whatever the service said.
  if (status === 401) return NO_ANSWER.signInEnded;
  return detail || answered(status);
}

export async function failureOf(response: Response, service: string): Promise<ServiceFailure> {
  // Uses up the response's body. One that is not JSON counts as null and gives an empty detail.
  const detail = detailIn(await response.json().catch(() => null));
  return new ServiceFailure(messageFor(response, detail, service), response.status, detail);
}
