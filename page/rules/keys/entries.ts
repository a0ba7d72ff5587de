import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";

/** What a change is called that came as a number alone. */
export const TOLD = "Told in the story";

/** Puts a hero's changes beside those that are told of them already. */
export function addChanges(own: Loose, more: Loose): void {
  for (const [key, said] of Object.entries(more)) {
    const told = own[key];
    if (!has(own, key)) own[key] = said;
    else if (isRecord(told) && isRecord(said)) own[key] = { ...told, ...said };
    else own[key] = [...listOf(told), ...listOf(said)];
  }
}

export function recordOf(what: string, value: unknown): Loose {
  if (!isRecord(value)) throw new Refusal(`${what} must be an object.`);
  return value;
}

/** The records of a list that may hold nothing else. */
export function entriesOf(key: string, value: unknown): Loose[] {
  return listOf(value).map((entry) => recordOf(`Every entry of "${key}"`, entry));
}

/** A number that a log can keep: the largest ones turn endless when they are rounded. */
const isExplicit = (value: unknown): boolean =>
  isNumeric(value) && Number.isFinite(round(value, 3));

/** The check of a key whose every entry must say a number: a guessed 0 would be a lost change. */
export function explicit(
  key: string,
  field: string,
  read: (entry: Loose) => unknown = (entry) => entry[field],
): (value: unknown) => void {
  return (value) => {
    for (const entry of listOf(value)) {
      if (isRecord(entry) && isExplicit(read(entry))) continue;
      throw new Refusal(`${key}.${field} must be an explicit finite number.`);
    }
  };
}
