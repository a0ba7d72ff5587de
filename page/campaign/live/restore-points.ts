import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import { validateSave } from "../migrate";
import type { CampaignState } from "../record";
import { pointsOf, type RestorePoint, writePoints, writeWithRoom } from "../saves/room";
import { discard, isStored, store } from "../saves/storage";
import { replace } from "./commit";
import { get, open, stateText } from "./open";

const MOST_POINTS = 8;

/** The open campaign's points, oldest first. */
export function snapshots(): RestorePoint[] {
  return pointsOf(open.key);
}

function freeKey(points: RestorePoint[]): string {
  const base = `${open.key}.snap.${Date.now()}`;
  const taken = (key: string): boolean =>
    points.some((point) => point.key === key) || isStored(key);
  let key = base;
  for (let count = 1; taken(key); count++) key = `${base}.${count}`;
  return key;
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
    try {
      writeWithRoom(key, text, points);
    } catch {
      writePoints(open.key, points);
      return null;
    }
    points.push(point);
    while (points.length > MOST_POINTS) discard(points.shift()!.key);
    return writePoints(open.key, points) ? point : null;
  } catch {
    return null;
  }
}

/** Makes a point's campaign the open one, as one step; a point of today's comes first. */
export function restoreSnapshot(key: string): void {
  // As with undo: the reply would go on from a move that never was.
  if (TW.gm?.busy) {
    throw new Refusal("The Game Master is answering. Restore once the reply is in.");
  }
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
