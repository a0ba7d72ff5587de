/** The screens of business and money in Chromium, with 20,000 entries and 300 contracts. */
import type { Browser } from "@playwright/test";
import type { CampaignState } from "../../page/campaign/record";
import { longCampaign } from "../fixtures/long-campaign";
import { inBrowser, pageWith } from "./browser";
import type { Figure } from "./measure";

/**
 * The total, including the entries that the long campaign brings along.
 */
const ENTRIES = 20_000;
const CONTRACTS = 300;

function busyCampaign(): CampaignState {
  const state = longCampaign();
  const { ledger, campaign } = state;
  // Numbering goes on from the existing length, so the ledger ends at exactly this many, or stays
  // as it is if it is longer already.
  for (let number = ledger.length; number < ENTRIES; number++) {
    // Fifty entries share a day: number 120 falls on day 3 and becomes D3-GOLD-120.
    const id = `D${Math.floor(number / 50) + 1}-GOLD-${number}`;
    // Has to be written just like the contracts' own ids below, or the entries would belong to
    // none. Number 301 comes round to COM-001.
    const relatedId = `COM-${String(number % CONTRACTS).padStart(3, "0")}`;
    const change = number % 3 ? 2.35 : -3;
    const entry = { category: "Commission", desc: `Order ${number}`, notes: "" };
    ledger.push({ ...entry, id, relatedId, change, day: Math.floor(number / 50) + 1 });
  }
  // Every tenth contract is still open, 30 of the 300; the others are paid.
  state.contracts = Array.from({ length: CONTRACTS }, (_, number) => ({
    id: `COM-${String(number).padStart(3, "0")}`,
    client: "The harbour watch",
    objective: `Order ${number}`,
    status: number % 10 ? "Paid" : "Accepted",
    pay: 12,
  }));
  // Replaces the list rather than adding to it, so no other module of the long campaign stays
  // switched on.
  campaign.modules = ["business", "contracts", "gold", "ventures"];
  return state;
}

async function measured(browser: Browser, baseURL: string): Promise<Figure[]> {
  const page = await pageWith(browser, baseURL, busyCampaign());
  // This function runs inside the page and can't reach the imports here, which is why it has a
  // median of its own.
  const timings = await page.evaluate(() => {
    const { core, go, render } = window.TW;
    let count = 0;
    /** The middle one of several runs in milliseconds; each is laid out as well. */
    const median = (run: () => void, before = (): void => {}): number => {
      // The preparation runs before the clock starts. Asking for the body's rectangle forces the
      // layout that the browser would otherwise put off until after the measurement.
      const times = Array.from({ length: 9 }, () => {
        before();
        const begun = performance.now();
        run();
        document.body.getBoundingClientRect();
        return performance.now() - begun;
      });
      // Index 4 is the middle of nine sorted times, so a few slow runs don't move the result.
      return times.sort((one, other) => one - other)[4]!;
    };
    // The count makes the text new on every run, so the redraw always has a difference to show.
    const changed = (): void => {
      core!.get().contracts.at(-1)!.objective = `Order, changed ${++count}`;
      // The one reason on which the page doesn't redraw by itself.
      core!.saveSoon("roll");
    };
    // Needs the ledger on the screen. The field is looked up anew each time, as a redraw may have
    // replaced it, and the event bubbles to reach listeners further up.
    const type = (): void => {
      const field = document.querySelector<HTMLInputElement>("#view [data-field=q]")!;
      field.value = `order ${++count}`;
      field.dispatchEvent(new Event("input", { bubbles: true }));
    };
    const home = (): void => go!("home");
    // The entries run in this order, and typing depends on it: the last run before it leaves the
    // ledger open. Going home in between makes each opening start from another screen.
    return {
      contracts: median(() => go!("contracts"), home),
      changed: median(() => render!(), changed),
      gold: median(() => go!("ledger"), home),
      typed: median(type),
      ventures: median(() => go!("ventures"), home),
    };
  });
  const figure = (name: string, value: number, goal: string): Figure => {
    return { name, value, unit: "ms", goal };
  };
  return [
    figure("opening the contracts board", timings.contracts, "100"),
    figure("a redraw of the board with one contract changed", timings.changed, "50"),
    figure("opening the gold ledger", timings.gold, "100"),
    figure("a letter in its search", timings.typed, "16"),
    figure("opening the ventures", timings.ventures, "100"),
  ];
}

export default (): Promise<Figure[]> => inBrowser(measured);
