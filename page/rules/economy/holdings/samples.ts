/*
 * Builds the small campaigns that the tests of holdings run on. Buildings come from the real
 * catalogue and the settlement and guild from the rules that create them, so tests see the same
 * shapes as play does.
 */
import type {
  Building,
  CampaignState,
  Guild,
  GuildMember,
  Holdings,
} from "../../../campaign/record";
import { newGuild } from "../../creation/guild";
import { newHoldings } from "../../creation/holdings";
import { partyOf } from "../../party/samples";
import { catalogueOf } from "./catalogue";

export type Ruled = CampaignState & { holdings: Holdings; guild: Guild };

/** A finished building of the catalogue. */
export function built(type: string, kind: string, parts: Partial<Building> = {}): Building {
  // Price, days and description belong to the definition, not to a finished building, so only the
  // gains are kept.
  const { cost, res, days, desc, ...gains } = catalogueOf(type).find((row) => row.kind === kind)!;
  // The id is the kind, so two buildings of one kind need different ids passed in parts.
  return { id: kind, name: kind, level: 1, status: "Operational", ...gains, ...parts };
}

/** A campaign with that much stored gold, a settlement of these buildings, and a guild. */
export function ruled(type: string, gold: number, ...kinds: string[]): Ruled {
  const state = partyOf("Ilse");
  Object.assign(state.meta, { day: 10, time: "8:00 a.m.", location: "Osier Lock" });
  // With nothing carried, all of the gold counts as stored.
  Object.assign(state.meta, { openingGold: gold, goldCarried: 0 });
  const holdings = newHoldings(type, "Osier Lock");
  holdings.buildings = kinds.map((kind) => built(type, kind));
  return Object.assign(state, { holdings, guild: newGuild("Lamps") });
}

export const member = (id: string, parts: Partial<GuildMember> = {}): GuildMember => ({
  id,
  name: `Member ${id}`,
  role: "Scout",
  level: 1,
  status: "Ready",
  wage: 0,
  ...parts,
});
