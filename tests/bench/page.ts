/** The built page in Chromium, with a story of years on screen. */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import type { Browser, Page } from "@playwright/test";
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

const BUILT = "dist/page";

interface Part {
  file: string;
  isEntry?: boolean;
  imports?: string[];
}

/** All that must arrive before the page starts. */
function firstLoad(): number {
  const parts: Record<string, Part> = JSON.parse(readFileSync(join(BUILT, "files.json"), "utf8"));
  const files = new Set<string>();
  const add = ({ file, imports = [] }: Part): void => {
    files.add(file);
    for (const name of imports) add(parts[name]!);
  };
  add(Object.values(parts).find(({ isEntry }) => isEntry)!);
  const sizes = [...files].map((file) => gzipSync(readFileSync(join(BUILT, file))).length);
  return sizes.reduce((sum, size) => sum + size) / 1000;
}

/** The slowest screen's redraw in milliseconds, with nothing changed or one row of each list. */
function redraw(page: Page, changes: boolean): Promise<{ id: string; time: number }> {
  return page.evaluate((changing) => {
    const { core, go, render, visibleViews } = window.TW;
    let count = 0;
    const change = (): void => {
      const { ledger, items, saga, story, character } = core!.get();
      character.hp.cur = ++count;
      ledger.at(-1)!.desc = `Entry ${count}`;
      items.at(-1)!.name = `Item ${count}`;
      saga.turns.at(-1)!.text = `Turn ${count}`;
      story.contacts.at(-1)!.role = `Role ${count}`;
      // The one reason on which the page doesn't redraw by itself.
      core!.saveSoon("roll");
    };
    const time = (): number => {
      if (changing) change();
      const begun = performance.now();
      render!();
      return performance.now() - begun;
    };
    const times = visibleViews!().map(({ id }) => {
      go!(id);
      const runs = Array.from({ length: 25 }, time).sort((one, other) => one - other);
      return { id, time: runs[12]! };
    });
    return times.reduce((slowest, one) => (one.time > slowest.time ? one : slowest));
  }, changes);
}

/** From the navigation until a click on the page does what it says. */
async function firstAnswer(page: Page): Promise<number> {
  const button = page.getByLabel("Screens").getByRole("button", { name: "Settings" });
  const { x, y } = (await button.boundingBox())!;
  await page.addInitScript(() => {
    addEventListener("hashchange", () => Object.assign(window, { answered: performance.now() }));
  });
  await page.goto("about:blank");
  await page.goto("/", { waitUntil: "commit" });
  const answered = () => page.evaluate("window.answered");
  while (!(await answered())) await page.mouse.click(x + 5, y + 5);
  return Number(await answered());
}

async function measured(browser: Browser, baseURL: string): Promise<Figure[]> {
  const page = await pageWith(browser, baseURL, longCampaign());
  const figures: Figure[] = [
    { name: "scripts before the page starts, packed", value: firstLoad(), unit: "kB", goal: "250" },
  ];
  const note = async (name: string, changes: boolean, goal: string): Promise<void> => {
    const { id, time } = await redraw(page, changes);
    figures.push({ name: `${name}, slowest on "${id}"`, value: time, unit: "ms", goal });
  };
  await note("a redraw with nothing changed", false, "4");
  await note("a redraw with one row changed", true, "6");
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  await note("the same with the processor slowed four times", true, "20");
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  const answer = await firstAnswer(page);
  return [
    ...figures,
    {
      name: "from the address to the first click answered",
      value: answer,
      unit: "ms",
      goal: "1000",
    },
  ];
}

export default (): Promise<Figure[]> => inBrowser(measured);
