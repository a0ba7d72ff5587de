/*
 * Plays one campaign in two windows of the same browser context and checks that no step gets lost
 * between them. `step` writes a mark into the campaign at once, `move` sends it as a message that
 * is answered later, and `marks` reads back the rules a window holds. One test mixes these at
 * random, the other forces a single clash and follows its notice to the copy.
 */
import { expect, type Page } from "@playwright/test";
import { seededRandom } from "../fixtures/random";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });
// Two pages, and a pause between many steps.
test.describe.configure({ timeout: 60_000 });

/** One step on the campaign that the window shows. */
const step = (page: Page, mark: string) =>
  page.evaluate((rule) => {
    window.TW.core?.commit("Mark", ({ craftRules }) => void craftRules.push(rule));
  }, mark);

const marks = (page: Page) => page.evaluate(() => window.TW.core?.get().craftRules ?? []);

/** A move that the practice Game Master answers a while later. */
const move = (page: Page, mark: string) =>
  page.evaluate((text) => void window.TW.gm?.send(text), mark);

const saved = (page: Page) => expect(page.getByText("Saved", { exact: true })).toBeVisible();

async function twoWindows(page: Page): Promise<[Page, Page]> {
  await play(page);
  await page.evaluate(() => {
    const { core, prefs } = window.TW;
    prefs?.set({ ai: { provider: "demo" } });
    core?.addCampaign(core.blankState({ name: "Quest", preset: "standard" }));
  });
  // The second window opens after the save, so that it can find the new campaign.
  await saved(page);
  const other = await page.context().newPage();
  await play(other);
  return [page, other];
}

test("whatever two windows play, every saved step is in the campaign or in a copy", async ({
  page,
}) => {
  // An unset `SEED` gives NaN, and NaN or 0 falls through to a random seed. The seed appears in
  // the failure messages, so the same choices can be drawn again.
  const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  const random = seededRandom(seed);
  const windows = await twoWindows(page);
  const played: string[] = [];
  for (let count = 0; count < 60; count++) {
    // The full stop keeps marks apart: without it, "mark 1" would also be found inside "mark 10".
    const mark = `mark ${count}.`;
    played.push(mark);
    const window = random.pick(windows);
    // `move` does not wait for the answer, so later steps can fall into the time when the Game
    // Master is still busy.
    await (random() < 0.15 ? move(window, mark) : step(window, mark));
    if (random() < 0.5) await window.waitForTimeout(random.below(400));
  }
  for (const one of windows) {
    // An answer still under way could change the campaign again, so the wait for it comes before
    // the wait for "Saved".
    await expect.poll(() => one.evaluate(() => window.TW.gm?.busy)).toBe(false);
    await saved(one);
  }
  // A fresh page has none of the two windows' memory and shows what was really stored.
  const next = await page.context().newPage();
  await play(next);
  const texts = await next.evaluate(() => {
    const { core } = window.TW;
    const texts = [JSON.stringify(core?.get())];
    for (const { key } of core?.keptCopies() ?? []) {
      // Opening a copy changes what `core.get()` returns, so the current campaign is written down
      // before the loop.
      core?.openCopy(key);
      texts.push(JSON.stringify(core?.get()));
    }
    return texts;
  });
  const lost = played.filter((mark) => !texts.some((text) => text.includes(mark)));
  expect(lost, `seed ${seed}`).toEqual([]);
  const shown = await Promise.all(windows.map(marks));
  expect(shown[1], `seed ${seed}`).toEqual(shown[0]);
});

test("steps in both windows at one moment: the player reads where the other version is", async ({
  page,
}) => {
  const [one, two] = await twoWindows(page);
  await step(one, "first");
  // Both windows must hold "first" before they part, or the clash would not start from a common
  // state.
  await expect.poll(() => marks(two)).toEqual(["first"]);
  await Promise.all([step(one, "of one"), step(two, "of two")]);
  const notice = "Quest went on in two places at once";
  // Which window loses is not fixed: the one that shows the notice first is taken as the loser.
  const loser = await Promise.race(
    [one, two].map(async (window) => {
      await window.getByText(notice).waitFor();
      return window;
    }),
  );
  const winner = loser === one ? two : one;
  await expect.poll(() => marks(loser)).toEqual(await marks(winner));
  await expect(winner.getByText(notice)).toBeHidden();
  await loser.getByRole("button", { name: "Open the copy" }).click();
  await expect(loser).toHaveTitle(/Quest \(copy\)/);
  // The copy keeps the loser's own step: if window one lost, it holds "first" and "of one".
  expect(await marks(loser)).toEqual(["first", loser === one ? "of one" : "of two"]);
  await expect(loser.getByText(notice)).toBeHidden();
});
