import { derive } from "../../campaign/figures/derive";
import type { HeroView } from "../../campaign/record";
import { withYou } from "../../rules/actions/with-you";
import { attackResourceIssue } from "../../rules/gear/ammunition";
import { wielded } from "../../rules/gear/attack-list";
import { attackFor, attackFromItem, attackHere, attackItem } from "../../rules/gear/attack-rows";
import { unarmed } from "../../rules/gear/unarmed";
import type { PartyEntry } from "../../rules/heroes/list";
import { improvised, type Weapon } from "./improvised";
import type { RollExpression } from "./wanted";

/** "Light Crossbow" and "light-crossbow" are the same weapon. */
const keyOf = (name: string): string => name.toLowerCase().replace(/[^\p{L}\p{N}]/gu, "");

/** The weapon in a text such as "Longsword damage"; empty when it names none. */
const weaponIn = (text: string): string =>
  text
    .trim()
    .toLowerCase()
    .replace(/(?:^|\s+)(?:attack|damage|to hit)$/, "");

/** An attack that the hero has, by its name: from the sheet, from their gear, or their fists. */
export function ownWeapon(hero: HeroView, name: string): Weapon | undefined {
  const wanted = weaponIn(name);
  // "Sneak Attack" may be an attack's whole name.
  const keys = [keyOf(name), keyOf(wanted)];
  const isMeant = (one: { name: string }): boolean => keys.includes(keyOf(one.name));
  if (!wanted) return undefined;
  const attack = hero.character.attacks.find(isMeant);
  if (attack) {
    if (attackHere(hero, attack)) return attack;
    return { ...attack, away: attackItem(hero, attack)?.location || "not in inventory" };
  }
  const item = derive(hero).items.find((one) => isMeant(one) && one.onHand > 0 && withYou(one));
  const made = item && (attackFor(hero, item) ?? attackFromItem(hero, item));
  if (made) return made;
  return keys.includes("unarmedstrike") ? unarmed(hero) : undefined;
}

function inHand(hero: HeroView): Weapon | undefined {
  return wielded(hero) ?? hero.character.attacks.find((attack) => attackHere(hero, attack));
}

/** What the hero attacks with. A name that isn't known never turns into another weapon. */
export function weaponAttack(hero: HeroView, name = ""): Weapon | undefined {
  const wanted = weaponIn(name);
  return wanted ? (ownWeapon(hero, name) ?? improvised(hero, wanted)) : inHand(hero);
}

/** What keeps a hero from rolling with the weapon now; empty when nothing does. */
export function weaponIssue(
  { name, view }: PartyEntry,
  { atk, away, weapon }: RollExpression,
): string {
  if (!away) return (atk && attackResourceIssue(view, atk)) || "";
  const what = weapon || atk?.name || "weapon";
  return `${name}'s ${what} isn't with them (${away}). Pick it up first, or attack with something in hand.`;
}
