/*
 * Turns live microphone sound into one stretch of speech at the recogniser's rate. Opening asks
 * for the device, builds an audio graph and loads the worklet; from then on the worklet's blocks
 * go to a collector, which says when the speech is over. Pause, finish and cancel share one
 * ending, which releases the microphone before the promise settles. The caller gets its handle
 * only once the graph is built, so a refusal rejects the opening itself, while a silent device
 * rejects the promise in the handle.
 */
import { isDesktop } from "../../campaign/release";
import { TW } from "../../tw";
import { showTalk } from "../shown/talk";
import { speechCollector } from "./end-of-speech";
import type { Hearing } from "./hearing";
import tapScript from "./tap?worker&url";

/** The recogniser's own number of samples a second. */
const RATE = 16_000;
/**
 * Limits the wait for the first block only: whatever block arrives clears the timer, so a long
 * speech is not cut off by it.
 */
const PATIENCE_MS = 35_000;

const BLOCKED = isDesktop
  ? 'The microphone is blocked or missing. Check Windows Settings → Privacy & security → Microphone, and that "Let desktop apps access your microphone" is on.'
  : "The microphone is blocked or missing. Allow it for this page and try Talk again.";
const STALLED = "No microphone audio arrived. Check your input device and try Talk again.";

const WANTED = {
  channelCount: 1,
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
};

async function openMicrophone(): Promise<MediaStream> {
  const { mediaDevices } = navigator;
  const chosen = TW.audioOut?.micConstraints(WANTED) ?? WANTED;
  try {
    // The chosen one may have been unplugged.
    return await mediaDevices
      .getUserMedia({ audio: chosen })
      .catch(() => mediaDevices.getUserMedia({ audio: WANTED }));
  } catch {
    throw new Error(BLOCKED);
  }
}

function graphFor(stream: MediaStream): { context: AudioContext; source: AudioNode } {
  const context = new AudioContext({ sampleRate: RATE });
  try {
    return { context, source: context.createMediaStreamSource(stream) };
  } catch {
    // Some browsers take a microphone only at its own rate.
    void context.close();
    const own = new AudioContext();
    return { context: own, source: own.createMediaStreamSource(stream) };
  }
}

/**
 * Rendering offline resamples the sound: 96,000 samples at 48,000 a second become a buffer of
 * 32,000. Rounding up keeps the last fraction of a sample.
 */
async function atRate(samples: Float32Array<ArrayBuffer>, rate: number) {
  if (rate === RATE) return samples;
  const context = new OfflineAudioContext(1, Math.ceil((samples.length * RATE) / rate), RATE);
  const buffer = new AudioBuffer({ length: samples.length, sampleRate: rate });
  buffer.copyToChannel(samples, 0);
  const source = new AudioBufferSourceNode(context, { buffer });
  source.connect(context.destination);
  source.start();
  return (await context.startRendering()).getChannelData(0);
}

export type Samples = Float32Array<ArrayBuffer>;

/** Listens until the player pauses. Nothing is kept of it but the speech itself. */
export async function listen(isWanted: () => boolean): Promise<Hearing<Samples | undefined>> {
  const stream = await openMicrophone();
  const close = (): void => {
    for (const track of stream.getTracks()) track.stop();
  };
  let graph: ReturnType<typeof graphFor>;
  try {
    graph = graphFor(stream);
    // The module has to be loaded before a node named "tap" can be made, and a context may begin
    // suspended, when no block would flow.
    await Promise.all([graph.context.audioWorklet.addModule(tapScript), graph.context.resume()]);
  } catch (error) {
    // The caller has no handle yet, so the tracks must be stopped here or the microphone would
    // stay open.
    close();
    throw error;
  }
  const { context, source } = graph;
  const collector = speechCollector(context.sampleRate);
  const tap = new AudioWorkletNode(context, "tap");

  let end = (_keep: boolean): void => {};
  const heard = new Promise<Samples | undefined>((resolve, reject) => {
    const release = (): void => {
      clearTimeout(patience);
      // Whoever ends it first wins: a later finish or cancel finds an empty function.
      end = () => {};
      tap.port.onmessage = null;
      source.disconnect();
      void context.close();
      close();
    };
    const patience = setTimeout(() => {
      release();
      reject(new Error(STALLED));
    }, PATIENCE_MS);
    end = (keep) => {
      release();
      const speech = keep ? collector.speech() : undefined;
      // The promise waits for the resampling too; without speech it yields undefined.
      resolve(speech && atRate(speech, context.sampleRate));
    };
    tap.port.onmessage = ({ data }: MessageEvent<Samples>) => {
      clearTimeout(patience);
      const isOver = collector.take(data);
      showTalk({ isLoud: collector.isSpeech });
      if (isOver) end(true);
    };
  });
  // It hears only while it leads somewhere; what comes out is silence.
  source.connect(tap).connect(context.destination);
  // The player may have thought better of it while the microphone opened.
  if (!isWanted()) end(false);
  return { heard, finish: () => end(true), cancel: () => end(false) };
}
