/*
 * Some models write for a page of their own, with headings, rules and tables, or for a chat. The
 * story knows bold and slanted words: what can be said with them is, and the rest is plain text.
 */

const HEADING = /^ {0,3}#{1,6}[ \t]+(\S.*)$/gm;
const RULE = /^[ \t]*(?:-{3,}|_{3,}|={3,}|\*{3,})[ \t]*$\n*/gm;
const ROW = /^[ \t]*\|(.+)\|[ \t]*\n?/gm;
/** The line between a table's head and its rows. */
const HEAD_LINE = /^[\s|:-]+$/;
const BREAK = /<br ?\/?>/gi;
const QUOTED = /^ {0,3}>[ \t]+/gm;
const CODE = /`([^`*\n]+)`/g;
const UNDERLINED = /(?<![\p{L}\p{N}_])(_{1,2})([^_*\n]+)\1(?![\p{L}\p{N}_])/gu;

/** "[[Bongo]]: " as in a play; the tag is hidden, and its colon would stay behind. */
const SPEAKER = /\*{0,2}(\[\[[^[\]\n]{1,80}\]\])[ \t]?[:*]{1,4}[ \t]*(?=["“])/g;

/** "Sure! Here's the next part of the story:" is said to somebody at a desk. */
const GREETING =
  /^\s*(?:(?:sure|certainly|of course|absolutely|okay|ok)[!,.]\s*)?here(?:['’]s| is) [^\n]{0,100}\b(?:story|scene|response|reply|continuation|adventure)\b[^\n]{0,60}:\s*\n+/i;
/** The model's own name above its words. */
const BY_LINE = /^[\s*_#]*(?:game ?master|gm|narrator|assistant)[*_]*:[\s*_]*/i;
/** Some go on and answer for the players, "Player: I run."; a terminal asks for a "User:" too. */
const PLAYERS = /\n[ \t*_#]*(?:user|player)[*_]*:[\s*_"“]*(?:I|we|my|let's)\b.*$/is;

const bold = (words: string): string => `**${words.replace(/[*#]+/g, "").trim()}**`;

function row(_line: string, cells: string): string {
  if (HEAD_LINE.test(cells)) return "";
  const told = cells.split("|").map((cell) => cell.trim());
  return `${told.filter(Boolean).join(" · ")}\n`;
}

export function withStoryMarks(text: string): string {
  return text
    .replace(GREETING, "")
    .replace(BY_LINE, "")
    .replace(PLAYERS, "")
    .replace(BREAK, "\n")
    .replace(QUOTED, "")
    .replace(HEADING, (_line, words: string) => bold(words))
    .replace(RULE, "")
    .replace(ROW, row)
    .replace(CODE, "*$1*")
    .replace(SPEAKER, "$1 ")
    .replace(UNDERLINED, (_word, line: string, words: string) =>
      line.length > 1 ? `**${words}**` : `*${words}*`,
    )
    .trim();
}
