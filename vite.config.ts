import { defineConfig, type Plugin } from "vite";
import { models } from "./scripts/models.mjs";

/** "20261104-0302-web": when this page was built, and for what. */
const stamp = `${new Date().toISOString().slice(0, 16).replace(/[-:]/g, "").replace("T", "-")}-web`;

/** While it is worked on, the page gets its styles and its changes from scripts in the page. */
const withoutPolicy: Plugin = {
  name: "without-policy",
  apply: "serve",
  transformIndexHtml: (page) => page.replace("Content-Security-Policy", "X-Policy"),
};

const TABLES = '<script src="./art/appearance/tables.js"></script>';

/** Beside the page stands the same with the character studio, which comes with its drawings. */
const studioPage: Plugin = {
  name: "studio-page",
  generateBundle: {
    order: "post",
    handler(_, { "index.html": page }) {
      if (page?.type !== "asset") return;
      const source = String(page.source).replace("<script ", `${TABLES}\n    <script `);
      this.emitFile({ type: "asset", fileName: "studio.html", source });
    },
  },
};

/** The page: what browser, phone and the desktop's window show. */
export default defineConfig({
  root: "page",
  base: "./",
  define: { __BUILD__: JSON.stringify(stamp), __MODELS__: JSON.stringify(models()) },
  plugins: [withoutPolicy, studioPage],
  build: {
    outDir: "../dist/page",
    emptyOutDir: true,
    target: "es2022",
    sourcemap: true,
    // What the offline worker keeps.
    manifest: "files.json",
    // Inlined pictures and fonts would be loaded with the first paint, wanted or not.
    assetsInlineLimit: 0,
    // The size of the first script is watched by the bench.
    chunkSizeWarningLimit: 1500,
  },
});
