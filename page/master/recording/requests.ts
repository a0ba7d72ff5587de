import { isRecord, type Loose } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import type { RollRequest } from "../../campaign/record";
import { withoutTags } from "../tags";

const MOST_OPTIONS = 5;
const MOST_ROLLS = 6;

const TEXTS = ["label", "skill", "save", "ability", "attack", "spell", "expr", "hero"] as const;
const FLAGS = ["damage", "adv", "dis", "death", "crit"] as const;

const isTrue = (value: unknown): boolean => value === true || value === "true";

/** Only what a model may say: the result of a roll is the app's to write. */
function rollRequest(said: Loose): RollRequest {
  const request: RollRequest = { done: false };
  for (const key of TEXTS) {
    const text = withoutTags(textOf(said[key]).trim());
    if (text) request[key] = text;
  }
  for (const key of FLAGS) if (isTrue(said[key])) request[key] = true;
  if (isNumeric(said.dc)) request.dc = num(said.dc);
  return request;
}

export function rollsIn({ rolls }: Loose): RollRequest[] {
  if (!Array.isArray(rolls)) return [];
  return rolls.filter(isRecord).slice(0, MOST_ROLLS).map(rollRequest);
}

export function optionsIn({ options }: Loose): string[] {
  if (!Array.isArray(options)) return [];
  return options.map(textOf).filter(Boolean).slice(0, MOST_OPTIONS);
}
