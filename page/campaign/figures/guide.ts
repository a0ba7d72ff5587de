import { asText } from "../../basics/data";
import type { HeroView, SkillTrack } from "../record";

export const GUIDE_MAX = 200_000;

/** From so many milestones on, a skill track says what the guide's own table said. */
const TABLE_MILESTONES = 10;

const TABLE_START = /^\s*(?:levels?\s+\d+\s*[-–—]\s*\d|level\s+1\s*[-–—:])/i;
const HEADING = /^#{1,3}\s/;

/**
 * The campaign guide as the Game Master receives it: a level table that a skill track holds
 * by now is left out, since each hero's next milestone stands with their sheet.
 */
export function guideForGM(state: HeroView): string {
  const guide = (state.campaign.guide ?? "").trim();
  const track = fullestTrack(state.progression.tracks);
  if (!track || track.milestones.length < TABLE_MILESTONES) return guide;
  const lines = guide.split("\n");
  const start = lines.findIndex((line) => TABLE_START.test(line));
  if (start < 0) return guide;
  const heading = lines.findIndex((line, index) => index > start && HEADING.test(line));
  const pointer = `[The level-by-level table that was here is saved on the ${track.name} skill track (${track.milestones.length} milestones); each hero's next milestone is listed with their sheet.]`;
  lines.splice(start, (heading < 0 ? lines.length : heading) - start, pointer);
  return lines.join("\n");
}

/** The first of the tracks with the most milestones. */
function fullestTrack(tracks: readonly SkillTrack[]): SkillTrack | undefined {
  const most = Math.max(...tracks.map((track) => track.milestones.length));
  return tracks.find((track) => track.milestones.length === most);
}

/** Story text as it is shown and spoken: without speaker tags, nor one still being written. */
export function untag(text: unknown): string {
  return asText(text ?? "")
    .replace(/\[\[[^[\]\r\n]{1,80}\]\]\s*/g, "")
    .replace(/\[\[[^\]\r\n]{0,80}$/, "");
}
