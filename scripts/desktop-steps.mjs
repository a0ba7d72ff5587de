// Building the desktop program: its main script, the bridge and the page beside them.
import { constants, cpSync, existsSync, rmSync } from "node:fs";
import { join } from "node:path";
import { MODELS } from "./models.mjs";
import { build, giveUp, ROOT } from "./steps.mjs";

export const DESKTOP = join(ROOT, "desktop");
/** The application folder: what the program finds beside its main script. */
const APPLICATION = join(DESKTOP, "dist");

/** For a server alone: packed copies, and the maps to the sources. */
const FOR_SERVER = /\.(br|map)$/;

/** Each script is one file: the bridge's sandbox lets it ask for `electron` and nothing else. */
async function bundle(name) {
  const vite = await import("vite");
  await vite.build({
    configFile: false,
    logLevel: "warn",
    publicDir: false,
    build: {
      ssr: join(DESKTOP, `${name}.ts`),
      outDir: APPLICATION,
      emptyOutDir: false,
      target: "node22",
      rollupOptions: {
        external: ["electron", "electron-updater", "kokoro-js", "@huggingface/transformers"],
        output: { format: "cjs", entryFileNames: "[name].cjs", codeSplitting: false },
      },
    },
  });
}

/** Where the program looks for the models; they take no second room where the disk allows it. */
function bringModels() {
  const options = { recursive: true, mode: constants.COPYFILE_FICLONE };
  if (existsSync(MODELS)) cpSync(MODELS, join(APPLICATION, "app", "vendor"), options);
}

export async function buildDesktop() {
  build();
  try {
    rmSync(APPLICATION, { recursive: true, force: true });
    await bundle("main");
    await bundle("bridge");
    await bundle("voice/narrator");
    cpSync(join(ROOT, "dist", "page"), join(APPLICATION, "app"), {
      recursive: true,
      filter: (file) => !FOR_SERVER.test(file),
    });
    bringModels();
    cpSync(join(DESKTOP, "build"), join(APPLICATION, "build"), { recursive: true });
  } catch ({ message }) {
    giveUp(`The desktop program could not be built: ${message}`);
  }
}
