import { has, isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { folded, literally } from "../../basics/texts";
import type { GameMasterTurn, HeroView, RollRequest } from "../../campaign/record";
import { on } from "../../rules/heroes/model";
import { armorOf, isDamage, lastRolls, livingFoes, rollerOf } from "./last-rolls";
import { anyOf, narrated } from "./sentences";

/* A hero hit a foe: the reply must ask for the damage, and record what was rolled. */

const MOST = 2;
const FIGHT_KEYS = ["damage", "defeated", "end", "remove"];
const MISSED = anyOf(
  "miss(?:es|ed)?|glanc\\w+|deflect\\w*|parr(?:y|ies|ied)|dodg\\w+|block(?:s|ed)?|wide|barely misses",
  "evad\\w+|sidesteps?|clangs?|bounc\\w+|ricochet\\w*|harmless\\w*|nothing but air|turns? aside",
);
const SOFTENED = anyOf(
  "resist\\w*|immun\\w+|half|halv\\w+|reduc\\w+|absorb\\w*|no effect|unharmed|unhurt|illusion\\w*",
  "harmless\\w*|vulnerab\\w+|doubl\\w+",
);

const recordsFight = ({ combat }: Loose): boolean =>
  isRecord(combat) && FIGHT_KEYS.some((key) => has(combat, key));

/** Damage rolls for attacks that hit, when the reply didn't ask for them. */
export function missingDamage(hero: HeroView, update: Loose, story: string): RollRequest[] {
  const armor = livingFoes(hero).map(armorOf);
  if (!armor.length || recordsFight(update)) return [];
  const rolls = lastRolls(hero);
  const isMissTold = narrated(story).some((sentence) => MISSED.test(sentence));
  const isHit = ({ nat, total }: RollRequest): boolean => {
    if (nat === 1 || nat === 20) return nat === 20;
    // Between two armor classes the story knows whom the blow was for.
    return num(total) >= Math.max(...armor) || (num(total) >= Math.min(...armor) && !isMissTold);
  };
  const isRolled = ({ attack }: RollRequest): boolean =>
    rolls.some((one) => isDamage(one) && folded(one.attack ?? one.label).includes(folded(attack)));
  return rolls
    .filter((one) => one.attack && !one.spell && !isDamage(one) && isHit(one) && !isRolled(one))
    .slice(0, MOST)
    .map((one) => ({
      label: `${one.attack} damage`,
      attack: one.attack,
      damage: true,
      ...(on(hero) && { hero: rollerOf(hero, one) }),
      done: false,
    }));
}

type FoeHarm = NonNullable<GameMasterTurn["appDamage"]>;

/** Dice that only add to a weapon's; others may be a trap's, thrown for the hero who fell. */
const ADDED = /sneak attack|smite/i;

const isBlow = ({ attack, spell, label = "" }: RollRequest): boolean =>
  !!(attack || spell) || ADDED.test(label);

/** Damage that was rolled and not recorded, when only one foe can have taken it. */
export function unrecordedDamage(
  hero: HeroView,
  update: Loose,
  story: string,
): FoeHarm | undefined {
  const blows = lastRolls(hero).filter(isDamage);
  const foes = livingFoes(hero);
  const heroes = new Set(blows.map((one) => rollerOf(hero, one)));
  if (recordsFight(update) || heroes.size !== 1 || !blows.every(isBlow)) return undefined;
  const told = narrated(story).join(" ");
  const isNamed = ({ name }: { name: string }): boolean =>
    new RegExp(`(?<!\\p{L})${literally(name)}(?!\\p{L})`, "iu").test(told);
  const meant = foes.length > 1 ? foes.filter(isNamed) : foes;
  const amount = blows.reduce((sum, { total }) => sum + Math.max(0, num(total)), 0);
  if (meant.length !== 1 || !amount || SOFTENED.test(told)) return undefined;
  const what = blows.map(({ attack, spell, label = "" }) =>
    (attack || spell || label).replace(/^CRITICAL /, "").replace(/ damage$/i, ""),
  );
  const by = `${[...heroes][0]}'s ${[...new Set(what)].join(" + ")}`;
  return { name: meant[0]!.name, amount, by };
}
