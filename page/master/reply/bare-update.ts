import { isRecord, parsed } from "../../basics/data";
import { UPDATE_ORDER } from "../../rules/update/table";

export interface Split {
  /** What is shown and read aloud. */
  narration: string;
  /** The update block as it was written, which may be no JSON at all. */
  block: string | null;
  /** The block stood there without its fence. */
  bare?: boolean;
  /** The bare block has not come to its end: it is still being written, or was cut off. */
  partial?: boolean;
}

/** Keys that begin an update; "contracts" is taught, and moved to where the engine reads it. */
const KEYS = [...UPDATE_ORDER, "contracts"].join("|");
const START = new RegExp(`\\{\\s*"(?:${KEYS})"\\s*:`, "gi");
const TAG_BEFORE = /(?:\[\]|tolve-update|json)$/i;

const isObject = (text: string): boolean => isRecord(parsed(text));

/** True while the object at the beginning of the text still has an open bracket. */
function isOpen(text: string): boolean {
  let depth = 0;
  for (const [sign] of text.matchAll(/"(?:[^"\\]|\\.)*(?:"|$)|[{}[\]]/gs)) {
    if (sign === "{" || sign === "[") depth++;
    else if (sign === "}" || sign === "]") depth--;
    if (depth === 0) return false;
  }
  return true;
}

/** An update without its fence: only an object that ends the reply is one, never a brace inside. */
export function bareUpdate(text: string): Split | null {
  for (const { index } of text.matchAll(START)) {
    const block = text.slice(index).trim();
    const isWhole = block.endsWith("}") && isObject(block);
    if (isWhole || isOpen(block)) {
      const narration = text.slice(0, index).trimEnd().replace(TAG_BEFORE, "").trim();
      return { narration, block, bare: true, ...(isWhole ? {} : { partial: true }) };
    }
  }
  return null;
}
