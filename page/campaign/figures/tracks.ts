import { isRecord, type Loose, safeKey } from "../../basics/data";
import { clamp, num, numberOrNull, round } from "../../basics/numbers";
import { hashOf } from "../../basics/seeds";
import { folded, sameName, slugged } from "../../basics/texts";
import type { HeroView, SkillTrack } from "../record";
import { textOf } from "./collections";

const NAME_LENGTH = 40;

/** Names of another script keep no letter of theirs: as one "skill" they would share their XP. */
function idFrom(name: string): string {
  const isForeign = !/[a-z]/i.test(name) && /\p{L}/u.test(name);
  return slugged(isForeign ? `skill ${hashOf(folded(name).split(""))}` : name, "skill");
}

/** A skill track with every field in range, from whatever a form, the model or a save gave. */
export function normTrack(given: object): SkillTrack {
  const track: Loose = { ...given };
  const name = textOf(track.name).trim();
  return {
    // XP is kept under the id: a forbidden record key would make the campaign unloadable.
    // Taken from the whole name, so that a long one finds its track again.
    id: safeKey(textOf(track.id).trim()) || idFrom(name),
    name: name.slice(0, NAME_LENGTH).trimEnd() || "Skill",
    max: clamp(Math.round(num(track.max) || 20), 2, 200),
    base: Math.max(1, num(track.base) || 100),
    step: Math.max(0, numberOrNull(track.step) ?? 50),
    desc: textOf(track.desc),
    milestones: milestones(track.milestones),
  };
}

function milestones(given: unknown): SkillTrack["milestones"] {
  if (!Array.isArray(given)) return [];
  return given
    .filter(isRecord)
    .filter((row) => num(row.level) >= 1)
    .map((row) => ({ level: Math.round(num(row.level)), unlock: textOf(row.unlock).trim() }))
    .filter((row) => row.unlock)
    .sort((one, other) => one.level - other.level);
}

/** The XP total needed to reach a level. */
export function trackXpFor({ base, step }: SkillTrack, level: number): number {
  const steps = Math.max(0, level - 1);
  return Math.round(steps * base + (step * steps * (steps - 1)) / 2);
}

/** The campaign's track of that id or name. */
export function trackOf(state: HeroView, key: string): SkillTrack | null {
  const slug = idFrom(key);
  const found = state.progression.tracks.find(
    ({ id, name }) => sameName(id, key) || sameName(name, key) || sameName(id, slug),
  );
  return found ?? null;
}

/** The track that stands for the campaign's built-in one: it takes the smithing XP too. */
export function smithTrack(state: HeroView): SkillTrack | null {
  const { tracks } = state.progression;
  const named = (label: string): SkillTrack | undefined =>
    tracks.find((track) => sameName(track.name, label));
  return (
    named(state.campaign.labels.track || "Smithing") ??
    tracks.find(({ name }) => sameName(name, "Smith") || sameName(name, "Smithing")) ??
    null
  );
}

export interface ExperienceTotals {
  charXP: number;
  smithXP: number;
  /** Skill-track id to XP, without the smithing XP. */
  tracks: ReadonlyMap<string, number>;
}

/** The sums of a hero's XP log, all in one walk. */
export function experience({ xpLog }: HeroView): ExperienceTotals {
  let charXP = 0;
  let smithXP = 0;
  const tracks = new Map<string, number>();
  for (const award of xpLog) {
    charXP += num(award.charXP);
    smithXP += num(award.smithXP);
    if (!award.trackXP) continue;
    for (const [id, xp] of Object.entries(award.trackXP)) {
      tracks.set(id, (tracks.get(id) ?? 0) + num(xp));
    }
  }
  return { charXP: round(charXP), smithXP: round(smithXP), tracks };
}

export interface TrackState {
  track: SkillTrack;
  xp: number;
  level: number;
  /** The next level, or null at the top. */
  next: number | null;
  /** The XP total of the next level; at the top, of the top level. */
  nextXp: number;
  toNext: number;
  /** From 0 to 1 through the current level. */
  pct: number;
  /** What a level unlocks. */
  milestone(level: number): string;
  /** The first milestone above the current level. */
  upcoming: SkillTrack["milestones"][number] | null;
}

/**
 * How far the hero has come on a track. Who asks for several tracks hands the totals in:
 * else the log is walked for each of them.
 */
export function trackState(
  state: HeroView,
  track: SkillTrack,
  totals: ExperienceTotals = experience(state),
): TrackState {
  const smithing = smithTrack(state)?.id === track.id ? totals.smithXP : 0;
  return progressOn(track, round((totals.tracks.get(track.id) ?? 0) + smithing));
}

/** Where so much XP stands on a track. */
export function progressOn(track: SkillTrack, xp: number): TrackState {
  let level = 1;
  while (level < track.max && xp >= trackXpFor(track, level + 1)) level++;
  const next = level < track.max ? level + 1 : null;
  const from = trackXpFor(track, level);
  const nextXp = trackXpFor(track, next ?? level);
  return {
    track,
    xp,
    level,
    next,
    nextXp,
    toNext: next ? round(nextXp - xp) : 0,
    pct: next ? clamp((xp - from) / (nextXp - from), 0, 1) : 1,
    milestone: (wanted) =>
      track.milestones
        .filter((row) => row.level === wanted)
        .map((row) => row.unlock)
        .join(" · "),
    upcoming: track.milestones.find((row) => row.level > level) ?? null,
  };
}
