/*
 * Checks what the player sees and can do while the scripts named later-* are still missing.
 * openWithoutRest holds their requests back, or fails them, and hands over a function that lets
 * them through. The tests act before they call it and look for the result afterwards, so the order
 * of these two steps is what they are about.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { play, wholeGame } from "./playing";

// The offline worker would bring at once what is held back here.
test.use({ serviceWorkers: "block" });

/** Opens the page while the part that follows the first paint can't come; what it gives ends that. */
async function openWithoutRest(page: Page, address: string, fails: boolean): Promise<() => void> {
  // Replaced at once: a Promise runs its executor synchronously, so come is the real resolve long
  // before it is returned.
  let come = (): void => {};
  const isFree = new Promise<void>((resolve) => {
    come = resolve;
  });
  // A promise can't be asked whether it has settled. This flag follows it, since the route must
  // choose at once between failing and waiting.
  let isOpen = false;
  void isFree.then(() => {
    isOpen = true;
  });
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.route("**/api/**", (route) => route.abort());
  await page.route("**/assets/later-*.js", async (route) => {
    // With fails set, a request is aborted until come is called, and later ones go through;
    // without it, requests wait at the next line and then continue.
    if (fails && !isOpen) return route.abort();
    await isFree;
    return route.continue();
  });
  await page.goto(address);
  await expect(page.locator("#boot")).toBeHidden();
  return come;
}

/**
 * An id that is missing makes the evaluation throw, so a region that is gone can't pass as an
 * equal one.
 */
const seen = (page: Page): Promise<string[]> =>
  page.evaluate(() =>
    ["topdock", "alerts", "view", "foot"].map((id) => document.getElementById(id)!.innerHTML),
  );

for (const screen of ["home", "story"]) {
  test(`the first paint of "${screen}" lacks nothing that comes later`, async ({ page }) => {
    const come = await openWithoutRest(page, `/#/${screen}`, false);
    const before = await seen(page);
    come();
    await wholeGame(page);
    expect(await seen(page)).toEqual(before);
  });
}

test("a press that comes before its dialog waits for it", async ({ page }) => {
  const come = await openWithoutRest(page, "/", false);
  await page.getByRole("button", { name: "Long rest" }).click();
  come();
  await expect(page.getByRole("dialog", { name: /^Long rest/ })).toBeVisible();
});

test("a night that begins before the day's rules have come is lived through in full", async ({
  page,
}) => {
  await play(page);
  await page.evaluate(() => {
    const { core, campaigns } = window.TW;
    core!.commit("A town", (state) => {
      state.holdings = campaigns!.newHoldings("town");
      state.meta.time = "8:00 p.m.";
    });
    // The holdings must be in the save before the next page load, which starts a new document and
    // keeps nothing from memory.
    core!.flushSave();
  });
  const come = await openWithoutRest(page, "/?again", false);
  // Makes sure of the case under test: the day's rules are still missing when the rest is chosen.
  expect(await page.evaluate(() => !!window.TW.dayTick)).toBe(false);
  await page.getByRole("button", { name: "Long rest" }).click();
  come();
  await page.getByRole("button", { name: "Rest 8 hours" }).click();
  const log = () => page.evaluate(() => window.TW.core!.get().holdings!.log);
  // Exactly one entry: none would mean a lost night, two a night that was counted twice.
  await expect.poll(log).toEqual([{ day: 1, text: "−2 food eaten · +1 settlers arrive" }]);
});

test("a screen that is opened before it has come is drawn once it is here", async ({ page }) => {
  const come = await openWithoutRest(page, "/", false);
  await page.getByRole("button", { name: "Chronicle", exact: true }).click();
  await expect(page.locator("#view")).toHaveText("One moment…");
  come();
  await expect(page.locator("#view h1")).toHaveText("Chronicle");
});

test("when half the program can't be fetched the player is told, and loads it again", async ({
  page,
}) => {
  const come = await openWithoutRest(page, "/", true);
  const alert = page.locator("#alerts").getByText("A part of Lanternfall could not be loaded");
  await expect(alert).toBeVisible();
  come();
  // Some browsers never ask twice for a file that failed, others have it by now.
  await page.getByRole("button", { name: "Load again" }).click();
  await expect(alert).toBeHidden();
  await page.getByRole("button", { name: "Long rest" }).click();
  await expect(page.getByRole("dialog", { name: /^Long rest/ })).toBeVisible();
});
