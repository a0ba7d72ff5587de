/*
 * Checks what a player meets who uses the keyboard or a screen reader: where the focus lands after
 * a change of screen, a removed row or an undo, how it circles in a dialog, and which notices can
 * be read. The tests play in the real game and find things by role and accessible name, so a lost
 * label fails them as well.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

/**
 * Looked up anew at each check, so it follows the focus wherever it goes.
 */
const focused = (page: Page) => page.locator(":focus");

test("another screen takes the keys, and a row that goes leaves them beside its place", async ({
  page,
}) => {
  await play(page);
  await page.getByLabel("Screens").getByRole("button", { name: "Combat" }).press("Enter");
  await expect(page.getByRole("main", { name: "Combat" })).toBeFocused();
  await page.getByRole("button", { name: "Remove Goblin boss" }).press("Enter");
  // The pressed button went away with its row. One Tab must reach another Remove button and not
  // start again at the top of the page.
  await page.keyboard.press("Tab");
  await expect(focused(page)).toHaveAccessibleName(/^Remove /);
  // The undo draws the list again with the row back in it, and the focus has to survive that.
  await page.keyboard.press("Control+z");
  await expect(page.getByRole("button", { name: "Remove Goblin boss" })).toBeVisible();
  await expect(focused(page)).toHaveAccessibleName(/^Remove /);
});

test("a dialog keeps the keys, also where it begins with a choice, and its text is heard", async ({
  page,
}) => {
  await play(page);
  await page.evaluate(() => {
    const options = ["North", "South"].map((label) => ({ value: label, label }));
    // Without "as const" the type would widen from "plates" to string and no longer name one kind
    // of field.
    const fields = [{ key: "way", label: "Way", type: "plates", options }] as const;
    const value = { way: "South" };
    window.TW.ui!.form({ title: "Where to?", help: "The road forks.", fields, value, onSave() {} });
  });
  const dialog = page.getByRole("dialog", { name: "Where to?" });
  await expect(dialog).toHaveAccessibleDescription("The road forks.");
  // The focus goes to the chosen plate, not to the first one.
  await expect(dialog.getByLabel("South")).toBeFocused();
  await page.keyboard.press("Shift+Tab");
  await expect(dialog.getByRole("button", { name: "Save" })).toBeFocused();
  await page.keyboard.press("Tab");
  await expect(dialog.getByLabel("South")).toBeFocused();
});

test("of two notices in a narrow window neither is heard twice", async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 780 });
  await play(page);
  await page.evaluate(() => {
    // A minute each keeps both notices on the page while they are counted.
    window.TW.ui!.toast("The first", "good", { ms: 60_000 });
    window.TW.ui!.toast("The second", "good", { ms: 60_000 });
  });
  // One that left the tree of what is read would come back to it as news.
  await expect(page.getByRole("status").filter({ hasText: /^The / })).toHaveCount(2);
});
