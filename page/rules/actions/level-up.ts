/*
 * Raises a hero by one level in place and records it in the XP log and the journal. `levelUp`
 * first runs `check`, which throws before anything has changed, then updates the figures, the
 * features the hero has and the new ones. `writeDown` comes last because it reads the finished
 * sheet.
 */
import { Refusal } from "../../basics/refusal";
import { countedUses, growPools } from "../../campaign/figures/counted-uses";
import { journal } from "../../campaign/figures/journal";
import type { Feature, HeroSheet, HeroView } from "../../campaign/record";
import { xp } from "./experience";

export interface LevelUp {
  hpGain: number;
  /** The level that the player saw: refused when the hero has another by now. */
  expectedLevel?: number;
  /** The new bonus; left out, the sheet keeps its own. */
  proficiency?: number | null;
  features?: readonly (Partial<Feature> & Pick<Feature, "name">)[];
  notes?: string;
}

const HIGHEST = 20;

const isWhole = (value: number, least: number, most: number): boolean =>
  Number.isInteger(value) && value >= least && value <= most;

/** The new bonus counts in every attack that the hero is proficient with. */
function setProficiency(character: HeroSheet, bonus: number): void {
  // Taken before the old value is overwritten. Adding the difference keeps the other parts of an
  // attack's bonus, and an attack without a `proficient` mark counts as proficient.
  const more = bonus - character.proficiency;
  character.proficiency = bonus;
  for (const attack of character.attacks) {
    if (attack.proficient !== false && !attack.manual) attack.bonus += more;
  }
}

function check({ level }: HeroSheet, { expectedLevel, hpGain, proficiency }: LevelUp): void {
  if (expectedLevel !== undefined && expectedLevel !== level) {
    throw new Refusal(
      "This level-up has already been applied or the hero level changed. Reopen Level up.",
    );
  }
  // This is the level before the raise, so 19 is the highest that may pass.
  if (!isWhole(level, 1, HIGHEST - 1)) {
    throw new Refusal("This hero is outside the supported level-up range.");
  }
  // Tested before rounding, so the later `Math.round` can't give a gain below 1.
  if (!Number.isFinite(hpGain) || hpGain < 1) throw new Refusal("HP gain must be at least 1.");
  if (proficiency != null && !isWhole(proficiency, 2, 6)) {
    throw new Refusal("Proficiency must be a whole bonus from 2 to 6.");
  }
}

/** Raises the hero by one level; damage taken stays taken. */
export function levelUp(s: HeroView, step: LevelUp): void {
  const { character } = s;
  check(character, step);
  const { proficiency, features = [] } = step;
  const { hp, hitDice } = character;
  const gain = Math.round(step.hpGain);
  character.level += 1;
  hp.max += gain;
  // Adding one gain to both figures keeps the damage taken; a hero at 0 stays there, because a
  // level doesn't wake anyone.
  hp.cur = hp.cur > 0 ? Math.min(hp.max, hp.cur + gain) : 0;
  hitDice.max += 1;
  hitDice.cur = Math.min(hitDice.max, hitDice.cur + 1);
  if (proficiency != null) setProficiency(character, proficiency);
  // Needs the level already raised, and runs before new features are added, so it grows only those
  // the hero had.
  growPools(s.features, character.level);
  for (const feature of features) {
    const uses = countedUses(s, feature.name);
    // A name that merely raises the counts of features the hero has adds no row, though the
    // journal still lists it.
    if (!uses) continue;
    // Later spreads win: the feature's own fields override the counts read from its name, and both
    // override the defaults.
    s.features.push({
      type: "Class",
      effect: "",
      usesMax: null,
      usesLeft: null,
      recovery: "Permanent",
      status: "Unlocked",
      notes: `Gained at level ${character.level}`,
      ...uses,
      ...feature,
    });
  }
  writeDown(s, gain, step);
}

function writeDown(s: HeroView, gain: number, { features = [], notes }: LevelUp): void {
  const { name, level, classPath, hp, hitDice, hitDie, proficiency } = s.character;
  const figures = `+${gain} max HP (${hp.max}); Hit Dice ${hitDice.max}${hitDie || ""}; proficiency +${proficiency}`;
  xp(s, {
    id: `LEVEL-${String(level).padStart(3, "0")}`,
    activity: `Character level ${level} reached`,
    relatedId: classPath,
    notes: notes ? `${figures}. ${notes}` : figures,
  });
  const news = features.length ? `, new: ${features.map((one) => one.name).join(", ")}` : "";
  const text = `${name} reached character level ${level}: +${gain} HP (max ${hp.max}), ${hitDice.max} Hit Dice${news}.`;
  journal(s, `Level ${level}!`, notes ? `${text} ${notes}` : text);
}
