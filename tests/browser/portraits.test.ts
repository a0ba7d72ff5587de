/*
 * Opens the look builder from the face on the Hub, checks three of its tabs for accessibility
 * faults, then saves a surprise look and compares the Hub's drawing with the earlier one.
 */
import { expect } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

test("the look builder is accessible, and its look reaches the Hub", async ({ page }) => {
  test.setTimeout(60_000);
  await bringChecker(page);
  await play(page);
  await page.evaluate(() => window.TW.go?.("home"));
  await page.locator(".hub-face").click();
  const dialog = page.getByRole("dialog");
  for (const tab of ["Hair", "Outfit", "Picture"]) {
    await dialog.getByRole("button", { name: tab, exact: true }).click();
    expect.soft(await accessFaults(page), tab).toEqual([]);
  }
  const face = page.locator(".hub-face svg");
  // Kept as text, because the locator looks afresh each time and would find only the new drawing
  // after the save.
  const before = await face.innerHTML();
  await dialog.getByRole("button", { name: "Surprise me" }).click();
  await dialog.getByRole("button", { name: "Save look" }).click();
  await expect(dialog).toBeHidden();
  expect(await face.innerHTML()).not.toBe(before);
});
