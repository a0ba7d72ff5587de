import { prefs } from "../campaign/saves/preferences";
import { TW } from "../tw";

const NOISE = 0.09;
const TONE = 0.07;
const SILENT = 0.0001;
/** Longer than a throw, whose dice strike again and again. */
const SLEEP_MS = 2500;

let context: AudioContext | undefined;
let sleep: ReturnType<typeof setTimeout> | undefined;

function speakers(): AudioContext {
  if (!context) {
    context = new AudioContext();
    TW.audioOut?.track(context);
  }
  // Whatever its state says: it may be falling asleep.
  clearTimeout(sleep);
  void context.resume();
  return context;
}

/** Falls from a strength to silence. */
function fading(out: AudioContext, from: number, start: number, seconds: number): GainNode {
  const gain = out.createGain();
  gain.gain.setValueAtTime(Math.max(SILENT, from), start);
  gain.gain.exponentialRampToValueAtTime(SILENT, start + seconds);
  gain.connect(out.destination);
  return gain;
}

function noise(out: AudioContext, volume: number, start: number): void {
  const length = Math.ceil(out.sampleRate * NOISE);
  const buffer = out.createBuffer(1, length, out.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let index = 0; index < length; index++) {
    samples[index] = (2 * Math.random() - 1) * (1 - index / length) ** 3;
  }
  const source = new AudioBufferSourceNode(out, { buffer });
  const frequency = 1600 + 2600 * Math.random();
  const filter = new BiquadFilterNode(out, { type: "bandpass", frequency, Q: 1.6 });
  source.connect(filter).connect(fading(out, volume, start, NOISE));
  source.start(start);
  // Awake, a graph costs the processor something even when nothing sounds.
  source.onended = () => {
    clearTimeout(sleep);
    sleep = setTimeout(() => void out.suspend(), SLEEP_MS);
  };
}

function tone(out: AudioContext, volume: number, start: number): void {
  const pitch = out.createOscillator();
  pitch.frequency.setValueAtTime(190 + 60 * Math.random(), start);
  pitch.frequency.exponentialRampToValueAtTime(80, start + 0.06);
  pitch.connect(fading(out, 0.55 * volume, start, TONE));
  pitch.start(start);
  pitch.stop(start + 0.08);
}

/** A die strikes the table. The strength goes from 0 to 1, the delay is in seconds. */
export function clack(strength: number, delay = 0): void {
  const { diceSound, diceVolume } = prefs.get();
  const volume = Math.min(1, strength) * diceVolume * 0.5;
  if (!diceSound || !(volume > 0)) return;
  try {
    const out = speakers();
    const start = out.currentTime + delay;
    noise(out, volume, start);
    tone(out, volume, start);
  } catch {
    // A device without sound rolls dice as well.
  }
}
