/** The storage keys of campaigns and of what hangs off them. */
export const LIBRARY_KEY = "talewright.library.v1";
export const OLD_SAVE_KEY = "talewright.save.v1";
export const PREFERENCES_KEY = "talewright.prefs.v1";

/** The id of the first campaign, played when there was only one. */
export const FIRST_ID = "iron-wumple";

export function campaignKey(id: string): string {
  return `talewright.campaign.${id}.v1`;
}

/** The index of a campaign's restore points. */
export function pointIndexKey(key: string): string {
  return `${key}.snaps`;
}

export function unreadableKey(key: string): string {
  return `${key}.unreadable.${Date.now()}`;
}

/** Recovery copies of campaigns that a newer one replaced. */
export const COPIES = "talewright.synced-over.";

export function copyKey(id: string): string {
  return `${COPIES}${id}.${Date.now()}`;
}

/** The id of the campaign that a recovery copy is of, or nothing for any other key. */
export function copiedId(key: string): string | undefined {
  return key.startsWith(COPIES) ? key.slice(COPIES.length).split(".")[0] : undefined;
}

/** The last states of deleted campaigns. */
export const DELETED = "talewright.deleted.";

/** A key that nothing lies under yet. */
export function freeKey(base: string, taken: (key: string) => boolean): string {
  let key = base;
  for (let count = 2; taken(key); count++) key = `${base}.${count}`;
  return key;
}

/** A key of its own for the last state of a deleted campaign. */
export function deletedKey(id: string, taken: (key: string) => boolean): string {
  return freeKey(`${DELETED}${id}.${Date.now()}`, taken);
}

/** The id of a campaign key, or nothing for any other key. */
export function idOfKey(key: string): string | undefined {
  return /^talewright\.campaign\.([A-Za-z0-9_-]+)\.v1$/.exec(key)?.[1];
}
