/*
 * Drives the dice tray in a browser and compares what the page shows with the roll list the
 * program keeps in window.TW. Each test starts the game with play, then opens the tray or the dice
 * settings and acts through visible controls. The accessibility checks need bringChecker to run
 * first, before play loads the page.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

const tray = (page: Page) => page.getByRole("region", { name: "Dice Tray" });
/**
 * The newest roll stands first in the list. With no core or no roll yet this gives undefined
 * instead of throwing.
 */
const rolled = (page: Page) => page.evaluate(() => window.TW.core?.get().rolls[0]?.total);

/** What the card says of the newest roll. */
async function expectTotal(page: Page): Promise<void> {
  // The total is read once, while the card's text is retried, so the roll must already be recorded
  // when this is called.
  await expect(tray(page).locator(".dice-total")).toHaveText(`${await rolled(page)}`);
}

test("R opens the tray, and a roll's total stands on the card", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  for (const screen of ["home", "settings"]) {
    await page.evaluate((id) => window.TW.go?.(id), screen);
    await page.keyboard.press("r");
    await tray(page).getByRole("button", { name: "d20", exact: true }).click();
    await expectTotal(page);
    expect(await accessFaults(page)).toEqual([]);
    // The same key closes the tray, which leaves the next screen's turn of the loop to start with
    // it shut.
    await page.keyboard.press("r");
    await expect(tray(page)).toBeHidden();
  }
});

test("a die flies over the page, and lies there when the card tells its number", async ({
  page,
}) => {
  await play(page);
  await page.emulateMedia({ reducedMotion: "no-preference" });
  // The three-dimensional dice have to report ready before the roll, or there would be no table to
  // measure below.
  expect(await page.evaluate(() => window.TW.dice3d?.ready?.())).toBe(true);
  await page.keyboard.press("r");
  await tray(page).getByRole("button", { name: "d20", exact: true }).click();
  await expect(tray(page).locator(".dice-text")).toContainText("1d20 → 1d20[");
  const table = await page.evaluate(() => window.TW.dice3d?._debug?.());
  expect(table).toMatchObject({ dice: 1, visible: 1 });
  // Counts painted pixels as well as dice, so a die that is listed as visible but drawn blank
  // still fails.
  expect(table?.litPixels).toBeGreaterThan(500);
  await expectTotal(page);
  await expect(page.locator("canvas.dice3d")).toBeHidden();
});

test("a player picks a set by its picture, and designs one", async ({ page }) => {
  await bringChecker(page);
  await play(page, "/#/settings");
  await page.getByRole("tab", { name: "Dice", exact: true }).click();
  await expect(page.locator(".dice-picture:not(.swatch)").first()).toBeVisible();
  await page.getByRole("button", { name: "Your Own Set" }).click();
  await page.getByLabel("Name", { exact: true }).fill("Lantern on the Sarn");
  await page.getByLabel("Finish").selectOption("Mirror chrome");
  // A locator is looked up anew at each use, so this one still finds the card after the reload.
  const card = page.getByRole("button", { name: "Lantern on the Sarn" });
  await expect(card).toContainText("Your colors · swirl · mirror chrome");
  expect(await accessFaults(page)).toEqual([]);
  await page.reload();
  await page.getByRole("tab", { name: "Dice", exact: true }).click();
  await expect(card).toContainText("In use");
});
