import { existsSync } from "node:fs";
import { join } from "node:path";

const { MODELS_DIR: folder = "models" } = process.env;

/** Which models are there: the page must not wait for voices that can't come. */
export const models = () => ({
  speech: existsSync(join(folder, "kokoro/model/onnx")),
  hearing: existsSync(join(folder, "whisper/whisper-base.en/onnx")),
});
