import { isRecord, parsed } from "../../basics/data";
import { slugged } from "../../basics/texts";
import { textOf } from "../figures/collections";
import { recordIn } from "../migrate/stored";
import type { CampaignState } from "../record";
import { bothLists } from "../saves/both-lists";
import {
  campaignKey,
  FIRST_ID,
  idOfKey,
  LIBRARY_KEY,
  OLD_SAVE_KEY,
  pointIndexKey,
} from "../saves/keys";
import { noteLibraryNotSaved, saving } from "../saves/status";
import { isStored, park, readAgain, store, storedValue } from "../saves/storage";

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
const FIRST_NAME = "The Iron Wumple";
const ID_LENGTH = 24;

/** The library and what start-up found about it; replaced only by `loadLibrary`. */
export const shelf = {
  library: { active: "", campaigns: [] } as Library,
  /** Names of campaigns that start-up put back into a repaired library. */
  recovered: undefined as string[] | undefined,
  /** The library's text as this window last read or wrote it: what differs since is its own. */
  stored: "",
  /** Start-up made the starter, or the last campaign was just deleted. */
  firstRun: false,
};

export function library(): Library {
  return shelf.library;
}

export function entryOf(id: string): LibraryEntry | undefined {
  return shelf.library.campaigns.find((entry) => entry.id === id);
}

/** The library with all that this window and another one changed in it. */
function both(before: string, mine: Library, theirs: string | null): Library {
  const other = readLibrary(theirs);
  if (!other) return mine;
  const was = readLibrary(before)?.campaigns ?? [];
  return { ...mine, campaigns: bothLists(was, mine.campaigns, other.campaigns, "id") };
}

/** Takes over what another window wrote; each keeps its own campaign open. */
export function followLibrary(): void {
  const theirs = store.getItem(LIBRARY_KEY);
  shelf.library = both(shelf.stored, shelf.library, theirs);
  shelf.stored = theirs ?? "";
}

export function saveLibrary(): boolean {
  try {
    if (saving.libraryPaused) throw new Error("The stored library could not be read.");
    const { library, stored } = shelf;
    const text = JSON.stringify(library);
    const mine = readLibrary(text)!;
    store.setItem(LIBRARY_KEY, text, (theirs) => JSON.stringify(both(stored, mine, theirs)));
    shelf.stored = text;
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
  // A save that the list doesn't know is still somebody's story.
  const isTaken = (): boolean => !!entryOf(id) || isStored(campaignKey(id));
  for (let count = 2; isTaken(); count++) id = `${base}-${count}`;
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

/** An entry for a save that the library doesn't list; one that can't be read goes by its id. */
function foundEntry(id: string): LibraryEntry {
  const stored = storedValue(campaignKey(id));
  const save = isRecord(stored) ? stored : {};
  const { name, format, modules, created } = recordIn(save, "campaign");
  const { day } = recordIn(save, "meta");
  return {
    id,
    name: textOf(name) || id,
    format: textOf(format) || "custom",
    modules: Array.isArray(modules) ? modules.map(textOf) : undefined,
    created: textOf(created) || undefined,
    day: typeof day === "number" ? day : textOf(day),
    hero: textOf(recordIn(save, "character").name),
    recovered: true,
  };
}

/** The library in a text, without the rows that are broken; nothing when it holds none. */
export function readLibrary(text: string | null | undefined): Library | undefined {
  const library = parsed(text);
  if (!isRecord(library) || !Array.isArray(library.campaigns)) return undefined;
  const campaigns = library.campaigns.filter(
    (entry): entry is LibraryEntry =>
      isRecord(entry) && typeof entry.id === "string" && entry.id !== "",
  );
  return { active: String(library.active), campaigns };
}

/** The stored library; nothing when it can't be used or lists no campaign. */
function storedLibrary(): Library | undefined {
  let text: string | null;
  try {
    text = readAgain(LIBRARY_KEY);
  } catch {
    saving.libraryPaused = true;
    return undefined;
  }
  const stored = readLibrary(text);
  if (text && !stored) park(LIBRARY_KEY, text);
  shelf.stored = text ?? "";
  return stored?.campaigns.length ? stored : undefined;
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
      // Its campaign loads it from where it lies, or tells why it can't be read.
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
  const found = store.keys().flatMap((key) => {
    const id = idOfKey(key);
    return id && !listed.has(id) ? foundEntry(id) : [];
  });
  if (stored || found.length) {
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
  return entry.cloud ?? null;
}
