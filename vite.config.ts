import { defineConfig } from "vite";

/** "20261104-0302-web": when this page was built, and for what. */
const stamp = `${new Date().toISOString().slice(0, 16).replace(/[-:]/g, "").replace("T", "-")}-web`;

/** The page: what browser, phone and the desktop's window show. */
export default defineConfig({
  root: "page",
  base: "./",
  define: { __BUILD__: JSON.stringify(stamp) },
  build: {
    outDir: "../dist/page",
    emptyOutDir: true,
    target: "es2022",
    sourcemap: true,
    // Inlined pictures and fonts would be loaded with the first paint, wanted or not.
    assetsInlineLimit: 0,
  },
});
