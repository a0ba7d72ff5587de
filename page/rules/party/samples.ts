/*
 * Builds sample party campaigns. Each name goes through the save migration alone; the first result
 * is the campaign itself, and the others are packed into hero rows that ensure keeps on it.
 */
import { migrate } from "../../campaign/migrate";
import { smallSave } from "../../campaign/migrate/samples";
import type { CampaignState } from "../../campaign/record";
import { COLORS } from "../heroes/colors";
import { pack } from "../heroes/model";
import { ensure } from "./ensure";

/** A campaign of these heroes, H-001 and on, the first of them at the keyboard. */
export function partyOf(first: string, ...others: string[]): CampaignState {
  const alone = (name: string): CampaignState => migrate(smallSave({ character: { name } }));
  const state = alone(first);
  if (!others.length) return state;
  const { heroes, usedIds } = ensure(state);
  for (const [index, name] of others.entries()) {
    // The first of the others has index 0, so it gets H-002 and COLORS[1].
    const id = `H-00${index + 2}`;
    heroes.push({ id, player: "", color: COLORS[index + 1]!, bundle: pack(alone(name)) });
    usedIds.push(id);
  }
  return state;
}
