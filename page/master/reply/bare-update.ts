import { UPDATE_ORDER } from "../../rules/keys/table";
import { endOf } from "../../rules/update/parse";
import { withoutTag } from "./fences";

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

const START = new RegExp(`\\{\\s*["“'](?:${UPDATE_ORDER.join("|")})["”']\\s*:`, "gi");

/** So much is read of what stands before an object on its line. */
const LONGEST_LEAD = 200;

/** An object in the middle of a line is the story's own, like a rune that somebody reads. */
function standsAlone(before: string): boolean {
  const lead = before.slice(-LONGEST_LEAD);
  const line = lead.slice(lead.lastIndexOf("\n") + 1);
  return !line.trim() || withoutTag(line).length < line.trimEnd().length;
}

/** An update without its fence: it ends the reply, or has a line or a tag of its own. */
export function bareUpdate(text: string): Split | null {
  for (const { index } of text.matchAll(START)) {
    const end = endOf(text, index);
    const isOpen = end < 0;
    const before = text.slice(0, index);
    const after = isOpen ? "" : text.slice(end).trim();
    if (!after || standsAlone(before)) {
      const narration = [withoutTag(before).trim(), after].filter(Boolean).join("\n\n");
      const block = text.slice(index, isOpen ? undefined : end).trim();
      return { narration, block, bare: true, ...(isOpen && { partial: true }) };
    }
  }
  return null;
}
