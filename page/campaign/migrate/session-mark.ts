/*
 * Notes how many rows each log holds, for the save's own hero and for the heroes the party module
 * lists, so later rows can be told by position alone.
 */
import { safeKey } from "../../basics/data";
import { TW } from "../../tw";
import type { CampaignState, SessionMark } from "../record";

/** Where the logs stand now: what comes after it happened in the session that begins. */
export function markNow(state: CampaignState): SessionMark {
  const { meta, ledger, xpLog, materialLog, journal, party } = state;
  const mark: SessionMark = {
    ledger: ledger.length,
    xp: xpLog.length,
    mat: materialLog.length,
    journal: journal.length,
    day: meta.day,
    time: meta.time,
    at: new Date().toISOString(),
  };
  if (!TW.party || !party) return mark;
  // Without a party the mark has no heroes field at all.
  mark.heroes = {};
  for (const { id, view } of TW.party.list(state)) {
    mark.heroes[safeKey(id)] = {
      ledger: view.ledger.length,
      xp: view.xpLog.length,
      mat: view.materialLog.length,
    };
  }
  return mark;
}
