/*
 * Finds the speaker of a quote by matching patterns on short stretches of the text beside it. One
 * way reads a speaking verb with a name or pronoun next to the quote, the other takes the subject
 * of the narration's last fitting sentence. Both return a clue whose empty strings mean that
 * nothing was found, and neither keeps state between calls.
 */
import { COMMON, NOT_NAMES, PERSONISH, SAY } from "./words";

/* "…, says the guard": the words around a quote that tell whose it is. */

/** What the words around a quote tell; an empty name when they name nobody. */
export interface Clue {
  name: string;
  /**
   * "f", "m", or empty when no pronoun tells it.
   */
  g: string;
  hint: string;
}

const WORD = "[\\p{L}\\d_'’-]+";
const NAME = "\\p{L}[\\p{L}\\d_'’-]+";
const NAMES = `${NAME}(?:\\s+${NAME})?`;
const CALLED = `(?:(?:the|an?)\\s+${WORD}(?:\\s+${WORD})?|${NAMES})`;
const AFTER_VERB = `(?:(?:the|an?|old|young)\\s+${WORD}(?:\\s+${WORD})?|${NAMES})`;
const JOINT = "[\\s,—–-]*";
/**
 * No sentence end and no opening quote may stand between the verb and the quote, or the words
 * would belong to something said earlier.
 */
const TO_THE_QUOTE = (most: number): string => `[^.!?"“]{0,${most}}[,:]?\\s*$`;

const VERB_FIRST = new RegExp(`^${JOINT}(?:${SAY})\\s+(?<name>${AFTER_VERB})`, "iu");
const NAME_FIRST = new RegExp(`^${JOINT}(?<name>${CALLED})\\s+(?:${SAY})\\b`, "iu");
const BEFORE = new RegExp(`\\b(?<name>${CALLED})\\s+(?:${SAY})\\b${TO_THE_QUOTE(40)}`, "iu");
const PRONOUN_AFTER = new RegExp(`^${JOINT}(?<who>she|he)\\s+(?:${SAY})\\b`, "i");
const PRONOUN_BEFORE = new RegExp(`\\b(?<who>she|he)\\s+(?:${SAY})\\b${TO_THE_QUOTE(30)}`, "i");

const AFTER_LETTERS = 90;
const BEFORE_LETTERS = 120;
const PRONOUN_LETTERS = 60;
const NAMED_LETTERS = 400;

const ARTICLE = /^(?:the|an?)\s/i;
const CAPITALISED = /\b[A-Z][a-z'’-]+(?: [A-Z][a-z'’-]+)?/g;

const firstWord = (name: string): string => name.split(/\s/, 1)[0]!;
const genderOf = (pronoun = ""): string => ({ she: "f", he: "m" })[pronoun.toLowerCase()] ?? "";

function nameIn(found: RegExpExecArray): string {
  const name = found.groups!.name!.trim().replace(/[,.:;]+$/, "");
  // A name with an article passes whatever its first word is, since that is only "the" or "a".
  const isNobody = NOT_NAMES.has(firstWord(name).toLowerCase()) && !ARTICLE.test(name);
  return isNobody ? "" : name;
}

/** The person named last before a quote that "she" or "he" says. */
function namedLast(before: string): string {
  const names = before.slice(-NAMED_LETTERS).match(CAPITALISED) ?? [];
  return names.findLast((name) => !COMMON.has(firstWord(name))) ?? "";
}

/** Who says the quote between the two texts. */
export function attribution(before: string, after: string): Clue {
  const next = after.slice(0, AFTER_LETTERS);
  // Words after the quote win over those before it. The first pattern that matches decides: if its
  // name is then dropped, the others are not tried, and only a pronoun can still help.
  const found =
    VERB_FIRST.exec(next) ?? NAME_FIRST.exec(next) ?? BEFORE.exec(before.slice(-BEFORE_LETTERS));
  const pronoun = PRONOUN_AFTER.exec(next) ?? PRONOUN_BEFORE.exec(before.slice(-PRONOUN_LETTERS));
  const g = genderOf(pronoun?.groups?.who);
  const name = found ? nameIn(found) : "";
  if (name) return { name, g, hint: found![0] };
  return { name: pronoun ? namedLast(before) : "", g, hint: pronoun?.[0] ?? "" };
}

/**
 * The thing grows word by word until a verb in "s" or "ed" follows: "The old woman squints at her
 * cards" gives "old woman", with " at her cards" as the rest.
 */
const SUBJECT =
  /(?<=^\s*|[.!?…]["'”’)]*\s+|\n\s*)(?:(?:The|An?) (?<thing>[a-z]+(?: [a-z]+){0,2}?)|(?<name>[A-Z][a-z'’-]*(?: [A-Z][a-z'’-]+)?)) [a-z]*(?:s|ed)\b(?<rest>[^.!?…]*)/g;
const SUBJECT_LETTERS = 300;

const genderIn = (rest: string): string => {
  // "his" is asked first and wins over "her". "her" counts only with a word after it, so "looks at
  // her." tells nothing about the subject.
  if (/\bhis\b/.test(rest)) return "m";
  return /\bher\s+\p{L}/u.test(rest) ? "f" : "";
};

/** The person whom the narration before a quote is about: "The old woman squints." */
export function subjectOf(narration: string): Clue {
  let subject: Clue = { name: "", g: "", hint: "" };
  // The last fitting sentence wins. "Mara nods. She smiles." ends with no name and "f", while a
  // thing that is no person leaves the earlier subject in place.
  for (const { 0: all, groups } of narration.slice(-SUBJECT_LETTERS).matchAll(SUBJECT)) {
    const { thing, name = "", rest = "" } = groups!;
    const g = genderIn(rest);
    if (thing) {
      if (PERSONISH.test(thing)) subject = { name: thing, g, hint: `${firstWord(all)} ${thing}` };
    } else if (genderOf(name)) subject = { name: "", g: genderOf(name), hint: "" };
    else if (!COMMON.has(firstWord(name)) && !NOT_NAMES.has(firstWord(name).toLowerCase())) {
      subject = { name, g, hint: name };
    }
  }
  return subject;
}
