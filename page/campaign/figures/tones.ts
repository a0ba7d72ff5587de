import { asText } from "../../basics/data";
export type StatusTone = "good" | "warn" | "info" | "muted";

/** Tried in this order: "Unconfirmed" is no "confirmed". */
const TONES: readonly [StatusTone, RegExp][] = [
  ["muted", /fail|declin|expired|dead|abandon|retired|damaged|lost/],
  ["info", /offer|lead|planned|proposed|concept|unconfirmed/],
  ["good", /paid|complete|deliver|owned|operational|known|confirmed|recorded|unlocked|done/],
  ["warn", /progress|accepted|building|active|queued|reserved|pending/],
];

/** What a free-text status means, for its colour and for what is still going on. */
export function statusTone(status: unknown): StatusTone {
  const text = asText(status ?? "").toLowerCase();
  return TONES.find(([, words]) => words.test(text))?.[0] ?? "muted";
}

/** Under way, offered or planned: neither done nor given up. */
export function isActive(status: unknown): boolean {
  const tone = statusTone(status);
  return tone === "warn" || tone === "info";
}
