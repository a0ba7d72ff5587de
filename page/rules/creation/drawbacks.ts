import { has, own } from "../../basics/data";
import { sameName } from "../../basics/texts";
import type { HeroSheet, HeroView } from "../../campaign/record";
import { withNewScores } from "../gear/new-scores";
import { startingArmor, wornArmorClass } from "./armor";
import { choiceTaken } from "./class-choices";
import { CLASS_TRAITS } from "./class-traits";
import { CLASSES, type ClassRow } from "./classes";
import { lastingFeature } from "./features";
import { eachAbility, modifiersOf } from "./scores";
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
  const lower = (): void => {
    sheet.abilities = eachAbility((ability) => {
      const change = species?.penalty[ability];
      const score = sheet.abilities[ability];
      return change ? Math.max(LEAST_SCORE, score + change) : score;
    });
  };
  withNewScores(state, lower, cls?.weapon[2] ?? "STR");
  const modifiers = modifiersOf(sheet.abilities);
  changeHitPoints(sheet, modifiers.CON - before.CON);
  const choice = choiceTaken(className, state.features);
  // Only the class's own gear stands under the keys of creation; any other has real slots.
  sheet.ac = has(sheet.equipped, "weapon")
    ? startingArmor(cls?.ac ?? "none", choice, modifiers).ac
    : wornArmorClass(state);
  addWeaknesses(state, speciesName, species?.cons);
  addWeaknesses(state, className, own(CLASS_TRAITS, className)?.cons);
}

function changeHitPoints({ hp }: HeroSheet, change: number): void {
  hp.max = Math.max(1, hp.max + change);
  hp.cur = hp.max;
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
