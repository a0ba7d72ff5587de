import { TITLES } from "./titles";

/** The end of a sentence with the white space after it, and whatever may still be open there. */
const MARKS = /(?<![.!?])(?<end>[.!?]+)["”')\]]*\s+|["“”]|\[\[|\]\]/g;
const TITLE = new RegExp(`\\b(?:${TITLES})$`);
const LONGEST_TITLE = 5;

/** Whether a text may be cut here: no quotation is open, and no mark that says who speaks. */
class Open {
  private straight = 0;
  private curly = 0;
  private isTag = false;

  read(marks: string): void {
    for (const mark of marks) {
      if (mark === '"') this.straight++;
      else if (mark === "“") this.curly++;
      else if (mark === "”") this.curly--;
    }
    if (marks === "[[") this.isTag = true;
    else if (marks.includes("]]")) this.isTag = false;
  }

  get isNothing(): boolean {
    return this.straight % 2 === 0 && this.curly === 0 && !this.isTag;
  }
}

/** A text without sentences is cut between two words once it is longer than this. */
const LONG = 260;
const LAST_CUT = 220;
const FIRST_CUT = 80;

const count = (text: string, mark: string): number => text.split(mark).length - 1;

function wordBoundary(text: string): number {
  if (text.length <= LONG) return 0;
  const cut = text.lastIndexOf(" ", LAST_CUT) + 1;
  const piece = text.slice(0, cut);
  const isBalanced =
    count(piece, '"') % 2 === 0 &&
    count(piece, "“") === count(piece, "”") &&
    count(piece, "[") === count(piece, "]");
  return cut > FIRST_CUT && isBalanced ? cut : 0;
}

/**
 * The length of the shortest beginning of an unfinished text that can be said by itself; 0 while
 * there is none.
 */
export function speechBoundary(text: string): number {
  const open = new Open();
  for (const { index, 0: found, groups } of text.matchAll(MARKS)) {
    open.read(found);
    if (!groups?.end || !open.isNothing) continue;
    const before = text.slice(Math.max(0, index - LONGEST_TITLE), index);
    const isTitle = found.trimEnd() === "." && TITLE.test(before);
    if (!isTitle) return index + found.length;
  }
  return wordBoundary(text);
}

/**
 * What can be said next of a text that grows, after what was said of it already. Nothing at all
 * once it has become another text: a reply that is written anew is not read a second time.
 */
export function unsaid(text: string, said: string, isWhole: boolean): string[] | null {
  if (!text.startsWith(said.trimEnd())) return null;
  const found: string[] = [];
  let rest = text.slice(said.length);
  for (let length = speechBoundary(rest); length > 0; length = speechBoundary(rest)) {
    found.push(rest.slice(0, length));
    rest = rest.slice(length);
  }
  if (isWhole && rest.trim()) found.push(rest);
  return found;
}
