import type { Note } from "./note";

type Noise = Extract<Note["wave"], "white" | "brown">;

function fill(samples: Float32Array, next: () => number): void {
  for (let index = 0; index < samples.length; index++) samples[index] = next();
}

const random = (): number => 2 * Math.random() - 1;

/** Each sample stays near the one before: a rumble. */
function brown(): () => number {
  let value = 0;
  return () => {
    value = (value + 0.02 * random()) / 1.02;
    return 3.5 * value;
  };
}

const SECONDS: Record<Noise, number> = { white: 2, brown: 4 };
const made = new Map<string, AudioBuffer>();

/** A stretch of noise, made once and shared by all that plays it from anywhere within. */
export function noise(kind: Noise, sampleRate: number): AudioBuffer {
  const key = `${kind} ${sampleRate}`;
  let buffer = made.get(key);
  if (!buffer) {
    buffer = new AudioBuffer({ length: SECONDS[kind] * sampleRate, sampleRate });
    fill(buffer.getChannelData(0), kind === "white" ? random : brown());
    made.set(key, buffer);
  }
  return buffer;
}

/** A power takes long to work out, and nobody hears so small a step. */
const STEP = 64;

/** What a room answers to a clap: noise that fades, the faster the higher its power. */
export function answer(sampleRate: number, seconds: number, power: number): AudioBuffer {
  const length = Math.ceil(seconds * sampleRate);
  const buffer = new AudioBuffer({ length, sampleRate, numberOfChannels: 2 });
  const [left, right] = [buffer.getChannelData(0), buffer.getChannelData(1)];
  let level = 1;
  for (let index = 0; index < length; index++) {
    if (index % STEP === 0) level = (1 - index / length) ** power;
    left[index] = random() * level;
    right[index] = random() * level;
  }
  return buffer;
}
