/*
 * Checks that a long story survives a backup restored in an empty browser, and play on two devices
 * with one account. The state is mostly built and read through window.TW, while backup, restore
 * and the second device's sign-in go through the interface. Each browser context has its own
 * storage and so serves as a device. In the last test the order of the sync calls matters, for it
 * decides which device meets the other's changes.
 */
import { readFileSync } from "node:fs";
import { type Browser, expect, type Page } from "@playwright/test";
import { storyTurns } from "../fixtures/story";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { declineWizard, play } from "./playing";

test.use({ serviceWorkers: "block" });
test.describe.configure({ timeout: 60_000 });

/** A campaign with so many turns that chapters have left its save. */
async function tellLongStory(page: Page, count: number): Promise<void> {
  await page.evaluate(async (turns) => {
    const { core, chapters } = window.TW;
    core!.addCampaign(core!.blankState({ name: "The long road", preset: "standard" }));
    core!.commit("Play", ({ saga }) => {
      saga.turns = turns;
      saga.summarizedUpTo = turns.length;
    });
    // One call need not finish the work, so archive is repeated until it reports nothing more.
    while (await chapters!.archive());
  }, storyTurns(count));
}

/**
 * Gives the name, the number of turns and the first and last text. fullTurns is asked because the
 * state alone lacks the chapters that were archived.
 */
const wholeStory = (page: Page) =>
  page.evaluate(async () => {
    const { core, chapters } = window.TW;
    const turns = await chapters!.fullTurns(core!.get());
    return [core!.get().campaign.name, turns.length, turns[0]?.text, turns.at(-1)?.text];
  });

async function openSaves(page: Page): Promise<void> {
  await page.getByLabel("Screens").getByRole("button", { name: "Settings" }).click();
  await page.getByRole("tab", { name: "Saves & about" }).click();
}

test("backup, wipe, restore: the whole story comes back", async ({ page, browser, baseURL }) => {
  await bringChecker(page);
  await play(page);
  await tellLongStory(page, 1600);
  const before = await wholeStory(page);
  await openSaves(page);
  expect(await accessFaults(page)).toEqual([]);
  // The wait begins before the press; a download that started earlier than the listener would be
  // missed.
  const coming = page.waitForEvent("download");
  await page.getByRole("button", { name: "Back up all campaigns" }).click();
  const file = await (await coming).path();
  await expect(page.getByText(/^Backup of 1 campaign saved/)).toBeVisible();

  const empty = await (await browser.newContext({ baseURL })).newPage();
  await play(empty);
  await openSaves(empty);
  const choosing = empty.waitForEvent("filechooser");
  await empty.getByRole("button", { name: "Restore from a backup file" }).click();
  await (await choosing).setFiles({
    name: "talewright-backup.json",
    mimeType: "application/json",
    buffer: readFileSync(file),
  });
  await empty.getByRole("button", { name: "Restore 1" }).click();
  await expect(empty.getByText("Restored 1 campaign: The long road")).toBeVisible();
  expect(await wholeStory(empty)).toEqual(before);
  await empty.reload();
  await expect(empty.locator("#boot")).toBeHidden();
  // Compared again after a reload, so the restored story must be in storage and not just in the
  // page's memory.
  expect(await wholeStory(empty)).toEqual(before);
});

/** A device of the player's: its own storage, the same account. */
async function device(browser: Browser, baseURL: string, isNew: boolean): Promise<Page> {
  const context = await browser.newContext({ baseURL, serviceWorkers: "block" });
  const page = await context.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto("/");
  const entrance = page.getByRole("dialog", { name: /^Welcome/ });
  await entrance.waitFor();
  if (isNew) {
    await page.evaluate(async () => {
      const { cloud } = window.TW;
      await cloud!.signUp("wren@example.org", "lantern light", "Wren");
      // The first sync of the new account is over before the test adds anything to it.
      await cloud!.whenSynced!();
    });
  } else {
    await entrance.getByRole("tab", { name: "Sign in" }).click();
    await entrance.getByLabel("Email or username").fill("Wren");
    await entrance.getByLabel("Password").fill("lantern light");
    await entrance.getByLabel("Password").press("Enter");
  }
  await expect(entrance).toBeHidden();
  if (isNew) await declineWizard(page);
  return page;
}

const say = (page: Page, text: string) =>
  page.evaluate((words) => {
    window.TW.core!.commit("Say", ({ saga, meta: { day, time } }) => {
      // The number counts the turns still in the save. Two devices that go on from the same state
      // arrive at the same number, and the words keep their ids apart.
      const id = `T${saga.turns.length + 1}-${words}`;
      saga.turns.push({ id, role: "player", text: words, at: 1, day, time });
    });
  }, text);

const sync = (page: Page) =>
  page.evaluate(async () => {
    const { cloud } = window.TW;
    await cloud!.whenSynced!();
    await cloud!.sync!();
    // A sync that went well gives "synced" and an empty error; otherwise the failed comparison
    // shows the error's text.
    return [cloud!.status, cloud!.error];
  });

const told = (page: Page) =>
  page.evaluate(() =>
    window.TW.core!.get()
      .saga.turns.slice(-2)
      .map((turn) => turn.text),
  );

test("play goes on from one device to the other, and both versions are kept when both played", async ({
  browser,
  baseURL,
}) => {
  // Two devices, and a sync after each step.
  test.setTimeout(120_000);
  const desk = await device(browser, baseURL!, true);
  await tellLongStory(desk, 1600);
  await say(desk, "At the desk.");
  expect(await sync(desk)).toEqual(["synced", ""]);

  const phone = await device(browser, baseURL!, false);
  // One greeting, not two.
  await expect(phone.getByText(/^Welcome back/)).toHaveText([
    /^Welcome back! Your campaign is here/,
  ]);
  // The 1600 turns told and the one said at the desk: the archived chapters have come along too.
  expect((await wholeStory(phone)).slice(0, 2)).toEqual(["The long road", 1601]);
  await say(phone, "On the train.");
  expect(await sync(phone)).toEqual(["synced", ""]);
  expect(await sync(desk)).toEqual(["synced", ""]);
  expect(await told(desk)).toEqual(["At the desk.", "On the train."]);

  // What only one of them changed is kept beside what the other one played.
  await desk.evaluate(() =>
    window.TW.core!.commit("Guide", ({ campaign }) => {
      campaign.guide = "Be kind.";
    }),
  );
  await say(phone, "At the lake.");
  // The phone sends its turn first, the desk then joins that turn with its own new guide, and the
  // phone's second sync fetches the joined campaign.
  for (const page of [phone, desk, phone]) expect(await sync(page)).toEqual(["synced", ""]);
  for (const page of [phone, desk]) {
    expect(await told(page)).toEqual(["On the train.", "At the lake."]);
    expect(await page.evaluate(() => window.TW.core!.get().campaign.guide)).toBe("Be kind.");
  }

  await say(phone, "In the hotel.");
  await say(desk, "Back home.");
  // Both have now played on from "At the lake.", so neither story continues the other. The phone
  // syncs first, which leaves it to the desk to meet the conflict.
  await sync(phone);
  await sync(desk);
  expect(await told(desk)).toEqual(["At the lake.", "Back home."]);
  await expect(desk.getByText(/was played on two devices, so you have both/)).toBeVisible();
  const names = (page: Page) =>
    page.evaluate(() => window.TW.core!.library().campaigns.map(({ name }) => name));
  expect(await names(desk)).toEqual([
    expect.stringMatching(/^The long road \(played on Web browser, .+\)$/),
    "The long road",
  ]);
  await sync(phone);
  // Whoever deletes one of them must mean the same one on each device.
  expect(await names(phone)).toEqual((await names(desk)).toReversed());
  await desk.getByRole("button", { name: "Open the other" }).click();
  // The name without an addition belongs to the phone's version, which was synced first; the
  // desk's own version is the one that was renamed.
  await expect(desk).toHaveTitle(/The long road · /);
  expect(await told(desk)).toEqual(["At the lake.", "In the hotel."]);
  // The 1600 told, then the desk, the train, the lake and the hotel. "Back home." is in the other
  // version alone.
  expect((await wholeStory(desk))[1]).toBe(1604);
});
