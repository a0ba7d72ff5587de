/*
 * Measures the page's layout in a real browser: the height of the header, the room that notices
 * take, and whether dialogs or alerts push content about. The tests put the page's state into an
 * awkward shape through `window.TW`, then compare element boxes from before and after, or across
 * screens. Boxes are relative to the viewport, so an unwanted scroll shows up as a difference just
 * as a shifted element does.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block", viewport: { width: 1280, height: 800 } });

/** As many screens as a campaign with every module has. */
const SCREENS =
  "Character Equipment Combat Inventory Workshop Town Contracts Gold Ventures Progression Map World Chronicle";

function addScreens(page: Page): Promise<void> {
  return page.evaluate((labels) => {
    const { view, visibleViews, render } = window.TW;
    // Labels already on show are left out, so no tab appears twice whichever modules the campaign
    // began with.
    const shown = visibleViews!();
    const taken = shown.map(({ label }) => label);
    const missing = labels.split(" ").filter((label) => !taken.includes(label));
    for (const [index, label] of missing.entries()) {
      view!({ ...shown[0]!, id: `test${index}`, label, order: 3 + index });
    }
    // The new tabs are not counted on until the page has been drawn again.
    render!();
  }, SCREENS);
}

const boxOf = async (page: Page, selector: string) => (await page.locator(selector).boundingBox())!;

test("the frame is equally low on every screen, with sixteen tabs in one row", async ({ page }) => {
  await play(page);
  await addScreens(page);
  // The list has thirteen labels, and three more screens are there besides.
  await expect(page.locator("#nav > button")).toHaveCount(16);
  // Reading an offset size makes the browser lay out the page at once, so each pair belongs to the
  // screen just opened, without a wait.
  const found = await page.evaluate(() =>
    window.TW.visibleViews!().map(({ id }) => {
      window.TW.go?.(id);
      return [
        document.getElementById("topdock")!.offsetHeight,
        document.getElementById("view")!.offsetWidth,
      ];
    }),
  );
  // One expected pair is made for each screen, so a failure shows the position of the one that
  // differs. A second row of tabs would make the dock higher than 78.
  expect(found).toEqual(found.map(() => [78, 1240]));
  // Where there is room, their icons are back.
  await page.setViewportSize({ width: 1920, height: 1080 });
  await expect(page.locator("#nav .icon").first()).toBeVisible();
  expect(await boxOf(page, "#topdock")).toMatchObject({ height: 78 });
});

test("each screen has a sign of its own", async ({ page }) => {
  await play(page);
  const signs = await page.evaluate(() => window.TW.visibleViews!().map(({ icon }) => icon));
  // A set drops repeated icons, so a shared one makes the right side shorter than the left.
  expect(signs).toEqual([...new Set(signs)]);
});

for (const [device, width, height, around] of [
  ["a wide window", 1280, 800, ".chips, .tools, #nav, #view"],
  ["a narrow window", 760, 900, ".chips, .tools, #nav, #view"],
  ["a phone", 390, 844, "#nav, #view"],
] as const) {
  test(`notices cover nothing of any screen in ${device}`, async ({ page }) => {
    await page.setViewportSize({ width, height });
    await play(page);
    // Gathers a line such as `story: nav` for each part under the notice, so that a failure names
    // both the screen and the part.
    const covered = await page.evaluate((parts) => {
      const { core, party } = window.TW;
      // With these the first row is as full as it gets.
      core!.commit("Company", (state) => {
        state.campaign.modules.push("survival");
        for (const name of ["Borin", "Dorji", "Wen"]) party!.add(state, { hero: { name } });
      });
      const { toast } = window.TW.ui!;
      // Both notices last a minute, so that neither runs out while the loop visits the screens.
      // The second is the last child, and it is the one measured.
      toast("Goblin takes 7", "good", { undo: true, ms: 60_000 });
      toast("Select a present, living hero before starting combat.", "bad", { ms: 60_000 });
      return window.TW.visibleViews!().flatMap(({ id }) => {
        window.TW.go!(id);
        // An instant jump to the top, because a smooth one would still be moving when the boxes
        // are read.
        scrollTo({ top: 0, behavior: "instant" });
        const notice = document.querySelector(".toast:last-child")!.getBoundingClientRect();
        const under = [...document.querySelectorAll(parts)].filter((part) => {
          const { left, right, top, bottom } = part.getBoundingClientRect();
          // One pixel of sideways overlap is forgiven: with the notice's right edge at 500, a part
          // starting at 499.5 is beside it and one at 498 is not.
          const isBeside = left > notice.right - 1 || right < notice.left + 1;
          // Vertical edges that just touch do not count as covering.
          return !isBeside && top < notice.bottom && bottom > notice.top;
        });
        return under.map((part) => `${id}: ${part.id || part.className}`);
      });
    }, around);
    expect(covered).toEqual([]);
  });
}

test("a dialog of the header leaves the page where it was read", async ({ page }) => {
  await play(page);
  // Scrolled down first, since at the very top a dialog that resets the scroll position would go
  // unnoticed.
  await page.evaluate(() => scrollTo({ top: 300, behavior: "instant" }));
  const before = await boxOf(page, ".hub-figures");
  for (const opener of ["Advance or set the in-world clock", /^Rename, copy, move/]) {
    await page.getByTitle(opener).click();
    await expect(page.getByRole("dialog")).toBeVisible();
    // Compared while the dialog is open and again after it closes, because locking and unlocking
    // the page's scroll can each move it.
    expect(await boxOf(page, ".hub-figures")).toEqual(before);
    await page.keyboard.press("Escape");
    await expect(page.getByRole("dialog")).toBeHidden();
    expect(await boxOf(page, ".hub-figures")).toEqual(before);
  }
});

test("an alert moves nothing when it comes and goes", async ({ page }) => {
  await play(page);
  const before = await boxOf(page, ".hub-banner");
  await page.evaluate(() => {
    // One commit raises two alerts, low hit points and exhaustion, so that one is shown and the
    // other waits behind the button for more.
    window.TW.core?.commit("A fall", ({ character }) => {
      Object.assign(character, { exhaustion: 1, hp: { cur: 1, max: 12 } });
    });
  });
  const alerts = page.getByLabel("What needs you now");
  await expect(alerts).toContainText("Low HP: 1/12.");
  await expect(alerts).toBeInViewport({ ratio: 1 });
  await expect(alerts).not.toContainText("Exhaustion");
  // The banner's box must match while an alert is up and again once both are put aside, so space
  // is neither added nor given back.
  expect(await boxOf(page, ".hub-banner")).toEqual(before);
  await page.getByRole("button", { name: "Show 1 more alert" }).click();
  await expect(alerts).toContainText("Exhaustion");
  await page.getByRole("button", { name: /^Put aside: Low HP/ }).click();
  await page.getByRole("button", { name: /^Put aside: Exhaustion/ }).click();
  await expect(alerts).toBeEmpty();
  expect(await boxOf(page, ".hub-banner")).toEqual(before);
});
