import { isRecord, type Loose, parsed } from "../../basics/data";
import { type Library, readLibrary } from "../library/library";
import { COPIES, campaignKey, copyKey, idOfKey, LIBRARY_KEY, unreadableKey } from "./keys";

/**
 * After a visit in which the database did not open, page storage and the database both hold
 * campaigns. This brings them together: page storage's play is the newer one, an untouched
 * starter gives way to real campaigns, and no campaign is lost.
 */

export type Texts = ReadonlyMap<string, string>;

export interface Merged {
  /** What the database must be given, in an order that may break off at any place. */
  writes: Texts;
  /** Untouched starters of the database that now stand beside real campaigns. */
  removals: string[];
}

/** One storage's texts without the library, and the library. */
interface Side {
  saves: Map<string, string>;
  library: Library;
}

function sideOf(texts: Texts): Side {
  const saves = new Map(texts);
  saves.delete(LIBRARY_KEY);
  return { saves, library: readLibrary(texts.get(LIBRARY_KEY)) ?? { active: "", campaigns: [] } };
}

const hasCampaigns = ({ saves }: Side): boolean => [...saves.keys()].some(idOfKey);

/** Takes the untouched starters out of a side; gives their keys. */
function dropStarters(side: Side, isUntouchedStarter: (text: string) => boolean): string[] {
  const dropped = side.library.campaigns
    .filter(({ id, placeholder }) => {
      const text = side.saves.get(campaignKey(id));
      return placeholder && (text === undefined || isUntouchedStarter(text));
    })
    .map(({ id }) => campaignKey(id));
  for (const key of dropped) side.saves.delete(key);
  side.library.campaigns = side.library.campaigns.filter(
    ({ id }) => !dropped.includes(campaignKey(id)),
  );
  return dropped;
}

/** The permanent id in a campaign's text; empty when it can't be told. */
function uidOf(text: string): string {
  const state = parsed(text);
  const campaign = isRecord(state) ? state.campaign : undefined;
  return isRecord(campaign) && typeof campaign.uid === "string" ? campaign.uid : "";
}

function uidsOf({ saves }: Side): Map<string, string> {
  const uids = new Map<string, string>();
  for (const [key, text] of saves) {
    const id = idOfKey(key);
    if (id) uids.set(id, uidOf(text));
  }
  return uids;
}

/**
 * Page storage's campaigns by the ids that they have, or get, in the database. Ids come from
 * names, and every device's first campaign has the same one: only the uid tells whether two are
 * the same, and a stranger under a taken id gets a free one instead of the other's place.
 */
function matchingIds(page: Side, database: Side): Map<string, string> {
  const here = uidsOf(page);
  const there = here.size ? uidsOf(database) : here;
  const given = new Set(here.keys());
  const matching = (id: string, uid: string): string => {
    if (!uid || there.get(id) === uid) return id;
    const same = [...there].find(([other, theirs]) => theirs === uid && !given.has(other));
    if (same) return same[0];
    if (!there.has(id)) return id;
    let count = 2;
    while (there.has(`${id}-${count}`) || given.has(`${id}-${count}`)) count++;
    return `${id}-${count}`;
  };
  const ids = new Map<string, string>();
  for (const [id, uid] of here) {
    ids.set(id, matching(id, uid));
    given.add(ids.get(id) ?? id);
  }
  return ids;
}

function rename({ saves, library }: Side, ids: Map<string, string>): Side {
  // Restore points keep their keys: the index of points names them.
  const ofCampaign = /^talewright\.campaign\.([A-Za-z0-9_-]+)\.v1(?!\.snap\.)/;
  const idOf = (id: string): string => ids.get(id) ?? id;
  const keyOf = (key: string): string =>
    key.replace(ofCampaign, (_, id: string) => campaignKey(idOf(id)));
  return {
    saves: new Map([...saves].map(([key, text]) => [keyOf(key), text])),
    library: {
      active: idOf(library.active),
      campaigns: library.campaigns.map((entry) => ({ ...entry, id: idOf(entry.id) })),
    },
  };
}

/** Both lists of restore points as one, oldest first. */
function mergedPoints(...indexes: string[]): string {
  const points = indexes
    .map(parsed)
    .flatMap((list) => (Array.isArray(list) ? list.filter(isRecord) : []));
  const byKey = new Map(points.map((point) => [point.key, point]));
  const at = (point: Loose): string => String(point.at);
  return JSON.stringify([...byKey.values()].sort((a, b) => (at(a) < at(b) ? -1 : 1)));
}

/** What the database must be given so that it holds the newer of each text, and the other copy. */
function newerSaves(page: Side, database: Side): Map<string, string> {
  const writes = new Map<string, string>();
  const copies = [...database.saves].filter(([key]) => key.startsWith(COPIES));
  for (const [key, text] of page.saves) {
    const older = database.saves.get(key);
    if (older === text) continue;
    const id = idOfKey(key);
    if (older !== undefined && id) {
      const isKept = copies.some(([, copy]) => copy === older);
      if (!isKept) writes.set(copyKey(id), older);
    }
    const isIndex = older !== undefined && key.endsWith(".snaps");
    writes.set(key, isIndex ? mergedPoints(older, text) : text);
  }
  return writes;
}

/** The database's list and order, with page storage's summary of every campaign it `holds`. */
function mergedLibrary(page: Library, database: Library, holds: (id: string) => boolean): Library {
  const newer = new Map(
    page.campaigns.filter(({ id }) => holds(id)).map((entry) => [entry.id, entry]),
  );
  const active = newer.has(page.active) ? page.active : database.active;
  const campaigns = database.campaigns.map((entry) => {
    const summary = newer.get(entry.id);
    newer.delete(entry.id);
    return { ...entry, ...summary };
  });
  campaigns.push(...newer.values());
  const isListed = campaigns.some(({ id }) => id === active);
  return { active: isListed ? active : (campaigns[0]?.id ?? ""), campaigns };
}

export function merged(
  page: Texts,
  database: Texts,
  isUntouchedStarter: (text: string) => boolean,
): Merged {
  const there = sideOf(database);
  const isFirstMove = !database.has(LIBRARY_KEY) && !hasCampaigns(there);
  if (!page.size || isFirstMove) return { writes: page, removals: [] };

  let here = sideOf(page);
  if (hasCampaigns(there)) dropStarters(here, isUntouchedStarter);
  const removals = hasCampaigns(here) ? dropStarters(there, isUntouchedStarter) : [];
  here = rename(here, matchingIds(here, there));
  const writes = newerSaves(here, there);

  for (const texts of [page, database]) {
    const list = texts.get(LIBRARY_KEY);
    if (list && !readLibrary(list)) writes.set(unreadableKey(LIBRARY_KEY), list);
  }
  const library = mergedLibrary(here.library, there.library, (id) => {
    const key = campaignKey(id);
    const text = here.saves.get(key);
    return text !== undefined && text === (writes.get(key) ?? there.saves.get(key));
  });
  const list = JSON.stringify(library);
  if (library.campaigns.length && list !== database.get(LIBRARY_KEY)) writes.set(LIBRARY_KEY, list);
  return { writes, removals: removals.filter((key) => !writes.has(key)) };
}
