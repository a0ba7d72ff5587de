/*
 * Turns requests about spells and weapons into dice from the hero's sheet. A rule gives undefined
 * for a request that is not its own, so that the next can try, and an expression with an error for
 * one it recognises but has no dice for. asksDamage parts the roll to hit from the damage after
 * it, and the weapon or spell named in a damage result ties it to the attack it follows.
 */
import type { HeroView } from "../../campaign/record";
import { resolveAttack } from "../../rules/gear/ammunition";
import { spells } from "../../rules/spells";
import { d20, type Rule, tested } from "./checks";
import type { Weapon } from "./improvised";
import { asksDamage, type RollExpression, type Wanted } from "./wanted";
import { ownWeapon, weaponAttack } from "./weapon";

const refused = (error: string): RollExpression => ({ expr: "", note: "", error });

const unknownWeapon = (name: string): RollExpression =>
  refused(
    `No recorded weapon matches ${name}. Correct the request or record the actual item first.`,
  );

export const spell: Rule = (request, hero) => {
  if (!request.spell) return undefined;
  const known = spells.find(request.spell);
  const name = known?.name ?? request.spell;
  const caster = spells.stats(hero);
  // A spell missing from the list counts as an attack, so a custom one still gets its d20 when the
  // hero has caster stats.
  const isAttack = !known || known.kind === "attack";
  if (isAttack && caster && !asksDamage(request)) {
    const found = { expr: d20(caster.attack), note: `${name} (spell attack)`, spellAttack: name };
    return tested(found, hero, { test: "attack" });
  }
  const expr = known && spells.diceFor(hero, known, spells.slotFor(hero, name, known.level));
  if (expr) {
    if (known.kind === "heal") return { expr, note: `${name} healing` };
    return {
      expr,
      note: `${name} damage`,
      damage: true,
      ...(isAttack && { criticalSpell: name }),
    };
  }
  // The request's own dice are left to the fallback in rollExpr: a custom spell with 4d6 rolls
  // 4d6.
  if (request.expr) return undefined;
  return refused(
    `No recorded dice for ${name}. Supply the agreed dice expression for this custom spell.`,
  );
};

function damagingWeapon({ attack, label = "", expr }: Wanted, hero: HeroView): Weapon | undefined {
  if (attack) return weaponAttack(hero, attack);
  // Dice of its own are no weapon's, unless it names one: Sneak Attack is not the sword again.
  if (expr) return ownWeapon(hero, label);
  return weaponAttack(hero, label) ?? weaponAttack(hero);
}

export const weaponDamage: Rule = (request, hero) => {
  const { attack, expr } = request;
  if (request.spell || !asksDamage(request)) return undefined;
  const weapon = damagingWeapon(request, hero);
  if (weapon?.damage) {
    const { name, damage, away } = weapon;
    return { expr: damage, note: `${name} damage`, damage: true, weapon: name, away };
  }
  // Dice in the request help only a weapon that was found but has no damage of its own: a Net with
  // 1d4 passes on, an unknown Maul with 2d6 is refused.
  return attack && !(weapon && expr) ? unknownWeapon(attack) : undefined;
};

/** The roll to hit with a weapon: its ammunition, and what helps or hinders the hero. */
export function attackWith(hero: HeroView, weapon: Weapon): RollExpression {
  const atk = resolveAttack(hero, weapon);
  const { name, bonus, away } = weapon;
  return tested({ expr: d20(bonus), note: name, atk, away }, hero, { test: "attack" });
}

export const attack: Rule = (request, hero) => {
  if (!request.attack || asksDamage(request)) return undefined;
  const weapon = weaponAttack(hero, request.attack);
  return weapon ? attackWith(hero, weapon) : unknownWeapon(request.attack);
};
