/*
 * Gives a measurement a running server with an empty data folder and a Chromium to visit it with,
 * and clears both away afterwards. The measurement receives the browser and the address, and can
 * pass them on to get a page that already holds its campaign.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium, type Page } from "@playwright/test";
import type { CampaignState } from "../../page/campaign/record";
import { startServer } from "../../server/start";
import type { Figure } from "./measure";

/** Runs a measurement in Chromium, with the built page and its server. */
export async function inBrowser(
  measured: (browser: Browser, baseURL: string) => Promise<Figure[]>,
): Promise<Figure[]> {
  const dataFolder = mkdtempSync(join(tmpdir(), "lanternfall-"));
  // Port 0 lets the system choose a free one, so the address is known only from the returned url.
  const { url, close } = await startServer({ port: 0, dataFolder });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
  try {
    // Without the await, the cleanup would begin while the measurement is still running.
    return await measured(browser, url);
  } finally {
    await browser.close();
    await close();
    rmSync(dataFolder, { recursive: true, force: true });
  }
}

/** The page with a campaign of the measurement's own. */
export async function pageWith(
  browser: Browser,
  baseURL: string,
  campaign: CampaignState,
): Promise<Page> {
  const page = await browser.newPage({ baseURL, viewport: { width: 1440, height: 900 } });
  // Set before the page is opened, so that its very first calls are stopped too.
  await page.route("**/api/**", (route) => route.abort());
  await page.goto("/");
  await page.evaluate(async (text) => {
    // The core may not be there until this has settled, and the optional call below would then
    // skip the campaign silently.
    await window.TW.whole;
    window.TW.core?.addCampaign(JSON.parse(text));
  }, JSON.stringify(campaign));
  return page;
}
