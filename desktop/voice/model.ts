import { existsSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import type { GenerateOptions } from "kokoro-js";

/** Makes the samples of one line, and says how many there are in a second. */
export type Say = (
  text: string,
  voice: string,
  speed: number,
) => Promise<{ pcm: Float32Array<ArrayBuffer>; sr: number }>;

/** Loads the model from its folder, with nothing from elsewhere. */
export async function openModel(folder: string, threads: number): Promise<Say> {
  // Only here: a library that can't be loaded is then told like a model that can't.
  const [{ KokoroTTS }, { AutoTokenizer, env, StyleTextToSpeech2Model }] = await Promise.all([
    import("kokoro-js"),
    import("@huggingface/transformers"),
  ]);
  Object.assign(env, {
    allowRemoteModels: false,
    allowLocalModels: true,
    localModelPath: dirname(folder),
    useFSCache: false,
  });
  const name = basename(folder);
  const [model, tokenizer] = await Promise.all([
    StyleTextToSpeech2Model.from_pretrained(name, {
      // Whoever has only the browser's files is read to as well.
      dtype: existsSync(join(folder, "onnx/model.onnx")) ? "fp32" : "q8",
      device: "cpu",
      session_options: { intraOpNumThreads: threads, interOpNumThreads: 1 },
    }),
    AutoTokenizer.from_pretrained(name),
  ]);
  const narrator = new KokoroTTS(model, tokenizer);
  return async (text, voice, speed) => {
    const how = { voice, speed } as GenerateOptions;
    const { data, sampling_rate: sr } = await narrator.generate(text, how);
    return { pcm: data as Float32Array<ArrayBuffer>, sr };
  };
}
