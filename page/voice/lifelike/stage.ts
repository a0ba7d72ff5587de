import { clamp, num } from "../../basics/numbers";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { type EffectName, FX } from "./effects";

/* The audio graph of the lifelike voices: made once, and asleep while nobody speaks. */

export interface Stage {
  context: AudioContext;
  /** Where a voice goes in, to be heard in that room. */
  into(effect: EffectName): AudioNode;
}

const LOW_HZ = 220;
const HIGH_HZ = 3800;
const SMOOTHING = 0.35;

/** Noise that dies away: the echo of a room. */
function echo(context: AudioContext, seconds: number, isBright: boolean): AudioBuffer {
  const length = Math.max(1, Math.floor(context.sampleRate * seconds));
  const buffer = context.createBuffer(2, length, context.sampleRate);
  for (const channel of [0, 1]) {
    const samples = buffer.getChannelData(channel);
    let last = 0;
    for (let at = 0; at < length; at++) {
      const noise = Math.random() * 2 - 1;
      last = isBright ? noise : last + SMOOTHING * (noise - last);
      samples[at] = last * (1 - at / length) ** 3;
    }
  }
  return buffer;
}

function shelf(context: AudioContext, type: "lowshelf" | "highshelf", gain: number): AudioNode {
  const frequency = type === "lowshelf" ? LOW_HZ : HIGH_HZ;
  return new BiquadFilterNode(context, { type, frequency, gain });
}

function chain(master: AudioNode, name: EffectName): AudioNode {
  const context = master.context as AudioContext;
  const { mix = 0, room = 1, low, high, bright = false } = FX[name];
  const input = new GainNode(context);
  let end: AudioNode = input;
  if (low) end = end.connect(shelf(context, "lowshelf", low));
  if (high) end = end.connect(shelf(context, "highshelf", high));
  end.connect(new GainNode(context, { gain: 1 - mix / 2 })).connect(master);
  if (mix > 0) {
    const reverb = new ConvolverNode(context, { buffer: echo(context, room, bright) });
    end
      .connect(reverb)
      .connect(new GainNode(context, { gain: mix }))
      .connect(master);
  }
  return input;
}

/** What still rings would be heard before the next reading. */
const LONGEST_ECHO_MS = 3500;
let closing: ReturnType<typeof setTimeout> | undefined;
let made: (Stage & { master: GainNode }) | undefined;

function make(): Stage & { master: GainNode } {
  const context = new AudioContext();
  TW.audioOut?.track(context);
  const master = new GainNode(context);
  master
    .connect(new DynamicsCompressorNode(context, { threshold: -16, ratio: 3 }))
    .connect(context.destination);
  const chains = new Map<EffectName, AudioNode>();
  const into = (name: EffectName): AudioNode => {
    const known = chains.get(name) ?? chain(master, name);
    chains.set(name, known);
    return known;
  };
  return { context, master, into };
}

/** Wakes the graph, within the press that asked for it where a browser wants one. */
export function openStage(): Stage {
  clearTimeout(closing);
  made ??= make();
  made.master.gain.value = clamp(num(prefs.get().voiceVolume), 0, 1.5);
  made.context.resume().catch(() => {});
  return made;
}

export function closeStage(): void {
  clearTimeout(closing);
  closing = setTimeout(() => made?.context.suspend().catch(() => {}), LONGEST_ECHO_MS);
}
