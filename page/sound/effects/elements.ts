/*
 * Makes the sound of each kind of magic, and turns it into what is heard when a spell is cast,
 * hits, misses or crits. Small helpers scatter grains such as embers and sparks by chance and by
 * their index; the kinds layer these with noise and tones. The outcomes take a kind as a function
 * and call it anew, so each use draws its own chances.
 */
import { between, times } from "../graph/chance";
import { later, louder, type Score } from "../graph/note";
import { bell, hz, pad, row } from "../instruments";
import { hiss, sparkle, tone, whoosh } from "./blocks";

/**
 * A tick of 16 milliseconds, somewhere in the first 0.7 seconds.
 */
const ember = (): Score =>
  later(between(0.05, 0.7), hiss(["highpass", 3000], between(0.03, 0.07), 0.015, { rise: 0.001 }));

/**
 * The first crack comes at once and twice as loud. The gap is drawn for each one: the fourth falls
 * between 0.06 and 0.135 seconds.
 */
const crack = (index: number): Score =>
  later(
    index * between(0.02, 0.045),
    hiss(["highpass", 1500], index ? 0.2 : 0.4, 0.05, { rise: 0.001 }),
  );

const crystal = (index: number): Score =>
  later(
    0.05 * index,
    tone(between(2200, 4400), 0.025, between(0.5, 0.9), { rise: 0.01, wet: true }),
  );

function spark(index: number): Score {
  const from = between(500, 900);
  const more = { rise: 0.05, wet: true };
  // Without a time of its own the glide lasts as long as the note, here 0.6 seconds.
  return later(0.04 * index, tone([from, from * between(2.5, 4)], 0.035, 0.55, more));
}

/** What each kind of magic sounds like when it is cast. */
export const ELEMENT = {
  fire: () => [
    hiss(["lowpass", [300, 2400]], 0.2, 0.6, { rise: 0.15, wet: true }),
    hiss(["bandpass", 160, 0.7], 0.14, 0.8, { rise: 0.1 }),
    times(9, ember),
  ],
  lightning: () => [
    times(4, crack),
    later(0.05, hiss(["lowpass", 180], 0.35, 1.2, { rise: 0.05, wet: true })),
    tone([1400, 90], 0.04, 0.25, { wave: "sawtooth" }),
  ],
  cold: () => [
    times(7, crystal),
    hiss(["highpass", 5000], 0.05, 0.6, { rise: 0.2 }),
    tone([1300, 700], 0.03, 0.7, { wave: "triangle" }),
  ],
  radiant: () => [
    row([79, 83, 86, 91], 0.035, (pitch) => bell(pitch, 0.05, 2.2)),
    pad([72, 76, 79].map(hz), 0.6, 0.012, 2400),
  ],
  // The two low tones lie 6 Hz apart and end 3 Hz apart, so they beat against each other, ever
  // slower.
  necrotic: () => [
    hiss(["bandpass", 3200, 2], 0.09, 0.7, { rise: 0.25 }),
    tone([110, 55], 0.06, 0.9, { wave: "sawtooth", rise: 0.1, wet: true }),
    tone([116, 58], 0.05, 0.9, { wave: "sawtooth", rise: 0.1 }),
  ],
  arcane: () => [times(5, spark), hiss(["highpass", 6000], 0.05, 0.6, { rise: 0.1 })],
} satisfies Record<string, () => Score>;

/** What may come of a spell, of any kind. */
export const SPELL = {
  cast: (cast) => cast(),
  hit: (cast) => cast(),
  // The spell is made once and played at 0.55 of its level, so that the passing air can be heard
  // after it.
  miss: (cast) => [louder(0.55, cast()), later(0.25, whoosh(0.05, 0.3))],
  crit: (cast) => [cast(), later(0.3, sparkle())],
} satisfies Record<string, (cast: () => Score) => Score>;
