import { isRecord, parsed } from "../../basics/data";
import { newPeer } from "./code";
import type { Return } from "./guest/seat";

/** The table at which this player sits: found again after a reload, or the next start. */
export interface SavedTable extends Partial<Return> {
  at: number;
  role: "host" | "guest";
  code: string;
  /** The hosted campaign. */
  campaign?: string;
  /** A guest's name at the table. */
  name?: string;
  /** The seat, which one window holds. */
  seat?: string;
}

const KEY = "talewright.table.v1";
const LIFE_MS = 12 * 60 * 60_000;

/** This window's own record first: two windows may sit at one table. */
const stores = (): Storage[] => {
  try {
    return [sessionStorage, localStorage];
  } catch {
    return [];
  }
};

function readFrom(store: Storage): SavedTable | undefined {
  let saved: unknown;
  try {
    saved = parsed(store.getItem(KEY));
  } catch {
    return undefined;
  }
  if (!isRecord(saved) || typeof saved.code !== "string") return undefined;
  const isYoung = typeof saved.at === "number" && Date.now() - saved.at < LIFE_MS;
  const isSeat = saved.role === "host" || saved.role === "guest";
  return isYoung && isSeat ? (saved as unknown as SavedTable) : undefined;
}

export function savedTable(): SavedTable | undefined {
  return stores().map(readFrom).find(Boolean);
}

let seat = "";
let release = (): void => {};

/**
 * Takes the seat for this window; false when another one sits there. A second window of the host's
 * would otherwise open the same table once more.
 */
export async function takeSeat(name: string = newPeer()): Promise<boolean> {
  if (seat === name) return true;
  release();
  seat = name;
  const { locks } = navigator;
  if (!locks) return true;
  return new Promise((taken) => {
    void locks.request(`lanternfall-seat-${name}`, { ifAvailable: true }, (lock) => {
      taken(!!lock);
      if (!lock) {
        seat = "";
        return undefined;
      }
      return new Promise<void>((done) => {
        release = done;
      });
    });
  });
}

export function saveTable(table: Omit<SavedTable, "at" | "seat">): void {
  const text = JSON.stringify({ at: Date.now(), ...table, seat });
  for (const store of stores()) {
    try {
      store.setItem(KEY, text);
    } catch {
      // A private window keeps nothing: the table lasts as long as the page.
    }
  }
}

/** Leaves the record of another window's table alone. */
export function forgetTable(): void {
  for (const store of stores()) {
    const saved = readFrom(store);
    if (!saved || saved.seat === seat) store.removeItem(KEY);
  }
  release();
  release = () => {};
  seat = "";
}
