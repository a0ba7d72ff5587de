import { has, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { mod } from "../../campaign/figures/skills";
import type { Ability, Attack, HeroSheet, HeroView } from "../../campaign/record";
import { attackFromItem } from "../gear/attack-rows";
import { startingArmor, wornArmorClass } from "./armor";
import { choiceTaken } from "./class-choices";
import { CLASS_TRAITS } from "./class-traits";
import { CLASSES, type ClassRow } from "./classes";
import { lastingFeature } from "./features";
import { eachAbility, modifiersOf } from "./scores";
import { diceWith } from "./sheet";
import { SPECIES_TRAITS } from "./species-traits";
import { traitLine } from "./traits";

/** No drawback takes a score below this. */
export const LEAST_SCORE = 3;

/**
 * The optional house rule, on a hero that was just made: the species costs ability points,
 * and every weakness stands on the sheet. Only the maker of a class from the player's own
 * rulebook knows its row, and hands it in.
 */
export function applyDrawbacks(
  state: HeroView,
  speciesName: string,
  className: string,
  cls: ClassRow | undefined = own(CLASSES, className),
): void {
  const sheet = state.character;
  const species = own(SPECIES_TRAITS, speciesName);
  const before = modifiersOf(sheet.abilities);
  const weapon = cls?.weapon[2] ?? "STR";
  const struck = sheet.attacks.map((attack) => bonusOf(state, attack, weapon));
  sheet.abilities = eachAbility((ability) => {
    const change = species?.penalty[ability];
    const score = sheet.abilities[ability];
    return change ? Math.max(LEAST_SCORE, score + change) : score;
  });
  const modifiers = modifiersOf(sheet.abilities);
  sheet.initiative = modifiers.DEX;
  changeHitPoints(sheet, modifiers.CON - before.CON);
  const choice = choiceTaken(className, state.features);
  // Only the class's own gear stands under the keys of creation; any other has real slots.
  sheet.ac = has(sheet.equipped, "weapon")
    ? startingArmor(cls?.ac ?? "none", choice, modifiers).ac
    : wornArmorClass(state);
  sheet.attacks.forEach((attack, index) => {
    shift(attack, bonusOf(state, attack, weapon) - struck[index]!);
  });
  addWeaknesses(state, speciesName, species?.cons);
  addWeaknesses(state, className, own(CLASS_TRAITS, className)?.cons);
}

function changeHitPoints({ hp }: HeroSheet, change: number): void {
  hp.max = Math.max(1, hp.max + change);
  hp.cur = hp.max;
}

/** What the attack adds by the ability that it uses: a kit's weapon may use another than the class's. */
function bonusOf(state: HeroView, { itemId }: Attack, ability: Ability): number {
  const item = itemId && state.items.find(({ id }) => id === itemId);
  const made = item && attackFromItem(state, item);
  return made ? made.bonus : mod(state.character.abilities[ability]);
}

/** Moves the attack with its ability; what else the damage holds stays in it. */
function shift(attack: Attack, change: number): void {
  if (change === 0) return;
  attack.bonus += change;
  const modifier = /[+-]\d+$/.exec(attack.damage)?.[0] ?? "";
  const dice = attack.damage.slice(0, attack.damage.length - modifier.length);
  attack.damage = diceWith(dice, num(modifier) + change);
}

/** The feature under which a class's or species' weaknesses stand. */
const drawbacksOf = (name: string): string => `${name} drawbacks`;

/** A hero who turns out to be of another class has its weaknesses, and no longer the old ones. */
export function exchangeWeaknesses(state: HeroView, before: string, after: string): void {
  const old = state.features.findIndex(({ name }) => sameName(name, drawbacksOf(before)));
  if (old < 0) return;
  state.features.splice(old, 1);
  addWeaknesses(state, after, own(CLASS_TRAITS, after)?.cons);
}

function addWeaknesses(state: HeroView, name: string, weaknesses: readonly string[] = []): void {
  if (weaknesses.length === 0) return;
  state.features.push(
    lastingFeature({
      name: drawbacksOf(name),
      type: "Drawback",
      effect: weaknesses.map(traitLine).join(" · "),
      notes: "Optional drawbacks (house rule) — the Game Master enforces these.",
    }),
  );
}
