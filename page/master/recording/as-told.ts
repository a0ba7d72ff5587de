import { clone, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { toGp } from "../../campaign/figures/money";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { idOf, view } from "../../rules/heroes/model";
import { TOLD } from "../../rules/keys/entries";
import { partsOf } from "../../rules/party/update-keys";
import { coinTold } from "../nets/books-told";
import { damageTold } from "../nets/hero-damage";
import { ownerOf } from "../turns";

/** The heroes whom a reply's changes are for, each with their part. */
export const parts = (turn: GameMasterTurn, changes: Loose): [hero: HeroView, part: Loose][] =>
  partsOf(view(get(), ownerOf(get(), turn) ?? ""), changes);

/** What is said to be left of a hero's hit points, when it is said at all. */
export function pointsLeft({ character }: Loose): number | undefined {
  const { hp } = isRecord(character) ? character : {};
  const left = isRecord(hp) ? hp.cur : hp;
  return isNumeric(left) ? num(left) : undefined;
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
  settlePoints(turn, changes);
  settleCoin(turn, changes);
  return changes;
}
