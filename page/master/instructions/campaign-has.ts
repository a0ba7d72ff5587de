import { deathRule } from "../../campaign/figures/defaults";
import { guideForGM } from "../../campaign/figures/guide";
import type { CampaignState } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import type { UpdateName } from "../../rules/keys/table";

/** Rules of what a campaign doesn't have would only take the Game Master's attention. */
const HAS = {
  hunger: ({ campaign }: CampaignState) => campaign.modules.includes("survival"),
  respawn: (state: CampaignState) => deathRule(state) === "respawn",
  party: on,
  guide: (state: CampaignState) => guideForGM(state) !== "",
  /** Skills that the heroes level apart from their character's level. */
  tracks: ({ progression }: CampaignState) =>
    progression.tracks.length > 0 || progression.smithLevels.length > 0,
  caster: (state: CampaignState) => list(state).some(({ view }) => view.character.spellcasting),
  fight: ({ combat }: CampaignState) => combat.active,
  /** A fight whose end is still to be settled. */
  unsettled: ({ encounters = [] }: CampaignState) => encounters.some(({ pending }) => pending),
  /** People who work for the heroes. */
  crew: ({ campaign, ventures = [] }: CampaignState) =>
    ["ventures", "business", "guild", "holdings"].some((one) => campaign.modules.includes(one)) ||
    ventures.some(({ link }) => !link),
} as const;

export type Subject = keyof typeof HAS;

/** A rule, or one that only a campaign with its subject needs. */
export type Rule = string | { of: Subject; text: string };

export const campaignHas = (state: CampaignState, subject: Subject | undefined): boolean =>
  !subject || HAS[subject](state);

/** The rules that this campaign has a use for. */
export function meant(state: CampaignState, rules: readonly Rule[]): string[] {
  const useful = rules.filter((rule) => typeof rule === "string" || campaignHas(state, rule.of));
  return useful.map((rule) => (typeof rule === "string" ? rule : rule.text));
}

/** The keys that speak of one of them alone. */
export const SUBJECT_OF: Partial<Record<UpdateName, Subject>> = {
  survival: "hunger",
  defeat: "respawn",
  give: "party",
  settleCombat: "unsettled",
  spells: "caster",
  ventures: "crew",
};
