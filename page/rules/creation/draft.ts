import { own } from "../../basics/data";
import { round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import type { CampaignAnswers } from "./answers";
import { type NewHero, newHero } from "./new-hero";
import { PRESETS, type Preset } from "./presets";

/** A campaign's answers with what several of its records are made from. */
export interface Draft {
  answers: CampaignAnswers;
  preset: Preset;
  hero: NewHero;
  modules: string[];
  gold: number;
  town: string;
  /** The player's own word for the skill track; empty when none was typed. */
  trackName: string;
}

export function newDraft(answers: CampaignAnswers): Draft {
  const gold = startingGold(answers.startGold);
  const preset =
    own(PRESETS, answers.preset ?? "") ??
    (answers.format === "standard" ? PRESETS.standard : PRESETS.blank);
  return {
    answers,
    preset,
    hero: newHero(answers.hero ?? {}),
    modules: answers.modules?.length ? [...answers.modules] : [...preset.modules],
    gold,
    town: answers.town || "Zizuziru",
    trackName: (answers.trackName ?? "").trim(),
  };
}

function startingGold(given: CampaignAnswers["startGold"]): number {
  const gold = Number(given ?? 15);
  if (!Number.isFinite(gold) || gold < 0) {
    throw new Refusal("Starting gold must be a nonnegative number.");
  }
  return round(gold);
}
