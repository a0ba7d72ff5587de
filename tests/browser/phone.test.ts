import { expect } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { openStory, play } from "./playing";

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

for (const [width, height] of [
  [375, 740],
  [320, 568],
] as const) {
  test(`nothing is wider than a phone of ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height });
    await play(page);
    const widths = await page.evaluate(() =>
      window.TW.visibleViews!().map(({ id }) => {
        window.TW.go?.(id);
        return [id, document.documentElement.scrollWidth];
      }),
    );
    expect(widths).toEqual(widths.map(([id]) => [id, width]));
  });
}

for (const [width, height] of [
  [375, 740],
  [1024, 700],
] as const) {
  test(`in a window of ${width} × ${height} the dice lie beside the typing box`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height });
    await play(page);
    await openStory(page);
    // At the very foot of the window, where the dice are.
    const lowest = page.getByRole("button", { name: "Roll a check…" });
    await lowest.evaluate((button) => button.scrollIntoView(false));
    await expect(page.getByTitle("Dice roller (R)")).toBeInViewport({ ratio: 1 });
    expect(await page.evaluate(coveredByDice)).toEqual([]);
  });
}

/** What of the typing box and the moves at hand lies under the dice button. */
function coveredByDice(): string[] {
  const dice = document.querySelector(".dice-button")!.getBoundingClientRect();
  const controls = document.querySelectorAll(".composer *, .options *, .quick *");
  return [...controls].flatMap((control) => {
    const { left, right, top, bottom } = control.getBoundingClientRect();
    const isApart =
      right <= dice.left || left >= dice.right || bottom <= dice.top || top >= dice.bottom;
    return isApart ? [] : (control.textContent ?? control.tagName);
  });
}

test("the clock calls up no keyboard before the player wants to type", async ({ page }) => {
  await play(page);
  await page.getByTitle("Advance or set the in-world clock").tap();
  await expect(page.getByRole("button", { name: "+10 min" })).toBeFocused();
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
