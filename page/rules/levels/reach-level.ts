import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { derive } from "../../campaign/figures/derive";
import { ABILITIES, ABILITY_NAMES } from "../../campaign/figures/skills";
import type { HeroSheet, HeroView } from "../../campaign/record";
import { levelUp } from "../actions/level-up";
import { keepingArmor } from "../gear/armor-class";
import { withNewScores } from "../gear/new-scores";
import { find, sameSpell } from "../spells/list";
import { newSpell } from "../spells/record";
import { canLearn } from "./next-level";
import type { Suggestion } from "./suggestions";

/** What the player chose for a new level. */
export interface LevelChoices {
  hpGain: number;
  /** Left out, the sheet keeps its own. */
  proficiency: number | null;
  suggestion?: Suggestion | undefined;
  /** The player's own features; those without a name are none. */
  features: readonly Suggestion[];
  spell: string;
  notes: string;
}

const MOST_SCORE = 20;

/** "+1 Strength, +1 Constitution" as an improvement raises both. */
function improve({ abilities }: HeroSheet, { name, effect }: Suggestion): void {
  if (!effect.startsWith("Ability Score Improvement:")) return;
  for (const [, points, word] of name.matchAll(/\+(\d) (\w+)/g)) {
    const ability = ABILITIES.find((one) => ABILITY_NAMES[one] === word);
    if (!ability) continue;
    const score = abilities[ability] ?? 10;
    // A score that is higher already, by magic or by birth, stays.
    abilities[ability] = Math.max(score, Math.min(MOST_SCORE, score + num(points)));
  }
}

/** "Expertise: Stealth" doubles what the sheet rolls with. */
function master(sheet: HeroSheet, { name }: Suggestion): void {
  const [, skill] = /^Expertise: (.+)$/.exec(name) ?? [];
  if (skill) sheet.expertise = [...new Set([...sheet.expertise, skill])];
}

function learn(hero: HeroView, wanted: string, level: number): void {
  const { spellcasting } = hero.character;
  if (!wanted || !spellcasting) return;
  const listed = find(wanted);
  if (listed && !canLearn(hero, listed, level)) {
    throw new Refusal("That spell is not available to this class at the new level.");
  }
  const name = listed?.name ?? wanted;
  if (spellcasting.spells.some((known) => sameSpell(known.name, name))) return;
  spellcasting.spells.push(newSpell(name, listed?.level ?? 1, `Learned at level ${level}`));
}

/** Takes the hero to that level, with all that was chosen for it. */
export function reachLevel(hero: HeroView, level: number, choices: LevelChoices): void {
  const { char } = derive(hero);
  if (char.level !== level - 1 || !char.levelUpReady) {
    throw new Refusal("The hero’s level or XP changed. Reopen Level up.");
  }
  const { hpGain, proficiency, suggestion, features, spell, notes } = choices;
  learn(hero, spell, level);
  const named = [suggestion, ...features].filter((one) => one !== undefined && one.name !== "");
  const rise = (): void => {
    if (suggestion) {
      improve(hero.character, suggestion);
      master(hero.character, suggestion);
    }
    levelUp(hero, {
      expectedLevel: level - 1,
      hpGain,
      proficiency,
      features: named as Suggestion[],
      notes,
    });
  };
  keepingArmor(hero, () => withNewScores(hero, rise));
}
