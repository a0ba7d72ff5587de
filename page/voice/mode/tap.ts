/* Runs beside the page, with the sound: gathers what the microphone hears into blocks. */

declare abstract class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(
  name: string,
  processor: new () => AudioWorkletProcessor & { process(inputs: Float32Array[][]): boolean },
): void;

const BLOCK = 4096;

class Tap extends AudioWorkletProcessor {
  private block = new Float32Array(BLOCK);
  private filled = 0;

  process([input]: Float32Array[][]): boolean {
    const samples = input?.[0];
    // Without a connected input there is nothing to gather; returning true keeps the processor
    // alive for later sound.
    if (!samples) return true;
    this.block.set(samples, this.filled);
    this.filled += samples.length;
    if (this.filled >= BLOCK) {
      // Handing over the buffer instead of copying it leaves this block unusable, hence the fresh
      // one. At 128 samples a call, 32 calls fill it exactly.
      this.port.postMessage(this.block, [this.block.buffer]);
      this.block = new Float32Array(BLOCK);
      this.filled = 0;
    }
    return true;
  }
}

registerProcessor("tap", Tap);
