import type { Speech } from "../../campaign/neighbours/desktop/records";
import type { Job } from "./jobs";
import type { Stage } from "./stage";

/* The lines that sound, and those that will in a moment. */

const sources = new Map<AudioBufferSourceNode, Promise<void>>();

export const count = (): number => sources.size;

/** Resolves when any of them has ended, or all. */
export const anyEnded = (): Promise<unknown> => Promise.race(sources.values());
export const allEnded = (): Promise<unknown> => Promise.all(sources.values());

export function silence(): void {
  const stopped = [...sources.keys()];
  sources.clear();
  for (const source of stopped) source.stop();
}

const SOON = 0.03;

export interface Begun {
  start: number;
  /** When the next line may begin. */
  next: number;
}

/** Has a line sound at its time, or at once when that has passed. `onQuiet` hears the last one end. */
export function sound(
  { context, into }: Stage,
  { pitch, fx, gap }: Job,
  { pcm, sr = 24_000 }: Speech,
  due: number,
  onQuiet: () => void,
): Begun {
  const buffer = new AudioBuffer({ length: pcm!.length, sampleRate: sr });
  buffer.copyToChannel(pcm!, 0);
  const source = new AudioBufferSourceNode(context, { buffer, playbackRate: pitch });
  source.connect(into(fx));
  const start = Math.max(due, context.currentTime + SOON);
  const ended = new Promise<void>((resolve) => {
    source.onended = () => {
      source.disconnect();
      const isLast = sources.delete(source) && !sources.size;
      if (isLast) onQuiet();
      resolve();
    };
  });
  sources.set(source, ended);
  source.start(start);
  return { start, next: start + buffer.duration / pitch + gap };
}
