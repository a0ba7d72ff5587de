import { answer } from "./noise";

/** Where notes play into: all of them into `dry`, and those that the room answers into both. */
export interface Bus {
  dry: AudioNode;
  wet: AudioNode;
}

export interface Mix {
  /** From where on it grows no louder by the full measure. */
  threshold: number;
  ratio: number;
  room: { seconds: number; power: number; level: number };
}

/** The way from all notes to the speakers, without the room; the meter hears what comes out. */
export function mixer(
  context: BaseAudioContext,
  { threshold, ratio }: Mix,
): Bus & { meter: AnalyserNode } {
  const dry = new GainNode(context);
  const wet = new GainNode(context);
  const meter = new AnalyserNode(context, { fftSize: 2048 });
  dry
    .connect(new DynamicsCompressorNode(context, { threshold, ratio }))
    .connect(meter)
    .connect(context.destination);
  return { dry, wet, meter };
}

/** From here on the room answers. */
export function addRoom({ dry, wet }: Bus, { seconds, power, level }: Mix["room"]): void {
  const { context } = dry;
  const buffer = answer(context.sampleRate, seconds, power);
  wet
    .connect(new ConvolverNode(context, { buffer }))
    .connect(new GainNode(context, { gain: level }))
    .connect(dry);
}

export interface Fader extends Bus {
  /** At once. */
  set(level: number): void;
  /** Nears the level by two thirds in so many seconds, again and again. */
  near(level: number, seconds: number): void;
  /** Evenly from where it is now. */
  fade(level: number, seconds: number): void;
  remove(): void;
}

/**
 * A bus whose loudness can be moved. What goes to the room passes it as well: else music at 0 would
 * play on as an echo.
 */
export function fader(into: Bus, level: number): Fader {
  const { context } = into.dry;
  const dry = new GainNode(context, { gain: level });
  const wet = new GainNode(context, { gain: level });
  dry.connect(into.dry);
  wet.connect(into.wet);
  const move = (change: (gain: AudioParam, now: number) => void): void => {
    for (const { gain } of [dry, wet]) {
      const { value } = gain;
      gain.cancelScheduledValues(context.currentTime);
      gain.setValueAtTime(value, context.currentTime);
      change(gain, context.currentTime);
    }
  };
  return {
    dry,
    wet,
    set: (to) => move((gain, now) => gain.setValueAtTime(to, now)),
    near: (to, seconds) => move((gain, now) => gain.setTargetAtTime(to, now, seconds)),
    fade: (to, seconds) => move((gain, now) => gain.linearRampToValueAtTime(to, now + seconds)),
    remove() {
      dry.disconnect();
      wet.disconnect();
    },
  };
}
