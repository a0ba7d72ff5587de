import { isRecord } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { validateSave } from "../migrate";
import type { CampaignState } from "../record";
import { pointIndexKey } from "../saves/keys";
import { discard, store, storedValue } from "../saves/storage";
import { replace } from "./commit";
import { get, open, stateText } from "./open";

/** A whole copy of a campaign, kept in storage beside it. */
export interface RestorePoint {
  key: string;
  label: string;
  day: number | string;
  time: string;
  at: string;
}

const MOST_POINTS = 8;
const QUOTA_CODES: readonly unknown[] = [22, 1014, "ENOSPC"];

function isQuotaError(error: unknown): boolean {
  const { name, code } = error as { name?: unknown; code?: unknown };
  return name === "QuotaExceededError" || QUOTA_CODES.includes(code);
}

/** The open campaign's points, oldest first. */
export function snapshots(): RestorePoint[] {
  const list = storedValue(pointIndexKey(open.key));
  return Array.isArray(list) ? list.filter((point) => isRecord(point) && point.key) : [];
}

function writeIndex(points: RestorePoint[]): boolean {
  try {
    store.setItem(pointIndexKey(open.key), JSON.stringify(points));
    return true;
  } catch {
    return false;
  }
}

function freeKey(points: RestorePoint[]): string {
  const base = `${open.key}.snap.${Date.now()}`;
  const taken = (key: string): boolean =>
    points.some((point) => point.key === key) || store.getItem(key) !== null;
  let key = base;
  for (let count = 1; taken(key); count++) key = `${base}.${count}`;
  return key;
}

/**
 * Writes a point, giving up the oldest ones while storage is full. When there is no room
 * even then, those come back: a point that failed must not cost the others.
 */
function writePoint(key: string, text: string, points: RestorePoint[]): boolean {
  const givenUp: { point: RestorePoint; text: string | null }[] = [];
  for (;;) {
    try {
      store.setItem(key, text);
      return true;
    } catch (error) {
      const oldest = isQuotaError(error) ? points.shift() : undefined;
      if (!oldest) break;
      givenUp.push({ point: oldest, text: store.getItem(oldest.key) });
      discard(oldest.key);
    }
  }
  for (const { point, text: kept } of givenUp.reverse()) {
    try {
      if (kept !== null) store.setItem(point.key, kept);
      points.unshift(point);
    } catch {
      // No room for this one any more: it leaves the index as well.
    }
  }
  return false;
}

/** Takes a point of the open campaign (or of its stored copy); null when none was made. */
export function snapshot(label: string, state: CampaignState = get()): RestorePoint | null {
  if (open.remote) return null;
  try {
    const points = snapshots();
    const key = freeKey(points);
    const { day, time } = state.meta;
    const point = { key, label, day, time, at: new Date().toISOString() };
    const text = state === get() ? stateText() : JSON.stringify(state);
    if (!writePoint(key, text, points)) {
      writeIndex(points);
      return null;
    }
    points.push(point);
    while (points.length > MOST_POINTS) discard(points.shift()!.key);
    return writeIndex(points) ? point : null;
  } catch {
    return null;
  }
}

/** Makes a point's campaign the open one, as one step; a point of today's comes first. */
export function restoreSnapshot(key: string): void {
  const text = store.getItem(key);
  if (!text) throw new Refusal("That snapshot is no longer stored.");
  const state = JSON.parse(text) as CampaignState;
  const problems = validateSave(state);
  if (problems.length) throw new Refusal(problems.join("; "));
  const label = snapshots().find((point) => point.key === key)?.label ?? "snapshot";
  if (!snapshot("Before restore")) {
    throw new Refusal(
      "Could not keep a recovery point. Nothing was restored; export your current campaign and free storage before trying again.",
    );
  }
  replace(state, `Restore: ${label}`);
}
