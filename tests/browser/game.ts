import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { test as base } from "@playwright/test";
import type { TW } from "../../page/tw";
import type { Settings } from "../../server/settings";
import { startServer } from "../../server/start";

declare global {
  interface Window {
    TW: typeof TW;
  }
}

interface Game {
  url: string;
  /** Where the server keeps its accounts and the letters it would send. */
  dataFolder: string;
}

/** `PAGE_DIR` names another build of the page than the usual one. */
const { PAGE_DIR: pageFolder } = process.env;

/** The built page as its own server serves it: one for each worker, with a new folder. */
export const test = base.extend<object, { settings: Partial<Settings>; game: Game }>({
  /** What a file's tests need of their server besides the usual: a Game Master, for example. */
  settings: [{}, { scope: "worker", option: true }],
  game: [
    async ({ settings }, use) => {
      const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-"));
      const { url, close } = await startServer({
        port: 0,
        dataFolder,
        ...(pageFolder && { pageFolder }),
        ...settings,
      });
      await use({ url, dataFolder });
      await close();
      rmSync(dataFolder, { recursive: true, force: true });
    },
    { scope: "worker" },
  ],
  baseURL: ({ game }, use) => use(game.url),
});
