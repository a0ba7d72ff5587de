import { isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../figures/collections";

/*
 * How a stored record is read: each field is made what the campaign's types promise, in
 * place, and what can't be mended costs itself alone.
 */

export function recordIn(holder: Loose, key: string): Loose {
  const value = holder[key];
  if (isRecord(value)) return value;
  const made: Loose = {};
  holder[key] = made;
  return made;
}

/**
 * The records of a list, each with the texts that every one of them has; a row that is no
 * record is left out.
 */
export function rowsIn(holder: Loose, key: string, texts: readonly string[] = []): Loose[] {
  const list = holder[key];
  const stored = Array.isArray(list) ? list : [];
  const rows = stored.every(isRecord) ? stored : stored.filter(isRecord);
  for (const row of rows) toTexts(row, texts);
  holder[key] = rows;
  return rows;
}

/** The same for a list that only some campaigns have: it isn't made. */
export function rowsIfAny(holder: Loose, key: string, texts?: readonly string[]): Loose[] {
  return holder[key] === undefined ? [] : rowsIn(holder, key, texts);
}

/** What the record lacks comes from the defaults; a stored field wins, even an empty one. */
export function fillIn(record: Loose, defaults: Loose): Loose {
  for (const [key, value] of Object.entries(defaults)) {
    if (record[key] === undefined) record[key] = value;
  }
  return record;
}

export function toTexts(record: Loose, keys: readonly string[]): void {
  for (const key of keys) {
    if (typeof record[key] !== "string") record[key] = textOf(record[key]);
  }
}

export function toNumbers(record: Loose, keys: readonly string[]): void {
  for (const key of keys) record[key] = num(record[key]);
}

/** The texts of a list; an empty one keeps its place. */
export function textsOf(value: unknown): string[] {
  const list: unknown[] = Array.isArray(value) ? value : [];
  return list.filter((element) => element !== null).map(textOf);
}

/** A list of names; one text is taken apart at its commas and semicolons. */
export function namesOf(value: unknown): string[] {
  if (Array.isArray(value)) return textsOf(value).filter(Boolean);
  const text = textOf(value).trim();
  if (/^none$/i.test(text)) return [];
  const names = text.split(/[,;]/).map((name) => name.trim());
  return names.filter(Boolean);
}
