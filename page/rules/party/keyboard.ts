import { commit } from "../../campaign/live/commit";
import { get, open } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { passRow } from "../combat/heroes";
import { activeId, hero, pack, parked, unpack, view } from "../heroes/model";
import { ensure } from "./ensure";

/** Hands the keyboard over; false when that hero has it already or isn't in the party. */
export function switchTo(st: CampaignState, id: string): boolean {
  const party = ensure(st);
  const bundle = parked(st, id);
  if (!bundle) return false;
  const from = { id: party.active, name: st.character.name };
  hero(st, party.active)!.bundle = pack(st);
  unpack(st, bundle);
  delete hero(st, id)!.bundle;
  passRow(st.combat, from, { id, name: st.character.name });
  party.active = id;
  return true;
}

/** At a friend's table a guest plays and changes their own hero, and manages no other. */
export function guestLock(): boolean {
  return open.remote && TW.coop?.role === "guest";
}

/** At a table of friends: whether that hero's player sits at another device. */
export function isPlayedElsewhere(heroId: string | null | undefined): boolean {
  const { coop } = TW;
  if (coop?.role === "guest") return heroId !== coop.heroId;
  return !!heroId && [...(coop?.guests.values() ?? [])].some((guest) => guest.heroId === heroId);
}

/** Whose turn it is when the players take turns: a friend's hero has it without this keyboard. */
export function turnHolder(state: CampaignState): string {
  const turn = state.party?.turn;
  return turn && isPlayedElsewhere(turn) ? turn : activeId(state);
}

/** The click targets that the guest lock covers. */
export const PARTY_CONTROLS = [
  "data-hero",
  "data-party-add",
  "data-loot",
  "data-gl-hp",
  "data-gl-insp",
  "data-gl-ctl",
  "data-comp-leave",
  "data-party-remove",
  "data-party-give",
  "data-party-away",
  "data-party-back",
] as const;

/** The switch that the hero buttons make: one step, without a notice. */
export function switchUI(id: string): void {
  const state = get();
  if (id === activeId(state) || !hero(state, id)) return;
  if (guestLock() && id !== TW.coop?.heroId) return;
  const { name } = view(state, id).character;
  commit(`Now playing ${name}`, (st) => switchTo(st, id), { silent: true });
}
