/* When the player has done speaking: told from how loud the microphone is. */

export const BLOCK = 4096;

/** Loudness of a room in which nobody speaks: at first supposed, then heard. */
const SUPPOSED = 0.004;
const QUIETEST = 0.002;
const QUIET = 0.012;
const CALIBRATION = 3;
const SPEECH = 0.008;

/** Seconds. */
const PAUSE = 1.8;
const LONGEST = 40;
const PATIENCE = 10;

/** Blocks that are kept around the speech: a word may begin softly. */
const BEFORE = 2;
const AFTER = 3;

function loudness(block: Float32Array): number {
  let squares = 0;
  for (const sample of block) squares += sample * sample;
  return Math.sqrt(squares / block.length);
}

/** Collects what the microphone hears, at so many samples a second. */
export function speechCollector(rate: number) {
  const blocks: Float32Array[] = [];
  const seconds = BLOCK / rate;
  let floor = SUPPOSED;
  let quiet = 0;
  let first = -1;
  let last = -1;
  return {
    /** Whether somebody spoke in the newest block. */
    get isSpeech(): boolean {
      return first >= 0 && last === blocks.length - 1;
    },
    /** Takes the next block; true when that was the end. */
    take(block: Float32Array): boolean {
      const loud = loudness(block);
      if (blocks.length < CALIBRATION && loud < QUIET) {
        floor = Math.max(QUIETEST, Math.min(floor, 1.8 * loud));
      }
      blocks.push(block);
      if (loud > Math.max(SPEECH, 2.5 * floor)) {
        last = blocks.length - 1;
        if (first < 0) first = last;
        quiet = 0;
      } else if (first >= 0) quiet += seconds;
      const heard = blocks.length * seconds;
      return first < 0 ? heard > PATIENCE : quiet > PAUSE || heard > LONGEST;
    },
    /** What was said, without the silence around it; nothing when nobody spoke. */
    speech(): Float32Array<ArrayBuffer> | undefined {
      if (first < 0) return undefined;
      const kept = blocks.slice(Math.max(0, first - BEFORE), last + AFTER + 1);
      const samples = new Float32Array(kept.length * BLOCK);
      for (const [index, block] of kept.entries()) samples.set(block, index * BLOCK);
      return samples;
    },
  };
}
