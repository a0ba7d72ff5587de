/*
 * Plays notes through the game's own mixer into an offline audio context and turns the samples
 * into numbers for the tests. Effects, bars of music and layers are each made into a list of
 * notes; `heard` decides how long to listen, `render` produces the samples, and `peakOf` and
 * `share` measure them.
 */
import { SURROUNDINGS } from "../../../page/sound/ambience";
import { LAYERS, type Layer, type LayerName } from "../../../page/sound/ambience/layers";
import { SFX } from "../../../page/sound/effects/recipes";
import { addRoom, type Bus, fader, type Mix, mixer } from "../../../page/sound/graph/mixer";
import { later, type Note, notesOf, secondsOf } from "../../../page/sound/graph/note";
import { play } from "../../../page/sound/graph/player";
import { MOODS, type MoodKey, stepSeconds } from "../../../page/sound/music/moods";
import { stepOf } from "../../../page/sound/music/patterns";
import { SOUNDTRACK } from "../../../page/sound/soundtrack";

/** A sound that was played without speakers, as numbers. */
export interface Heard {
  peak: number;
  /** The loudest sample of the last tenth of a second. */
  end: number;
  /** How much of each pitch is in it. */
  pitches: number[];
}

const RATE = 22_050;
/**
 * Seconds added after the last note, so that what rings on is rendered too.
 */
const ROOM = 3.2;

/** How much of a pitch is in the samples. */
function share(samples: Float32Array, hz: number): number {
  // The angle per sample, about 0.031 radians at 110 Hz. Sine and cosine are both summed so that
  // the phase of the tone doesn't matter; a steady tone of height 1 gives about 0.5.
  const step = (2 * Math.PI * hz) / RATE;
  let [sine, cosine] = [0, 0];
  for (const [index, sample] of samples.entries()) {
    sine += sample * Math.sin(step * index);
    cosine += sample * Math.cos(step * index);
  }
  return Math.hypot(sine, cosine) / samples.length;
}

async function render(mix: Mix, seconds: number, into: (bus: Bus) => void): Promise<Float32Array> {
  const context = new OfflineAudioContext(1, Math.ceil(seconds * RATE), RATE);
  const bus = mixer(context, mix);
  addRoom(bus, mix.room);
  into(bus);
  return (await context.startRendering()).getChannelData(0);
}

const peakOf = (samples: Float32Array): number =>
  samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);

async function heard(notes: Note[], volume: number, mix: Mix, hz: number[] = []): Promise<Heard> {
  // Endless notes have no finite length, so they are heard for 3 seconds; notes of 1.5 seconds are
  // rendered for 4.7.
  const seconds = Number.isFinite(secondsOf(notes)) ? secondsOf(notes) + ROOM : 3;
  const samples = await render(mix, seconds, (bus) => play(notes, fader(bus, volume), 0));
  return {
    peak: peakOf(samples),
    end: peakOf(samples.subarray(-RATE / 10)),
    pitches: hz.map((one) => share(samples, one)),
  };
}

/**
 * Joins 16 steps into one list, each moved to its own time: step 4 starts after four step lengths.
 */
const bar = (key: MoodKey): Note[] =>
  Array.from({ length: 16 }, (_, step) =>
    later(step * stepSeconds(MOODS[key]), stepOf(key, step)),
  ).flat();

/**
 * A layer may lack a bed or an event; either then adds no notes.
 */
function layer(name: LayerName): Note[] {
  const { bed = [], event }: Layer = LAYERS[name]();
  return notesOf([bed, event?.() ?? []]);
}

const sounds = {
  effects: [...SFX.keys()],
  moods: Object.keys(MOODS) as MoodKey[],
  layers: Object.keys(LAYERS) as LayerName[],
  // The name must be a key of `SFX`, as those in `effects` are.
  effect: (name: string, volume = 1, hz?: number[]) =>
    heard(notesOf(SFX.get(name)!()), volume, SOUNDTRACK, hz),
  bar: (key: MoodKey, volume: number) => heard(bar(key), volume, SOUNDTRACK),
  layer: (name: LayerName) => heard(layer(name), 1, SURROUNDINGS),
};

declare global {
  interface Window {
    sounds: typeof sounds;
  }
}

window.sounds = sounds;
