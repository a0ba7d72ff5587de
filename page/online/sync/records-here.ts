import { isRecord } from "../../basics/data";
import { cloudMeta, entryOf, type LibraryEntry, shelf } from "../../campaign/library/library";
import { session } from "../session";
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

/** Another player of this device is asked nothing about it, and can't answer for its owner. */
const isTold = ({ user }: SyncRecord): boolean =>
  !user || !session.user || session.user.id === user;

/** A campaign that was played on two devices, until the player has read which version is which. */
export interface Versions {
  here: LibraryEntry;
  other: LibraryEntry;
}

export function twoVersions(): Versions[] {
  return shelf.library.campaigns.flatMap((other) => {
    const record = recordHere(other.id);
    const here = entryOf(record.beside ?? "");
    return here && isTold(record) ? { here, other } : [];
  });
}

export function noteVersionsRead(id: string): void {
  const { beside: _, ...record } = recordHere(id);
  cloudMeta(id, record);
}

/** What gave way on this device to another one's changes, until the player has read of it. */
export function replacedHere(): (Replaced & { entry: LibraryEntry })[] {
  return shelf.library.campaigns.flatMap((entry) => {
    const record = recordHere(entry.id);
    return isTold(record) ? (record.replaced ?? []).map((one) => ({ ...one, entry })) : [];
  });
}

export function noteReplacedRead(copy: string): void {
  for (const { id } of shelf.library.campaigns) {
    const { replaced, ...record } = recordHere(id);
    const left = replaced?.filter((one) => one.copy !== copy);
    if (left?.length === replaced?.length) continue;
    cloudMeta(id, { ...record, ...(left?.length && { replaced: left }) });
  }
}
