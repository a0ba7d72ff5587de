import { get } from "../live/open";
import type { DeathRule, HeroView } from "../record";
import { FIRST_ID } from "../saves/keys";

/* What holds in a campaign, by its own settings or else by its kind. */

export interface JobWord {
  many: string;
  one: string;
  lower: string;
}

/** What the campaign calls its job board. */
export function jobWord(state: HeroView = get()): JobWord {
  const { labels, format, preset } = state.campaign;
  const usual = format === "standard" ? "Quests" : preset === "guild" ? "Missions" : "Contracts";
  const many = labels.contracts || usual;
  const lower = many.toLowerCase();
  return { many, one: lower.replace(/s$/, ""), lower };
}

/** Where a new item lands that names no place. */
export function defaultLocation(state: HeroView): string {
  return state.campaign.modules.includes("business") ? "Forge" : "Carried";
}

export function deathRule(state: HeroView = get()): DeathRule {
  const told = state.rules.some(({ k }) => k === "Death rule" || k === "Respawn");
  return state.settings.deathRule || (told ? "respawn" : "standard");
}

/** Where heroes wake under the respawn rule. */
export function homeTown(state: HeroView = get()): string {
  const { id, setting } = state.campaign;
  const town = setting ? setting.town : "";
  return town || (id === FIRST_ID ? "Briar Glen" : "the nearest town");
}
