import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { defineConfig } from "@playwright/test";

const folders = (process.env.PATH ?? "").split(delimiter);
const chromium =
  process.env.CHROMIUM ?? folders.map((folder) => join(folder, "chromium")).find(existsSync);

// Workers read this file too and must come to the same port; two runs side by side must not.
process.env.SAMPLES_PORT ??= String(20_000 + (process.pid % 20_000));
const port = process.env.SAMPLES_PORT;
const samples = "--config tests/browser/kit/vite.config.ts --logLevel warn --bypass-lock";

export default defineConfig({
  testDir: "tests/browser",
  fullyParallel: true,
  reporter: "list",
  // A busy machine needs several times what a quiet one does.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  // What passes only at the second try is named "flaky" at the end: that is the first thing to mend.
  retries: 1,
  use: {
    baseURL: `http://127.0.0.1:${port}`,
    launchOptions: { executablePath: chromium },
  },
  webServer: {
    command: `vite build ${samples} && vite preview ${samples} --host 127.0.0.1 --port ${port} --strictPort`,
    url: `http://127.0.0.1:${port}`,
  },
});
