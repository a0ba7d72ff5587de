import { isRecord } from "../../basics/data";
import { cloudMeta, entryOf, type LibraryEntry, shelf } from "../../campaign/library/library";
import type { Replaced, SyncRecord } from "./record";

export function recordHere(id: string): SyncRecord {
  const record = cloudMeta(id);
  return isRecord(record) ? record : {};
}

/** Once an account is gone, its campaigns here belong to whoever signs in next. */
export function forgetAccount(user: unknown): void {
  for (const { id } of shelf.library.campaigns) {
    if (user && recordHere(id).user === user) cloudMeta(id, null);
  }
}

/** A campaign that was played on two devices, until the player has read which version is which. */
export interface Versions {
  here: LibraryEntry;
  other: LibraryEntry;
}

export function twoVersions(): Versions[] {
  return shelf.library.campaigns.flatMap((other) => {
    const here = entryOf(recordHere(other.id).beside ?? "");
    return here ? { here, other } : [];
  });
}

export function noteVersionsRead(id: string): void {
  const { beside: _, ...record } = recordHere(id);
  cloudMeta(id, record);
}

/** What gave way on this device to another one's changes, until the player has read of it. */
export function replacedHere(): (Replaced & { entry: LibraryEntry })[] {
  return shelf.library.campaigns.flatMap((entry) =>
    (recordHere(entry.id).replaced ?? []).map((one) => ({ ...one, entry })),
  );
}

export function noteReplacedRead(copy: string): void {
  for (const { id } of shelf.library.campaigns) {
    const { replaced, ...record } = recordHere(id);
    const left = replaced?.filter((one) => one.copy !== copy);
    if (left?.length === replaced?.length) continue;
    cloudMeta(id, { ...record, ...(left?.length && { replaced: left }) });
  }
}
