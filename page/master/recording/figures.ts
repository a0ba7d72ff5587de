import { isRecord, type Loose } from "../../basics/data";
import { minutesIn, spelledNumber } from "../../basics/spelled";
import { toGp } from "../../campaign/figures/money";
import { DAMAGE_TYPES } from "../../rules/gear/classify";

/*
 * Models write a figure as they would say it. One that can't be read costs the whole update, so
 * what is plainly one number is taken as that: a range, dice and a coin's name are not.
 */

/** Fields that hold a number and nothing else. */
const NUMBERS = new Set(
  `change amount qty charXP smithXP xp cur max tempHp exhaustion advanceMinutes minutes dc usesLeft
  damage rewardGp hp ac init count dist drink eat`.split(/\s+/),
);
const DEEPEST = 8;
const LONGEST = 80;

/** What stands before the figure: "about", or the sum that it is the end of, "10 - 4 =". */
const HEDGE =
  /^\s*(?:[\d\s+−–-]+=|about|around|roughly|approximately|approx\.?|circa|ca\.|dc|~|≈)\s*/i;
const FIGURE = /^([+−–-]?)[$€£]?(\d+(?:\.\d+)?)(.*)$/;

/** What may stand behind it: "22 (4d8+4)". */
const behind = (words: string): RegExp =>
  new RegExp(`^(?:\\s|/\\s?\\d+|\\([^()]*\\)|${words})*\\.?$`, "i");
/** "7/10 HP" is what a hero has left; "3 damage" is not. */
const LEFT = behind("hp|hit points?|left|remaining");
/** Money of other ages is the app's own coin. */
const UNITS = behind(
  `[hx]p|points?|feet|ft|away|x|servings?|cups?|credits?|cr|dollars?|euros?|damage|${DAMAGE_TYPES}`,
);

/** The one number that a text says for a field, in digits or in words. */
function figureIn(text: string, key: string): number | undefined {
  if (text.length > LONGEST) return undefined;
  const minutes = key === "advanceMinutes" ? minutesIn(text) : undefined;
  if (minutes !== undefined) return minutes;
  const said = text.replace(HEDGE, "");
  const isLeft = key === "hp" || key === "cur";
  const [, sign, digits, rest] = FIGURE.exec(said) ?? [];
  // "+3" is no count of what is left: who knows the hero adds it up.
  if (isLeft && sign === "+") return undefined;
  if (digits && (isLeft ? LEFT : UNITS).test(rest!))
    return (/[−–-]/.test(sign!) ? -1 : 1) * Number(digits);
  // "hp": "none" says that nothing changed, and would strike the hero down.
  return key === "hp" ? undefined : spelledNumber(said);
}

/** Gives every field that holds a number its number, in place. */
export function readFigures(value: unknown, depth = 0): void {
  if (depth > DEEPEST || !(isRecord(value) || Array.isArray(value))) return;
  for (const [key, part] of Object.entries(value)) {
    const number = typeof part === "string" && NUMBERS.has(key) ? figureIn(part, key) : undefined;
    if (number !== undefined) (value as Loose)[key] = number;
    // "A while" moves no clock, and is no reason to lose the rest.
    else if (key === "advanceMinutes" && typeof part === "string") delete (value as Loose)[key];
    else readFigures(part, depth + 1);
  }
}

const IN_COINS = new Set(["change", "wage", "value", "gold"]);
const COIN = /\d\s*(?:[pgesc]p|gold|silver|copper|platinum|electrum)\b/i;

/** A purse is told "3 sp", and so is a wage; the books of a business hold gold pieces. */
export function inGold(value: unknown, depth = 0): unknown {
  if (depth > DEEPEST || typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map((part) => inGold(part, depth + 1));
  const parts = Object.entries(value).map(([key, part]) => {
    const isCoin = IN_COINS.has(key) && typeof part === "string" && COIN.test(part);
    return [key, isCoin ? toGp(part) : inGold(part, depth + 1)];
  });
  return Object.fromEntries(parts);
}
