import { isRecord, type Loose, parsed } from "../../basics/data";

type Row = Loose;

const same = (one: unknown, other: unknown): boolean =>
  one === other || JSON.stringify(one) === JSON.stringify(other);

/** Each field as the side has it that changed it; the own one when both did. */
export function bothRecords<T extends object>(before: object, mine: T, theirs: object): T {
  const [was, own, other] = [before, mine, theirs] as [Loose, Loose, Loose];
  const both: Loose = {};
  for (const key of new Set([...Object.keys(other), ...Object.keys(own)])) {
    const value = same(own[key], was[key]) ? other[key] : own[key];
    if (value !== undefined) both[key] = value;
  }
  return both as T;
}

/**
 * Two lists that two windows made of one: what either added, changed, moved or took out holds.
 * `name` is the field that tells rows apart.
 */
export function bothLists<T extends object>(
  before: readonly T[],
  mine: readonly T[],
  theirs: readonly T[],
  name: keyof T & string,
): T[] {
  const byName = (rows: readonly T[]) => new Map(rows.map((row) => [row[name], row]));
  const [was, here, there] = [byName(before), byName(mine), byName(theirs)];
  const isHeld = (id: T[typeof name]): boolean =>
    was.has(id) ? here.has(id) && there.has(id) : true;
  const common = (rows: Map<T[typeof name], T>) =>
    [...rows.keys()].filter((id) => was.has(id) && here.has(id));
  const [first, second] = same(common(here), common(was)) ? [there, here] : [here, there];
  const ids = new Set([...first.keys(), ...second.keys()]);
  return [...ids].filter(isHeld).map((id) => {
    const [own, other] = [here.get(id), there.get(id)];
    return own && other ? bothRecords(was.get(id) ?? {}, own, other) : (own ?? other)!;
  });
}

/** The records of a stored list; none when it can't be read. */
export function rowsOf(text: string | null): Row[] {
  const list = parsed(text);
  return Array.isArray(list) ? list.filter(isRecord) : [];
}
