import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState, HeroView } from "../../campaign/record";
import { TW } from "../../tw";
import { activeId, hero, view } from "../heroes/model";
import { ensure } from "./ensure";
import { leaveFight } from "./scene";

/** Takes a hero out of the party with all they own; their id is never given again. */
export function remove(st: CampaignState, id: string): boolean {
  if (!st.party || id === activeId(st)) return false;
  const party = ensure(st);
  party.heroes = party.heroes.filter((row) => row.id !== id);
  leaveFight(st, id);
  const [first, second] = party.heroes;
  // A campaign of one hero has no button that brings them back to the table.
  if (first && !second) Object.assign(first, { away: false, present: true });
  return true;
}

/** Whether the host may remove that player's hero now: nobody may be playing them. */
export function canRemove(s: HeroView, id: string): boolean {
  const row = hero(s, id);
  if (!row || row.companion || id === activeId(s) || TW.coop?.role === "guest") return false;
  const guests = [...(TW.coop?.guests.values() ?? [])];
  return !guests.some((guest) => guest.heroId === id);
}

export function removePlayerHero(st: CampaignState, id: string): boolean {
  if (!canRemove(st, id)) {
    throw new Refusal("That hero cannot be removed right now (they are being played).");
  }
  const { name } = view(st, id).character;
  remove(st, id);
  journal(st, `${name} leaves the campaign`, `${name} was removed from this campaign by the host.`);
  return true;
}
