/*
 * Loads a speech recogniser on a "load" call and turns audio into trimmed text on a "text" call;
 * `answering` takes the calls in turn and posts each result.
 */
import { type AutomaticSpeechRecognitionPipeline, pipeline } from "@huggingface/transformers";
import { answering } from "./answering";
import { useOwnFiles } from "./models";

/* The worker that understands what the player says. */

type Call = { id: number } & (
  | { type: "load"; vendor: string; threads: number }
  | { type: "text"; audio: Float32Array }
);

/**
 * Kept between calls and unset until a load succeeds, so "load" must come before "text".
 */
let ears: AutomaticSpeechRecognitionPipeline | undefined;

self.onmessage = ({ data }) => take(data);

const take = answering<Call>(async (call) => {
  if (call.type === "load") {
    useOwnFiles(call.vendor, "whisper/", call.threads);
    const how = { dtype: "q8", device: "wasm" } as const;
    ears = await pipeline("automatic-speech-recognition", "whisper-base.en", how);
    return {};
  }
  if (call.type !== "text") return {};
  const heard = await ears!(call.audio);
  // The pipeline may give a list or a single result; an empty list becomes "".
  const { text = "" } = Array.isArray(heard) ? (heard[0] ?? {}) : heard;
  return { text: text.trim() };
});
