import { isRecord } from "../../basics/data";
import type { Device } from "./device";

/** What this device last agreed on with the account, kept in the campaign's library entry. */
export interface SyncRecord {
  /** The account's revision, and the fingerprint of the campaign as it was then. */
  rev?: number;
  hash?: string;
  /** Milliseconds since 1970. */
  at?: number;
  /** The account's id: another player's campaigns are left alone. */
  user?: string;
  /** The campaign's permanent id; a record of another one tells only whose it is. */
  uid?: string;
  /** The story chapters that the account and this device both have. */
  chapters?: string[];
  /** An upload whose answer never came, or is still to come. */
  pending?: { hash: string; base: number };
  /** The account no longer has it. */
  gone?: boolean;
  /** The player wants it on this device alone. */
  goneKept?: boolean;
  /** This is the account's version of a campaign that was played on two devices: here is the other. */
  beside?: string;
  /** The campaign's text as it was at `rev` lies on this device. */
  isKept?: boolean;
  /** What gave way to another device's changes, until the player has read of it. */
  replaced?: Replaced[];
}

export interface Replaced {
  /** Where the whole version that gave way is kept. */
  copy: string;
  /** What both devices had changed; nothing when that can't be told. */
  what: string[];
}

/** The sync records of this device's campaigns, for one account. */
export function records(device: Pick<Device, "record" | "setRecord">, user: string) {
  function get(id: string, uid: string): SyncRecord {
    const stored = device.record(id);
    const record = isRecord(stored) ? (stored as SyncRecord) : {};
    if (!record.uid || record.uid === uid) return record;
    // A new permanent id makes it no other player's.
    return record.user ? { user: record.user } : {};
  }

  /** Replaces the record whole; only the chapters stay, and what the player hasn't read yet. */
  function set(id: string, uid: string, next: SyncRecord): void {
    const { chapters, beside, replaced } = get(id, uid);
    const kept = {
      ...(chapters && { chapters }),
      ...(beside && { beside }),
      ...(replaced && { replaced }),
    };
    device.setRecord(id, { ...kept, ...next, uid, user });
  }

  return { get, set };
}

export type Records = ReturnType<typeof records>;
