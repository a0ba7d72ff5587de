import { isRecord, type Loose } from "../../basics/data";
import { newUid } from "../library/uid";
import type { CampaignState } from "../record";
import { assertDataKeys } from "./key-guard";
import { migrateModules } from "./modules";
import { markNow } from "./session-mark";
import { shape } from "./shape";
import { upgrade } from "./upgrades";

/**
 * Makes a record from outside a campaign of today, in place. A second time changes nothing.
 * Throws when the record is unsafe or when a module can't read its part.
 */
export function migrate(save: object): CampaignState {
  assertDataKeys(save);
  return bringUpToDate(save);
}

/** The same for a record whose keys have been looked at already. */
export function bringUpToDate(save: object): CampaignState {
  shape(save as Loose);
  const state = save as CampaignState;
  upgrade(state);
  migrateModules(state);
  if (!isRecord(state.meta.sessionMark)) state.meta.sessionMark = markNow(state);
  state.campaign.uid ||= newUid();
  return state;
}
