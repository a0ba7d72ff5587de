import type { HeroView, RollRequest } from "../../campaign/record";
import type { Weapon } from "./improvised";
import type { RollExpression, Wanted } from "./wanted";
import { weaponAttack } from "./weapon";

const FRESH_MS = 20 * 60 * 1000;

const weaponKey = ({ itemId, name }: Weapon): string => `weapon:${itemId || name}`;
const spellKey = (name: string): string => `spell:${name}`;

/** What an attack roll was made with, for the damage that follows it. */
export function attackKey({ atk, spellAttack }: RollExpression): string | null {
  if (atk) return weaponKey(atk);
  return spellAttack ? spellKey(spellAttack) : null;
}

/** Dice of its own that a hero adds to a blow; any others are a trap's, a fall's or a foe's. */
const OF_A_BLOW = /^(?:(?:your|the|weapon|attack|bonus|extra|critical|sneak attack) )*damage$/i;

function isOfABlow({ features }: HeroView, label: string): boolean {
  const isNamed = ({ name }: { name: string }): boolean =>
    !!name && label.toLowerCase().includes(name.toLowerCase());
  return !label || OF_A_BLOW.test(label.trim()) || features.some(isNamed);
}

/**
 * What a damage roll strikes with. Dice that name no weapon follow the one in hand only when
 * they belong to the hero's blow: a natural 20 must not double a trap.
 */
export function damageWeapon(
  hero: HeroView,
  request: Wanted,
  { damage, weapon }: RollExpression,
): Weapon | undefined {
  if (!damage || request.spell) return undefined;
  const named = request.attack || weapon;
  if (!named && !isOfABlow(hero, request.label ?? "")) return undefined;
  return weaponAttack(hero, named);
}

export function damageKey(
  { criticalSpell }: RollExpression,
  weapon: Weapon | undefined,
): string | null {
  if (criticalSpell) return spellKey(criticalSpell);
  return weapon ? weaponKey(weapon) : null;
}

/** An attack in the story that was rolled. */
export interface Hit {
  turn: string;
  index: number;
  roll: RollRequest;
}

/** The hero's latest attack of that key. */
export function pendingHit({ saga }: HeroView, heroId: string, key: string): Hit | null {
  for (const turn of saga.turns.toReversed()) {
    if (turn.role !== "gm" || !turn.rolls) continue;
    const index = turn.rolls.findLastIndex(
      ({ done, rollerId, attackKey }) => done && rollerId === heroId && attackKey === key,
    );
    if (index >= 0) return { turn: turn.id, index, roll: turn.rolls[index]! };
  }
  return null;
}

/** A natural 20 doubles the dice of one damage roll, and of none much later. */
export function isCritical({ roll }: Hit): boolean {
  const { nat, criticalUsed, rolledAt = 0 } = roll;
  return nat === 20 && !criticalUsed && Date.now() - rolledAt < FRESH_MS;
}
