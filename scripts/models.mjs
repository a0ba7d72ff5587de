import { existsSync } from "node:fs";
import { join } from "node:path";

export const { MODELS_DIR: MODELS = "models" } = process.env;

/** Which models are there: the page must not wait for voices that can't come. */
export const models = () => ({
  speech: existsSync(join(MODELS, "kokoro/model/onnx")),
  hearing: existsSync(join(MODELS, "whisper/whisper-base.en/onnx")),
});
