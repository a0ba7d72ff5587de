import { copied } from "../../basics/data";

/*
 * A step changes little of a campaign, and years of play make its text long. So the text is put
 * together from pieces: each knows what it was made of, and serves again as long as all of that is
 * the same. What comes out is what `JSON.stringify` gives, to the letter.
 */

interface Piece {
  /** Nothing for what JSON leaves out, and for a piece of pieces. */
  text?: string | undefined;
  /** A copy of what the text was made of. */
  from?: unknown;
  /** By key, or by the place of their first row. */
  parts?: Map<string | number, Piece>;
  /** How many rows of a list make one part; nothing for a record. */
  rows?: number;
}

/** A longer text is taken apart. */
const LONG = 16_000;
/** What lies deeper is written as it is: a record may hold itself. */
const DEEPEST = 8;

const isPlain = (value: object): boolean => Object.getPrototypeOf(value) === Object.prototype;

const names: string[] = [];

/** The same keys in the same order: another order gives another text. */
function hasSameKeys(one: object, other: object): boolean {
  let count = 0;
  let place = 0;
  for (const key in one) names[count++] = key;
  for (const key in other) if (names[place++] !== key) return false;
  return place === count;
}

/** True when both give the same text; only what is plain data can. */
function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== "object" || typeof other !== "object" || !one || !other) return false;
  if (Array.isArray(one)) {
    if (!Array.isArray(other) || one.length !== other.length) return false;
    for (let row = 0; row < one.length; row++) if (!isSame(one[row], other[row])) return false;
    return true;
  }
  if (!isPlain(other) || !hasSameKeys(one, other)) return false;
  for (const key in one) if (!isSame(one[key as never], other[key as never])) return false;
  return true;
}

/** About how long the text will be; nobody counts further than `most`. */
function lengthOf(value: unknown, most: number): number {
  if (typeof value === "string") return value.length + 3;
  if (typeof value !== "object" || value === null) return 5;
  let length = 3;
  for (const key in value) {
    if (length > most) break;
    length += key.length + 3 + lengthOf(value[key as never], most - length);
  }
  return length;
}

const hasParts = (value: unknown, depth: number): value is object =>
  depth < DEEPEST &&
  typeof value === "object" &&
  value !== null &&
  (Array.isArray(value) || isPlain(value)) &&
  lengthOf(value, LONG) > LONG;

/** The rows of a part of a list stand in it without brackets of their own. */
function leaf(value: unknown, old: Piece | undefined, isPart = false): Piece {
  if (old && !old.parts && isSame(old.from, value)) return old;
  const text = JSON.stringify(value) as string | undefined;
  return { text: isPart ? text?.slice(1, -1) : text, from: copied(value) };
}

function fitting(list: readonly unknown[]): number {
  let length = 0;
  const tooMany = list.findIndex((row) => {
    length += lengthOf(row, LONG);
    return length > LONG / 2;
  });
  return Math.max(1, tooMany);
}

function pieceOf(value: unknown, old: Piece | undefined, depth: number): Piece {
  if (!hasParts(value, depth)) return leaf(value, old);
  const parts: Piece["parts"] = new Map();
  if (!Array.isArray(value)) {
    for (const [key, part] of Object.entries(value)) {
      parts.set(key, pieceOf(part, old?.parts?.get(key), depth + 1));
    }
    return { parts };
  }
  const rows = old?.rows ?? fitting(value);
  for (let first = 0; first < value.length; first += rows) {
    const before = old?.parts?.get(first);
    const part =
      rows === 1
        ? pieceOf(value[first], before, depth + 1)
        : leaf(value.slice(first, first + rows), before, true);
    parts.set(first, part);
  }
  return { parts, rows };
}

function lay({ text, parts, rows }: Piece, into: string[]): void {
  if (!parts) {
    into.push(text ?? "null");
    return;
  }
  let comma = "";
  into.push(rows ? "[" : "{");
  for (const [key, part] of parts) {
    if (!rows && !part.parts && part.text === undefined) continue;
    into.push(rows ? comma : `${comma}${JSON.stringify(key)}:`);
    lay(part, into);
    comma = ",";
  }
  into.push(rows ? "]" : "}");
}

let last: { whole: Piece; text: string; pieces: readonly string[] } | undefined;

function textOf(whole: Piece): string {
  const pieces: string[] = [];
  lay(whole, pieces);
  // Added up, they stay the strings that they are until somebody reads the text.
  const text = pieces.reduce((before, piece) => before + piece, "");
  last = { whole, text, pieces };
  return text;
}

/** The text of a record, in the time that its changes take. */
export const textInPieces = (record: object): string => textOf(pieceOf(record, last?.whole, 0));

/** The same when `before` was its text, and only what lies under this key has changed since. */
export function changedText<Name extends string>(
  before: string,
  record: Readonly<Record<Name, unknown>>,
  key: Name,
): string {
  const parts = last?.text === before ? last.whole.parts : undefined;
  if (!parts?.has(key)) return textInPieces(record);
  const part = pieceOf(record[key], parts.get(key), 1);
  return textOf({ parts: new Map(parts).set(key, part) });
}

/** The pieces of a text, when it is the one that was made last. */
export const piecesOf = (text: string): readonly string[] =>
  last?.text === text ? last.pieces : [text];
