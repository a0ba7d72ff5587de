/*
 * Turns notes, which are plain data, into Web Audio nodes timed on the context's clock. Each note
 * gets a source, perhaps a filter, and a gain that shapes its loudness, and goes to the dry input
 * and, if wet, to the room as well. Slow oscillators may sway its pitch, filter or level. Finite
 * notes stop by themselves; endless ones need the function that playing returns.
 */
import type { Bus } from "./mixer";
import { noise } from "./noise";
import { type Glide, lengthOf, type Note, type Sway } from "./note";

/** A fade that multiplies never reaches nothing: below this nobody hears it. */
export const SILENT = 0.0001;
/**
 * Sources run on for these seconds, so that the fade is over before they are cut off.
 */
const TAIL = 0.05;

type Source = OscillatorNode | AudioBufferSourceNode;

function glide(value: AudioParam, hz: Glide, start: number, seconds: number): void {
  const [from, to, time = seconds] = typeof hz === "number" ? [hz, hz] : hz;
  // A ramp starts from the event before it, so the first value has to be set at the start.
  value.setValueAtTime(from, start);
  // Multiplying ramps can't reach 0, so both frequencies must be above it.
  if (to !== from) value.exponentialRampToValueAtTime(to, start + time);
}

function shape(value: AudioParam, { level, rise, hold, fall }: Note, start: number): void {
  value.setValueAtTime(SILENT, start);
  if (hold === undefined) {
    // Even a level of 0 rises to 0.0002, since a ramp of this kind refuses 0 as its target.
    value.exponentialRampToValueAtTime(Math.max(level, 2 * SILENT), start + rise);
    value.exponentialRampToValueAtTime(SILENT, start + rise + fall);
    return;
  }
  value.linearRampToValueAtTime(level, start + rise);
  // An endless note gets no fall, as no event can be set at an infinite time.
  if (hold === Number.POSITIVE_INFINITY) return;
  // Holds the level until the fall begins; without it the ramp down would start right after the
  // rise.
  value.setValueAtTime(level, start + rise + hold);
  value.linearRampToValueAtTime(SILENT, start + rise + hold + fall);
}

function swing(context: BaseAudioContext, value: AudioParam | undefined, sway?: Sway): Source[] {
  if (!value || !sway) return [];
  const [frequency, gain] = sway;
  const wave = new OscillatorNode(context, { frequency });
  // What is connected to a parameter is added to its value: a sway of [5, 2.5] on the pitch moves
  // it 2.5 Hz up and down, five times a second.
  wave.connect(new GainNode(context, { gain })).connect(value);
  return [wave];
}

function sourceOf({ wave }: Note, context: BaseAudioContext): Source {
  if (wave !== "white" && wave !== "brown") return new OscillatorNode(context, { type: wave });
  // The stretch is shared and may be shorter than the note, so it loops.
  return new AudioBufferSourceNode(context, {
    buffer: noise(wave, context.sampleRate),
    loop: true,
  });
}

function begin(source: Source, start: number, seconds: number): void {
  // Noise begins anywhere within its stretch: no two hisses are alike.
  if (source instanceof OscillatorNode) source.start(start);
  else source.start(start, Math.random() * source.buffer!.duration);
  if (Number.isFinite(seconds)) source.stop(start + seconds + TAIL);
}

/** Plays one note; gives what has to be stopped. */
function sound(note: Note, { dry, wet }: Bus, start: number): Source[] {
  const { context } = dry;
  const { hz = 440, filter, sway = {} } = note;
  const seconds = lengthOf(note);
  const source = sourceOf(note, context);
  // Noise has no pitch, so neither a glide nor a sway of pitch applies to it.
  const pitch = source instanceof OscillatorNode ? source.frequency : undefined;
  if (pitch) glide(pitch, hz, start, seconds);
  const gain = new GainNode(context);
  shape(gain.gain, note, start);
  let cut: BiquadFilterNode | undefined;
  if (filter) {
    const [type, frequency, Q = 1] = filter;
    cut = new BiquadFilterNode(context, { type, Q });
    glide(cut.frequency, frequency, start, seconds);
    source.connect(cut).connect(gain);
  } else source.connect(gain);
  gain.connect(dry);
  if (note.wet) gain.connect(wet);
  const sources = [
    source,
    ...swing(context, pitch, sway.pitch),
    ...swing(context, cut?.frequency, sway.filter),
    ...swing(context, gain.gain, sway.level),
  ];
  // The swaying oscillators start and stop together with the note they move.
  for (const one of sources) begin(one, start, seconds);
  return sources;
}

/**
 * Plays notes into a bus from that moment of its clock on. What would have begun before now begins
 * now. Gives what ends those that last for ever, so many seconds later.
 */
export function play(notes: readonly Note[], bus: Bus, start: number): (seconds: number) => void {
  const { context } = bus.dry;
  const sources = notes.flatMap((note) =>
    sound(note, bus, Math.max(context.currentTime, start + (note.at ?? 0))),
  );
  return (seconds) => {
    for (const source of sources) source.stop(context.currentTime + seconds);
  };
}
