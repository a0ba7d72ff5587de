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

/** The page: what browser, phone and the desktop's window show. */
export default defineConfig({
  root: "page",
  base: "./",
  define: { __BUILD__: JSON.stringify(stamp), __MODELS__: JSON.stringify(models()) },
  plugins: [withoutPolicy],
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
