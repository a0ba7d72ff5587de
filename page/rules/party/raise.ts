import { clamp, num } from "../../basics/numbers";
import { experience } from "../../campaign/figures/tracks";
import type { CampaignState, HeroView } from "../../campaign/record";
import { xp } from "../actions/experience";
import { levelUp } from "../actions/level-up";
import { withHero } from "../heroes/model";
import { classOf } from "../levels/class-table";
import { hpGain, newFeatures, prof } from "../levels/rewards";

const HIGHEST = 20;

/** A level as a form, a friend or the Game Master gives it. */
export function levelFrom(value: unknown): number {
  return clamp(Math.round(num(value)), 1, HIGHEST);
}

export interface Rise {
  /** What the award says of the experience that the level takes. */
  notes: string;
  /** Adds the class features of every level on the way. */
  features: boolean;
}

/** Raises a hero level by level, with the experience that the last one takes; never lowers. */
export function rise(hero: HeroView, level: number, { notes, features }: Rise): void {
  const { character, progression } = hero;
  if (character.level >= level) return;
  const threshold = progression.charLevels.find((row) => row.level === level)?.xp ?? 0;
  const missing = threshold - experience(hero).charXP;
  if (missing > 0) xp(hero, { charXP: missing, activity: `Joined at level ${level}`, notes });
  while (character.level < level) {
    const next = character.level + 1;
    const effect = `${classOf(character)} level ${next}`;
    const names = features ? newFeatures(character, next) : [];
    levelUp(hero, {
      hpGain: hpGain(character, hero.features),
      proficiency: prof(next),
      features: names.map((name) => ({ name, effect })),
    });
  }
}

/** Brings a new hero to the level picked for them. */
export function raiseTo(st: CampaignState, id: string, level: unknown): void {
  const notes = "Starts at the level picked when joining";
  withHero(st, id, (hero) => rise(hero, levelFrom(level), { notes, features: true }));
}
