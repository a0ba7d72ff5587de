/*
 * Brings a new hero into a running campaign. The hero is first made as the lead of a separate,
 * temporary campaign with the same rules, then packed into a row of the party. enroll() does this
 * without a word in the journal; add() also writes the entry.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { seqId } from "../../campaign/figures/ids";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState } from "../../campaign/record";
import type { CampaignAnswers, HeroAnswers } from "../creation/answers";
import { blankState } from "../creation/blank-state";
import { migrate as migrateGear } from "../gear/corrections";
import { color } from "../heroes/colors";
import { list } from "../heroes/list";
import { pack, view } from "../heroes/model";
import { ensure } from "./ensure";
import { migrate } from "./migrate";

export interface Newcomer {
  hero: HeroAnswers;
  player?: string;
  startGold?: CampaignAnswers["startGold"];
}

/** A campaign of the same rules with the newcomer as its hero: from it the hero is taken. */
function campaignFor({ campaign }: CampaignState, { hero, startGold }: Newcomer): CampaignState {
  const { name, preset, format, modules } = campaign;
  const setting: { era?: string } = campaign.setting || {};
  // The hero's own era wins, then the campaign's, then "medieval"; an empty text falls through
  // like a missing one.
  const era = hero.era || setting.era || "medieval";
  const made = blankState({ name, preset, format, modules, startGold, hero: { ...hero, era } });
  migrateGear(made);
  // The temporary campaign is not kept, only what pack() takes from it, so the profile goes onto
  // the character too.
  made.character.profile = made.story.profile;
  return made;
}

/** Makes a hero by the campaign's own rules and gives them a place in the party. */
export function enroll(st: CampaignState, newcomer: Newcomer): string {
  const party = ensure(st);
  const made = campaignFor(st, newcomer);
  // Replies of the Game Master name heroes by name, so two alike could not be told apart. The
  // check comes before an id is taken.
  if (list(st).some((entry) => sameName(entry.name, made.character.name))) {
    throw new Refusal("A hero with that name is already in this party. Add a distinguishing name.");
  }
  const id = seqId(party.usedIds, "H");
  party.usedIds.push(id);
  // The colour's index is read before the push, so a third hero gets index 2. The empty logs and
  // caches must follow the spread to replace the packed ones.
  party.heroes.push({
    id,
    player: newcomer.player ?? "",
    color: color(undefined, party.heroes.length),
    bundle: { ...pack(made), ledger: [], xpLog: [], caches: [] },
    joined: num(st.meta.day),
  });
  // Runs after the push, so that the new row is there when the campaign is migrated.
  migrate(st);
  return id;
}

/**
 * The text in `who` stands between commas in the sentence: "Birch, Elf Bard (played by Mira),
 * joins the adventure."
 */
export function tellOfJoining(st: CampaignState, name: string, who: string): void {
  journal(st, `${name} joins the party`, `${name}, ${who}, joins the adventure.`);
}

/** Adds a player's new hero to the party; gives the hero's id. */
export function add(st: CampaignState, newcomer: Newcomer): string {
  const id = enroll(st, newcomer);
  const { name, ancestry, classPath } = view(st, id).character;
  const played = newcomer.player ? ` (played by ${newcomer.player})` : "";
  tellOfJoining(st, name, `${ancestry} ${classPath}${played}`);
  return id;
}
