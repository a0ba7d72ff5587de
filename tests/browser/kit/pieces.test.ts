/*
 * Tests the single pieces of the interface on the sample page that shows them all: whether they
 * can be read and are named, how they answer keys and clicks, and whether they fit a phone. The
 * sample buttons only note that they were pressed, so the tests see which press arrived without
 * any game behind it.
 */
import { expect, type Page, test } from "@playwright/test";
import { accessFaults, bringChecker } from "../accessibility";

test.beforeEach(async ({ page }) => {
  // Set before the page loads, as a piece caught halfway through an animation could be measured or
  // read wrongly.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await bringChecker(page);
  await page.goto("/#pieces");
});

/**
 * The list keeps the order of the presses, so comparing it whole also shows that no other button
 * was hit.
 */
const pressed = (page: Page) => page.evaluate(() => window.samples.pressed);

test("every piece can be read and is named, folded and opened", async ({ page }) => {
  // Triples the time limit, since the whole page is checked twice.
  test.slow();
  expect(await accessFaults(page)).toEqual([]);
  await page.evaluate(() => {
    // The second round uses another theme, as colours can fail in one alone, and opens the boxes
    // to bring their content under the check.
    window.samples.theme("blood");
    for (const box of document.querySelectorAll("details")) box.open = true;
  });
  expect(await accessFaults(page)).toEqual([]);
});

test("a hero's row opens its buttons without moving the page, and keeps them through a redraw", async ({
  page,
}) => {
  const below = page.getByText("Hero rows in the margin");
  const before = await below.boundingBox();
  const row = page.locator(".hero-rows").first().locator("summary").nth(1);
  await row.press("Enter");
  // Compares place and size of what follows the rows: a pixel of movement fails.
  expect(await below.boundingBox()).toEqual(before);
  // Drawn between opening the row and using its button, so a redraw that closes the row is caught.
  await page.evaluate(() => window.samples.render());
  await page.locator(".hero-tools:visible").getByRole("button", { name: "+HP" }).press("Enter");
  expect(await pressed(page)).toEqual(["+HP"]);
});

test("plates and states are chosen with the arrows, chips with the space bar", async ({ page }) => {
  // One arrow key moves the choice and the focus together, as in a native group of radio buttons.
  await page.getByRole("radio", { name: "Medieval" }).press("ArrowRight");
  await expect(page.getByRole("radio", { name: "Industrial" })).toBeChecked();
  await expect(page.getByRole("radio", { name: "Industrial" })).toBeFocused();
  await page.getByRole("radio", { name: "Danger" }).press("ArrowLeft");
  await expect(page.getByRole("radio", { name: "Cleared" })).toBeChecked();
  const chip = page.getByRole("button", { name: "Charmed" });
  await chip.press(" ");
  await expect(chip).toHaveAttribute("aria-pressed", "true");
});

test("a count's buttons say what they count, and change nothing by themselves", async ({
  page,
}) => {
  await page.getByRole("button", { name: "More: Arrows" }).click();
  expect(await pressed(page)).toEqual(["more arrows"]);
  // The press is reported but the number stays: whoever owns the count has to change it.
  await expect(page.getByRole("group", { name: "Arrows" })).toContainText("34");
  await expect(page.getByRole("button", { name: "Less: Exhaustion" })).toBeDisabled();
});

test.describe("on a phone", () => {
  test.use({ hasTouch: true, isMobile: true, viewport: { width: 360, height: 740 } });

  test("no piece is wider than the window, and each can be hit with a thumb", async ({ page }) => {
    const faults = await page.evaluate(() => {
      const { clientWidth } = document.documentElement;
      // Anything inside these two classes is left out of both measurements.
      const seen = (element: Element) => !element.closest(".index-tabs, .unseen");
      const all = [...document.querySelectorAll("#view *")].filter(seen);
      // One pixel of tolerance absorbs fractions: at a width of 360 a right edge of 360.6 passes
      // and 361.5 is listed.
      const wide = all.filter((element) => element.getBoundingClientRect().right > clientWidth + 1);
      const small = all.filter((element) => {
        const { height } = element.getBoundingClientRect();
        // A height of 0 means the control isn't laid out, for instance in a folded box, so it is
        // skipped. One of 43 pixels is listed, one of 44 passes.
        return (
          element.matches("button, summary, .pick-plate, .state-row > label") &&
          height > 0 &&
          height < 43.5
        );
      });
      // Class and text are returned so that a failure names the piece at fault.
      return [...wide, ...small].map((element) => `${element.className}: ${element.textContent}`);
    });
    expect(faults).toEqual([]);
  });
});
