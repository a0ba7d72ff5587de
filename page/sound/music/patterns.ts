import { oneOf } from "../graph/chance";
import { type Note, notesOf, type Score } from "../graph/note";
import { bass, bell, kick, pad, pluck, saw, snare } from "../instruments";
import { MOODS, type Mood, type MoodKey, pitchOf, STEPS, stepSeconds } from "./moods";

/** A step of a bar, as those who play there see it. */
interface Moment {
  step: number;
  /** The degree of the bar's chord. */
  degree: number;
  /** A step's length. */
  seconds: number;
  pitch(degree: number, octave?: number): number;
  /** The three notes of the bar's chord. */
  chord(octave?: number): [number, number, number];
}

/** On which steps, how likely, and what. */
type Row = readonly [steps: readonly number[], chance: number, play: (moment: Moment) => Score];

const ALL = Array.from({ length: STEPS }, (_, step) => step);
const EVEN = ALL.filter((step) => step % 2 === 0);
const ODD = ALL.filter((step) => step % 2 === 1);
const BEATS = [0, 4, 8, 12];
const FIRST = [0];

/** The order in which the jig breaks its chord. */
const JIG = [0, 1, 2, 1];
/** Semitones above the chord's root: the gallop of a fight. */
const GALLOP = [0, 0, 7, 0, 0, 7, 0, 12];

const semitones = (pitch: number, up: number): number => pitch * 2 ** (up / 12);

const PATTERNS: Record<MoodKey, readonly Row[]> = {
  tavern: [
    [[0, 8], 1, ({ degree, pitch }) => bass(pitch(degree, -1), 0.35)],
    [[4, 12], 1, ({ degree, pitch }) => bass(pitch(degree + 4, -1), 0.3)],
    [EVEN, 1, ({ step, chord }) => pluck(chord(1)[JIG[(step / 2) % 4]!]!, 0.07, 0.35)],
    [
      EVEN,
      0.55,
      ({ degree, pitch }) => pluck(pitch(degree + oneOf([0, 2, 4, 5, 7]), 2), 0.06, 0.4),
    ],
    [[2, 6, 10, 14], 1, () => snare(0.04, 6000, 0.05)],
    [FIRST, 1, ({ chord, seconds }) => pad(chord(1), 16 * seconds, 0.012, 1600)],
  ],
  calm: [
    [FIRST, 1, ({ chord, seconds }) => pad(chord(), 16 * seconds, 0.022, 900)],
    [FIRST, 1, ({ degree, pitch, seconds }) => bass(pitch(degree, -1), 12 * seconds, 0.07)],
    [BEATS, 0.75, ({ step, chord }) => pluck(chord(1)[(step / 4) % 3]!, 0.06, 1.2)],
    [
      [6, 14],
      0.35,
      ({ degree, pitch }) => pluck(pitch(degree + oneOf([1, 3, 5, 6]), 2), 0.04, 1.4),
    ],
  ],
  night: [
    [FIRST, 1, ({ chord, seconds }) => pad(chord(), 16 * seconds, 0.02, 650)],
    [FIRST, 1, ({ degree, pitch, seconds }) => bass(pitch(degree, -1), 14 * seconds, 0.06)],
    [BEATS, 0.3, ({ degree, pitch }) => pluck(pitch(degree + oneOf([0, 2, 4, 7]), 1), 0.045, 1.6)],
    [[8], 0.3, ({ pitch }) => bell(pitch(oneOf([0, 4, 7]), 2), 0.025)],
  ],
  dark: [
    [
      FIRST,
      1,
      ({ degree, pitch, seconds }) =>
        pad([pitch(degree, -1), pitch(degree + 4, -1)], 16 * seconds, 0.03, 380),
    ],
    [BEATS, 0.14, ({ pitch }) => bell(pitch(oneOf([0, 1, 4, 5]), 1), 0.03, 3.2)],
    [FIRST, 1, ({ degree }) => (degree % 2 ? [] : kick(0.09))],
  ],
  forge: [
    [FIRST, 1, ({ chord, seconds }) => pad(chord(), 16 * seconds, 0.018, 900)],
    [BEATS, 1, ({ degree, pitch }) => bass(pitch(degree, -1), 0.4, 0.1)],
    [EVEN, 0.6, ({ step, chord }) => pluck(chord(1)[(step / 2) % 3]!, 0.05, 0.45)],
  ],
  battle: [
    [
      ALL,
      1,
      ({ step, degree, pitch, seconds }) =>
        saw(semitones(pitch(degree), GALLOP[step % 8]!), 0.9 * seconds, 0.03, 1700),
    ],
    [EVEN, 1, ({ degree, pitch, seconds }) => bass(pitch(degree, -1), 1.6 * seconds, 0.12)],
    [[0, 6, 10], 1, () => kick(0.28)],
    [[4, 12], 1, () => snare(0.11)],
    [ODD, 1, () => snare(0.025, 7000, 0.04)],
    [FIRST, 1, ({ chord, seconds }) => chord().map((one) => saw(one, 6 * seconds, 0.025, 2200))],
  ],
};

/** What a mood plays on one of its steps, counted from its beginning. */
export function stepOf(key: MoodKey, count: number): Note[] {
  const mood: Mood = MOODS[key];
  const step = count % STEPS;
  const degree = mood.prog[Math.floor(count / STEPS) % mood.prog.length]!;
  const pitch = (of: number, octave?: number): number => pitchOf(mood, of, octave);
  const moment: Moment = {
    step,
    degree,
    seconds: stepSeconds(mood),
    pitch,
    chord: (octave) => [
      pitch(degree, octave),
      pitch(degree + 2, octave),
      pitch(degree + 4, octave),
    ],
  };
  return notesOf(
    PATTERNS[key]
      .filter(([steps, chance]) => steps.includes(step) && Math.random() < chance)
      .map(([, , play]) => play(moment)),
  );
}
