import { isRecord } from "../../basics/data";

/** What two sides made of one value. Where both changed it, the first one's stands. */
export interface Versions<T = unknown> {
  before: T;
  first: T;
  second: T;
}

/** Whether two pieces of plain data say the same: the order of a record's fields says nothing. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((part, place) => isSame(part, other[place]));
  }
  if (!isRecord(one) || !isRecord(other)) return false;
  for (const key in one) if (!isSame(one[key], other[key])) return false;
  for (const key in other) if (!(key in one) && other[key] !== undefined) return false;
  return true;
}
