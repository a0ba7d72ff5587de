import { has, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import type { Attack, HeroView } from "../../campaign/record";
import { startingArmor, wornArmorClass } from "./armor";
import { choiceTaken } from "./class-choices";
import { CLASS_TRAITS } from "./class-traits";
import { CLASSES } from "./classes";
import { lastingFeature } from "./features";
import { eachAbility, modifiersOf } from "./scores";
import { diceWith } from "./sheet";
import { SPECIES_TRAITS } from "./species-traits";
import { traitLine } from "./traits";

const LEAST_SCORE = 3;

/**
 * The optional house rule, on a hero that was just made: the species costs ability points,
 * and every weakness stands on the sheet. Only the maker of a class from the player's own
 * rulebook knows its armor kind, and hands it in.
 */
export function applyDrawbacks(
  state: HeroView,
  speciesName: string,
  className: string,
  armorKind?: string,
): void {
  const sheet = state.character;
  const species = own(SPECIES_TRAITS, speciesName);
  const cls = own(CLASSES, className);
  const before = modifiersOf(sheet.abilities);
  sheet.abilities = eachAbility((ability) => {
    const change = species?.penalty[ability];
    const score = sheet.abilities[ability];
    return change ? Math.max(LEAST_SCORE, score + change) : score;
  });
  const modifiers = modifiersOf(sheet.abilities);
  sheet.initiative = modifiers.DEX;
  const kind = armorKind ?? cls?.ac ?? "none";
  const choice = choiceTaken(className, state.features);
  // Only the class's own gear stands under the keys of creation; any other has real slots.
  sheet.ac = has(sheet.equipped, "weapon")
    ? startingArmor(kind, choice, modifiers).ac
    : wornArmorClass(state);
  const [attack] = sheet.attacks;
  const ability = cls?.weapon[2];
  if (attack && ability) shift(attack, modifiers[ability] - before[ability]);
  addWeaknesses(state, speciesName, species?.cons);
  addWeaknesses(state, className, own(CLASS_TRAITS, className)?.cons);
}

/** Moves the attack with its ability; what else the damage holds stays in it. */
function shift(attack: Attack, change: number): void {
  if (change === 0) return;
  attack.bonus += change;
  const modifier = /[+-]\d+$/.exec(attack.damage)?.[0] ?? "";
  const dice = attack.damage.slice(0, attack.damage.length - modifier.length);
  attack.damage = diceWith(dice, num(modifier) + change);
}

function addWeaknesses(state: HeroView, name: string, weaknesses: readonly string[] = []): void {
  if (weaknesses.length === 0) return;
  state.features.push(
    lastingFeature({
      name: `${name} drawbacks`,
      type: "Drawback",
      effect: weaknesses.map(traitLine).join(" · "),
      notes: "Optional drawbacks (house rule) — the Game Master enforces these.",
    }),
  );
}
