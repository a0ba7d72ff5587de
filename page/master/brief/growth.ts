/*
 * Tells what the hero has learned: levels and XP in the skill tracks or the trade, and the
 * features with the uses they have left. Both exported functions return lines for the brief, and
 * the lines on skills also tell the model which field awards the XP.
 */
import { signed } from "../../campaign/figures/skills";
import { smithTrack, type TrackState } from "../../campaign/figures/tracks";
import type { Feature } from "../../campaign/record";
import { type Subject, told } from "./section";

/** The skills with levels of their own. */
export function skills({ state, figures }: Subject): string[] {
  const { tracks, smith, smithXP, smithCheck } = figures;
  // The trade gets a line of its own only if the campaign has levels for it and no track already
  // stands for it; otherwise it would be told twice.
  const hasTrade = state.progression.smithLevels.length > 0 && !smithTrack(state);
  // At the highest level there is no next one, and the XP stands without a goal: "XP 40" in place
  // of "XP 40/100".
  const next = smith.next ? `/${smith.next.xp}` : "";
  // The player's own word for it: a merchant's "Trade" was told as smithing.
  const trade = state.campaign.labels.track || "Smithing";
  return told(
    tracks.length &&
      `Skill tracks (award with {"activity", "track": the track's name, "xp": N}): ${tracks.map(trackText).join(" · ")}`,
    hasTrade &&
      `${trade} level ${smith.level} (XP ${smithXP}${next}, awarded as "smithXP") · smith proficiency +${smith.bonus} · INT smith check ${signed(smithCheck)}`,
  );
}

function trackText({ track, level, xp, nextXp, upcoming }: Readonly<TrackState>): string {
  const milestone = upcoming ? ` — next milestone L${upcoming.level}: ${upcoming.unlock}` : "";
  return `${track.name} level ${level}/${track.max} (XP ${xp}/${nextXp})${milestone}`;
}

export function features({ state: { character, features: known } }: Subject): string[] {
  const { expertise } = character;
  return [
    ...told(expertise.length && `Expertise (double proficiency): ${expertise.join(", ")}`),
    "Features (uses left/max):",
    ...known.map(featureLine),
  ];
}

/**
 * A maximum of null means that uses aren't counted, and the numbers are left out. A feature that
 * is used up still shows them, as in "0/2".
 */
function featureLine({ name, type, usesLeft, usesMax, recovery, effect }: Feature): string {
  const uses = usesMax === null ? "" : ` ${usesLeft}/${usesMax} (${recovery})`;
  return `- ${name} [${type}]${uses}: ${effect}`;
}
