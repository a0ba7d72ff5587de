import { isRecord } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { normTrack, trackOf } from "../../campaign/figures/tracks";
import type { HeroView, SkillTrack } from "../../campaign/record";
import { type Given, known } from "./given";

export type TrackChange = Given<SkillTrack & Record<"remove" | "delete", unknown>>;

export interface RemovedTrack {
  removed: true;
  name: string;
}

/** The old milestones, but for the levels that the change names anew, and the new ones. */
function milestones(old: SkillTrack["milestones"], given: unknown): unknown[] {
  const next = Array.isArray(given) ? given.filter(isRecord) : [];
  const named = new Set(next.map(({ level }) => Math.round(num(level))));
  return [...old.filter(({ level }) => !named.has(level)), ...next];
}

/** Makes, changes or removes a skill track; XP that was earned on it stays in the log. */
export function track(s: HeroView, change: TrackChange): SkillTrack | RemovedTrack | null {
  const { remove, delete: deleted, ...fields } = change;
  const { tracks } = s.progression;
  const existing = trackOf(s, textOf(change.id) || textOf(change.name));
  if (remove === true || remove === "true" || deleted === true) {
    if (!existing) return null;
    tracks.splice(tracks.indexOf(existing), 1);
    return { removed: true, name: existing.name };
  }
  if (!existing) {
    const made = normTrack(fields);
    tracks.push(made);
    return made;
  }
  const merged = {
    ...existing,
    ...known(fields),
    id: existing.id,
    name: textOf(fields.name).trim() || existing.name,
    milestones: milestones(existing.milestones, fields.milestones),
  };
  return Object.assign(existing, normTrack(merged));
}
