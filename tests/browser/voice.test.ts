/*
 * Plays a whole turn by voice, with `says` queueing the player's words in the page and `said`
 * reading back what was spoken. `bringVoices` installs its replacements through an init script, so
 * it must run before `play` loads the page. The talk button's label shows whose turn it is, and
 * the test waits for it between steps.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { openStory, play } from "./playing";
import { bringVoices } from "./voices";

const said = (page: Page) => page.evaluate(() => window.spoken.map(({ text }) => text).join(" "));
const says = (page: Page, words: string) =>
  page.evaluate((next) => void window.says.push(next), words);
const talk = (page: Page) => page.locator(".talk");

test("an evening by voice alone", async ({ page }) => {
  await bringChecker(page);
  await bringVoices(page);
  await play(page);
  await openStory(page);
  await page.evaluate(() => window.TW.prefs?.set({ voiceAuto: true, readAloud: false }));
  const box = page.getByLabel("Your move");
  // This typed draft must survive the spoken move; it is checked again after the answer.
  await box.fill("half a thought");

  await talk(page).click();
  await expect(talk(page)).toHaveText("Listening…");
  await expect(page.getByText("Listening… say what you do")).toBeVisible();
  expect(await accessFaults(page)).toEqual([]);
  await says(page, "I look around the room.");
  await expect(page.getByText("You said: “I look around the room.”")).toBeVisible();
  await expect(
    page.getByRole("article").filter({ hasText: "I look around the room." }),
  ).toBeVisible();

  // The answer is heard although reading aloud is off, and then it is the player's turn again.
  await expect(talk(page)).toHaveText("Listening…", { timeout: 30_000 });
  const heard = await said(page);
  expect(heard.length).toBeGreaterThan(20);
  await expect(box).toHaveValue("half a thought");

  // `spoken` only ever grows, so a longer text than `heard` means that something was said again.
  await says(page, "Repeat that.");
  await expect.poll(() => said(page).then(({ length }) => length)).toBeGreaterThan(heard.length);
  await expect(talk(page)).toHaveText("Listening…", { timeout: 30_000 });
  // The spoken command must also switch off `voiceAuto`, not just end this round of listening.
  await says(page, "stop listening");
  await expect(talk(page)).toHaveText("Talk");
  expect(await page.evaluate(() => window.TW.prefs?.get().voiceAuto)).toBe(false);
});
