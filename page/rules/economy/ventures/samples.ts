/*
 * Builds a campaign whose only venture is one shop, made through blank and add; the list is
 * emptied first, so callers find the shop as VEN-001 at index 0.
 */
import type { CampaignState, Venture } from "../../../campaign/record";
import { partyOf } from "../../party/samples";
import { add, blank } from "./records";

/** On day 3 Ash, who keeps 100 gp stored, opens a shop. */
export function shopOf(
  overrides: Partial<Venture> = {},
  ...others: string[]
): { state: CampaignState; shop: Venture } {
  const state = partyOf("Ash", ...others);
  Object.assign(state.meta, { day: 3, openingGold: 100, goldCarried: 0, location: "Mill" });
  state.ventures = [];
  const shop = add(state, blank(state, { name: "Lantern & Hook", ...overrides }));
  return { state, shop };
}
