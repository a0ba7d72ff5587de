import { defineConfig } from "vite";

/** The page: what browser, phone and the desktop's window show. */
export default defineConfig({
  root: "page",
  base: "./",
  publicDir: "public",
  build: {
    outDir: "../dist/page",
    emptyOutDir: true,
    target: "es2022",
    sourcemap: true,
    // Inlined pictures and fonts would be loaded with the first paint, wanted or not.
    assetsInlineLimit: 0,
  },
});
