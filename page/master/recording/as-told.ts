import { clone, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { idOf, view } from "../../rules/heroes/model";
import { TOLD } from "../../rules/keys/entries";
import { CAME, WENT } from "../../rules/keys/other-names";
import { byName } from "../../rules/party/names";
import { coinTold } from "../nets/books-told";
import { damageTold } from "../nets/hero-damage";
import { ownerOf } from "../turns";

/** The heroes whom changes are for, each with their part. */
export function parts(turn: GameMasterTurn, changes: Loose): [hero: HeroView, part: Loose][] {
  const state = get();
  const others = Object.entries(isRecord(changes.heroes) ? changes.heroes : {});
  return [
    [view(state, ownerOf(state, turn) ?? ""), changes],
    ...others.flatMap(([name, part]): [HeroView, Loose][] => {
      const hero = byName(state, name);
      return hero && isRecord(part) ? [[hero.view, part]] : [];
    }),
  ];
}

/** What is said to be left of a hero's hit points, when it is said at all. */
export function pointsLeft({ character }: Loose): number | undefined {
  const { hp } = isRecord(character) ? character : {};
  const left = isRecord(hp) ? hp.cur : hp;
  return isNumeric(left) ? num(left) : undefined;
}

/** "hp": "+3" is what was healed. */
function settleHealing(turn: GameMasterTurn, changes: Loose): void {
  for (const [{ character }, part] of parts(turn, changes)) {
    const { hp } = isRecord(part.character) ? part.character : {};
    const said = textOf(isRecord(hp) ? hp.cur : hp).trim();
    if (!said.startsWith("+") || !isNumeric(said)) continue;
    const cur = Math.min(character.hp.max, character.hp.cur + num(said));
    part.character = { ...(part.character as Loose), hp: { cur } };
  }
}

/** Each condition that a model tells as a change, and whether it begins. */
function conditionChanges(said: unknown): [name: string, begins: boolean][] {
  if (isRecord(said)) {
    return Object.entries(said).flatMap(([key, value]): [string, boolean][] => {
      if (typeof value === "boolean") return [[key, value]];
      const begins = CAME.includes(key);
      const isChange = begins || WENT.includes(key);
      return isChange ? listOf(value).map((name) => [textOf(name), begins]) : [];
    });
  }
  const signed = listOf(said).map((name) => /^\s*([+−–-])\s*(\p{L}.*)$/u.exec(textOf(name)));
  return signed.every(Boolean) ? signed.map((one) => [one![2]!, one![1] === "+"]) : [];
}

/** {"add": ["Prone"]}, {"prone": true} and ["+Prone"] leave the other conditions as they are. */
function settleConditions(turn: GameMasterTurn, changes: Loose): void {
  for (const [{ character }, part] of parts(turn, changes)) {
    const sheet = isRecord(part.character) ? part.character : {};
    const told = conditionChanges(sheet.conditions);
    if (!told.length) continue;
    const kept = character.conditions.filter((one) => !told.some(([name]) => sameName(one, name)));
    const begun = told.filter(([, begins]) => begins).map(([name]) => name);
    part.character = { ...sheet, conditions: [...kept, ...begun] };
  }
}

/** "hp": -3 is a loss of 3, or what a blow left below 0, which would strike the hero down. */
function settlePoints(turn: GameMasterTurn, changes: Loose): void {
  const isNegative = ([{ character }, part]: [HeroView, Loose]): boolean => {
    const left = pointsLeft(part) ?? 0;
    return left < 0 && character.hp.cur + left > 0;
  };
  const told = damageTold(turn.text, {}, turn.heroId);
  for (const [hero, part] of parts(turn, changes).filter(isNegative)) {
    const { name, hp } = hero.character;
    const lost = -pointsLeft(part)!;
    if (!told.some(({ heroId, amount }) => heroId === idOf(hero) && amount === lost)) {
      throw new Refusal(`${name}'s hit points cannot be below 0.`);
    }
    part.character = { ...(part.character as Loose), hp: { cur: hp.cur - lost } };
  }
}

/** "gold": 6 is what was got or paid, or what the purse holds now. */
function settleCoin(turn: GameMasterTurn, changes: Loose): void {
  const told = coinTold(turn.text);
  for (const [, part] of parts(turn, changes)) {
    if (!part.gold) continue;
    part.gold = listOf(part.gold).map((entry) => {
      const change = !isRecord(entry) && told.find((one) => Math.abs(one) === toGp(entry));
      return change ? { desc: TOLD, change } : entry;
    });
  }
}

/**
 * The changes with what only the story can tell: whether a figure is a change, or what is left.
 * Where it doesn't, they are refused, and the Game Master sends them again.
 */
export function asTold(turn: GameMasterTurn, given: Loose): Loose {
  const changes = clone(given);
  settleHealing(turn, changes);
  settlePoints(turn, changes);
  settleConditions(turn, changes);
  settleCoin(turn, changes);
  return changes;
}
