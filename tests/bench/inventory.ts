/** The screens of a hero's things in Chromium: 500 items and 20,000 changes of what they hold. */
import type { Browser } from "@playwright/test";
import type { CampaignState } from "../../page/campaign/record";
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

/**
 * The log is topped up to this many rows in all; those the long campaign already brings count
 * towards it.
 */
const LOG_ROWS = 20_000;

/** Everything that the party of the long campaign owns, in one bag. */
function oneBag(): CampaignState {
  // Two heroes may carry items with the same id, so each copy's id gets the hero's index as a
  // suffix: an item `X` of the second hero becomes `X-1`. The name is entered under the new id as
  // well, because `itemNames` is keyed by id.
  const state = longCampaign();
  for (const [index, { bundle }] of (state.party?.heroes ?? []).entries()) {
    for (const item of bundle?.items ?? []) {
      const id = `${item.id}-${index}`;
      state.items.push({ ...item, id });
      state.itemNames[id] = item.name;
    }
  }
  const { items, materialLog } = state;
  const [event] = materialLog;
  // Rows go round the items in turn, so that all of them get a history: with 500 items, row 1,203
  // belongs to the item at index 203. The new rows are copies of the first one, so the log must
  // not start out empty.
  while (materialLog.length < LOG_ROWS) {
    const number = materialLog.length;
    const itemId = items[number % items.length]!.id;
    materialLog.push({ ...event!, id: `D400-MAT-${number}`, itemId, evidence: `Find ${number}` });
  }
  state.campaign.modules = ["character", "inventory"];
  return state;
}

interface Timings {
  opened: number;
  changed: number;
  typed: number;
  equipped: number;
}

async function measured(browser: Browser, baseURL: string): Promise<Figure[]> {
  const page = await pageWith(browser, baseURL, oneBag());
  const timings = await page.evaluate((): Timings => {
    const { core, go, render, vs } = window.TW;
    const memory = vs!.inventory as { open: Record<string, boolean> };
    let count = 0;
    /** The middle one of several runs in milliseconds; each is laid out as well. */
    const median = (run: () => void, before = (): void => {}): number => {
      // `before` runs ahead of the clock and isn't counted. Reading the body's box makes the
      // browser lay the page out at once, which brings that work into the time. Of 15 sorted runs,
      // index 7 has seven on either side.
      const times = Array.from({ length: 15 }, () => {
        before();
        const begun = performance.now();
        run();
        document.body.getBoundingClientRect();
        return performance.now() - begun;
      });
      return times.sort((one, other) => one - other)[7]!;
    };
    const rename = (): void => {
      // The counter gives a new name in each run, so no redraw finds the item as the last one left
      // it.
      core!.get().items.at(-1)!.name = `Old blade ${++count}`;
      // The one reason on which the page doesn't redraw by itself.
      core!.saveSoon("roll");
    };
    const type = (): void => {
      const field = document.querySelector<HTMLInputElement>("[data-field=logQ]")!;
      // The text differs each time, and the event bubbles so that a listener further up the page
      // hears it too.
      field.value = `find ${++count}`;
      field.dispatchEvent(new Event("input", { bubbles: true }));
    };
    // Going home before each run makes every timed step a real change of screen. The last run
    // leaves the inventory open, which the steps below rely on.
    const opened = median(
      () => go!("inventory"),
      () => go!("home"),
    );
    for (const drawer of document.querySelectorAll<HTMLElement>(".bag summary")) {
      memory.open[drawer.dataset.key!] = true;
    }
    const redraw = (): void => render!();
    // This redraw shows the drawers just marked as open, so that the first timed run doesn't pay
    // for it.
    redraw();
    const changed = median(redraw, rename);
    const typed = median(type);
    go!("equipment");
    return { opened, changed, typed, equipped: median(redraw, rename) };
  });
  const figure = (name: string, value: number, goal: string): Figure => {
    return { name, value, unit: "ms", goal };
  };
  return [
    figure("opening the inventory", timings.opened, "100"),
    figure("a redraw with one item changed, every drawer open", timings.changed, "16"),
    figure("a letter in the filter of the material log", timings.typed, "16"),
    figure("a redraw of the equipment with one item changed", timings.equipped, "16"),
  ];
}

export default (): Promise<Figure[]> => inBrowser(measured);
