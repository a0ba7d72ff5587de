import { isRecord } from "../../basics/data";
import { cloudMeta, entryOf, type LibraryEntry, shelf } from "../../campaign/library/library";
import type { SyncRecord } from "./record";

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
