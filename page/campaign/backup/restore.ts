import { clone, isRecord, type Loose, parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import { carryChapters } from "../chapters/carry";
import { textOf } from "../figures/collections";
import { campaignHash } from "../heavy/survey";
import { addEntry, entryOf, newCampaignId, saveLibrary, shelf } from "../library/library";
import { campaignJSON, switchCampaign } from "../library/lifecycle";
import { newUid } from "../library/uid";
import { emit } from "../live/events";
import { get, open } from "../live/open";
import { migrate, validateSave } from "../migrate";
import { recordIn } from "../migrate/stored";
import type { CampaignState } from "../record";
import { webStore } from "../saves/browser-store";
import { campaignKey } from "../saves/keys";
import { persist } from "../saves/saves";
import { saving } from "../saves/status";
import { discard, store } from "../saves/storage";
import { KIND } from "./file";
import { wholeSave } from "./story";
import { breathe, type Work } from "./work";

/** A campaign of a file, as the player is asked about it. */
export interface FileCampaign {
  s: unknown;
  /** What keeps it from being loaded. */
  problems: string[];
  /** It is here already, exactly as in the file. */
  same: boolean;
  name: string;
  hero: string;
  day: number | string;
  /** A campaign here has this name. */
  exists: boolean;
}

export const canBeAdded = ({ problems, same }: FileCampaign): boolean => !problems.length && !same;

/** The story's place of each chapter's ends, where a whole story must have the same turns. */
function hasChapters(turns: unknown, { saga }: CampaignState): boolean {
  const { list = [] } = saga.archive ?? {};
  const idAt = (place: number): unknown => (turns as Loose[])[place]?.id;
  return list.every(
    ({ from, turns: count, first, last }) =>
      idAt(from) === first && idAt(from + count - 1) === last,
  );
}

/** Whether the stored text is this campaign; in the file its chapters stand in the story. */
function isSame(state: Loose, text: string): boolean {
  const stored = parsed(text) as CampaignState;
  const { archive } = stored.saga ?? {};
  const { turns } = recordIn(state, "saga");
  let here = text;
  let there = state;
  if (archive?.count && Array.isArray(turns) && !recordIn(state, "saga").archive) {
    if (!hasChapters(turns, stored)) return false;
    const { archive: _, ...saga } = stored.saga;
    here = JSON.stringify({ ...stored, saga: { ...saga, summarizedUpTo: 0 } });
    const recent = { turns: turns.slice(archive.count), summarizedUpTo: 0 };
    there = { ...state, saga: { ...recordIn(state, "saga"), ...recent } };
  }
  // Written once more since, without a change, it is the same.
  return campaignHash(here) === campaignHash(JSON.stringify(there));
}

function isHere(state: Loose): boolean {
  const { id } = recordIn(state, "campaign");
  if (typeof id !== "string" || !entryOf(id)) return false;
  try {
    const text = campaignJSON(id);
    return text !== null && isSame(state, text);
  } catch {
    return false;
  }
}

const UNREADABLE = {
  problems: ["this entry is empty or not a save"],
  same: false,
  name: "Unreadable entry",
  hero: "?",
  day: "?",
  exists: false,
};

function fileCampaign(s: unknown): FileCampaign {
  if (!isRecord(s)) return { s, ...UNREADABLE };
  const problems = validateSave(s);
  const of = (key: string): Loose => (isRecord(s[key]) ? (s[key] as Loose) : {});
  const name = textOf(of("campaign").name) || "Campaign";
  const { day } = of("meta");
  return {
    s,
    problems,
    same: !problems.length && isHere(s),
    name,
    hero: textOf(of("character").name) || "?",
    day: typeof day === "number" ? day : textOf(day) || "?",
    exists: shelf.library.campaigns.some((entry) => entry.name === name),
  };
}

/** What a file holds: a backup, or one campaign's save. Nothing when it is neither. */
export async function readBackup(value: unknown, work: Work = {}): Promise<FileCampaign[] | null> {
  if (!isRecord(value)) return null;
  const isBackup = value.kind === KIND && Array.isArray(value.campaigns);
  if (!isBackup && !(value.meta && value.character)) return null;
  const states = isBackup ? (value.campaigns as unknown[]) : [value];
  const found: FileCampaign[] = [];
  for (const [place, state] of states.entries()) {
    await breathe(work, "", place, states.length);
    found.push(fileCampaign(state));
  }
  return found;
}

/** An untouched starter makes room for what the player brings. */
function isStarter(): boolean {
  const { saga, ledger, xpLog } = get();
  const isNew = entryOf(shelf.library.active)?.placeholder === true;
  return !open.remote && isNew && !saga.turns.length && !ledger.length && !xpLog.length;
}

export interface Restored {
  id: string;
  name: string;
  /** Some of its oldest story is neither in the file nor here. */
  lacks?: boolean;
}

/** A chapter that nobody can bring leaves a sign in the story: no sync would ever find it. */
async function admitted(s: unknown): Promise<{ state: CampaignState; lacks: boolean }> {
  const state = migrate(clone(s) as CampaignState);
  const { text, missing } = await wholeSave(state);
  return {
    state: missing ? migrate(JSON.parse(text) as CampaignState) : state,
    lacks: missing > 0,
  };
}

async function addOne({ s }: FileCampaign): Promise<Restored> {
  const { state, lacks } = await admitted(s);
  const { campaign } = state;
  const from = campaign.id;
  let name = campaign.name || "Restored campaign";
  if (shelf.library.campaigns.some((entry) => entry.name === name)) name += " (restored)";
  const id = newCampaignId(name);
  Object.assign(campaign, { id, name, uid: newUid() });
  store.setItem(campaignKey(id), JSON.stringify(state));
  const hasLanded = (await webStore.landed?.(campaignKey(id))) ?? true;
  if (!hasLanded) throw new Refusal(`“${name}” could not be stored: there is no room for it.`);
  addEntry(state);
  await carryChapters(from, state);
  return { id, name, ...(lacks && { lacks }) };
}

/** Adds the file's campaigns to the player's; nothing that is here is replaced. */
export async function restoreBackup(
  campaigns: readonly FileCampaign[],
  work: Work = {},
): Promise<Restored[]> {
  if (!saving.paused) persist();
  const wanted = campaigns.filter(canBeAdded);
  const added: Restored[] = [];
  try {
    for (const [place, one] of wanted.entries()) {
      await breathe(work, one.name, place, wanted.length);
      added.push(await addOne(one));
    }
  } catch (error) {
    // What is here by now stays.
    if (added.length) saveLibrary();
    emit("library");
    throw error;
  }
  if (!added[0]) return added;
  const starter = isStarter() ? shelf.library.active : undefined;
  if (!saveLibrary()) {
    TW.ui?.toast(
      "Restored, but the campaign list could not be saved — the restored campaigns will be found again on the next start.",
      "bad",
      { ms: 8000 },
    );
  }
  if (starter) {
    if (!switchCampaign(added[0].id)) {
      emit("library");
      return added;
    }
    discard(campaignKey(starter));
    shelf.library.campaigns = shelf.library.campaigns.filter(({ id }) => id !== starter);
    saveLibrary();
  }
  emit("switch");
  return added;
}
