/*
 * Builds the short noises that the recipes share. Two makers give a single note with defaults for
 * a struck sound, and the rest combine them with instruments into whooshes, clangs and thuds.
 * Chance is drawn at each call, so a result that is kept would repeat itself exactly.
 */
import { between } from "../graph/chance";
import type { Glide, Note, Score } from "../graph/note";
import { bell, kick, row, snare } from "../instruments";

/* What the effects are put together from. */

type More = Partial<Note>;

/**
 * The extras are spread last and so replace any default, even the wave.
 */
export const tone = (hz: Glide, level: number, fall: number, more?: More): Note => ({
  wave: "sine",
  hz,
  level,
  rise: 0.003,
  fall,
  ...more,
});

export const hiss = (
  filter: NonNullable<Note["filter"]>,
  level: number,
  fall: number,
  more?: More,
): Note => ({ wave: "white", filter, level, rise: 0.005, fall, ...more });

/** Something passes through the air. */
export const whoosh = (level = 0.18, seconds = 0.22): Note =>
  hiss(["bandpass", [600, 3200, 0.7 * seconds], 1.2], level, 0.5 * seconds, {
    rise: 0.5 * seconds,
  });

/** Steel on steel. */
export function clang(level = 0.12): Score {
  const pitch = between(520, 700);
  // Higher partials are softer and shorter: at level 0.12 they get 0.12, 0.06, 0.04 and 0.03, and
  // fall in 0.5 down to 0.2 seconds.
  return [1, 2.4, 3.9, 5.6].map((times, index) =>
    tone(pitch * times, level / (index + 1), 0.5 / (0.5 * index + 1), { rise: 0.002, wet: true }),
  );
}

export const thud = (level = 0.35): Score => [kick(level), snare(0.4 * level, 900, 0.1)];

/** The flourish of a critical hit. */
export const sparkle = (): Score => row([72, 76, 79, 84], 0.07, (pitch) => bell(pitch, 0.06, 1.4));
