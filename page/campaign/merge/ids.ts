import { isRecord, type Loose } from "../../basics/data";
import { labelOf } from "./join";
import { isSame, type Versions } from "./versions";

/** What tells that two rows of one id are two things: both sides count on from the same number. */
const MARKS = [
  "uid",
  "day",
  "client",
  "at",
  "desc",
  "activity",
  "itemId",
  "stockId",
  "change",
  "qty",
];

const isOther = (one: Loose, other: Loose): boolean =>
  labelOf(one) !== labelOf(other) || MARKS.some((mark) => !isSame(one[mark], other[mark]));

/** "guild.members" are the members in the guild's own record. */
const rowsById = (holder: Loose, list: string): Map<unknown, Loose> => {
  const rows = list
    .split(".")
    .reduce<unknown>((at, key) => (isRecord(at) ? at[key] : undefined), holder);
  return new Map(Array.isArray(rows) ? rows.filter(isRecord).map((row) => [row.id, row]) : []);
};

/** The next number after the id's own that stands in neither text: "EQ-005" after "EQ-004". */
function freeId(id: string, texts: readonly string[]): string {
  const digits = /\d*$/.exec(id)![0];
  const beginning = id.slice(0, id.length - digits.length);
  for (let number = BigInt(digits || 1) + 1n; ; number++) {
    const next = beginning + String(number).padStart(digits.length, "0");
    if (!texts.some((text) => text.includes(JSON.stringify(next)))) return next;
  }
}

/** The row under another id: a merge that was broken off had come so far already. */
const twinOf = (row: Loose, rows: Map<unknown, Loose>, known: Map<unknown, Loose>): unknown =>
  [...rows.values()].find((one) => !known.has(one.id) && isSame({ ...one, id: row.id }, row))?.id;

/**
 * The second side, with another id for each of its new rows whose id the first side gave to
 * something else, wherever it stands.
 */
export function withOwnIds<Side extends Loose>(
  { before, first, second }: Versions<Side>,
  lists: readonly string[],
): Side {
  let side = second;
  let others: string | undefined;
  for (const list of lists) {
    const [known, taken] = [rowsById(before, list), rowsById(first, list)];
    let text: string | undefined;
    for (const [id, row] of rowsById(side, list)) {
      const other = taken.get(id);
      if (typeof id !== "string" || !other || known.has(id) || !isOther(row, other)) continue;
      text ??= JSON.stringify(side);
      others ??= JSON.stringify(first);
      const next = JSON.stringify(twinOf(row, taken, known) ?? freeId(id, [text, others]));
      text = text.replaceAll(JSON.stringify(id), () => next);
    }
    // The next list's rows may speak of these.
    if (text !== undefined) side = JSON.parse(text) as Side;
  }
  return side;
}
