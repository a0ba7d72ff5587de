/*
 * Gathers what the dice need to know to sound right: the weapon, a spell, damage, an attack and
 * the DC. The result is spread into the options of a throw, so what doesn't apply is left out
 * instead of being set to undefined.
 */
import { textOf } from "../../campaign/figures/collections";
import type { RolledWeapon, RollOptions } from "../../campaign/figures/rolls";
import type { HeroView } from "../../campaign/record";
import { itemOf } from "../../rules/actions/items";
import type { Weapon } from "./improvised";
import { type RollExpression, targetOf, type Wanted } from "./wanted";

type Sounds = Pick<RollOptions, "weapon" | "spell" | "damage" | "attack" | "dc">;

function weaponSound(hero: HeroView, weapon: Weapon): RolledWeapon {
  const { name, type, notes, improvised, itemId } = weapon;
  const item = itemId ? itemOf(hero, itemId) : undefined;
  const kind = item && { props: textOf(item.props), category: textOf(item.category) };
  return { name, type, ...(notes && { notes }), ...(improvised && { improvised }), ...kind };
}

/** What a roll is to sound like. */
export function sfxInfo(
  hero: HeroView,
  request: Wanted,
  expression: RollExpression,
  damageWeapon?: Weapon,
): Sounds {
  const { atk, spellAttack, damage } = expression;
  // The weapon of a damage roll steps in where the expression has none; it does not make the roll
  // an attack.
  const weapon = atk ?? damageWeapon;
  const spell = request.spell || spellAttack;
  const dc = targetOf(request);
  return {
    ...(weapon && { weapon: weaponSound(hero, weapon) }),
    ...(spell && { spell }),
    ...(damage && { damage }),
    ...((atk || spellAttack) && { attack: true }),
    ...(dc !== null && { dc }),
  };
}
