/*
 * Tests dialogs, forms and notices on a page of samples that exposes its state as window.samples.
 * A test opens a dialog with one of the page's buttons or by calling the interface code inside the
 * page, then works it with keys, clicks or taps. The outcome is read from the focus, from the
 * words on the page and from the record that a form last saved.
 */
import { expect, type Page, test } from "@playwright/test";

// A fresh load for each test means that no dialog is open and nothing is saved yet, which the test
// for another hero relies on.
test.beforeEach(async ({ page }) => {
  await page.goto("/");
});

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const saved = (page: Page) => page.evaluate(() => window.samples.saved);

test("the topmost dialog has the keys and gives the focus back", async ({ page }) => {
  const opener = page.getByRole("button", { name: "Read the letter" });
  await opener.press("Enter");
  const letter = page.getByRole("dialog", { name: "A letter from the miller" });
  await expect(letter.getByRole("button", { name: "Close" })).toBeFocused();
  // Going back from Close leads to Answer, and Enter on it opens the form above the letter.
  await page.keyboard.press("Shift+Tab");
  await page.keyboard.press("Enter");

  const form = page.getByRole("dialog", { name: "Edit the contract" });
  await expect(form.getByLabel("Title")).toBeFocused();
  // Title is the first stop and Save the last. The focus has to wrap between them and not slip
  // into the letter underneath.
  await page.keyboard.press("Shift+Tab");
  await expect(form.getByRole("button", { name: "Save" })).toBeFocused();
  await page.keyboard.press("Tab");
  await expect(form.getByLabel("Title")).toBeFocused();

  // One Escape closes one dialog. The focus returns to the button that opened it: first Answer
  // inside the letter, then the button on the page.
  await page.keyboard.press("Escape");
  await expect(form).toBeHidden();
  await expect(letter.getByRole("button", { name: "Answer" })).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(letter).toBeHidden();
  await expect(opener).toBeFocused();
});

test("a dialog that made way for another leaves it the way back", async ({ page }) => {
  const opener = page.getByRole("button", { name: "Read the letter" });
  await opener.focus();
  await page.evaluate(() => {
    const ui = window.samples.TW.ui!;
    // The question opens from a button of the first dialog, which then goes away. That button
    // can't take the focus back, so the question has to inherit the opener on the page.
    const next = () => {
      ui.confirm("Sure?", "It is far.", "Go");
    };
    ui.modal({ title: "Set out", body: ui.t(""), actions: [{ label: "On", onClick: next }] });
  });
  await press(page, "On");
  await expect(page.getByRole("dialog")).toHaveCount(1);
  await expect(page.getByRole("button", { name: "Go" })).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(opener).toBeFocused();
});

test("a form gives the record back with its fields by their kind", async ({ page }) => {
  await press(page, "Edit the contract");
  await page.getByLabel("Title").fill("  Clear the new mine ");
  // An emptied number must come back as null, not as 0.
  await page.getByLabel("Reward").fill("");
  await page.getByLabel("Status").selectOption("Paid");
  await page.getByLabel("Notes").last().fill("Bring a lantern.");
  // In the notes Enter starts a new line, while in the single-line Client field below it saves the
  // form.
  await page.getByLabel("Notes").last().press("Enter");
  await page.keyboard.type("Bring two.");
  await page.getByLabel("Client").press("Enter");
  await expect(page.getByRole("dialog")).toBeHidden();
  // The id has to come back although the form was never given one to edit, and the title loses its
  // outer spaces.
  expect(await saved(page)).toEqual({
    id: "CON-001",
    title: "Clear the new mine",
    client: "",
    reward: null,
    status: "Paid",
    notes: "Bring a lantern.\nBring two.",
  });
});

test("a form that can't be saved says why and stays", async ({ page }) => {
  await press(page, "Edit the contract");
  const title = page.getByLabel("Title");
  const reward = page.getByLabel("Reward");
  await reward.fill("");
  // An unfinished "1e" makes a number field report an empty value. An empty reward is allowed, so
  // the form has to tell the two apart. The text is typed key by key because fill refuses what
  // isn't a number.
  await reward.pressSequentially("1e");
  await title.fill("   ");
  await press(page, "Save");
  await expect(page.getByText("Title is required")).toBeVisible();
  await expect(title).toBeFocused();
  await expect(title).toHaveAccessibleDescription("Title is required");

  // With the title mended its mark must go, and now the reward holds the form back.
  await title.fill("Full");
  await press(page, "Save");
  await expect(page.getByText("Reward must be a finite number")).toBeVisible();
  await expect(title).not.toHaveAttribute("aria-invalid");

  // Both fields are now valid, so this refusal comes from the saving itself. It appears as an
  // alert, and the same form must then accept another title.
  await reward.fill("40");
  await press(page, "Save");
  await expect(page.getByRole("alert")).toHaveText("The board is full.");
  await title.fill("Stay");
  await press(page, "Save");
  // This title is saved and the form still stays open, with the typed text in it.
  await expect(title).toHaveValue("Stay");
  expect(await saved(page)).toMatchObject({ title: "Stay", reward: 40 });
});

test("a dialog opened for one hero does nothing for another", async ({ page }) => {
  await press(page, "Edit the contract");
  await page.evaluate(() => {
    // Swaps the active hero behind the open dialog and without a redraw, so only the check at the
    // moment of saving can notice it.
    window.samples.get().party = { active: "H-002", heroes: [], usedIds: [] };
  });
  await press(page, "Save");
  await expect(page.getByRole("alert")).toHaveText(
    "The campaign or active hero changed. Reopen this dialog before making changes.",
  );
  await expect(page.getByRole("dialog")).toBeHidden();
  expect(await saved(page)).toBeUndefined();
});

test("a question is answered yes by its button alone", async ({ page }) => {
  const ask = () =>
    page.evaluate(() => {
      // The promise is parked on the window and not returned: evaluate waits for a returned
      // promise, and the test would hang before it could answer.
      const answer = window.samples.TW.ui!.confirm("Rest now?", "It takes the night.", "Rest");
      Object.assign(window, { answer });
    });
  // Evaluating the bare name waits for the parked promise and hands over its result.
  const answer = () => page.evaluate("answer");
  await ask();
  await expect(page.getByRole("button", { name: "Rest" })).toBeFocused();
  await page.keyboard.press("Enter");
  expect(await answer()).toBe(true);
  await ask();
  await press(page, "Cancel");
  expect(await answer()).toBe(false);
  await ask();
  await page.keyboard.press("Escape");
  expect(await answer()).toBe(false);
});

test("a key that is held answers no question", async ({ page }) => {
  await page.getByRole("button", { name: "Delete" }).focus();
  await page.keyboard.down("Enter");
  const dialog = page.getByRole("dialog");
  await expect(dialog.getByRole("button").last()).toBeFocused();
  // A second down without an up counts as a repeat of the held key. The first one opened the
  // dialog and moved the focus to its last button, so without a guard the repeat would press it at
  // once.
  await page.keyboard.down("Enter");
  await expect(dialog).toBeVisible();
  await page.keyboard.up("Enter");
  // Only a new press, after the key was let go, may answer.
  await page.keyboard.press("Enter");
  await expect(dialog).toBeHidden();
});

test("a notice undoes the newest step", async ({ page }) => {
  await page.evaluate(() => {
    const { commit, TW } = window.samples;
    // The silent step gets no notice, so the Undo button stands on the notice about bread. It
    // still takes back the rope, the newest step, and the older notice goes with it.
    commit("Bread bought", () => {});
    commit("Rope bought", () => {}, { silent: true });
    TW.ui!.toast("Nothing to take back", "bad");
  });
  await expect(page.getByRole("alert").getByRole("button")).toBeHidden();
  await press(page, "Undo");
  await expect(page.getByRole("status")).toHaveText("Undid: Rope bought");
  await expect(page.getByText("Bread bought")).toBeHidden();
});

test("what is clickable works with the keys, and the skip button leads to the screen", async ({
  page,
}) => {
  await page.keyboard.press("Tab");
  await page.keyboard.press("Enter");
  await expect(page.locator("#view")).toBeFocused();
  // The stone has to answer the space bar as a real button does.
  await page.getByRole("button", { name: "A worn stone" }).press(" ");
  await expect(page.getByText("Clock +8 hours")).toBeVisible();
});

test.describe("with a finger", () => {
  test.use({ hasTouch: true, viewport: { width: 375, height: 740 } });

  test("a press beside the dialog closes it and reaches nothing below", async ({ page }) => {
    await page.getByRole("button", { name: "Delete" }).tap();
    const dialog = page.getByRole("dialog");
    await expect(dialog).toBeVisible();
    const below = page.getByRole("button", { name: "Show notices" });
    // The tap above scrolls the page to one of several places: the dialog must not cover this one.
    await below.evaluate((button) => button.scrollIntoView({ block: "start" }));
    // The tap goes to bare coordinates 10 pixels inside the button. Tapping the button itself
    // would make Playwright wait until the dialog no longer covers it.
    const box = (await below.boundingBox())!;
    await page.touchscreen.tap(box.x + 10, box.y + 10);
    await expect(dialog).toBeHidden();
    // Had the tap gone through, the button below would have put up a notice.
    await expect(page.getByRole("status")).toHaveCount(0);
  });
});
