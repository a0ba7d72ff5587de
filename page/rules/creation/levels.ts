import type { LevelRow, TrackLevelRow } from "../../campaign/record";

/** The experience at which each character level starts. */
export const XP_TABLE = [
  0, 300, 900, 2700, 6500, 14000, 23000, 34000, 48000, 64000, 85000, 100000, 120000, 140000, 165000,
  195000, 225000, 265000, 305000, 355000,
] as const;

/** The same for the built-in skill track. */
export const TRACK_XP = [
  0, 100, 250, 450, 750, 1100, 1550, 2100, 2800, 3650, 4650, 5850, 7250, 8900, 10800, 13000, 15500,
  18350, 21600, 25300,
] as const;

/** The proficiency bonus of a level. */
export function profFor(level: number): number {
  return 2 + [5, 9, 13, 17].filter((step) => level >= step).length;
}

/** The character level table that a new campaign takes along. */
export function characterLevels(): LevelRow[] {
  return XP_TABLE.map((xp, index) => ({ level: index + 1, xp }));
}

/** The level table of the built-in skill track. */
export function trackLevels(track: string): TrackLevelRow[] {
  return TRACK_XP.map((xp, index) => {
    const level = index + 1;
    const unlock =
      level === 1
        ? `Basic ${track.toLowerCase()} work`
        : `${track} technique ${level} (define with your GM)`;
    return { level, xp, bonus: profFor(level), unlock };
  });
}
