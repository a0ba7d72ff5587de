/*
 * Turns wizard answers into a campaign state by passing one object through a chain of steps. The
 * answers are first resolved into a draft, a state is created from it, and the later steps change
 * that same state in place and return nothing. Optional parts depend on the draft's modules,
 * answers and preset, so the state must exist before any of them runs.
 */
import { normTrack } from "../../campaign/figures/tracks";
import type { CampaignState } from "../../campaign/record";
import { ensure as ensureSpells } from "../spells/record";
import type { CampaignAnswers } from "./answers";
import { type Draft, newDraft } from "./draft";
import { applyDrawbacks } from "./drawbacks";
import { newGuild } from "./guild";
import { newHoldings } from "./holdings";
import { trackLevels } from "./levels";
import { newCampaign } from "./new-campaign";
import type { NewHero } from "./new-hero";
import { giveStartingGear } from "./starting-gear";

/** A complete, playable campaign from the answers of the wizard, or from a few of them. */
export function blankState(answers: CampaignAnswers = {}): CampaignState {
  const draft = newDraft(answers);
  const state = newCampaign(draft);
  giveStartingGear(state, draft.hero);
  // Only a campaign with the character module gets its spell record here, and it is looked up by
  // the class's display name, unlike the drawbacks, which go by key.
  if (draft.modules.includes("character")) ensureSpells(state, draft.hero.cls.name);
  if (draft.hero.answers.drawbacks) takeDrawbacks(state, draft.hero);
  addSkillTrack(state, draft);
  addHoldingsAndGuild(state, draft);
  return state;
}

function takeDrawbacks(state: CampaignState, { species, cls }: NewHero): void {
  // By key, not by name: a class of the player's own may be called "Fighter" too.
  applyDrawbacks(state, species.key, cls.key, cls.row);
  // The features alone only describe the drawbacks; this entry in the campaign's rules asks for
  // them to be enforced. It is appended, so rules already in the state stay.
  state.rules.push({
    k: "Drawbacks",
    v: "This campaign uses optional species and class drawbacks (house rule). Each hero’s drawbacks are listed as Drawback features — enforce them.",
  });
}

function addSkillTrack(state: CampaignState, { answers, preset, trackName }: Draft): void {
  const { progression, campaign } = state;
  // A track named by the player replaces the whole list with one entry, but only when the preset
  // brings no track of its own. With a preset track the name is passed over here and the branch
  // below runs instead.
  if (trackName && !preset.track) progression.tracks = [normTrack({ name: trackName })];
  else if (answers.track || preset.track) {
    // The levels are built from the label already stored in the state, so the campaign labels must
    // be set before this step.
    progression.smithLevels = trackLevels(campaign.labels.track);
  }
}

function addHoldingsAndGuild(
  state: CampaignState,
  { answers, preset, modules, town }: Draft,
): void {
  if (modules.includes("holdings")) {
    // The preset outranks the player's choice, and "town" is the last resort. The name below uses
    // || instead of ??, so an empty text field also falls back to the draft's town.
    const type = preset.holdings ?? answers.holdingsType ?? "town";
    state.holdings = newHoldings(type, answers.holdingsName || town);
  }
  if (modules.includes("guild")) state.guild = newGuild(answers.guildName);
}
