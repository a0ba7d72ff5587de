import { expect, type Page } from "@playwright/test";

/** Goes to a story that has begun, with the practice Game Master. */
export async function openStory(page: Page): Promise<void> {
  await page.evaluate(() => {
    const { core, prefs, go } = window.TW;
    prefs?.set({ ai: { provider: "demo" } });
    core?.commit("Begin", ({ saga, meta: { day, time } }) => {
      saga.turns.push({ id: "T1-test", role: "player", text: "I look around.", at: 1, day, time });
    });
    go?.("story");
  });
}

/** The book in which a new campaign is made. */
export const wizard = (page: Page) => page.getByRole("dialog", { name: "New campaign" });

/** Most modules follow the first paint: who calls one by its name waits for them. */
export const wholeGame = (page: Page): Promise<void> => page.evaluate(() => window.TW.whole);

/** A new player is asked for a first campaign; who declines plays on in the starter. */
export async function declineWizard(page: Page): Promise<void> {
  await wholeGame(page);
  if (!(await page.evaluate(() => window.TW.core?.firstRun))) return;
  await wizard(page).getByRole("button", { name: "Cancel" }).click();
  await expect(wizard(page)).toBeHidden();
}

/** Opens the page without its server: no sign-in window stands in the way. */
export async function play(page: Page, address = "/"): Promise<void> {
  await arrive(page, address);
  await declineWizard(page);
}

/** The same for a test that wants the wizard itself. */
export async function arrive(page: Page, address = "/"): Promise<void> {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.route("**/api/**", (route) => route.abort());
  await page.goto(address);
  await expect(page.locator("#boot")).toBeHidden();
  await wholeGame(page);
}
