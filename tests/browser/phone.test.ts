import { expect } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block", viewport: { width: 375, height: 740 }, hasTouch: true });

test("a phone has big buttons, and everything else behind More", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await expect(page).toHaveTitle(/^Story/);
  const more = page.getByLabel("Screens").getByRole("button", { name: "More" });
  await more.tap();
  expect(await accessFaults(page)).toEqual([]);
  await page
    .getByRole("dialog")
    .getByRole("button", { name: /^Overview/ })
    .tap();
  await expect(page).toHaveTitle(/^Hub/);
  await expect(page.getByRole("dialog")).toBeHidden();
  await expect(more).toHaveAttribute("aria-current", "page");
  await page.getByLabel("Screens").getByRole("button", { name: "Story" }).tap();
  await expect(page).toHaveTitle(/^Story/);
});

test("nothing is wider than the phone", async ({ page }) => {
  await play(page);
  const widths = await page.evaluate(() =>
    window.TW.visibleViews!().map(({ id }) => {
      window.TW.go?.(id);
      return [id, document.documentElement.scrollWidth];
    }),
  );
  expect(widths).toEqual(widths.map(([id]) => [id, 375]));
});

test("a section that was folded stays so after a restart", async ({ page }) => {
  await play(page);
  const fold = () => page.locator(".fold-toggle").first();
  await page.evaluate(() => window.TW.go?.("home"));
  await fold().tap();
  await expect(fold()).toHaveAttribute("aria-expanded", "false");
  await page.reload();
  await expect(fold()).toHaveAttribute("aria-expanded", "false");
});
