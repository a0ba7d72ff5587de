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
const REPLIES = 3;
/** 4,000 characters in 1,000 pieces, as a quick service sends them. */
const REPLY = {
  pieces: Array.from({ length: 1000 }, (_, index) =>
    index % 100 === 99 ? ".\n\n " : ["the ", "oak ", "was ", "wet ", "and "][index % 5]!,
  ),
  pause: 2,
};

const middle = (values: number[]): number =>
  values.sort((one, other) => one - other)[Math.floor(values.length / 2)]!;

/** A signed-in player at the long campaign, without the sparks behind the page. */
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
  await page.evaluate((campaign) => void TW.core!.addCampaign(campaign), longCampaign());
}

/** Milliseconds from the press to the painted story, its 120 turns drawn afresh. */
async function openings(page: Page): Promise<number> {
  const times = await page.evaluate(async (count) => {
    const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const times: number[] = [];
    for (let time = -2; time < count; time++) {
      TW.go!("home");
      await painted();
      const begun = performance.now();
      TW.go!("story");
      await painted();
      if (time >= 0) times.push(performance.now() - begun);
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

/** Has one reply written, and counts the frames that were dropped between its first and last word. */
const listen = (page: Page): Promise<{ dropped: number; took: number }> =>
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
    await TW.gm!.send("I listen.");
    isOver = true;
    return { dropped, took: performance.now() - begun };
  });

async function replies(page: Page, chat: Awaited<ReturnType<typeof startFakeChat>>) {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable");
  await page.evaluate(() => TW.go!("story"));
  await page.waitForTimeout(1000);
  const costs: number[] = [];
  const drops: number[] = [];
  for (let count = 0; count < REPLIES; count++) {
    chat.next(REPLY);
    const before = await workOf(session);
    const { dropped, took } = await listen(page);
    const after = await workOf(session);
    await page.waitForTimeout(took);
    // What the page does anyway in the same time is no cost of the reply.
    costs.push(after - before - ((await workOf(session)) - after));
    drops.push(dropped);
  }
  return { cost: middle(costs), dropped: middle(drops) };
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
    const { cost, dropped } = await replies(desktop, chat);
    await desktop.close();

    const phone = await browser.newPage({ viewport: { width: 375, height: 740 } });
    await sitDown(phone, server.url);
    const slow = await phone.context().newCDPSession(phone);
    await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
    const openedSlowly = await openings(phone);

    return [
      { name: "the story opens with 120 turns", value: opened, unit: "ms", goal: "128" },
      { name: "on a phone four times slower", value: openedSlowly, unit: "ms", goal: "570" },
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
