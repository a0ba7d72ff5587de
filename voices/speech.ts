/*
 * Turns text into speech samples in a worker, on the graphics card where that works and on the
 * processor otherwise. A load call has to come first: it points the library at the page's own
 * files and sets the model and device that later generations share. A cancel only raises a token
 * limit, which a generation reads once, before it starts.
 */
import { KokoroTTS } from "kokoro-js";
import type { SpeechRequest } from "../page/campaign/neighbours/desktop/records";
import type { LoadRequest } from "../page/voice/lifelike/messages";
import { answering } from "./answering";
import { useOwnFiles } from "./models";

/* The worker that makes the lifelike voices. */

type Call = { id: number } & (({ type: "load" } & LoadRequest) | ({ type: "gen" } & SpeechRequest));
/**
 * Taken from the options of generate, so the cast in say follows the library's own voice names.
 */
type Voice = Parameters<KokoroTTS["generate"]>[1] extends infer Options | undefined
  ? NonNullable<Options extends { voice?: infer Name } ? Name : never>
  : never;

let model: KokoroTTS | undefined;
let device = "";
let cancelled = 0;

const onProcessor = (): Promise<KokoroTTS> =>
  KokoroTTS.from_pretrained("model", { dtype: "q8", device: "wasm" });

/** The library asks a fixed address for its voices: they lie beside the model. */
function bringVoices(vendor: string): void {
  // Kept before the replacement below: calling self.fetch in there would call itself without end.
  const { fetch } = self;
  self.fetch = (asked, options) => {
    const address = asked instanceof Request ? asked.url : String(asked);
    // An address ending in "/voices/af_heart.bin" gives "af_heart.bin"; one that doesn't match
    // gives undefined and is fetched unchanged.
    const [, voice] = /\/voices\/(\w+\.bin)$/.exec(address) ?? [];
    if (!voice) return fetch(asked, options);
    return fetch(new URL(`kokoro/model/voices/${voice}`, vendor), options).then((file) => {
      if (!file.ok) throw new Error(`The voice ${voice} is missing.`);
      return file;
    });
  };
}

async function onGraphicsCard(): Promise<KokoroTTS | undefined> {
  try {
    const { gpu } = navigator as { gpu?: { requestAdapter(): Promise<unknown> } };
    if (!(await gpu?.requestAdapter())) return undefined;
    const loaded = await KokoroTTS.from_pretrained("model", { dtype: "fp16", device: "webgpu" });
    // A trial line: a card that loads the model but can't run it throws here, and load then takes
    // the processor.
    await loaded.generate("Ready.", { voice: "af_heart" });
    return loaded;
  } catch {
    return undefined;
  }
}

async function load({ vendor, threads, gpu, lite }: LoadRequest): Promise<void> {
  useOwnFiles(vendor, "kokoro/", threads);
  bringVoices(vendor);
  model = gpu && !lite ? await onGraphicsCard() : undefined;
  device = model ? "webgpu" : "";
  model ??= await onProcessor();
  device ||= lite ? "wasm-lite" : "wasm";
}

async function say({ text, voice, speed }: SpeechRequest) {
  const { audio, sampling_rate: sr } = await model!.generate(text, {
    voice: voice as Voice,
    speed,
  });
  const pcm = audio as Float32Array;
  let peak = 0;
  for (const sample of pcm) {
    // NaN has to be caught here: it would make the peak NaN, which passes the silence check below.
    if (!Number.isFinite(sample)) throw new Error("Voice engine returned invalid audio");
    peak = Math.max(peak, Math.abs(sample));
  }
  if (peak < 1e-6) throw new Error("Voice engine returned silent audio");
  return { pcm, sr };
}

async function generate(request: SpeechRequest) {
  // After a cancel with token 5, requests 3 and 4 are skipped and 5 still runs.
  if (request.token < cancelled) return { skipped: true };
  const begun = performance.now();
  let speech: Awaited<ReturnType<typeof say>>;
  try {
    speech = await say(request);
  } catch (error) {
    // Invalid or silent audio from say also leads here. Once the device is "wasm", a failure goes
    // to the caller.
    if (device !== "webgpu") throw error;
    // A graphics card may fail at any line: the processor goes on from here.
    await (model as unknown as { model: { dispose(): Promise<unknown> } }).model.dispose();
    model = await onProcessor();
    device = "wasm";
    speech = await say(request);
  }
  // After a fallback, the time includes the failed try and the reload.
  return { ...speech, device, generationMs: Math.round(performance.now() - begun) };
}

const take = answering<Call>(
  async (call) => {
    if (call.type === "gen") return generate(call);
    await load(call);
    return { device };
  },
  ({ pcm }) => (pcm instanceof Float32Array ? [pcm.buffer] : []),
);

// The limit never falls, so a late cancel with a lower token changes nothing.
self.onmessage = ({ data }: MessageEvent<Call | { type: "cancel"; token: number }>) => {
  // Out of turn: it is about what waits.
  if (data.type === "cancel") cancelled = Math.max(cancelled, data.token);
  else take(data);
};
