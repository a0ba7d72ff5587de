/** Players leave the page open for days: what a round through it leaves behind, it leaves often. */
import type { Browser } from "@playwright/test";
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

/**
 * These rounds run before the first count, so that what the page builds once and then keeps is in
 * both counts and drops out of the difference.
 */
const FIRST_ROUNDS = 3;
const ROUNDS = 10;

/** Every screen, and dialogs that show much; nothing in the campaign changes. */
async function round(): Promise<void> {
  // The function is sent to the page as source text, so it can use only what it declares itself
  // and the page's globals, no constant of this module.
  const { core, flows, go, party, portrait, visibleViews } = window.TW;
  const rest = () => new Promise((done) => setTimeout(done, 20));
  for (const { id } of visibleViews!()) {
    go!(id);
    await rest();
  }
  for (const open of [
    () => portrait!.edit!(),
    () => party!.statsDialog!(party!.list(core!.get())[0]!.id),
    () => party!.compareDialog!(),
    () => party!.lootDialog!(),
    () => flows!.hp("damage"),
    () => flows!.longRest(),
  ]) {
    open();
    await rest();
    document.body.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }));
  }
}

async function measured(browser: Browser, baseURL: string): Promise<Figure[]> {
  const page = await pageWith(browser, baseURL, longCampaign());
  const session = await page.context().newCDPSession(page);
  const held = async (rounds: number) => {
    for (let count = 0; count < rounds; count++) await page.evaluate(round);
    await page.waitForTimeout(1000);
    // Without a collection first, the counters would include nodes that nothing holds any more but
    // that have not been cleared yet.
    await session.send("HeapProfiler.collectGarbage");
    return session.send("Memory.getDOMCounters");
  };
  const before = await held(FIRST_ROUNDS);
  const after = await held(ROUNDS);
  // With 5,000 nodes before and 5,020 after the ten rounds, this gives 2 for each round.
  const left = (name: keyof typeof after): number => (after[name] - before[name]) / ROUNDS;
  return [
    { name: "elements that a round leaves in memory", value: left("nodes"), unit: "", goal: "1" },
    { name: "listeners that it leaves", value: left("jsEventListeners"), unit: "", goal: "1" },
  ];
}

export default (): Promise<Figure[]> => inBrowser(measured);
