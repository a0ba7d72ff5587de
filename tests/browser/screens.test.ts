import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

/** Every screen that is registered: a new one is tested from its first day. */
const screens = (page: Page): Promise<string[]> =>
  page.evaluate(() => window.TW.visibleViews!().map(({ id }) => id));

/** A campaign that uses every part of the game, with something in each. */
const useEverything = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const { core, campaigns, startConstruction } = window.TW;
    core!.commit("Everything", (state) => {
      state.campaign.modules = campaigns!.MODULES.map(({ id }) => id);
      state.holdings ??= campaigns!.newHoldings("town");
      state.guild ??= campaigns!.newGuild();
      startConstruction?.(state, { kind: "Well", cost: 0, days: 3 });
      const about = { level: 1, status: "Ready", role: "Scout", team: "Red Hawks" };
      state.guild.members.push({ id: "MBR-001", name: "Corvin", ...about });
    });
  });

const go = (page: Page, id: string) => page.evaluate((screen) => window.TW.go?.(screen), id);

test("every screen is accessible", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await useEverything(page);
  for (const id of await screens(page)) {
    await go(page, id);
    expect.soft(await accessFaults(page), id).toEqual([]);
  }
});

/** Texts that the program itself reads: with an attack in them the campaign would be another. */
const READ = ["id", "uid", "format", "preset", "modules", "time", "itemId", "recovery", "hitDie"];

test("a stranger's markup runs nowhere, and drawing changes no data", async ({ page }) => {
  // Every button of every screen is pressed: that takes its time.
  test.setTimeout(300_000);
  const refused: string[] = [];
  await page.exposeFunction("noteRefused", (what: string) => refused.push(what));
  await page.addInitScript(() => {
    document.addEventListener("securitypolicyviolation", ({ violatedDirective, blockedURI }) => {
      Reflect.get(window, "noteRefused")(`${violatedDirective}: ${blockedURI}`);
    });
  });
  await play(page);
  await useEverything(page);
  await page.evaluate((read) => {
    const attack = `'"><img src=x onerror="window.hurt = true">`;
    const attacked = (value: unknown): unknown => {
      if (typeof value === "string") return value + attack;
      if (Array.isArray(value)) return value.map(attacked);
      if (typeof value !== "object" || value === null) return value;
      return Object.fromEntries(
        Object.entries(value).map(([key, one]) => [key, read.includes(key) ? one : attacked(one)]),
      );
    };
    const { core } = window.TW;
    core?.commit("Attack", (state) => void Object.assign(state, attacked(state)));
  }, READ);
  for (const id of await screens(page)) {
    const found = await page.evaluate(pressEverything, id);
    expect.soft(found, id).toEqual([]);
  }
  expect(await page.evaluate(() => "hurt" in window)).toBe(false);
  // The page's own policy stands in the way of strangers alone.
  expect(refused).toEqual([]);
});

/** Presses each control of a screen in turn, and closes what opened. Gives the faults found. */
async function pressEverything(id: string): Promise<string[]> {
  const { TW } = window;
  const faults = new Set<string>();
  const controls = () =>
    document.querySelectorAll<HTMLElement>(
      "#topdock button, #alerts button, #view button, #view [data-act]",
    );
  const look = (where: string): void => {
    if (document.querySelector("img[src=x]")) faults.add(`a stranger's picture after ${where}`);
  };
  TW.go?.(id);
  look("drawing");
  const before = JSON.stringify(TW.core?.get());
  TW.render?.();
  if (JSON.stringify(TW.core?.get()) !== before) faults.add("drawing changed the campaign");
  for (let index = 0; index < controls().length; index++) {
    const control = controls()[index]!;
    const name = control.title || control.textContent || "";
    control.click();
    await new Promise((resolve) => setTimeout(resolve, 20));
    look(name);
    while (document.querySelector(".modal-back")) {
      document.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
    }
    TW.go?.(id);
  }
  return [...faults, ...TW.errors!.splice(0).map(({ msg }) => msg)];
}

test("no press on any screen takes the keys back to its top", async ({ page }) => {
  test.setTimeout(300_000);
  await play(page);
  await useEverything(page);
  for (const id of await screens(page)) {
    const lost = await page.evaluate(pressWithKeys, id);
    expect.soft(lost, id).toEqual([]);
  }
});

/** Gives the controls that are still there after their press, while nothing there has the focus. */
async function pressWithKeys(id: string): Promise<string[]> {
  const lost: string[] = [];
  const controls = () => document.querySelectorAll<HTMLElement>("#view :is(button, summary)");
  window.TW.go?.(id);
  for (let index = 0; index < controls().length; index++) {
    const control = controls()[index]!;
    const name = control.title || control.textContent || "";
    control.focus();
    if (document.activeElement !== control) continue;
    control.click();
    // A dialog takes the focus a moment after it has opened.
    await new Promise((resolve) => setTimeout(resolve, 60));
    while (document.querySelector(".modal-back")) {
      document.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
    }
    const { activeElement } = document;
    const isThere = control.checkVisibility() && !control.matches(":disabled");
    const isAtTop = activeElement === document.body || activeElement?.id === "view";
    if (isThere && isAtTop) lost.push(name.trim());
    window.TW.go?.(id);
  }
  return lost;
}
