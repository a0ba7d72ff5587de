/*
 * Plays through the frame around the screens: campaign tabs, undo, addresses, keyboard, broken
 * screens, saving, and work offline or in two windows. The tests act through visible controls
 * where a player would, and reach into window.TW to set up a state or to read what was stored.
 * Service workers are blocked for the shared page, so the offline test makes a browser context of
 * its own. Several tests reload, and there the order matters: what is to be found again must have
 * reached the storage first.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { openStory, play } from "./playing";

test.use({ serviceWorkers: "block" });

const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: true }).click();

const tabs = (page: Page) => page.getByLabel("Campaigns").locator("b");

/** Leaves nothing but campaigns of these names; the last one is open. */
async function makeCampaigns(page: Page, ...names: string[]): Promise<void> {
  // Each campaign that is added is opened at once, so the last name ends up as the open one, and
  // the untouched starter gives way to the first.
  await page.evaluate((all) => {
    const { core } = window.TW;
    for (const name of all) core?.addCampaign(core.blankState({ name, preset: "standard" }));
  }, names);
  // A list given to toHaveText must match in number and order, so this also proves that the
  // starter is gone.
  await expect(tabs(page)).toHaveText(names);
}

test("a step outlives an immediate reload, and can be taken back", async ({ page }) => {
  await play(page);
  await expect(page).toHaveTitle("Hub · My first campaign · Lanternfall");
  await page.getByTitle("Advance or set the in-world clock").click();
  await press(page, "+8 hr");
  // Nothing waits for a save here: the step must survive even when the page goes away right after
  // the press.
  await page.reload();
  const clock = page.getByTitle("Advance or set the in-world clock");
  // The clock starts at 8:00 a.m., so eight hours more make 4:00 p.m.
  await expect(clock).toContainText("4:00 p.m.");

  await clock.click();
  await press(page, "+1 hr");
  await page.keyboard.down("Control");
  // The z stays down on purpose. A second down without an up in between is sent as a repeat, which
  // must not count as another undo.
  await page.keyboard.down("z");
  await expect(clock).toContainText("4:00 p.m.");
  await expect(page.getByText("Undid: Clock +1 hr")).toBeVisible();
  // A key that is held would take step after step back.
  await page.keyboard.down("z");
  expect(await page.getByText("Nothing to undo").count()).toBe(0);
  await page.keyboard.up("z");
  // Control is still held, so this is a fresh undo. Only the one hour was added since the reload,
  // and it is already taken back, so nothing is left.
  await page.keyboard.press("z");
  await expect(page.getByText("Nothing to undo")).toBeVisible();
});

/** Without a character sheet the wizard asks nothing about a hero. */
async function makeWithWizard(page: Page, name: string): Promise<void> {
  await press(page, "New campaign");
  await press(page, "Next");
  // The label goes on after these words, so only its beginning is compared.
  await page.getByRole("checkbox", { name: /^Character sheet/ }).uncheck();
  await press(page, "Next");
  await page.getByRole("textbox", { name: /^Campaign name/ }).fill(name);
  await press(page, "Next");
  await press(page, "Create campaign");
}

test("campaigns are made, opened, renamed, copied and deleted from their tabs", async ({
  page,
}) => {
  await play(page);
  await makeWithWizard(page, "The mill");
  // The starter that nobody has touched makes room.
  await expect(tabs(page)).toHaveText(["The mill"]);
  await makeWithWizard(page, "The river");
  await expect(page).toHaveTitle("Hub · The river · Lanternfall");
  // A regular expression ignores exact; the ^ keeps out other buttons that merely contain the
  // name, such as one for deleting it.
  await press(page, /^The mill/);
  await expect(page).toHaveTitle("Hub · The mill · Lanternfall");

  // A heading given as a string matches parts of names too. Once the copy exists, "The old mill"
  // would find two cards, so this is used only before that.
  const card = (name: string) =>
    page.getByRole("dialog").locator("section", { has: page.getByRole("heading", { name }) });
  await press(page, "Manage campaigns");
  await card("The mill").getByRole("button", { name: "Rename" }).click();
  await page.getByRole("textbox", { name: "Name" }).fill("The old mill");
  await press(page, "Save");
  await press(page, "Manage campaigns");
  await card("The old mill").getByRole("button", { name: "Copy" }).click();
  // The copy goes to the end of the row, not next to its original.
  await expect(tabs(page)).toHaveText(["The old mill", "The river", "The old mill (copy)"]);
  await press(page, "Manage campaigns");
  await press(page, "Move The old mill right");
  await expect(page.getByRole("dialog").getByRole("heading", { level: 3 })).toHaveText([
    "The river",
    "The old mill",
    "The old mill (copy)",
  ]);
  // The cards have changed places, yet the focus is on the same campaign's button, so it can be
  // moved on with the next key press.
  await expect(page.getByRole("button", { name: "Move The old mill right" })).toBeFocused();
  await press(page, "Close");

  // Three campaigns are left, so the warning about the only one must not appear. The river is not
  // the open one either: after Cancel the title still names the copy.
  await press(page, "Delete The river");
  await expect(page.getByRole("dialog")).not.toContainText("your only campaign");
  await press(page, "Cancel");
  await expect(page).toHaveTitle(/The old mill \(copy\)/);
  await press(page, "Delete The river");
  await press(page, "Delete");
  await expect(tabs(page)).toHaveText(["The old mill", "The old mill (copy)"]);
});

test("the last campaign that is deleted leaves a fresh start", async ({ page }) => {
  await play(page);
  await makeCampaigns(page, "The mill");
  await press(page, "Delete The mill");
  await expect(page.getByRole("dialog")).toContainText("you will start fresh");
  // The exact name matters: the tab's own button, "Delete The mill", also contains this word.
  await press(page, "Delete");
  await expect(tabs(page)).toHaveText(["My first campaign"]);
  await expect(page.getByRole("dialog", { name: "New campaign" })).toBeVisible();
});

test("tabs are moved by dragging them", async ({ page }) => {
  await play(page);
  await makeCampaigns(page, "Amber", "Birch", "Cinder", "Dawn");
  // The tabs make way for a notice, and come back when it has gone.
  await expect(page.locator(".toast")).toHaveCount(0);
  // The share says where on the target the tab is let go, from 0 at its left edge to 1 at its
  // right.
  const drag = async (name: string, onto: string, share: number) => {
    // The text is only part of a tab. The path climbs to the element that can be dragged, so that
    // the share is taken of the whole width.
    const target = tabs(page).getByText(onto).locator("xpath=ancestor::*[@draggable]");
    const { width, height } = (await target.boundingBox())!;
    const targetPosition = { x: width * share, y: height / 2 };
    await tabs(page).getByText(name).dragTo(target, { targetPosition });
  };
  // Let go on the right part of Cinder, Amber lands behind it.
  await drag("Amber", "Cinder", 0.7);
  await expect(tabs(page)).toHaveText(["Birch", "Cinder", "Amber", "Dawn"]);
  // On the left part the dragged tab lands in front, so Dawn comes between Birch and Cinder.
  await drag("Dawn", "Cinder", 0.2);
  await expect(tabs(page)).toHaveText(["Birch", "Dawn", "Cinder", "Amber"]);
  // A tab that is dropped on itself stays where it is, although 0.9 would mean "behind".
  await drag("Dawn", "Dawn", 0.9);
  await expect(tabs(page)).toHaveText(["Birch", "Dawn", "Cinder", "Amber"]);
  await expect(page).toHaveTitle(/Dawn/);
});

test("the address leads to its screen, and the way back works", async ({ page }) => {
  await play(page, "/#/settings");
  await expect(page).toHaveTitle(/^Settings/);
  await page.getByLabel("Screens").getByRole("button", { name: "Hub" }).click();
  await expect(page).toHaveURL(/#\/home$/);
  await page.goBack();
  await expect(page).toHaveTitle(/^Settings/);
  // Only the part after # changes, so the running page has to follow the address without loading
  // again.
  await page.goto("/#");
  await expect(page).toHaveTitle(/^Hub/);
  await page.goto("/#/nowhere");
  // The reload sends the unknown address through the start of the page as well, which must fall
  // back to the Hub.
  await page.reload();
  await expect(page).toHaveTitle(/^Hub/);
});

test("the whole page works with the keyboard alone", async ({ page }) => {
  await play(page);
  // The first dialog opened by itself: nothing on the page can take the keys back.
  await expect(page.locator("#view")).toBeFocused();
  await play(page);
  await page.keyboard.press("Tab");
  await expect(page.getByText("Skip to current screen")).toBeFocused();
  await page.keyboard.press("Enter");
  await expect(page.locator("#view")).toBeFocused();
  // The same key opens the tray and closes it again; it must be closed before the story, where its
  // absence is checked.
  await page.keyboard.press("r");
  await expect(page.getByRole("region", { name: "Dice Tray" })).toBeVisible();
  await page.keyboard.press("r");
  await page.getByRole("button", { name: "Start the story" }).press("Enter");
  await expect(page).toHaveTitle(/^Story/);
  await expect(page.locator("#view")).toBeFocused();
  // The digits follow the order of the screens: 1 is the Hub and 2 the Story.
  await page.keyboard.press("1");
  await expect(page).toHaveTitle(/^Hub/);
  await page.keyboard.press("2");
  await expect(page).toHaveTitle(/^Story/);
  // Here the letters are meant for the story.
  await openStory(page);
  await page.locator("#view").focus();
  // The word begins with the key of the Dice Tray. All three letters must arrive in the box, the
  // first one included, although the focus was on the screen around it.
  await page.keyboard.type("run");
  await expect(page.getByLabel("Your move")).toHaveValue("run");
  await expect(page.getByRole("region", { name: "Dice Tray" })).toBeHidden();

  const clock = page.getByTitle("Advance or set the in-world clock");
  await clock.focus();
  await page.keyboard.press("Enter");
  await expect(page.getByLabel("Custom minutes")).toBeFocused();
  await page.keyboard.type("30");
  await page.keyboard.press("Enter");
  await expect(page.getByRole("dialog")).toBeHidden();
  // The clock was redrawn with its new time, and the focus still has to return to it, or a
  // keyboard player would start again from the top.
  await expect(clock).toBeFocused();
  await expect(clock).toContainText("8:30 a.m.");
});

test("a screen that breaks leaves the rest of the page alone", async ({ page }) => {
  await play(page);
  await page.evaluate(() => {
    const render = () => {
      throw new Error("The ink has dried");
    };
    // A screen is registered like any other, but its drawing throws; going there must catch the
    // error and show it in place of the screen.
    window.TW.view?.({ id: "broken", label: "Broken", icon: "book", order: 1.1, render });
    window.TW.go?.("broken");
  });
  await expect(page.getByText("Something broke on this screen")).toBeVisible();
  await expect(page.locator("#view")).toContainText("The ink has dried");
  // The first entry is this one, so nothing had gone wrong earlier on the page.
  expect(await page.evaluate(() => window.TW.errors?.[0]?.msg)).toBe(
    "Screen broken crashed: The ink has dried",
  );
  await page.getByLabel("Screens").getByRole("button", { name: "Hub" }).click();
  await expect(page.getByText("Something broke on this screen")).toBeHidden();
});

test("an unreadable save is kept until the player goes on without it", async ({ page }) => {
  await play(page);
  await makeCampaigns(page, "The mill");
  // The key holds the campaign's name in small letters with a hyphen for the space: "The mill"
  // becomes the-mill.
  const stored = () =>
    page.evaluate(() => window.TW.core?.store.getItem("talewright.campaign.the-mill.v1"));
  await page.evaluate(() => {
    // Order matters: a save that is still waiting goes out first, or it could write over the torn
    // text. The last call is awaited so that the torn text is stored before the reload.
    window.TW.core?.flushSave();
    window.TW.core?.store.setItem("talewright.campaign.the-mill.v1", "{torn");
    return window.TW.webStore?.flush?.();
  });
  await page.reload();
  const alert = page.getByLabel("What needs you now");
  await expect(alert).toContainText("Your saved campaign couldn't be read");
  await expect(page.getByText("NOT SAVED")).toBeVisible();
  const download = page.waitForEvent("download");
  await press(page, "Download unreadable save");
  expect((await download).suggestedFilename()).toMatch(/^talewright-UNREADABLE-\d+\.json$/);
  // Neither the reload nor the download has written over the save: it is byte for byte what was
  // put there.
  expect(await stored()).toBe("{torn");

  // Giving up the old save takes two presses, the offer and its confirmation.
  await press(page, "Continue with workbook data");
  await press(page, "Continue");
  await expect(alert).toBeEmpty();
  await expect(page.getByText("Saved", { exact: true })).toBeVisible();
  expect(await stored()).toContain('"name":"The mill"');
});

test("a redraw while the player types commits no half word", async ({ page }) => {
  await play(page);
  await makeCampaigns(page, "Amber", "Birch");
  await page.evaluate(() => {
    // Each change event is noted as an error, so the empty list at the end proves that none was
    // fired. Listening in the capture phase, it hears the event before the field's own handlers.
    document.addEventListener("change", () => window.TW.noteError?.("change"), true);
  });
  await openStory(page);
  const box = page.getByLabel("Your move");
  await box.fill("go home");
  // The caret goes to the front, so that a redraw that loses its place shows: the next words would
  // land at the end, after "home".
  await box.press("Home");
  await page.keyboard.type("I ");
  // A reply lands: an alert appears above the box.
  await page.evaluate(() => {
    window.TW.core?.commit("A fall", ({ character }) => {
      character.hp.cur = 1;
    });
  });
  await expect(page.getByText(/^Low HP/)).toBeVisible();
  await page.keyboard.type("now ");
  await expect(box).toHaveValue("I now go home");
  await expect(box).toBeFocused();
  // The field goes away with its text in it: that is no finished word either.
  await page.evaluate(() => window.TW.core?.switchCampaign("amber"));
  await expect(box).toBeHidden();
  expect(await page.evaluate(() => window.TW.errors)).toEqual([]);
});

test("without a connection the page opens from what the browser kept", async ({
  browser,
  game,
}) => {
  // The file blocks service workers for its shared page, and here one is needed.
  const context = await browser.newContext({ baseURL: game.url, serviceWorkers: "allow" });
  const page = await context.newPage();
  await play(page);
  // An offline reload before the worker is active would find nothing. The empty then drops the
  // registration, which can't be handed over to the test.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}));
  await context.setOffline(true);
  await page.reload();
  await expect(page).toHaveTitle(/^Hub/);
  // This screen was not opened while there was a connection, so its code too must come from what
  // was kept.
  await page.getByRole("button", { name: "Map", exact: true }).click();
  await expect(page.locator("#view h1")).toBeVisible();
  // A context that a test makes itself is not closed by the page fixture.
  await context.close();
});

test("a window that was left open takes over what was played in another one", async ({ page }) => {
  await play(page);
  // A page of the same context shares its storage, as a second window of one browser does.
  const other = await page.context().newPage();
  await play(other);
  await other.evaluate(async () => {
    window.TW.core?.commit("Played on", ({ meta }) => {
      meta.day = 5;
    });
    // Both steps must be over before the first window looks, or it would still find the old day.
    window.TW.core?.flushSave();
    await window.TW.webStore?.flush?.();
  });
  // Coming back to a window is what makes it look for news; the event is sent by hand.
  await page.evaluate(() => window.dispatchEvent(new Event("focus")));
  await expect(page.getByText("went on in another window")).toBeVisible();
  expect(await page.evaluate(() => window.TW.core?.get().meta.day)).toBe(5);
});
