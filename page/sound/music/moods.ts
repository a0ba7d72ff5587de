import { hz } from "../instruments";

/** Semitones above the root. */
const SCALES = {
  major: [0, 2, 4, 5, 7, 9, 11],
  minor: [0, 2, 3, 5, 7, 8, 10],
  dorian: [0, 2, 3, 5, 7, 9, 10],
  phrygian: [0, 1, 3, 5, 7, 8, 10],
  lydian: [0, 2, 4, 6, 7, 9, 11],
} as const;

export interface Mood {
  label: string;
  bpm: number;
  scale: keyof typeof SCALES;
  /** A key: see `hz`. */
  root: number;
  /** The degree of each bar's chord. */
  prog: readonly number[];
}

export const MOODS = {
  tavern: {
    label: "Tavern jig",
    bpm: 116,
    scale: "major",
    root: 57,
    prog: [0, 3, 4, 0, 5, 3, 4, 4],
  },
  calm: { label: "Wanderer", bpm: 70, scale: "lydian", root: 55, prog: [0, 4, 5, 3] },
  night: { label: "Night watch", bpm: 58, scale: "minor", root: 57, prog: [0, 5, 3, 6] },
  dark: { label: "The deep", bpm: 48, scale: "phrygian", root: 45, prog: [0, 0, 1, 0, 6, 6, 5, 6] },
  forge: { label: "Anvil and ember", bpm: 92, scale: "dorian", root: 50, prog: [0, 6, 3, 4] },
  battle: {
    label: "Steel and thunder",
    bpm: 140,
    scale: "minor",
    root: 52,
    prog: [0, 0, 5, 6, 0, 0, 3, 4],
  },
} satisfies Record<string, Mood>;

export type MoodKey = keyof typeof MOODS;

/** Sixteenth notes. */
export const STEPS = 16;
export const stepSeconds = ({ bpm }: Pick<Mood, "bpm">): number => 60 / bpm / 4;

/** The pitch of a degree of the scale; those above the seventh lie in the next octave. */
export function pitchOf({ scale, root }: Mood, degree: number, octave = 0): number {
  const steps = SCALES[scale];
  const octaves = Math.floor(degree / steps.length);
  return hz(root + steps[degree - octaves * steps.length]! + 12 * (octaves + octave));
}
