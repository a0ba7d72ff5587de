import { has, isRecord } from "../basics/data";
import { slugged } from "../basics/texts";
import {
  campaignKey,
  idOfKey,
  LIBRARY_KEY,
  OLD_SAVE_KEY,
  pointIndexKey,
  unreadableKey,
} from "./keys";
import type { CampaignState } from "./record";
import { noteLibraryNotSaved, saving } from "./status";
import { readAgain, store } from "./storage";

/** A summary of one campaign, for tabs, lists and the account's sync. */
export interface LibraryEntry {
  id: string;
  name?: string;
  format?: string;
  modules?: string[];
  created?: string;
  updated?: string;
  day?: number | string;
  time?: string;
  location?: string;
  hero?: string;
  color?: string;
  /** The starter campaign of a fresh install or of an emptied library. */
  placeholder?: true;
  /** Rebuilt from a stored save that the library had lost. */
  recovered?: true;
  /** What the account knows about the campaign. */
  cloud?: unknown;
}

export interface Library {
  active: string;
  campaigns: LibraryEntry[];
}

export const STARTER_ID = "my-first-campaign";
export const STARTER_NAME = "My first campaign";
const FIRST_ID = "iron-wumple";
const FIRST_NAME = "The Iron Wumple";
const ID_LENGTH = 24;

/** The library and what start-up found about it; replaced only by `loadLibrary`. */
export const shelf = {
  library: { active: "", campaigns: [] } as Library,
  /** Names of campaigns that start-up put back into a repaired library. */
  recovered: undefined as string[] | undefined,
  /** Start-up made the starter, or the last campaign was just deleted. */
  firstRun: false,
};

export function library(): Library {
  return shelf.library;
}

export function entryOf(id: string): LibraryEntry | undefined {
  return shelf.library.campaigns.find((entry) => entry.id === id);
}

export function saveLibrary(): boolean {
  try {
    if (saving.libraryPaused) throw new Error("The stored library could not be read.");
    store.setItem(LIBRARY_KEY, JSON.stringify(shelf.library));
    return true;
  } catch {
    noteLibraryNotSaved();
    return false;
  }
}

/** The summary of a campaign; what the state lacks is cleared in its entry. */
function summary(state: CampaignState): LibraryEntry {
  const { campaign, meta, character } = state;
  return {
    id: campaign.id,
    name: campaign.name,
    format: campaign.format,
    modules: campaign.modules,
    created: campaign.created,
    updated: new Date().toISOString(),
    day: meta.day,
    time: meta.time,
    location: meta.location,
    hero: character.name,
    color: campaign.color || "",
  };
}

export function refreshEntry(state: CampaignState): void {
  const entry = entryOf(state.campaign.id);
  if (entry) Object.assign(entry, summary(state));
}

export function addEntry(state: CampaignState): void {
  shelf.library.campaigns.push(summary(state));
}

/** An id from the campaign's name that no other campaign has; it never changes again. */
export function newCampaignId(name: unknown): string {
  const base = slugged(name, "campaign").slice(0, ID_LENGTH);
  let id = base;
  for (let count = 2; entryOf(id); count++) id = `${base}-${count}`;
  return id;
}

export function starterEntry(id: string = STARTER_ID): LibraryEntry {
  return {
    id,
    name: STARTER_NAME,
    format: "standard",
    placeholder: true,
    created: new Date().toISOString(),
  };
}

/** An entry for a stored save that the library doesn't list; an unreadable one is listed too. */
function foundEntry(id: string): LibraryEntry {
  const entry: LibraryEntry = {
    id,
    name: id,
    format: "custom",
    day: "",
    hero: "",
    recovered: true,
  };
  try {
    const save: unknown = JSON.parse(store.getItem(campaignKey(id)) ?? "");
    if (!isRecord(save)) return entry;
    const campaign = isRecord(save.campaign) ? save.campaign : {};
    const meta = isRecord(save.meta) ? save.meta : {};
    const character = isRecord(save.character) ? save.character : {};
    const text = (value: unknown, otherwise: string): string =>
      typeof value === "string" && value ? value : otherwise;
    entry.name = text(campaign.name, id);
    entry.format = text(campaign.format, "custom");
    if (Array.isArray(campaign.modules)) entry.modules = campaign.modules.map(String);
    if (typeof campaign.created === "string") entry.created = campaign.created;
    if (typeof meta.day === "number") entry.day = meta.day;
    entry.hero = text(character.name, "");
  } catch {
    // Listed by its id: opening it tells the player what is wrong.
  }
  return entry;
}

/** The stored library, repaired as far as it can be read; nothing when there is none. */
function storedLibrary(): Library | undefined {
  let text: string | null;
  try {
    text = readAgain(LIBRARY_KEY);
  } catch {
    saving.libraryPaused = true;
    return undefined;
  }
  if (!text) return undefined;
  try {
    const stored: unknown = JSON.parse(text);
    if (!isRecord(stored) || !Array.isArray(stored.campaigns)) return undefined;
    const campaigns = stored.campaigns.filter(
      (entry): entry is LibraryEntry =>
        isRecord(entry) && typeof entry.id === "string" && entry.id !== "",
    );
    return { active: String(stored.active ?? ""), campaigns };
  } catch {
    try {
      store.setItem(unreadableKey(LIBRARY_KEY), text);
    } catch {
      // The library is rebuilt from the campaigns either way.
    }
    return undefined;
  }
}

/** The single save of the first version becomes the first campaign; it stays where it was. */
function adoptOldSave(): boolean {
  const copies: [from: string, to: string][] = [
    [OLD_SAVE_KEY, campaignKey(FIRST_ID)],
    [pointIndexKey(OLD_SAVE_KEY), pointIndexKey(campaignKey(FIRST_ID))],
  ];
  let found = false;
  for (const [from, to] of copies) {
    try {
      const text = store.getItem(from);
      if (from === OLD_SAVE_KEY) found = Boolean(text);
      if (text && !store.getItem(to)) store.setItem(to, text);
    } catch {
      // An old save that can't be read or copied is reported when its campaign loads.
      if (from === OLD_SAVE_KEY) found = true;
    }
  }
  return found;
}

export function loadLibrary(): void {
  saving.libraryPaused = false;
  shelf.recovered = undefined;
  shelf.firstRun = false;
  const stored = storedLibrary();
  const listed = new Set(stored?.campaigns.map((entry) => entry.id));
  const lost = store
    .keys()
    .map(idOfKey)
    .filter((id): id is string => id !== undefined && !listed.has(id));
  if (stored?.campaigns.length || lost.length) {
    const found = [...new Set(lost)].map(foundEntry);
    const campaigns = [...(stored?.campaigns ?? []), ...found];
    shelf.library = { active: stored?.active ?? "", campaigns };
    if (found.length) shelf.recovered = found.map((entry) => entry.name ?? entry.id);
  } else if (adoptOldSave()) {
    const created = new Date().toISOString();
    const first = { id: FIRST_ID, name: FIRST_NAME, format: "custom", created };
    shelf.library = { active: FIRST_ID, campaigns: [first] };
  } else {
    shelf.firstRun = true;
    shelf.library = { active: STARTER_ID, campaigns: [starterEntry()] };
  }
  if (!entryOf(shelf.library.active)) shelf.library.active = shelf.library.campaigns[0]!.id;
}

/** The library's own record of what the account knows; `null` is stored as such. */
export function cloudMeta(id: string, record?: unknown): unknown {
  const entry = entryOf(id);
  if (!entry) return null;
  if (record !== undefined) {
    entry.cloud = record;
    saveLibrary();
  }
  return has(entry, "cloud") ? entry.cloud : null;
}
