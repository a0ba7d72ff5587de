import { FORBIDDEN_KEYS, has } from "../../basics/data";
import { Refusal } from "../../basics/refusal";

const DEEPEST = 100;

/**
 * Refuses what can't be campaign data: keys that would reach an object's prototype, and
 * records nested without end. A cycle needs no search of its own: it is bottomless too.
 */
export function assertDataKeys(value: unknown, depth = 0): void {
  if (typeof value !== "object" || value === null) return;
  if (depth > DEEPEST) {
    throw new Refusal("Campaign data is nested too deeply or contains a cycle.");
  }
  if (FORBIDDEN_KEYS.some((key) => has(value, key))) {
    throw new Refusal("Unsafe object key in campaign data.");
  }
  for (const part of Object.values(value)) {
    // Most parts are plain texts and numbers: a call for each would double the time.
    if (typeof part === "object") assertDataKeys(part, depth + 1);
  }
}
