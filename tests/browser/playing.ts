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

/** Opens the page without its server: no sign-in window stands in the way. */
export async function play(page: Page, address = "/"): Promise<void> {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.route("**/api/**", (route) => route.abort());
  await page.goto(address);
  await expect(page.locator("#boot")).toBeHidden();
}
