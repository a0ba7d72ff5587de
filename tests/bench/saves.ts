/** Saves of years in the built page: the sync, the making of chapters and the backup. */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium, type Page } from "@playwright/test";
import { startServer } from "../../server/start";
import { longCampaign } from "../fixtures/long-campaign";
import type { Figure } from "./measure";

const TURNS = 5000;
const CAMPAIGNS = 12;

/** Runs a piece of work in the page; gives its time and the longest stretch without an answer. */
async function watched(page: Page, work: string): Promise<{ time: number; longest: number }> {
  // `work` is the name of an entry in `window.work`, since a function can't be handed to the page
  // from here.
  return page.evaluate(async (source) => {
    let longest = 0;
    let last = performance.now();
    const beat = new MessageChannel();
    let isOver = false;
    // The channel sends itself a message again and again. While other work holds the page's
    // thread, the next message has to wait, so the widest gap between two of them is the longest
    // block.
    beat.port1.onmessage = () => {
      const now = performance.now();
      longest = Math.max(longest, now - last);
      last = now;
      if (!isOver) beat.port2.postMessage(0);
    };
    beat.port2.postMessage(0);
    const begun = performance.now();
    await window.work![source]!();
    const time = performance.now() - begun;
    // One more turn of the event loop lets a waiting beat come in, so that a block at the very end
    // of the work is counted too. Only then may the beat stop.
    await new Promise((done) => setTimeout(done));
    isOver = true;
    return { time, longest };
  }, work);
}

declare global {
  interface Window {
    work?: Record<string, () => Promise<unknown>>;
  }
}

/** Twelve campaigns; each story is 5,000 turns long, and all but the newest are chapters. */
async function fill(page: Page): Promise<void> {
  await page.evaluate(
    async ([text, count, turns]) => {
      const { core, chapters, cloud } = window.TW;
      const state = JSON.parse(text);
      const { length } = state.saga.turns;
      // The campaign's own turns are repeated in a circle up to the wanted length. New ids from
      // `T1-long` to `T5000-long` keep the repeats apart.
      state.saga.turns = Array.from({ length: turns }, (_, index) => ({
        ...state.saga.turns[index % length],
        id: `T${index + 1}-long`,
      }));
      state.saga.summarizedUpTo = turns;
      core!.addCampaign(state);
      // Each call does one step of the archiving; the loop ends when a call reports that nothing
      // was left to do.
      while (await chapters!.archive());
      // The others share its story; each has chapters of its own.
      for (let number = 2; number <= count; number++)
        core!.duplicateCampaign(core!.library().active);
      await cloud!.signUp("bench@example.org", "lantern light", "Bench");
      await cloud!.whenSynced!();
      // The copies' chapters may still be on their way to the disk.
      for (let run = 0; run < 6 && cloud!.status !== "synced"; run++) await cloud!.sync!();
      if (cloud!.status !== "synced") throw new Error(cloud!.error);
      let day = 0;
      // The pieces of work stay on the window, where `watched` finds them by name.
      window.work = {
        sync: () => cloud!.sync!(),
        step: async () => {
          // The day goes up with each call, so there is a real change to save. Flushing right
          // after it puts the save inside the measured time.
          core!.commit("Step", ({ meta }) => {
            meta.headline = `Day ${++day}`;
          });
          core!.flushSave();
        },
        chapter: () => chapters!.archive(),
        backup: async () => chapters!.fillBackup(await core!.exportAll()),
      };
    },
    [JSON.stringify(longCampaign()), CAMPAIGNS, TURNS] as const,
  );
}

async function measured(page: Page): Promise<Figure[]> {
  await fill(page);
  const requests: string[] = [];
  // Listening starts only after the filling, whose own requests don't belong to the figure.
  page.on("request", (request) => requests.push(request.url()));
  const unchanged = await watched(page, "sync");
  // Read at once, because the list goes on growing with the requests of the later steps.
  const count = requests.length;
  await page.evaluate(() => {
    window.TW.core!.commit("Play", ({ saga }) => {
      // Filling archived until nothing was left, so the chapter measured below needs new turns.
      // The story still in the campaign is doubled, from 40 turns to 80 for example, and all of it
      // is marked as summarized. The copies are made before the push, so the list isn't read while
      // it grows.
      const more = saga.turns.map((turn) => ({ ...turn, id: `${turn.id}-more` }));
      saga.turns.push(...more);
      saga.summarizedUpTo = saga.turns.length;
    });
    window.TW.core!.flushSave();
  });
  const step = await watched(page, "step");
  const chapter = await watched(page, "chapter");
  const backup = await watched(page, "backup");
  const stories = `${CAMPAIGNS} campaigns of ${TURNS} turns`;
  return [
    { name: `requests of a sync, ${stories} unchanged`, value: count, unit: "", goal: "1" },
    { name: "the same sync's longest block", value: unchanged.longest, unit: "ms", goal: "50" },
    { name: "a step with its save, longest block", value: step.longest, unit: "ms" },
    { name: "making a chapter, longest block", value: chapter.longest, unit: "ms", goal: "50" },
    { name: `a backup of ${stories}`, value: backup.time / 1000, unit: "s" },
    { name: "its longest block", value: backup.longest, unit: "ms" },
  ];
}

export default async function saves(): Promise<Figure[]> {
  const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-"));
  const { url, close } = await startServer({ port: 0, dataFolder });
  // Without `CHROMIUM` the path is undefined, and Playwright starts the browser it has installed
  // itself.
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  try {
    const page = await browser.newPage({ baseURL: url });
    page.setDefaultTimeout(600_000);
    await page.goto("/");
    await page.evaluate(() => window.TW.whole);
    return await measured(page);
  } finally {
    // The browser goes first, as it still talks to the server; the folder goes last, when the
    // server no longer uses it.
    await browser.close();
    await close();
    rmSync(dataFolder, { recursive: true, force: true });
  }
}
