/*
 * Builds the d20 rolls that aren't attacks: death saves, skill and ability checks, saving throws
 * and initiative. Each rule looks for its own kind of request, takes the bonus from the sheet and
 * gives undefined when the request is for something else. Apart from the death save, they pass
 * their result through tested, which adds the reasons for advantage and disadvantage that the
 * hero's conditions bring.
 */
import type { Test } from "../../campaign/figures/conditions";
import { mod, saveBonus, signed, skillBonus, stealthDis } from "../../campaign/figures/skills";
import type { Ability, HeroView } from "../../campaign/record";
import { conditionFlags } from "./conditions";
import type { RollExpression, Wanted } from "./wanted";
import { abilityIn, skillsIn } from "./words";

/** Reads a request against a hero's sheet; nothing when it asks for something else. */
export type Rule = (request: Wanted, hero: HeroView) => RollExpression | undefined;

interface Tested {
  test: Test;
  ability?: Ability;
  /** What hinders this roll besides the hero's conditions. */
  hindrance?: string | false;
}

/** The expression with what the hero's conditions do to it. */
export function tested(
  found: RollExpression,
  { character }: HeroView,
  { test, ability, hindrance }: Tested,
): RollExpression {
  const { why, plus } = conditionFlags(character, test, ability);
  const against = hindrance ? [hindrance, ...why] : why;
  // Both sides can be set at once. They are not cancelled here, so that the reasons for each
  // survive.
  return {
    ...found,
    ...(against.length && { dis: true, disWhy: against.join(", ") }),
    ...(plus.length && { adv: true, advWhy: plus.join(", ") }),
  };
}

export const d20 = (bonus: unknown): string => `1d20${signed(bonus)}`;

/**
 * The die is fixed, whatever dice the request brings: "1d20+5" still gives a plain 1d20. It skips
 * tested, so conditions don't touch it.
 */
export const deathSave: Rule = ({ death, label = "" }) =>
  death || /death sav/i.test(label) ? { expr: "1d20", note: "Death save", death: true } : undefined;

function abilityCheck(hero: HeroView, ability: Ability): RollExpression {
  const expr = d20(mod(hero.character.abilities[ability] ?? 10));
  return tested({ expr, note: `${ability} check` }, hero, { test: "check" });
}

export const skill: Rule = (request, hero) => {
  const { save, ability, attack, expr, label = "" } = request;
  // The label is searched for a skill only when the request names no save, ability, attack or
  // dice; otherwise a passing word in it could take over the roll.
  const isOther = save || ability || attack || expr;
  const named = skillsIn(request.skill || (isOther ? "" : label), hero);
  if (!named.length) {
    // An ability given as a skill still works: "STR" becomes a STR check. A tool is neither, and
    // goes on to the later rules.
    const other = abilityIn(request.skill ?? "");
    return other && abilityCheck(hero, other);
  }
  const bonus = (one: string): number => skillBonus(hero, one);
  // The highest bonus wins, and a tie keeps the skill named first: Acrobatics +2 against Athletics
  // +5 gives Athletics.
  const best = named.reduce((one, other) => (bonus(other) > bonus(one) ? other : one));
  const choice = named.length > 1 ? ` (your best of ${named.join(" / ")})` : "";
  const hindrance = best === "Stealth" && stealthDis(hero) && "heavy armor";
  const found = { expr: d20(bonus(best)), note: best + choice };
  return tested(found, hero, { test: "check", hindrance });
};

export const savingThrow: Rule = ({ save, label = "" }, hero) => {
  const ability = save && (abilityIn(save.toUpperCase()) ?? abilityIn(label));
  if (!ability) return undefined;
  const found = { expr: d20(saveBonus(hero, ability)), note: `${ability} save` };
  // The ability goes along because some conditions hinder one kind of save only, as Restrained
  // does with DEX.
  return tested(found, hero, { test: "save", ability });
};

export const ability: Rule = (request, hero) => {
  const named = request.ability && abilityIn(request.ability.toUpperCase());
  return named ? abilityCheck(hero, named) : undefined;
};

export const initiative: Rule = ({ label = "" }, hero) => {
  if (!/initiative/i.test(label)) return undefined;
  const found = { expr: d20(hero.character.initiative), note: "Initiative" };
  return tested(found, hero, { test: "check" });
};
