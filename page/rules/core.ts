/*
 * Gathers the campaign functions from many modules into one object, core, and publishes it as
 * TW.core. The members are grouped into the open campaign, its storage, the library of campaigns
 * and the shared rules; joined then merges these groups with the updates. Nearly all of them are
 * passed on as they are, and only the getters hold code of their own, reading state that lives in
 * other modules. The type Core is drawn from the merged object and widened by CoreAdditions, which
 * leaves room for members that arrive later.
 */
import { clone } from "../basics/data";
import { joined } from "../basics/joined";
import { num, round } from "../basics/numbers";
import { exportAll } from "../campaign/backup/export";
import { readBackup, restoreBackup } from "../campaign/backup/restore";
import { turnCount } from "../campaign/chapters/count";
import {
  advance,
  fmtDuration,
  fmtTime,
  parseTime,
  restEnd,
  restIssue,
} from "../campaign/figures/clock";
import { coerce, itemText, textOf } from "../campaign/figures/collections";
import { CONDITIONS, EXHAUSTION, speedOf } from "../campaign/figures/conditions";
import { deathRule, defaultLocation, homeTown, jobWord } from "../campaign/figures/defaults";
import { derive } from "../campaign/figures/derive";
import { CR_XP, combatXP, foeXP } from "../campaign/figures/foes";
import { GUIDE_MAX, guideForGM, untag } from "../campaign/figures/guide";
import { eventId, nextIds, nextRecordId, recordIds, seqId } from "../campaign/figures/ids";
import { receiptsFor } from "../campaign/figures/ledger";
import { COIN, coins, stash, toGp } from "../campaign/figures/money";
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
} from "../campaign/figures/skills";
import { statusTone } from "../campaign/figures/tones";
import { normTrack, smithTrack, trackOf, trackState, trackXpFor } from "../campaign/figures/tracks";
import { addCampaignQuiet, replaceCampaign, writeCampaign } from "../campaign/library/arrivals";
import { keptCopies, openKeptCopy } from "../campaign/library/kept-copies";
import { cloudMeta, library, shelf } from "../campaign/library/library";
import {
  addCampaign,
  campaignJSON,
  deleteCampaign,
  duplicateCampaign,
  moveCampaign,
  openArrived,
  renameCampaign,
  switchCampaign,
} from "../campaign/library/lifecycle";
import { load } from "../campaign/library/loading";
import { newUid } from "../campaign/library/uid";
import { commit, replace, undo } from "../campaign/live/commit";
import { perf, perfNote, track } from "../campaign/live/diagnostics";
import { onChange } from "../campaign/live/events";
import { enterRemote, isRemote, leaveRemote } from "../campaign/live/guest-view";
import { get, version } from "../campaign/live/open";
import { restoreSnapshot, snapshot, snapshots } from "../campaign/live/restore-points";
import { canUndo, peekUndo, undoDepth, undoInfo } from "../campaign/live/undo";
import { markNow, normalizeHero, validateSave } from "../campaign/migrate";
import type { CoreAdditions } from "../campaign/neighbours";
import { isDesktop } from "../campaign/release";
import { campaignKey } from "../campaign/saves/keys";
import { flushSave, resumeSaving, save, saveSoon } from "../campaign/saves/saves";
import { saving } from "../campaign/saves/status";
import { store } from "../campaign/saves/storage";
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
  // A getter, so that each read asks saving for its present status. A plain property would be
  // filled once, while this module loads, and go on showing that first value.
  get saveStatus() {
    return saving.status;
  },
  // Read afresh for the same reason: an error that turns up after loading has to be visible to
  // whoever asks later.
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
  keptCopies,
  openCopy: openKeptCopy,
  campaignJSON,
  writeCampaign,
  replaceCampaign,
  addCampaignQuiet,
  cloudMeta,
  exportAll,
  readBackup,
  restoreBackup,
  turnCount,
  isRemote,
  enterRemote,
  leaveRemote,
  // shelf holds this flag and firstRun; reading through it at each access keeps core from having a
  // second copy that could disagree.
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
  speedOf,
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

/**
 * The groups end up in one flat set of names, so a new member needs a name that no other group
 * uses.
 */
const parts = joined(campaign, keeping, campaigns, rules, updates);

/**
 * Taken from the value, so a member added to one of the groups above appears in Core without a
 * second list to maintain.
 */
type Parts = typeof parts;
/** Open: other modules add members while they load, so callers look them up at call time. */
export interface Core extends Parts, CoreAdditions {}

/**
 * There is no cast here: this compiles only while parts already has whatever CoreAdditions
 * requires, so members that join later must be declared optional there.
 */
export const core: Core = parts;

/**
 * Merges into the Modules interface of tw, which gives TW.core its type wherever this module
 * belongs to the program.
 */
declare module "../tw" {
  interface Modules {
    core: Core;
  }
}

// Runs as a side effect of the import. Code that reads TW.core while it loads must therefore come
// after this module; code that reads it inside a function need not care.
TW.core = core;
