import { FORBIDDEN_KEYS } from "../../basics/data";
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
  if (Array.isArray(value)) {
    for (const element of value) assertDataKeys(element, depth + 1);
    return;
  }
  for (const key in value) {
    if (FORBIDDEN_KEYS.includes(key)) throw new Refusal("Unsafe object key in campaign data.");
    assertDataKeys(value[key as keyof typeof value], depth + 1);
  }
}
