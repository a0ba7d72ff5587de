/*
 * Holds the sounds that need no weapon or spell: blows, coins, healing, fanfares. Each entry is a
 * function that layers shared blocks and instruments, with delays in seconds counted from the
 * start of the sound. Entries take no arguments and draw their chances when called.
 */
import { between, times } from "../graph/chance";
import { later, type Score } from "../graph/note";
import { bell, hz, row, saw } from "../instruments";
import { clang, hiss, sparkle, thud, tone, whoosh } from "./blocks";

const CHORDS = [
  [60, 64, 67],
  [65, 69, 72],
  [67, 71, 74],
  [72, 76, 79],
] as const;

/**
 * Both tones share one random pitch, the second half as high again: 2400 goes with 3600 Hz.
 */
function clink(): Score {
  const pitch = between(2400, 4200);
  const struck = { rise: 0.002 };
  return [tone(pitch, 0.035, 0.25, struck), tone(1.5 * pitch, 0.015, 0.25, struck)];
}

function rising(index: number): Score {
  const from = between(500, 900);
  const to = from * between(2.5, 4);
  const more = { rise: 0.05, wet: true };
  // The pitch arrives after 0.5 seconds and stays there for the last 0.15.
  return later(0.04 * index, tone([from, to, 0.5], 0.035, 0.6, more));
}

/** A horn blown for so many seconds: it reaches its pitch from a little below, and trembles. */
const blast = (seconds: number): Score =>
  tone([0.94 * hz(45), hz(45), 0.15], 0.11, 0.3, {
    wave: "sawtooth",
    filter: ["lowpass", 850],
    rise: 0.12,
    hold: seconds - 0.42,
    sway: { pitch: [5, 2.5] },
    wet: true,
  });

/** The sounds that belong to no weapon and no spell. */
export const PLAIN = {
  swing: () => whoosh(),
  // The thud and clang set in at 0.12, before the whoosh of 0.16 seconds has ended.
  hit: () => [whoosh(0.12, 0.16), later(0.12, thud(0.3), clang(0.08))],
  miss: () => [whoosh(0.16, 0.3), later(0.05, whoosh(0.06, 0.35))],
  crit: () => [whoosh(0.14, 0.16), later(0.12, thud(0.42), clang(0.14)), later(0.25, sparkle())],
  fumble: () =>
    tone([420, 110, 0.6], 0.07, 0.6, {
      wave: "sawtooth",
      filter: ["lowpass", 900],
      rise: 0.02,
    }),
  spell: () => [times(5, rising), hiss(["highpass", 6000], 0.05, 0.6, { rise: 0.1 })],
  heal: () => row([67, 71, 74, 79], 0.09, (pitch) => bell(pitch, 0.05, 1.6)),
  hurt: () => [thud(0.36), hiss(["lowpass", 500], 0.12, 0.25, { rise: 0.01 })],
  coins: () =>
    times(Math.floor(between(4, 7)), (index) => later(index * between(0.04, 0.09), clink())),
  // Four notes climb 0.12 seconds apart, the last at 0.36; at 0.5 the same four return with no
  // gap, as a chord, under the bells.
  levelup: () => [
    row([60, 64, 67, 72], 0.12, (pitch) => saw(pitch, 0.35, 0.05, 2400)),
    later(
      0.5,
      row([60, 64, 67, 72], 0, (pitch) => saw(pitch, 1.2, 0.03, 2600)),
    ),
    later(
      0.5,
      row([84, 88, 91], 0.06, (pitch) => bell(pitch, 0.04, 2)),
    ),
  ],
  // Rise, hold and fall add up to the seconds given: 0.12 + 0.48 + 0.3 = 0.9. So the second blast
  // follows after a pause of 0.15. Less than 0.42 would make the hold negative.
  horn: () => [blast(0.9), later(1.05, blast(1.4))],
  victory: () => [
    CHORDS.map((keys, index) => {
      // The chords start 0.22 seconds apart, and the last, at 0.66, rings on while the bells join
      // it at that same moment.
      const seconds = index === CHORDS.length - 1 ? 1.4 : 0.25;
      return later(
        0.22 * index,
        row(keys, 0, (pitch) => saw(pitch, seconds, 0.025, 2400)),
      );
    }),
    later(
      0.66,
      row([84, 88, 91, 96], 0.08, (pitch) => bell(pitch, 0.035, 1.8)),
    ),
  ],
} satisfies Record<string, () => Score>;
