import { jsonrepair } from "jsonrepair";
import { has, isRecord, type Loose, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";

const FENCE = "```";
/** A mended text is read many times over: a longer one is the model's own to mend. */
const MOST_MENDED = 20_000;

/** Where the object or list that begins at a place ends; -1 while a bracket is still open. */
export function endOf(text: string, from: number): number {
  const signs = /"(?:[^"\\]|\\.)*(?:"|$)|[{}[\]]/gs;
  signs.lastIndex = from;
  let depth = 0;
  for (let found = signs.exec(text); found; found = signs.exec(text)) {
    const [sign] = found;
    if (sign === "{" || sign === "[") depth++;
    else if (sign === "}" || sign === "]") depth--;
    if (depth === 0) return signs.lastIndex;
  }
  return -1;
}

/** "change": +5 is no JSON; a plus sign inside a text stays. */
const withoutPlus = (json: string): string =>
  json.replace(/"(?:[^"\\]|\\.)*"|\+(?=[\d.])/gs, (part) => (part === "+" ? "" : part));

/** Forgives what language models get wrong most: commas, quotes, comments. */
function readObject(json: string): Loose {
  const value = parsed(json);
  if (isRecord(value)) return value;
  if (json.length > MOST_MENDED) throw new Refusal("The update block is not valid JSON.");
  try {
    const mended: unknown = JSON.parse(jsonrepair(withoutPlus(json)));
    if (isRecord(mended)) return mended;
  } catch (error) {
    throw new Refusal(`The update block is not valid JSON: ${(error as Error).message}`);
  }
  throw new Refusal("The update block is not valid JSON.");
}

/** The objects that stand in a text one after the other. */
function objectsIn(text: string): Loose[] {
  const found: Loose[] = [];
  let from = text.indexOf("{");
  while (from >= 0) {
    const end = endOf(text, from);
    // Cut off, or a bracket was forgotten: half of the changes must not pass for the whole.
    if (end < 0 && text.includes("}", from)) throw new Refusal("The update block is not whole.");
    if (end < 0) break;
    found.push(readObject(text.slice(from, end)));
    from = text.indexOf("{", end);
  }
  return found;
}

/** Several blocks as one: their lists are joined, and nothing is said twice. */
function joined(blocks: readonly Loose[]): Loose {
  const whole: Loose = {};
  for (const [key, value] of blocks.flatMap((block) => Object.entries(block))) {
    const before = has(whole, key) ? whole[key] : undefined;
    if (before !== undefined && !(Array.isArray(before) && Array.isArray(value))) {
      throw new Refusal(`Two update blocks say "${key}".`);
    }
    const together = Array.isArray(before) ? [...before, ...(value as unknown[])] : value;
    // "__proto__" would set the prototype: as a plain key it is refused with the others.
    Object.defineProperty(whole, key, {
      value: together,
      configurable: true,
      enumerable: true,
      writable: true,
    });
  }
  return whole;
}

/** The update block in a text: what its first pair of fences holds, or else the whole text. */
export function parseUpdate(text: unknown): Loose {
  const whole = String(text ?? "");
  const [, fenced, closed] = whole.split(FENCE, 3);
  const [first, ...others] = objectsIn(closed === undefined ? whole : fenced!);
  if (!first) throw new Refusal("There is no update block in this text.");
  return others.length ? joined([first, ...others]) : first;
}
