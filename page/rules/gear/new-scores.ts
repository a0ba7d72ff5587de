import { num } from "../../basics/numbers";
import { mod } from "../../campaign/figures/skills";
import type { Ability, Attack, HeroView } from "../../campaign/record";
import { diceWith } from "../creation/sheet";
import { duelingBonus, modifierWith } from "./attack-rows";

interface Added {
  hit: number;
  damage: number;
}

/** What the hero adds to the attack; without its weapon, the usual ability does. */
function addedTo(hero: HeroView, { itemId }: Attack, usual?: Ability): Added {
  const item = itemId && hero.items.find(({ id }) => id === itemId);
  if (!item) {
    const modifier = usual ? mod(hero.character.abilities[usual]) : 0;
    return { hit: modifier, damage: modifier };
  }
  const hit = modifierWith(hero, item);
  return { hit, damage: hit + duelingBonus(hero, item) };
}

/** Moves the attack with what is added to it; what else the damage holds stays in it. */
function shift(attack: Attack, before: Added, now: Added): void {
  attack.bonus += now.hit - before.hit;
  if (now.damage === before.damage) return;
  const modifier = /[+-]\d+$/.exec(attack.damage)?.[0] ?? "";
  const dice = attack.damage.slice(0, attack.damage.length - modifier.length);
  attack.damage = diceWith(dice, num(modifier) + now.damage - before.damage);
}

/**
 * Makes a change that may reach a hero's abilities or fighting style: initiative and attacks follow,
 * unless the change writes them anew itself.
 */
export function withNewScores<Result>(
  hero: HeroView,
  change: () => Result,
  usual?: Ability,
): Result {
  const { character } = hero;
  const { initiative, attacks, abilities } = character;
  const dexterity = mod(abilities.DEX);
  const struck = attacks.map((attack) => addedTo(hero, attack, usual));
  const result = change();
  attacks.forEach((attack, index) => {
    if (!attack.manual) shift(attack, struck[index]!, addedTo(hero, attack, usual));
  });
  if (character.initiative === initiative) {
    character.initiative += mod(character.abilities.DEX) - dexterity;
  }
  return result;
}
