import { TITLES } from "./titles";

type Rule = readonly [RegExp, string | ((...found: string[]) => string)];

const SIGNS: Record<string, string> = { "+": "plus", "-": "minus" };

const dice = (_: string, count: string, sides: string): string => `${count || "one"} d ${sides}`;

/**
 * The words as a narrator says them. Every rule takes one way through the text: white space is
 * made single before any rule that looks for it.
 */
const RULES: readonly Rule[] = [
  [/```[\s\S]*?```/g, " "],
  // Who speaks, and notes on the rules, are for reading.
  [/\[\[[^[\]\n]{1,80}\]\]/g, ""],
  [/\[(?!\[)[^\]\n]{0,300}\]/g, ""],
  [/(\*{1,2})([^*]+)\1/g, "$2"],
  [/[#>_`~|]/g, " "],
  [/\s+/g, " "],
  [
    /\b(\d*)d(\d+) ?([+-]) ?(\d+)/gi,
    (all, count = "", sides = "", sign = "", more = "") =>
      `${dice(all, count, sides)} ${SIGNS[sign]} ${more}`,
  ],
  [/\b(\d*)d(\d+)\b/gi, dice],
  [/\bgp\b/gi, "gold"],
  [/\bsp\b/g, "silver"],
  [/\bcp\b/g, "copper"],
  [/\bHP\b/g, "hit points"],
  [/\bXP\b/g, "experience"],
  [/\bAC\b/g, "armor class"],
  [/\bDC\b/g, "D C"],
  [/(\d) ?ft\b\.?/gi, "$1 feet"],
  [/\blb\b\.?/g, "pounds"],
  [new RegExp(`\\b(${TITLES})\\.`, "g"), "$1"],
  [/ ?[—–] ?/g, ", "],
  [/…/g, "... "],
  [/[\u{1F300}-\u{1FAFF}\u{2600}-\u{27BF}]/gu, ""],
  [/ +/g, " "],
];

export function speakable(text: string): string {
  return RULES.reduce(
    (said, [found, instead]) =>
      typeof instead === "string" ? said.replace(found, instead) : said.replace(found, instead),
    text,
  ).trim();
}

/** The same without the last signs of a text's form, which some system voices would name. */
export function clean(text: string): string {
  return speakable(text)
    .replace(/[*#>_`]/g, "")
    .replace(/ +/g, " ")
    .trim();
}
