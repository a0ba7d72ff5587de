import { later, type Note, type Score } from "./graph/note";

/* What music and effects are played with. Pitches are in Hz, durations in seconds. */

const A4 = 440;
const A4_NOTE = 69;

/** The pitch of a key: 69 is the A above middle C, and each further one is a semitone. */
export const hz = (key: number): number => A4 * 2 ** ((key - A4_NOTE) / 12);

export function pluck(pitch: number, level = 0.12, fall = 0.7): Note[] {
  const string = (wave: Note["wave"], times: number, share: number): Note => ({
    wave,
    hz: pitch * times,
    filter: ["lowpass", [3200, 700, fall]],
    level: level * share,
    rise: 0.004,
    fall,
    wet: true,
  });
  return [string("triangle", 1, 1), string("sine", 2, 0.35), string("sine", 3, 0.12)];
}

const SIX_CENTS = 2 ** (6 / 1200);

/** A chord that swells and goes. */
export function pad(
  pitches: readonly number[],
  seconds: number,
  level = 0.025,
  cut = 1100,
): Note[] {
  const rise = Math.min(1.2, 0.4 * seconds);
  const hold = 0.7 * seconds - rise;
  const fall = 0.3 * seconds + 0.6;
  const filter = ["lowpass", cut, 0.4] as const;
  // Two of each, a little out of tune: one alone sounds like a machine.
  return pitches
    .flatMap((pitch) => [pitch / SIX_CENTS, pitch * SIX_CENTS])
    .map((pitch) => ({ wave: "sawtooth", hz: pitch, filter, level, rise, hold, fall, wet: true }));
}

export function bass(pitch: number, fall = 0.5, level = 0.14): Note[] {
  const string = { hz: pitch, filter: ["lowpass", 420], level, rise: 0.01, fall } as const;
  return [
    { wave: "sine", ...string },
    { wave: "triangle", ...string },
  ];
}

export function bell(pitch: number, level = 0.05, seconds = 2.4): Note[] {
  const partial = (times: number, share: number): Note => ({
    wave: "sine",
    hz: pitch * times,
    level: level * share,
    rise: 0.003,
    fall: seconds / times,
    wet: true,
  });
  return [partial(1, 1), partial(2.76, 0.45), partial(5.4, 0.2)];
}

export const kick = (level = 0.3): Note => ({
  wave: "sine",
  hz: [110, 40, 0.2],
  level,
  rise: 0.003,
  fall: 0.32,
});

export const snare = (level = 0.12, pitch = 1800, fall = 0.16): Note => ({
  wave: "white",
  filter: ["bandpass", pitch, 0.8],
  level,
  rise: 0.002,
  fall,
});

export const saw = (pitch: number, fall: number, level = 0.05, cut = 1500): Note => ({
  wave: "sawtooth",
  hz: pitch,
  filter: ["lowpass", [cut, 0.35 * cut, fall]],
  level,
  rise: 0.01,
  fall,
});

/** One after the other, so many seconds apart. */
export function row(keys: readonly number[], gap: number, play: (pitch: number) => Score): Score {
  return keys.map((key, index) => later(index * gap, play(hz(key))));
}
