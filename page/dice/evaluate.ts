/*
 * Turns a dice request into its outcome, with the source of faces passed in. The expression is
 * parsed into terms; dice terms are thrown as a pair or die by die, flat ones are added as they
 * stand. The throwing functions return a sum and a text, but write dice and spent rerolls into the
 * one outcome that all terms share. Critical, fumble and mode are settled after the last term.
 */
import type { DiceOutcome, DiceRequest } from "../campaign/figures/rolls";
import { type Die, rnd } from "./chance";
import { isDice, parse } from "./expression";

/** A roll while it is being decided. */
interface Making {
  request: DiceRequest;
  die: Die;
  outcome: DiceOutcome;
}

/** What the dice of one term came to, and how the breakdown tells it. */
interface Thrown {
  sum: number;
  text: string;
  /** Stands before the term. */
  note?: string;
}

/** Advantage or disadvantage: two d20, of which one counts. */
function throwPair({ request: { mode = "normal", lucky }, die, outcome }: Making): Thrown {
  const faces = [die(20), die(20)];
  const kept = mode === "adv" ? Math.max(...faces) : Math.min(...faces);
  // The first of two equal faces counts, so exactly one die is dimmed.
  const place = faces.indexOf(kept);
  const again = kept === 1 && !!lucky;
  const sum = again ? die(20) : kept;
  outcome.luckyUsed ||= again;
  for (const [index, face] of faces.entries()) {
    const dim = index !== place;
    // The kept die shows its second throw: 1 and 9 with a lucky 12 are listed as 12 and a dimmed
    // 9.
    outcome.dice.push({ sides: 20, value: dim ? face : sum, dim });
  }
  const text = `d20[${mode.toUpperCase()} ${faces.join(", ")} → <b>${sum}</b>]`;
  return { sum, text, note: again ? `Lucky! 1 → ${sum}` : undefined };
}

/** Throws each die by itself. A 1 may be thrown again, and what it shows then stands. */
function throwEach({ request, die, outcome }: Making, count: number, sides: number): Thrown {
  const lucky = !!request.lucky && count === 1 && sides === 20;
  let sum = 0;
  const entries = Array.from({ length: count }, () => {
    const first = die(sides);
    const byLuck = first === 1 && lucky;
    // The flag lives in the shared outcome, so the hammer works once in a request, not once in a
    // term. Where luck applies, the hammer doesn't.
    const byHammer = first === 1 && !lucky && !!request.heavyHammer && !outcome.hhUsed;
    const again = byLuck || byHammer;
    const value = again ? die(sides) : first;
    outcome.luckyUsed ||= byLuck;
    outcome.hhUsed ||= byHammer;
    outcome.dice.push({ sides, value });
    sum += value;
    return again ? `1↻${value}` : value;
  });
  return { sum, text: `${count}d${sides}[${entries.join(", ")}]` };
}

/** Decides a roll: nothing is shown, written down or told. */
export function evaluate(request: DiceRequest, die: Die = rnd): DiceOutcome {
  const { expr, mode = "normal", crit } = request;
  const outcome: DiceOutcome = {
    total: 0,
    natural: null,
    crit: false,
    fumble: false,
    text: "",
    hhUsed: false,
    luckyUsed: false,
    dice: [],
    mode: "normal",
  };
  const making = { request, die, outcome };
  const parts: string[] = [];
  for (const term of parse(expr)) {
    const minus = term.sign < 0 ? "−" : "";
    if (!isDice(term)) {
      outcome.total += term.sign * term.flat;
      parts.push(`${minus || "+"} ${term.flat}`);
      continue;
    }
    // Doubling comes before the test for a single d20: a critical 1d20 is two dice, with no
    // natural, pair or luck.
    const count = crit ? term.count * 2 : term.count;
    const single = count === 1 && term.sides === 20;
    const paired = single && mode !== "normal";
    const thrown = paired ? throwPair(making) : throwEach(making, count, term.sides);
    outcome.total += term.sign * thrown.sum;
    // Without the term's sign or any modifier; a later single d20 replaces an earlier one.
    if (single) outcome.natural = thrown.sum;
    if (thrown.note) parts.push(thrown.note);
    const plus = parts.length && !paired ? "+" : "";
    parts.push((minus || plus) + thrown.text);
  }
  outcome.text = parts.join(" ");
  outcome.crit = outcome.natural === 20;
  outcome.fumble = outcome.natural === 1;
  if (outcome.natural !== null) outcome.mode = mode;
  return outcome;
}
