import { copyFileSync, mkdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { defineConfig, type Plugin } from "vite";

const FOLDER = import.meta.dirname;
const TARGET = join(FOLDER, "../dist/page/voices");
const LIBRARY = join(FOLDER, "node_modules/onnxruntime-web");
/** Its folder: browsers keep the machine, and must not run it with another release's script. */
const { version } = JSON.parse(readFileSync(join(LIBRARY, "package.json"), "utf8"));

/** The models' machine: 27 MB, which only a page with models fetches. */
const runtime: Plugin = {
  name: "runtime",
  // The library names one more copy, for pages that don't say where theirs lies.
  generateBundle(_options, bundle) {
    for (const name of Object.keys(bundle)) if (name.endsWith(".wasm")) delete bundle[name];
  },
  writeBundle() {
    mkdirSync(join(TARGET, version), { recursive: true });
    for (const end of ["mjs", "wasm"]) {
      const name = `ort-wasm-simd-threaded.asyncify.${end}`;
      copyFileSync(join(LIBRARY, "dist", name), join(TARGET, version, name));
    }
  },
};

/** The workers that make voices and understand speech, beside the built page. */
export default defineConfig({
  root: FOLDER,
  define: { __RUNTIME__: JSON.stringify(version) },
  plugins: [runtime],
  build: {
    outDir: TARGET,
    emptyOutDir: true,
    target: "es2022",
    chunkSizeWarningLimit: 5000,
    assetsInlineLimit: 0,
    rollupOptions: {
      input: { speech: join(FOLDER, "speech.ts"), hearing: join(FOLDER, "hearing.ts") },
      output: { entryFileNames: "[name].js", chunkFileNames: "[name].js" },
    },
  },
});
