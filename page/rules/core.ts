import { clone } from "../basics/data";
import { joined } from "../basics/joined";
import { num, round } from "../basics/numbers";
import { addCampaignQuiet, writeCampaign } from "../campaign/arrivals";
import { advance, fmtDuration, fmtTime, parseTime, restEnd, restIssue } from "../campaign/clock";
import { coerce, itemText, textOf } from "../campaign/collections";
import { commit, replace, undo } from "../campaign/commit";
import { CONDITIONS, EXHAUSTION } from "../campaign/conditions";
import { deathRule, defaultLocation, homeTown, jobWord } from "../campaign/defaults";
import { derive } from "../campaign/derive";
import { perf, perfNote, track } from "../campaign/diagnostics";
import { onChange } from "../campaign/events";
import { CR_XP, combatXP, foeXP } from "../campaign/foes";
import { enterRemote, isRemote, leaveRemote } from "../campaign/guest-view";
import { GUIDE_MAX, guideForGM, untag } from "../campaign/guide";
import { eventId, nextIds, nextRecordId, recordIds, seqId } from "../campaign/ids";
import { campaignKey } from "../campaign/keys";
import { receiptsFor } from "../campaign/ledger";
import { cloudMeta, library, shelf } from "../campaign/library";
import {
  addCampaign,
  campaignJSON,
  deleteCampaign,
  duplicateCampaign,
  moveCampaign,
  openArrived,
  renameCampaign,
  switchCampaign,
} from "../campaign/lifecycle";
import { load } from "../campaign/loading";
import { markNow, normalizeHero, validateSave } from "../campaign/migrate";
import { COIN, coins, stash, toGp } from "../campaign/money";
import type { CoreAdditions } from "../campaign/neighbours";
import { get, version } from "../campaign/open";
import { isDesktop } from "../campaign/release";
import { restoreSnapshot, snapshot, snapshots } from "../campaign/restore-points";
import { flushSave, resumeSaving, save, saveSoon } from "../campaign/saves";
import {
  ABILITIES,
  customSkills,
  mod,
  SKILLS,
  saveBonus,
  signed,
  skillAbility,
  skillBonus,
  stealthDis,
} from "../campaign/skills";
import { saving } from "../campaign/status";
import { store } from "../campaign/storage";
import { statusTone } from "../campaign/tones";
import { normTrack, smithTrack, trackOf, trackState, trackXpFor } from "../campaign/tracks";
import { newUid } from "../campaign/uid";
import { canUndo, peekUndo, undoDepth, undoInfo } from "../campaign/undo";
import { TW } from "../tw";
import { actions } from "./actions";
import { blankState } from "./creation/blank-state";
import { updates } from "./update";

/** The open campaign and its one write path. */
const campaign = {
  get,
  version,
  onChange,
  commit,
  canUndo,
  undoDepth,
  peekUndo,
  undoInfo,
  undo,
  replace,
  track,
  perf,
  perfNote,
};

/** Where it is kept. */
const keeping = {
  store,
  save,
  saveSoon,
  flushSave,
  resumeSaving,
  isDesktop,
  snapshots,
  snapshot,
  restoreSnapshot,
  get saveStatus() {
    return saving.status;
  },
  get loadError() {
    return saving.loadError;
  },
};

/** The player's campaigns, and a friend's on a visit. */
const campaigns = {
  load,
  library,
  campaignKey,
  newUid,
  switchCampaign,
  addCampaign,
  duplicateCampaign,
  renameCampaign,
  moveCampaign,
  deleteCampaign,
  openArrived,
  campaignJSON,
  writeCampaign,
  addCampaignQuiet,
  cloudMeta,
  isRemote,
  enterRemote,
  leaveRemote,
  get libraryRecovered() {
    return shelf.recovered;
  },
  get firstRun() {
    return shelf.firstRun;
  },
};

/** The rules that every module calls. */
const rules = {
  clone,
  num,
  round,
  derive,
  toGp,
  coins,
  stash,
  COIN,
  parseTime,
  fmtTime,
  fmtDuration,
  advance,
  restEnd,
  restIssue,
  ABILITIES,
  SKILLS,
  mod,
  signed,
  skillAbility,
  customSkills,
  skillBonus,
  saveBonus,
  stealthDis,
  normTrack,
  trackXpFor,
  trackOf,
  smithTrack,
  trackState,
  seqId,
  eventId,
  recordIds,
  nextRecordId,
  nextIds,
  coerce,
  textOf,
  itemText,
  defaultLocation,
  statusTone,
  jobWord,
  receiptsFor,
  CR_XP,
  foeXP,
  combatXP,
  CONDITIONS,
  EXHAUSTION,
  deathRule,
  homeTown,
  untag,
  guideForGM,
  GUIDE_MAX,
  markNow,
  normalizeHero,
  validateSave,
  blankState,
  actions,
};

const parts = joined(campaign, keeping, campaigns, rules, updates);

type Parts = typeof parts;
/** Open: other modules add members while they load, so callers look them up at call time. */
export interface Core extends Parts, CoreAdditions {}

export const core: Core = parts;

declare module "../tw" {
  interface Modules {
    core: Core;
  }
}

TW.core = core;
