import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type CDPSession, chromium, type Page } from "@playwright/test";
import type { TW as Table } from "../../page/tw";
import { startServer } from "../../server/start";
import { startFakeChat } from "../fake-chat";
import { longCampaign } from "../fixtures/long-campaign";
import type { Figure } from "./measure";

declare const TW: typeof Table;

const OPENINGS = 9;
const REPLIES = 5;
const REST = 1000;
/** 4,000 characters in 1,000 pieces, as a quick service sends them. */
const REPLY = {
  pieces: Array.from({ length: 1000 }, (_, index) =>
    index % 100 === 99 ? ".\n\n " : ["the ", "oak ", "was ", "wet ", "and "][index % 5]!,
  ),
  pause: 2,
};

type Chat = Awaited<ReturnType<typeof startFakeChat>>;

const middle = (values: number[]): number =>
  values.sort((one, other) => one - other)[Math.floor(values.length / 2)]!;

/** A signed-in player without the sparks behind the page. */
async function sitDown(page: Page, url: string): Promise<void> {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(url);
  await page.waitForFunction(() => TW.cloud?.server());
  const name = `reader${Math.floor(Math.random() * 1e9)}`;
  await page.evaluate(
    (reader) => TW.cloud!.signUp(`${reader}@example.org`, "lantern light", reader),
    name,
  );
  await page.reload();
  await page.waitForFunction(() => TW.cloud?.server());
  await page.evaluate(() => TW.whole);
}

/** The page's own stopwatch: it runs until the thread has had nothing to do for a while. */
const addStopwatch = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const { port1, port2 } = new MessageChannel();
    const watch = { from: 0, last: 0, end: 0, done: (_: number) => {} };
    // A task that takes longer than this is work.
    const TASK = 6;
    const QUIET = 150;
    port1.onmessage = () => {
      const now = performance.now();
      if (now - watch.last > TASK) watch.end = now;
      watch.last = now;
      if (now - watch.end > QUIET) watch.done(watch.end - watch.from);
      else port2.postMessage(0);
    };
    Object.assign(window, {
      untilQuiet: (): Promise<number> =>
        new Promise((done) => {
          const now = performance.now();
          Object.assign(watch, { from: now, last: now, end: now, done });
          port2.postMessage(0);
        }),
    });
  });

declare const untilQuiet: () => Promise<number>;

/**
 * Milliseconds from the press on the long campaign's tab to its painted story: each time it is
 * opened for the first time after another one.
 */
async function openings(page: Page): Promise<number> {
  await page.evaluate((campaign) => {
    const { core, go } = TW;
    const other = core!.addCampaign(core!.blankState({ name: "Elsewhere" }));
    // One that nobody has played would be gone with the next opening.
    core!.commit("Played", ({ meta }) => void meta.day++);
    Object.assign(window, { long: core!.addCampaign(campaign), other });
    go!("story");
  }, longCampaign());
  const times = await page.evaluate(async (count) => {
    const { long, other } = window as unknown as Record<string, string>;
    const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const rest = () => new Promise((done) => setTimeout(done, 400));
    const times: number[] = [];
    for (let time = -1; time < count; time++) {
      TW.core!.switchCampaign(other!);
      await rest();
      const begun = performance.now();
      TW.core!.switchCampaign(long!);
      await painted();
      if (time >= 0) times.push(performance.now() - begun);
      await rest();
    }
    return times;
  }, OPENINGS);
  return middle(times);
}

/** How long the page's thread was at work so far, in milliseconds. */
async function workOf(session: CDPSession): Promise<number> {
  const { metrics } = await session.send("Performance.getMetrics");
  return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
}

/**
 * Has one reply written: the frames that were dropped between its first and last word, and how
 * long the page was at work after the last one, with the changes, the save and the summary.
 */
const listen = (page: Page): Promise<{ dropped: number; took: number; end: number }> =>
  page.evaluate(async () => {
    const begun = performance.now();
    let dropped = 0;
    let last = 0;
    let isOver = false;
    const tick = (now: number): void => {
      const { stream } = TW.gm!;
      if (stream && last) dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1);
      last = stream ? now : 0;
      if (!isOver) requestAnimationFrame(tick);
    };
    requestAnimationFrame(tick);
    let lastWord = 0;
    let length = 0;
    TW.gm!.onChange(() => {
      const { stream } = TW.gm!;
      if (stream.length > length) lastWord = performance.now();
      length = stream.length;
    });
    await TW.gm!.send("I listen.");
    isOver = true;
    const told = performance.now();
    const end = told - lastWord + (await untilQuiet());
    return { dropped, took: performance.now() - begun, end };
  });

/** From Enter until the page has nothing left to do, while the service still thinks. */
async function moves(page: Page, chat: Chat): Promise<number> {
  const times: number[] = [];
  for (let count = 0; count < REPLIES; count++) {
    chat.next({ pieces: [], end: "silence" });
    times.push(
      await page.evaluate(async () => {
        const box = document.querySelector<HTMLTextAreaElement>("#storyIn")!;
        box.value = "I listen at the door.";
        box.dispatchEvent(new Event("input", { bubbles: true }));
        await new Promise((done) => setTimeout(done, 500));
        const quiet = untilQuiet();
        box.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
        return quiet;
      }),
    );
    await page.evaluate(() => TW.gm!.abort());
    await page.waitForTimeout(1000);
  }
  return middle(times);
}

async function replies(page: Page, chat: Chat) {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable");
  const costs: number[] = [];
  const drops: number[] = [];
  const ends: number[] = [];
  for (let count = 0; count < REPLIES; count++) {
    chat.next(REPLY);
    await page.waitForTimeout(REST);
    const resting = await workOf(session);
    await page.waitForTimeout(REST);
    const before = await workOf(session);
    const { dropped, took, end } = await listen(page);
    const after = await workOf(session);
    // What the page does anyway in the same time is no cost of the reply.
    costs.push(after - before - ((before - resting) * took) / REST);
    drops.push(dropped);
    ends.push(end);
  }
  return { cost: middle(costs), dropped: middle(drops), end: middle(ends) };
}

/** The Story screen at the end of a story of years, in a real browser. */
export default async function story(): Promise<Figure[]> {
  const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-"));
  const chat = await startFakeChat();
  const { PAGE_DIR: pageFolder, CHROMIUM: executablePath } = process.env;
  const server = await startServer({
    port: 0,
    dataFolder,
    masterUrl: chat.url,
    masterModel: "lantern",
    ...(pageFolder && { pageFolder }),
  });
  const browser = await chromium.launch({ executablePath });
  try {
    const desktop = await browser.newPage({ viewport: { width: 1440, height: 900 } });
    await sitDown(desktop, server.url);
    const opened = await openings(desktop);
    await addStopwatch(desktop);
    const sent = await moves(desktop, chat);
    const { cost, dropped, end } = await replies(desktop, chat);
    await desktop.close();

    const phone = await browser.newPage({ viewport: { width: 375, height: 740 } });
    await sitDown(phone, server.url);
    const slow = await phone.context().newCDPSession(phone);
    await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
    const openedSlowly = await openings(phone);

    return [
      { name: "the story opens with 120 turns", value: opened, unit: "ms", goal: "128" },
      { name: "on a phone four times slower", value: openedSlowly, unit: "ms", goal: "570" },
      { name: "from Enter until quiet", value: sent, unit: "ms", goal: "88" },
      { name: "from the last word until quiet", value: end, unit: "ms", goal: "92" },
      { name: "work for a reply in 1,000 pieces", value: cost, unit: "ms", goal: "390" },
      { name: "frames dropped while it is written", value: dropped, unit: "", goal: "0" },
    ];
  } finally {
    await browser.close();
    await server.close();
    await chat.close();
    rmSync(dataFolder, { recursive: true, force: true });
  }
}
