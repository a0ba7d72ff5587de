import { defineConfig } from "vite";

/** The page of samples: every part of the interface kit, for the tests and for the eye. */
export default defineConfig({
  root: import.meta.dirname,
  base: "./",
  define: { __BUILD__: JSON.stringify("samples") },
  build: {
    outDir: "../../../dist/samples",
    emptyOutDir: true,
    target: "es2022",
    assetsInlineLimit: 0,
  },
});
