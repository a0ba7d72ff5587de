/*
 * Stores the XP of crew members per skill track and derives their levels from it. awardCrew
 * writes: it picks the track, works out the new total, saves it under the track's id and leaves a
 * dated note. memberTracks reads the same totals back for display. Both take the level from
 * progressOn, so the stored XP decides it.
 */
import { own } from "../../../basics/data";
import { clamp, isNumeric, num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { sameName } from "../../../basics/texts";
import { textOf } from "../../../campaign/figures/collections";
import { progressOn, type TrackState, trackOf, trackXpFor } from "../../../campaign/figures/tracks";
import type { CrewMember, HeroView, SkillTrack } from "../../../campaign/record";
import type { Given } from "../../actions/given";

/* The crew levels the heroes' own skill tracks, with XP that never counts toward a hero. */

export type CrewAward = Given<Record<"track" | "xp" | "trackLevel" | "activity", unknown>>;

const MOST_NOTES = 12;
const LONGEST_ACTIVITY = 120;

/**
 * A track without an entry counts as 0 XP, so a new hire can be measured without any setup.
 */
const xpOn = (member: CrewMember, { id }: SkillTrack): number =>
  round(own(member.trackXP ?? {}, id) ?? 0);

/** Gives a member XP, or at least the XP of a level. */
export function awardCrew(
  state: HeroView,
  member: CrewMember,
  award: CrewAward,
): { k: SkillTrack; before: number; after: number } {
  // An award that names no track goes to the member's own skill; if that is empty too, the award
  // is refused before anything changes.
  const name = textOf(award.track) || member.skill;
  const track = name ? trackOf(state, name) : null;
  if (!track) {
    throw new Refusal(`No skill track called "${name || "?"}" — add the track first`);
  }
  const before = progressOn(track, xpOn(member, track)).level;
  // A level of 0 means that no minimum was asked for; one above the track's top is held to
  // track.max.
  const start = clamp(Math.round(num(award.trackLevel)), 0, track.max);
  const gained = isNumeric(award.xp) ? num(award.xp) : 0;
  const least = start >= 1 ? trackXpFor(track, start) : 0;
  // The minimum is applied first and the gain added on top. If the asked level starts at 100 XP
  // and the gain is 20, a member with 30 XP ends at 120 and one with 150 at 170. A negative gain
  // stops at 0.
  const xp = Math.max(0, round(Math.max(xpOn(member, track), least) + gained));
  member.trackXP = { ...member.trackXP, [track.id]: xp };
  member.skill ||= track.name;
  const after = progressOn(track, xp).level;
  // A member has one level but may have several tracks, so this field follows the track that was
  // awarded last.
  member.level = after;
  note(state, member, track, gained, textOf(award.activity));
  return { k: track, before, after };
}

function note(
  { meta }: HeroView,
  member: CrewMember,
  { name }: SkillTrack,
  xp: number,
  activity: string,
): void {
  // Being raised by trackLevel alone leaves no note, because the gain is then 0.
  if (!xp || !activity) return;
  const sign = xp > 0 ? "+" : "";
  const t = `${sign}${xp} ${name} XP — ${activity.slice(0, LONGEST_ACTIVITY)}`;
  // The newest notes stand at the end, so a thirteenth pushes out the oldest.
  member.xpNotes = [...(member.xpNotes ?? []), { day: meta.day, t }].slice(-MOST_NOTES);
}

export interface MemberTrack extends TrackState {
  reached: SkillTrack["milestones"];
}

/** How far a member has come on each track that is theirs. */
export function memberTracks({ progression }: HeroView, member: CrewMember): MemberTrack[] {
  // Stored XP makes a track the member's, even at 0; so does a skill of the same name, which lets
  // someone without any award show up at 0 XP.
  return progression.tracks
    .filter(
      ({ id, name }) => own(member.trackXP ?? {}, id) !== undefined || sameName(name, member.skill),
    )
    .map((track) => {
      const progress = progressOn(track, xpOn(member, track));
      const reached = track.milestones.filter(({ level }) => level <= progress.level);
      return { ...progress, reached };
    });
}
