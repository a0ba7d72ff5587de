/** The dice over the built page, drawn by whatever the machine has. */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium, type Page } from "@playwright/test";
import { planThrow } from "../../page/dice/flight/plan";
import type { Kind } from "../../page/dice/solids/kinds";
import { startServer } from "../../server/start";
import { type Figure, median } from "./measure";

const KINDS: readonly Kind[] = [4, 6, 8, 10, 12, 20, "tens"];
const FOURTEEN = [...KINDS, ...KINDS].map((kind) => ({ kind, label: 0 }));
/** What warms up while the page is idle must have come to its end. */
const SETTLING_MS = 15_000;

/** From the roll to the first frame of its throw, and the throw's longest frame. */
const thrown = (page: Page, expr: string): Promise<[first: number, worst: number]> =>
  page.evaluate(async (dice) => {
    const { dice: roller, dice3d } = window.TW;
    const begun = performance.now();
    const roll = roller!.roll({ expr: dice, quiet: true });
    await new Promise(requestAnimationFrame);
    const first = performance.now() - begun;
    await roll?.shown;
    return [first, dice3d?.lastRoll?.worstMs ?? 0];
  }, expr);

export default async function dice(): Promise<Figure[]> {
  const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-"));
  const server = await startServer({ port: 0, dataFolder });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
  await page.route("**/api/**", (route) => route.abort());
  await page.goto(server.url);
  await page.waitForTimeout(SETTLING_MS);
  const [first] = await thrown(page, "1d20");
  const [, worst] = await thrown(page, "7d6+7d8");
  await browser.close();
  await server.close();
  rmSync(dataFolder, { recursive: true, force: true });
  return [
    { name: "ways of fourteen dice", value: median(() => planThrow(FOURTEEN, 1.6)), unit: "ms" },
    { name: "from the click to the first throw", value: first, unit: "ms", goal: "50" },
    { name: "longest frame of fourteen dice", value: worst, unit: "ms", goal: "33" },
  ];
}
