import { bothLists, rowsOf } from "./both-lists";
import { givingWay } from "./giving-way";
import { pointIndexKey } from "./keys";
import { discard, readAgain, store } from "./storage";

/** A whole copy of a campaign, kept in storage beside it. */
export interface RestorePoint {
  key: string;
  label: string;
  day: number | string;
  time: string;
  at: string;
}

const QUOTA_CODES: readonly unknown[] = [22, 1014, "ENOSPC"];

export function isQuotaError(error: unknown): boolean {
  const { name, code } = (error ?? {}) as { name?: unknown; code?: unknown };
  return name === "QuotaExceededError" || QUOTA_CODES.includes(code);
}

/** The restore points of the campaign under this key, oldest first. */
export function pointsOf(key: string): RestorePoint[] {
  try {
    const rows = rowsOf(readAgain(pointIndexKey(key)));
    return rows.filter((point) => point.key) as unknown as RestorePoint[];
  } catch {
    return [];
  }
}

export function writePoints(key: string, points: readonly RestorePoint[]): boolean {
  const before = pointsOf(key);
  try {
    store.setItem(pointIndexKey(key), JSON.stringify(points), (theirs) =>
      JSON.stringify(bothLists(before, points, rowsOf(theirs) as unknown as RestorePoint[], "key")),
    );
    return true;
  } catch {
    return false;
  }
}

/**
 * Writes a text, giving up the oldest of the points while storage is full. When there is no
 * room even then, those come back, and the error is thrown: it must not cost them.
 */
export function writeWithRoom(key: string, text: string, points: RestorePoint[]): void {
  const givenUp: { point: RestorePoint; text: string | null }[] = [];
  for (;;) {
    try {
      store.setItem(key, text);
      return;
    } catch (error) {
      const oldest = isQuotaError(error) ? points.shift() : undefined;
      if (oldest) {
        givenUp.push({ point: oldest, text: store.getItem(oldest.key) });
        discard(oldest.key);
        continue;
      }
      for (const { point, text: kept } of givenUp.reverse()) {
        try {
          if (kept !== null) store.setItem(point.key, kept);
          points.unshift(point);
        } catch {
          // No room for this one any more: it leaves the index as well.
        }
      }
      throw error;
    }
  }
}

/** Writes a campaign; its own restore points make room for it. */
export function writeCampaignText(key: string, text: string): void {
  try {
    store.setItem(key, text, givingWay(text));
    return;
  } catch (error) {
    if (!isQuotaError(error)) throw error;
  }
  const points = pointsOf(key);
  try {
    writeWithRoom(key, text, points);
  } finally {
    writePoints(key, points);
  }
}

/** One that isn't read yet counts as long enough. */
function lengthOf(key: string): number {
  try {
    return store.getItem(key)?.length ?? 0;
  } catch {
    return Number.POSITIVE_INFINITY;
  }
}

/** Gives up the oldest restore points until so many characters are free; gives how many there are. */
export function giveUpPoints(key: string, wanted: number): number {
  const points = pointsOf(key);
  let freed = 0;
  while (freed < wanted && points.length) {
    const oldest = points.shift()!;
    freed += lengthOf(oldest.key);
    discard(oldest.key);
  }
  if (freed) writePoints(key, points);
  return freed;
}
