/** The story without the choices that it ended with, and those choices. */
export interface Parted {
  text: string;
  options: string[];
}

const MOST = 5;
/** One line after a question is an answer, not a choice. */
const FEWEST = 2;

const CHOICE = /^(?:\d{1,2}[.)]|[-*•]|\(?[a-d][.)])\s+(?<choice>\S.{0,159})$/i;
/** The beginning of such a line, while more of it may come. */
const BEGUN = /^(?:\d{1,2}[.)]?|[-*•]|\(?[a-d][.)]?)(?:\s|$)/i;
const MARKS = "[\"'“”‘’*_ ]";
const ASKS = new RegExp(
  `\\?${MARKS}{0,9}$|\\b(?:options|choices|you could|you can)\\b[^.]{0,200}:${MARKS}{0,9}$`,
  "i",
);

/** "**Options:**" says nothing any more once they are buttons. */
const LABEL =
  /^[*_ ]*(?:(?:your|possible|next|suggested) ){0,2}(?:options|choices|actions)[*_: ]*$/i;

const QUOTES = /^["'“”‘’]+|["'“”‘’]+$/g;

function cleaned(choice: string): string {
  const bare = (text: string): string =>
    text
      .trim()
      .replace(QUOTES, "")
      .replace(/[.;,]{1,9}$/, "");
  return bare(bare(choice.replace(/[*_`]/g, ""))).trim();
}

/**
 * Takes the list of choices out of a story that ends a question with one. While the reply still
 * streams, a last line that may become a choice is held back.
 */
export function splitOptions(story: string, streaming = false): Parted {
  const kept: string[] = [];
  const options: string[] = [];
  let isList = false;
  let isHeld = false;
  const lines = story.split("\n");
  for (const [index, line] of lines.entries()) {
    const words = line.trim();
    const isLast = index === lines.length - 1;
    if (isList && streaming && isLast && (!words || BEGUN.test(words))) {
      isHeld = true;
      continue;
    }
    const choice = isList ? CHOICE.exec(words)?.groups?.choice : undefined;
    if (choice) {
      options.push(cleaned(choice));
      continue;
    }
    kept.push(line);
    if (words) isList = ASKS.test(words) || LABEL.test(words);
  }
  const found = options.filter(Boolean);
  if (!isHeld && found.length < FEWEST) return { text: story, options: [] };
  const text = kept
    .filter((line) => !LABEL.test(line))
    .join("\n")
    .replace(/\n{3,}/g, "\n\n")
    .trimEnd();
  return { text, options: found.slice(0, MOST) };
}
