import { isRecord, type Loose, listOf } from "../../basics/data";
import type { CampaignState } from "../../campaign/record";
import type { Glance } from "../keys/table";

/** What the Game Master wrote of a fight, as each step of its update reads it. */
export interface CombatChange {
  state: CampaignState;
  value: Loose;
  /** The whole update, of which the fight is one key. */
  block: Readonly<Loose>;
  op(text: string, glance?: Glance): void;
  warn(text: string): void;
  /** Rolls a twenty-sided die. */
  d20(): number;
}

export function recordsOf(value: unknown): Loose[] {
  return listOf(value).filter(isRecord);
}
