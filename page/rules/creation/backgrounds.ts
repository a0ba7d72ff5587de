/*
 * Holds a fixed table from background name to the two skills it trains, typed so that a misspelt
 * skill doesn't compile.
 */
import type { SkillName } from "../../campaign/figures/skills";

/**
 * Checked with satisfies instead of a type annotation, which would widen the keys to string and
 * leave BackgroundName without its names.
 */
const rows = {
  Acolyte: ["Insight", "Religion"],
  Criminal: ["Deception", "Stealth"],
  "Folk Hero": ["Animal Handling", "Survival"],
  Noble: ["History", "Persuasion"],
  Sage: ["Arcana", "History"],
  Soldier: ["Athletics", "Intimidation"],
  "Guild Artisan": ["Insight", "Persuasion"],
  Outlander: ["Athletics", "Survival"],
  Entertainer: ["Acrobatics", "Performance"],
  Hermit: ["Medicine", "Religion"],
  Sailor: ["Athletics", "Perception"],
  Urchin: ["Sleight of Hand", "Stealth"],
} satisfies Record<string, readonly [SkillName, SkillName]>;

export type BackgroundName = keyof typeof rows;

/** The two skills that each background trains. */
export const BACKGROUNDS: Readonly<Record<BackgroundName, readonly [SkillName, SkillName]>> = rows;
