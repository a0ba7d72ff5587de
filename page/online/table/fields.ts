import { isRecord, type Loose } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import type { DiceOutcome, DiceStyle, RollOptions } from "../../campaign/figures/rolls";

/*
 * How each field of a friend's message is read: cut, held to its range, or its default. A friend's
 * message is a stranger's message.
 */

export type Reader<Value> = (value: unknown) => Value;

export const text =
  (most: number, otherwise = ""): Reader<string> =>
  (value) =>
    typeof value === "string" ? value.slice(0, most) : otherwise;

export const number: Reader<number> = num;
export const truth: Reader<boolean> = (value) => value === true;
export const record: Reader<Loose> = (value) => (isRecord(value) ? value : {});

/** A level as a hero can have it. */
export const level: Reader<number> = (value) => clamp(Math.round(num(value)) || 1, 1, 20);

export const list =
  <Row>(most: number, row: Reader<Row>): Reader<Row[]> =>
  (value) =>
    Array.isArray(value) ? value.slice(0, most).map(row) : [];

const DRAFT = 240;

/** What somebody is typing, as it is shown to the others. */
export function cleanWords(words: string): string {
  return words.replace(/\s+/g, " ").trim().slice(0, DRAFT);
}

/** Nothing at all counts as typing, without words to show. */
export const typed: Reader<string | undefined> = (value) =>
  typeof value === "string" ? cleanWords(value) : undefined;

const MOST_TYPING = 8;
export const NAME = 32;

export const names = list(MOST_TYPING, text(NAME));

export const drafts: Reader<ReadonlyMap<string, string>> = (value) =>
  new Map(
    Object.entries(record(value))
      .slice(0, MOST_TYPING)
      .map(([name, words]) => [name.slice(0, NAME), typed(words) ?? ""]),
  );

const STYLE = 24;
const DESIGN = 28;
const DESIGNED = ["base", "base2", "ink", "pattern", "finish", "name"];

/** A friend's set of dice; none when it isn't one. */
export const diceStyle: Reader<DiceStyle | undefined> = (value) => {
  if (!isRecord(value)) return undefined;
  const style = { theme: text(STYLE)(value.theme), font: text(STYLE)(value.font) };
  const { custom } = value;
  if (!isRecord(custom)) return style;
  const told = DESIGNED.filter((field) => field in custom);
  const design = told.map((field) => [field, text(DESIGN)(custom[field])]);
  return { ...style, custom: Object.fromEntries(design) };
};

const MODES = ["normal", "adv", "dis"] as const;
const WORDS = 300;
const MOST_DICE = 100;

/** The part of a throw's options that another tray shows. */
export const throwOptions: Reader<RollOptions> = (value) => {
  const told = record(value);
  const style = diceStyle(told.style);
  return {
    label: text(WORDS)(told.label),
    expr: text(WORDS)(told.expr),
    mode: MODES.find((mode) => mode === told.mode) ?? "normal",
    crit: truth(told.crit),
    ...(style && { style }),
  };
};

const die = (value: unknown) => {
  const { sides, value: face, dim } = record(value);
  return { sides: num(sides), value: num(face), ...(dim === true && { dim }) };
};

export const throwResult: Reader<DiceOutcome> = (value) => {
  const told = record(value);
  const { natural } = told;
  return {
    total: num(told.total),
    natural: typeof natural === "number" ? natural : null,
    crit: truth(told.crit),
    fumble: truth(told.fumble),
    text: text(WORDS)(told.text),
    dice: list(MOST_DICE, die)(told.dice),
    hhUsed: false,
    luckyUsed: false,
    mode: "normal",
  };
};
