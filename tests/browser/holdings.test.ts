/*
 * Plays one campaign through the browser: the wizard founds a town, stored gold pays for a farm,
 * two recruits leave on a mission, and a day is ended, undone and ended again. All steps share one
 * page and one campaign, so each needs the state that the step before it left behind. Snapshots of
 * the campaign, taken as JSON text before and after the day, are what the undo and the reload are
 * measured against.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { arrive, wholeGame, wizard } from "./playing";

test.use({ serviceWorkers: "block", actionTimeout: 30_000 });

/**
 * The name must match whole. Playwright refuses to click when a locator finds several elements, so
 * the first in document order is taken.
 */
const press = (page: Page, name: string) =>
  page.getByRole("button", { name, exact: true }).first().click();

const dialog = (page: Page, name: string | RegExp) => page.getByRole("dialog", { name });

/**
 * An older toast with the same words may still be on the page, so the last one in the document
 * counts.
 */
const notice = (page: Page, text: string | RegExp) =>
  page.locator(".toast", { hasText: text }).last();

/** All that the campaign holds, but for the time it was saved. */
const record = (page: Page): Promise<string> =>
  page.evaluate(() => {
    // The blanked time keeps two snapshots of an equal campaign equal. They are compared as
    // strings, so even the order of the keys has to match; meta is written last in both.
    const { meta, ...state } = window.TW.core!.get();
    return JSON.stringify({ ...state, meta: { ...meta, savedAt: "" } });
  });

/**
 * Needs the wizard to be open already, and returns only once it has closed.
 */
async function foundTown(page: Page): Promise<void> {
  const book = wizard(page);
  const next = () => book.getByRole("button", { name: "Next", exact: true }).click();
  await book.getByRole("radio", { name: /^Town builder/ }).check({ force: true });
  await next();
  await book.getByRole("checkbox", { name: /^Guild/ }).check({ force: true });
  await next();
  await book.getByRole("button", { name: /^Sneaky rogue/ }).click();
  await book.getByLabel("Hero name").fill("Ilse Marrow");
  // These names only label the steps in the test report, so that a failure shows which page of the
  // wizard got stuck. Each one just presses Next and accepts what that page offers.
  for (const step of ["class", "abilities", "persona", "gear", "world"]) {
    await test.step(step, next);
  }
  await book.getByLabel("Settlement name").fill("Osier Lock");
  await book.getByLabel("Guild name").fill("The Night Lanterns");
  await book.getByLabel("Starting gold (gp)").fill("200");
  await next();
  await book.getByRole("button", { name: "Create campaign" }).click();
  await expect(book).toBeHidden();
}

test("a town is founded, builds, sends its guild out and lives through a night", async ({
  page,
}) => {
  test.setTimeout(180_000);
  await bringChecker(page);
  await arrive(page);
  await foundTown(page);

  await page.evaluate(() => window.TW.go?.("holdings"));
  await expect(page.getByRole("heading", { name: "Osier Lock" })).toBeVisible();
  // The hero carries all the gold: a settlement pays with what is stored.
  await expect(page.getByRole("button", { name: "Build Farm" })).toBeDisabled();
  // The dialog asks for the amount to carry, not the amount to move: 0 leaves none of the 200 gp
  // on the hero.
  await page.getByRole("button", { name: /^Gold 200/ }).click();
  await dialog(page, "Move coin").getByRole("spinbutton").fill("0");
  await press(page, "Set carried gold");
  await press(page, "Build Farm");
  await expect(notice(page, "Construction started")).toBeVisible();
  await expect(page.getByText("PRJ-001 · finishes as days end")).toBeVisible();
  expect(await accessFaults(page)).toEqual([]);

  await page.evaluate(() => window.TW.go?.("guild"));
  // Both get the same team, since the mission dialog further down picks them together with its one
  // Red Hawks button.
  for (const name of ["Corvin Ashe", "Maud Fenn"]) {
    await press(page, "Recruit");
    await dialog(page, "Recruit a member").getByLabel("Name", { exact: true }).fill(name);
    await dialog(page, "Recruit a member").getByLabel(/^Team/).fill("Red Hawks");
    await press(page, "Save");
    await expect(notice(page, `${name} joins the guild!`)).toBeVisible();
  }
  await press(page, "Send a mission");
  const sending = dialog(page, "Send a mission");
  // Sent while still empty: the refusal must leave the dialog open, because the next lines fill in
  // that same one.
  await press(page, "Send them");
  await expect(notice(page, "Name the mission and pick at least one member")).toBeVisible();
  await sending.getByLabel("Mission", { exact: true }).fill("Clear the toll tower");
  await sending.getByRole("button", { name: "Red Hawks" }).click();
  expect(await accessFaults(page)).toEqual([]);
  await press(page, "Send them");
  await expect(sending).toBeHidden();
  await expect(page.getByRole("row", { name: /Corvin Ashe/ })).toContainText("On mission");
  await expect(page.getByRole("button", { name: "End day" })).toBeHidden();
  expect(await accessFaults(page)).toEqual([]);
  // Anywhere on the line of a member.
  await page
    .getByRole("row", { name: /Maud Fenn/ })
    .getByText("On mission")
    .click({ force: true });
  await dialog(page, "Edit Maud Fenn").getByRole("button", { name: "Cancel" }).click();

  await page.evaluate(() => window.TW.go?.("holdings"));
  // Taken right before the day ends, so the undo has just that one step to take back.
  const evening = await record(page);
  await press(page, "End day");
  // The minus signs here are the typographic character, not hyphens; a hyphen would not match.
  await expect(notice(page, "−2 food eaten · +1 settlers arrive · −2 gp wages")).toBeVisible();
  const morning = await record(page);
  await notice(page, "food eaten").getByRole("button", { name: "Undo" }).click();
  await expect(notice(page, "Undid: Day 1 ended")).toBeVisible();
  expect(await record(page)).toBe(evening);

  await press(page, "End day");
  await expect(page.getByText("Day 2", { exact: false }).first()).toBeVisible();
  await page.reload();
  await wholeGame(page);
  const reloaded = JSON.parse(await record(page));
  // The morning was recorded after the first ending of the day, the reloaded state comes from the
  // second. Their holdings, guild and clock must agree, so a day that is undone and repeated has
  // to give the same result. Other parts of the campaign may differ.
  const { holdings, guild, meta } = JSON.parse(morning);
  expect(reloaded).toMatchObject({ holdings, guild, meta: { day: meta.day, time: meta.time } });
  // Work that the undone day left behind would make this 2.
  expect(reloaded.holdings.projects).toMatchObject([{ daysDone: 1, status: "Building" }]);
});
