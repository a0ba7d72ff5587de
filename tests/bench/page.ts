/** The built page in Chromium, with a story of years on screen. */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { brotliCompressSync, gzipSync } from "node:zlib";
import type { Browser, Page } from "@playwright/test";
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

const BUILT = "dist/page";

/**
 * One entry of the build's list of files. `imports` holds keys of that list and not file names, so
 * each has to be looked up again.
 */
interface Part {
  file: string;
  isEntry?: boolean;
  imports?: string[];
}

/** All scripts that must arrive before the page starts, in kilobytes as `pack` leaves them. */
function firstLoad(pack: (content: Buffer) => Buffer): number {
  const parts: Record<string, Part> = JSON.parse(readFileSync(join(BUILT, "files.json"), "utf8"));
  const files = new Set<string>();
  // Follows the imports down from the entry. The set keeps a file that several parts import from
  // being counted twice.
  const add = ({ file, imports = [] }: Part): void => {
    files.add(file);
    for (const name of imports) add(parts[name]!);
  };
  add(Object.values(parts).find(({ isEntry }) => isEntry)!);
  // Each file is packed by itself, as it is sent. A kilobyte is 1,000 bytes here, so 250,000
  // packed bytes give 250.
  const sizes = [...files].map((file) => pack(readFileSync(join(BUILT, file))).length);
  return sizes.reduce((sum, size) => sum + size) / 1000;
}

/** The slowest screen's redraw in milliseconds, with nothing changed or one row of each list. */
function redraw(page: Page, changes: boolean): Promise<{ id: string; time: number }> {
  // The function runs in the browser and can't see this scope, so `changes` is handed over as an
  // argument.
  return page.evaluate((changing) => {
    const { core, go, render, visibleViews } = window.TW;
    let count = 0;
    const change = (): void => {
      // Touches one value of the character and the last row of four lists, each with a fresh
      // number so that every run brings a real difference. Each of these lists needs at least one
      // row.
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
      // The change is made before the clock starts; only the redraw is timed.
      if (changing) change();
      const begun = performance.now();
      render!();
      return performance.now() - begun;
    };
    const times = visibleViews!().map(({ id }) => {
      go!(id);
      // The screen is opened outside the clock. Of 25 sorted runs, index 12 is the middle one, so
      // a single slow run doesn't count.
      const runs = Array.from({ length: 25 }, time).sort((one, other) => one - other);
      return { id, time: runs[12]! };
    });
    // On a tie the earlier screen stays. There must be at least one, since `reduce` has no
    // starting value.
    return times.reduce((slowest, one) => (one.time > slowest.time ? one : slowest));
  }, changes);
}

const PATIENCE_MS = 60_000;

/**
 * From the address until a press does what it says. The press comes as soon as it would reach its
 * target, which `isAnswered` finds changed afterwards.
 */
async function firstAnswer(page: Page, target: string, isAnswered: string): Promise<number> {
  // The script is installed before the page's own ones in each new document. Its listener sits on
  // the window, where a bubbling click arrives last, so it looks for `changed` after the handlers
  // of the elements below have run.
  await page.addInitScript((changed) => {
    addEventListener("click", () => {
      if (document.querySelector(changed)) Object.assign(window, { answered: performance.now() });
    });
  }, isAnswered);
  await page.goto("about:blank");
  // Returns as soon as the new document begins to arrive; waiting for the load event would hold
  // the press back.
  await page.goto("/", { waitUntil: "commit" });
  const place = await page.waitForFunction(
    (selector) => {
      // Polled until the middle of the target can really be hit: with x 100 and width 40, that is
      // at 120. While something else covers that point, or the target is missing, the result is
      // falsy and the wait goes on.
      const element = document.querySelector(selector);
      if (!element) return false;
      const { x, y, width, height } = element.getBoundingClientRect();
      const middle = { x: x + width / 2, y: y + height / 2 };
      const hit = document.elementFromPoint(middle.x, middle.y);
      return hit && element.contains(hit) && middle;
    },
    target,
    { timeout: PATIENCE_MS },
  );
  const { x, y } = (await place.jsonValue()) as { x: number; y: number };
  await page.mouse.click(x, y);
  const answer = await page.waitForFunction(() => Reflect.get(window, "answered"), undefined, {
    timeout: PATIENCE_MS,
  });
  // `performance.now()` starts at zero with the document's navigation, so the moment of the answer
  // is already the time since the address was opened.
  return Number(await answer.jsonValue());
}

/** What a phone gets in the country: kilobytes a second, and milliseconds to the server and back. */
const SLOW_LINE = { kB: 200, latency: 150 };

/** A newcomer with nothing in the browser, who says in the first window that there is an account. */
async function newcomer(browser: Browser, baseURL: string, isSlow = false): Promise<number> {
  // A new context shares neither cache nor storage with the others, which is what makes this a
  // first visit.
  const context = await browser.newContext({ baseURL, viewport: { width: 1440, height: 900 } });
  const page = await context.newPage();
  if (isSlow) {
    const session = await context.newCDPSession(page);
    // The browser's protocol takes bytes a second: 200 kB become 200,000.
    const speed = SLOW_LINE.kB * 1000;
    await session.send("Network.emulateNetworkConditions", {
      offline: false,
      latency: SLOW_LINE.latency,
      downloadThroughput: speed,
      uploadThroughput: speed,
    });
  }
  const tab = ".sign-in [data-tab=signIn]";
  try {
    return await firstAnswer(page, tab, `${tab}[aria-selected=true]`);
  } finally {
    await context.close();
  }
}

async function measured(browser: Browser, baseURL: string): Promise<Figure[]> {
  const page = await pageWith(browser, baseURL, longCampaign());
  const figures: Figure[] = [
    {
      name: "scripts before the page starts, packed with gzip",
      value: firstLoad(gzipSync),
      unit: "kB",
      goal: "250",
    },
    {
      name: "the same as the server sends them, packed with Brotli",
      value: firstLoad(brotliCompressSync),
      unit: "kB",
    },
  ];
  const note = async (name: string, changes: boolean, goal: string): Promise<void> => {
    // The screen's id goes into the name, because the slowest screen may differ from one figure to
    // the next.
    const { id, time } = await redraw(page, changes);
    figures.push({ name: `${name}, slowest on "${id}"`, value: time, unit: "ms", goal });
  };
  await note("a redraw with nothing changed", false, "4");
  await note("a redraw with one row changed", true, "6");
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  await note("the same with the processor slowed four times", true, "20");
  // The brake must come off again, or the second visit below would be measured at a quarter of the
  // speed.
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  const toSettings = "#nav [data-goto=settings]";
  // This opens the address anew in the page used so far, whose context has the files from its
  // first load. It comes after the redraws because it leaves the screen they need.
  const again = await firstAnswer(page, toSettings, `${toSettings}[aria-current]`);
  const press = "from the address to the first press answered";
  return [
    ...figures,
    {
      name: `a newcomer's device, nothing cached: ${press}`,
      value: await newcomer(browser, baseURL),
      unit: "ms",
      goal: "1000",
    },
    {
      name: `the same on a line of ${SLOW_LINE.kB} kB a second`,
      value: await newcomer(browser, baseURL, true),
      unit: "ms",
    },
    {
      name: `a second visit, files cached: ${press}`,
      value: again,
      unit: "ms",
      goal: "1000",
    },
  ];
}

export default (): Promise<Figure[]> => inBrowser(measured);
