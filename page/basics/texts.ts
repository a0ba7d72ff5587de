import { asText, FORBIDDEN_KEYS } from "./data";

/** Trimmed and in lower case, as names are compared. */
export function folded(text: unknown): string {
  return asText(text ?? "")
    .trim()
    .toLowerCase();
}

/** Lower-case a to z and digits with single hyphens between; never a forbidden record key. */
export function slugged(text: unknown, fallback: string): string {
  const slug = folded(text)
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/^-|-$/g, "");
  if (!slug) return fallback;
  // A campaign with the record key "constructor" could never be loaded again.
  return FORBIDDEN_KEYS.includes(slug) ? `${slug}-${fallback}` : slug;
}

/** No name is longer, and of some lengths on no pattern can be made: no screen with it would open. */
const LONGEST_NAME = 1000;

/** A text for use inside a regular expression, every character standing for itself. */
export function literally(text: string): string {
  if (text.length > LONGEST_NAME) return "(?!)";
  return text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
}

export function sameName(one: unknown, other: unknown): boolean {
  return folded(one) === folded(other);
}

const RUNS: readonly RegExp[] = [
  /([;,])(?=[A-Za-z(])/g,
  /([a-z]{2})(?=[A-Z])/g,
  /([a-z]{2})(?=\d)/g,
  /(\d)(?=[a-z]{3})/g,
];

/** Puts blanks back where punctuation, capitals and digits show that they are missing. */
export function respaced(text: string): string {
  return RUNS.reduce((parted, run) => parted.replace(run, "$1 "), text);
}

/** "1 entry", "2 entries", "3 days". */
export function counted(count: number, word: string): string {
  return `${count} ${count === 1 ? word : word.replace(/(?<![aeou])y$/, "ie").concat("s")}`;
}

const ENDLESS = /((\S)\2{79})\2+/gu;

/**
 * A row of one sign says no more when it is longer, and the page's typefaces take seconds over
 * it, letters or not. Models that lose their thread write such rows.
 */
export function withoutEndlessRows(text: string): string {
  return text.replace(ENDLESS, "$1");
}

/** The text on one line; a longer one ends with its last whole word and a "…". */
export function clipped(text: unknown, most: number): string {
  const line = String(text ?? "")
    .replace(/\s+/g, " ")
    .trim();
  return line.length > most ? `${line.slice(0, most - 1).replace(/ [^ ]*$/, "")}…` : line;
}
