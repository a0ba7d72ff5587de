/*
 * Describes the sounds of places as data: functions that return a Layer, some of them fitted to a
 * level. A bed is a score whose notes hold without end, while an event is a function called afresh
 * for each occurrence, so its random figures are drawn anew. Nothing here starts a timer or a
 * sound; whoever takes the layer does both.
 */
import { between, times } from "../graph/chance";
import { later, type Note, type Score } from "../graph/note";

/** One thing that is heard of a place. */
export interface Layer {
  /** What sounds all the time. */
  bed?: Score;
  /** What is heard now and then: between two of them pass so many seconds. */
  every?: readonly [least: number, most: number];
  event?(): Score;
}

/**
 * These notes never end by themselves; they last until the function that play returned for them is
 * called.
 */
const FOR_EVER = { rise: 0.001, hold: Number.POSITIVE_INFINITY, fall: 0 };

const room = (level: number): Note => ({
  wave: "brown",
  filter: ["lowpass", 180],
  level,
  ...FOR_EVER,
});

const struck = (hz: Note["hz"], level: number, rise: number, fall: number): Note => ({
  wave: "sine",
  hz: hz!,
  level,
  rise,
  fall,
});

const crackle = (level: number): Note => ({
  wave: "white",
  filter: ["bandpass", between(1200, 4200), between(0.8, 2)],
  level: between(0.03, 0.2) * level,
  rise: 0.002,
  fall: between(0.01, 0.06),
});

/** What a hammer's stroke rings with: times its pitch, how loud, how long. */
const ANVIL = [
  [1, 0.06, 1.3],
  [2.76, 0.035, 0.8],
  [5.4, 0.02, 0.5],
  [8.93, 0.012, 0.3],
] as const;

/**
 * All strokes share one pitch, as if they fell on the same anvil. The gap is drawn per stroke and
 * multiplied by its index, so index 2 is delayed by 0.84 to 1.1.
 */
function strokes(): Score {
  const pitch = between(430, 600);
  const ring = ANVIL.map(([by, level, fall]) => ({
    ...struck(pitch * by, level, 0.002, fall),
    wet: true,
  }));
  return times(Math.random() < 0.5 ? 2 : 3, (index) => later(index * between(0.42, 0.55), ring));
}

const mugs = (): Score =>
  times(Math.random() < 0.4 ? 2 : 1, (index) =>
    later(index * between(0.08, 0.2), struck(between(1900, 3300), 0.04, 0.002, between(0.2, 0.45))),
  );

function drip(): Score {
  const pitch = between(900, 1700);
  return { ...struck([pitch, 0.55 * pitch, 0.09], 0.07, 0.003, 0.22), wet: true };
}

function birdCall(): Score {
  const pitch = between(2300, 3600);
  // Rounded down to a whole count: a draw of 4.7 gives four notes.
  return times(Math.floor(between(2, 6)), (index) =>
    later(
      index * between(0.09, 0.16),
      struck([pitch, pitch * between(1.25, 1.6), 0.06], 0.03, 0.005, 0.07),
    ),
  );
}

function cricket(): Score {
  const pulse: Note = { ...struck(between(4300, 4700), 0.014, 0.01, 0.02), hold: 0 };
  return times(3, (index) => later(0.045 * index, pulse));
}

const beat = (level: number): Note => struck([70, 38, 0.22], level, 0.004, 0.3);

const string = (hz: number): Note => ({
  wave: "triangle",
  hz,
  filter: ["lowpass", 220],
  level: 0.05,
  sway: { level: [0.05, 0.02] },
  ...FOR_EVER,
});

/** What places sound like, each louder or softer as the place will have it. */
export const LAYERS = {
  // Loudness and its sway shrink together: at level 0.3 they are 0.105 and 0.066.
  wind: (level = 0.5) => ({
    bed: {
      wave: "brown",
      filter: ["bandpass", 420, 0.7],
      level: 0.35 * level,
      sway: { filter: [0.06, 260], level: [0.09, 0.22 * level] },
      ...FOR_EVER,
    },
  }),
  fire: (level = 1) => ({
    bed: room(0.34 * level),
    every: [0.05, 0.32],
    event: () => crackle(level),
  }),
  hammer: () => ({ every: [5, 10], event: strokes }),
  clinks: () => ({ every: [3, 9], event: mugs }),
  // Two strings only 0.4 Hz apart beat against each other, swelling about every 2.5 s.
  drone: () => ({ bed: [[55, 55.4, 82.6].map(string), room(0.08)] }),
  // Here the level sets how often, not how loud: the cave's 1.4 makes the gap 1 to 3.9 s, the
  // dungeon's 0.8 makes it 1.75 to 6.9 s. It must not be zero, as it divides.
  drips: (level = 1) => ({ every: [1.4 / level, 5.5 / level], event: drip }),
  birds: () => ({ every: [2.5, 9], event: birdCall }),
  crickets: () => ({ every: [0.7, 1.4], event: cricket }),
  waves: () => ({
    bed: {
      wave: "brown",
      filter: ["lowpass", 650],
      level: 0.28,
      sway: { level: [0.11, 0.2], filter: [0.11, 250] },
      ...FOR_EVER,
    },
  }),
  drum: () => ({ every: [1.6, 1.9], event: () => [beat(0.24), later(0.28, beat(0.16))] }),
} satisfies Record<string, (level?: number) => Layer>;

/**
 * Taken from the table's keys, which satisfies keeps exact, so places can only name layers that
 * exist.
 */
export type LayerName = keyof typeof LAYERS;
