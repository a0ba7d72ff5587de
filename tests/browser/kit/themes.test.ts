/*
 * Runs the accessibility check on the page of samples once for each key of THEMES: first as the
 * page opens, then with whatever the press on "Edit the contract" has brought up.
 */
import { expect, test } from "@playwright/test";
import { THEMES, type ThemeKey } from "../../../page/kit/themes";
import { accessFaults, bringChecker } from "../accessibility";

for (const key of Object.keys(THEMES) as ThemeKey[]) {
  test(`everything can be read and is named in the theme "${key}"`, async ({ page }) => {
    await page.emulateMedia({ reducedMotion: "reduce" });
    await bringChecker(page);
    await page.goto("/");
    await page.evaluate((theme) => window.samples.theme(theme), key);
    expect(await accessFaults(page)).toEqual([]);
    await page.getByRole("button", { name: "Edit the contract" }).click();
    expect(await accessFaults(page)).toEqual([]);
  });
}
