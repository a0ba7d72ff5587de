import { num } from "../../basics/numbers";
import { isFoe } from "../../campaign/figures/combatants";
import type { CampaignState, Combatant, Pool } from "../../campaign/record";
import { layout, type Square } from "../../rules/combat/squares";
import { TW } from "../../tw";
import { healthOf } from "../combat/rows";

/** Somebody on the table, as the scene shows them. */
export interface Fighter {
  row: Combatant;
  at: Square;
  isDown: boolean;
  /** Around the base: how much is left of them. */
  rim: string;
}

export interface Fight {
  /** The camera is turned to each campaign's fight anew. */
  campaign: string;
  state: CampaignState;
  /** The kind of place whose ground they stand on. */
  place: string;
  fighters: Fighter[];
  acting?: string;
  picked?: string;
}

export const SIDE = { hero: "#ff9a3c", foe: "#c8402a" };
const WOUNDED = "#e0a32a";
const DYING = "#ff3b2a";

export function rimOf({ cur, max }: Pool, foe: boolean): string {
  const left = num(max) > 0 ? Math.max(0, num(cur)) / num(max) : 1;
  if (left > 0.5) return foe ? SIDE.foe : SIDE.hero;
  return left > 0.25 ? WOUNDED : DYING;
}

/** What the table shows of a fight; its list is in the order of initiative. */
export function fightFrom(state: CampaignState, list: readonly Combatant[], turn?: string): Fight {
  const squares = layout(list);
  const fighters = list.map((row): Fighter => {
    const health = healthOf(state, row);
    const isDown = num(health.cur) <= 0;
    return { row, at: squares.get(row.id)!, isDown, rim: rimOf(health, isFoe(row)) };
  });
  const place = TW.sceneOf?.(state).type ?? "wild";
  return { campaign: state.campaign.id, state, place, fighters, ...(turn && { acting: turn }) };
}
