/** Hz, or from where it glides to where: in so many seconds, else until the note has faded. */
export type Glide = number | readonly [from: number, to: number, seconds?: number];
/** Swings around its set value: so often in a second, and by so much. */
export type Sway = readonly [hz: number, by: number];

/** All that sounds is made of these. A recipe is data: what plays it stands in `player.ts`. */
export interface Note {
  /** Seconds after the sound begins. */
  at?: number;
  /** The last two are noise: an even hiss, and a deep one. */
  wave: "sine" | "triangle" | "sawtooth" | "white" | "brown";
  /** What noise has none of. */
  hz?: Glide;
  filter?: readonly [kind: "lowpass" | "highpass" | "bandpass", hz: Glide, q?: number];
  /** How loud it becomes. */
  level: number;
  /** Seconds until then, and from there to silence: as something does that was struck. */
  rise: number;
  fall: number;
  /** It stays loud for so long, perhaps for ever, and rises and falls evenly. */
  hold?: number;
  /** The room answers. */
  wet?: boolean;
  sway?: { pitch?: Sway; filter?: Sway; level?: Sway };
}

/** Notes in groups of any depth, so that one recipe can use another. */
export type Score = Note | readonly Score[];

export function notesOf(score: Score): Note[] {
  return "wave" in score ? [score] : score.flatMap(notesOf);
}

/** The same so many seconds later. */
export function later(seconds: number, ...score: readonly Score[]): Note[] {
  return notesOf(score).map((note) => ({ ...note, at: (note.at ?? 0) + seconds }));
}

export function louder(times: number, score: Score): Note[] {
  return notesOf(score).map((note) => ({ ...note, level: note.level * times }));
}

export const lengthOf = ({ rise, hold = 0, fall }: Note): number => rise + hold + fall;

/** Seconds until the last note is silent. */
export function secondsOf(notes: readonly Note[]): number {
  return Math.max(0, ...notes.map((note) => (note.at ?? 0) + lengthOf(note)));
}
