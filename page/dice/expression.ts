import { Refusal } from "../basics/refusal";

export interface DiceTerm {
  sign: 1 | -1;
  count: number;
  sides: number;
}

export interface FlatTerm {
  sign: 1 | -1;
  flat: number;
}

export type Term = DiceTerm | FlatTerm;

const MOST_DICE = 100;
const MOST_SIDES = 1000;

/** Dice and whole numbers, added and taken away; without blanks. */
export const GRAMMAR = /^[+-]?(?:\d*d\d+|\d+)(?:[+-](?:\d*d\d+|\d+))*$/i;
const TERMS = /([+-]?)(?:(\d*)d(\d+)|(\d+))/gi;

/** The expression may come from the model, whose value can be anything. */
function textOf(expression: unknown): string {
  return typeof expression === "string" || typeof expression === "number" ? `${expression}` : "";
}

export function isDice(term: Term): term is DiceTerm {
  return "sides" in term;
}

/** The terms in their order; none when the expression can't be rolled. */
function read(expression: unknown): Term[] {
  const text = textOf(expression).replace(/\s/g, "").replaceAll("−", "-");
  if (!GRAMMAR.test(text)) return [];
  const terms = [...text.matchAll(TERMS)].map(([, mark, count, sides, flat]): Term => {
    const sign = mark === "-" ? -1 : 1;
    return flat
      ? { sign, flat: Number(flat) }
      : { sign, count: Number(count || 1), sides: Number(sides) };
  });
  const dice = terms.filter(isDice);
  const fair = dice.every(({ count, sides }) => count >= 1 && sides >= 2 && sides <= MOST_SIDES);
  return fair && dice.reduce((sum, { count }) => sum + count, 0) <= MOST_DICE ? terms : [];
}

export function valid(expression: unknown): boolean {
  return read(expression).length > 0;
}

export function parse(expression: unknown): Term[] {
  const terms = read(expression);
  if (!terms.length) throw new Refusal(`Can't read dice "${textOf(expression)}"`);
  return terms;
}
