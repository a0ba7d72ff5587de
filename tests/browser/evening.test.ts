/*
 * Plays a session through the page's own buttons and dialogs, once at desktop size and once at
 * phone size, then checks a row of dialogs for accessibility faults. `sitDown` puts three heroes
 * into the page's state, and the first test changes that state in one running order, so later
 * figures for hit points and gold rest on the steps before them. `step` carries out a change,
 * undoes it and carries it out again, with `record` as the measure of whether Undo restored
 * everything. Functions handed to `page.evaluate` or `addInitScript` run inside the browser and
 * can use nothing from this module's scope.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

declare global {
  interface Window {
    /** What the next dice show. */
    face?: number;
  }
}

test.use({ serviceWorkers: "block", actionTimeout: 30_000 });

/** Dice are decided by these numbers; ids and the like are as random as ever without a face. */
function holdDice(): void {
  // Bound to `crypto`, because the browser's method throws when it is called without its own
  // object.
  const random = crypto.getRandomValues.bind(crypto);
  crypto.getRandomValues = (array) => {
    // Only `Uint32Array` requests are held, and only while a face is set; other requests still get
    // real random values.
    if (window.face === undefined || !(array instanceof Uint32Array)) return random(array);
    // Each element becomes the face less one, so a face of 20 fills the array with 19.
    array.fill(window.face - 1);
    return array;
  };
}

/** Three heroes at one keyboard, a companion among them. */
function sitDown(): void {
  const { core, party, go } = window.TW;
  core!.commit("The party meets", (state) => {
    const odo = { name: "Odo Brask", species: "Dwarf", cls: "Cleric", background: "Acolyte" };
    party!.add(state, { player: "Tom", startGold: 40, hero: odo });
    party!.addCompanion(state, { name: "Joss Wherry", species: "Human", cls: "Rogue" });
    // The hero already in the state becomes Ilse with 12 of 12 hit points, the start for the sums
    // in the first test.
    Object.assign(state.character, { name: "Ilse Marrow", hp: { cur: 12, max: 12 } });
  });
  go?.("home");
}

/** All that the campaign holds, but for the time it was saved and the dice that were seen. */
function record(): string {
  // `rolls` is taken out so that dice seen during an undone step do not count as a difference. The
  // result is a string, so the order of keys must come back the same as well.
  const { meta, rolls, ...state } = window.TW.core!.get();
  return JSON.stringify({ ...state, meta: { ...meta, savedAt: "" } });
}

const dialog = (page: Page) => page.getByRole("dialog");

/** Fills in the open dialog, field by field, and presses its button. */
async function answer(page: Page, fields: Record<string, string>, button: string): Promise<void> {
  // An empty record skips the loop, which leaves just the button to press.
  for (const [label, value] of Object.entries(fields)) {
    const field = dialog(page).getByLabel(label).first();
    // A select element cannot be filled like a text field; its option is picked by the label a
    // player sees.
    const isChoice = await field.evaluate((element) => element instanceof HTMLSelectElement);
    if (isChoice) await field.selectOption({ label: value });
    else await field.fill(value);
  }
  await dialog(page).getByRole("button", { name: button, exact: true }).click();
  // Waiting for the dialog to go keeps the next `answer` from finding this one still open.
  await expect(dialog(page)).toBeHidden();
}

const press = (page: Page, name: string) =>
  page.getByRole("button", { name, exact: true }).first().click();

const card = (page: Page, name: string) => page.locator(".hero-card", { hasText: name });

/** One step by hand: it does what is expected, and one Undo takes all of it back. */
async function step(page: Page, act: () => Promise<unknown>, told: string | RegExp): Promise<void> {
  const before = await page.evaluate(record);
  // The first pass ends with Undo and the second leaves the change standing, so the steps that
  // follow build on it.
  for (const isFirst of [true, false]) {
    await act();
    // The newest matching notice is taken, since one with the same words may remain from the first
    // pass.
    const notice = page.locator(".toast", { hasText: told }).last();
    await expect(notice).toBeVisible();
    if (!isFirst) return;
    await notice.getByRole("button", { name: "Undo" }).click();
    // Polled, because the state may not be back at the moment the click returns.
    await expect.poll(() => page.evaluate(record)).toBe(before);
    await expect(page.locator(".toast", { hasText: /^Undid/ }).last()).toBeVisible();
  }
}

const hero = (page: Page) => page.evaluate(() => window.TW.core!.get().character);

for (const [device, width, height] of [
  ["a desktop", 1280, 800],
  ["a phone", 390, 780],
] as const) {
  test(`an evening without the Game Master, on ${device}`, async ({ page }) => {
    test.setTimeout(300_000);
    await page.setViewportSize({ width, height });
    // Must be registered before `play` opens the page, so that the replacement is there before the
    // page's own scripts run.
    await page.addInitScript(holdDice);
    await play(page);
    await page.evaluate(sitDown);
    // A phone folds most of the Hub away.
    const folded = page.locator(".fold-toggle[aria-expanded=false]");
    // An opened fold no longer matches the selector, so `first()` is a new one each time and the
    // loop ends when none is left.
    while ((await folded.count()) > 0) await folded.first().click();
    const roll = (face: number) =>
      page.evaluate((shown) => {
        // The face stays until the next call. No face is set before the death save, and the 3 set
        // for the short rest holds for the later steps too.
        window.face = shown;
      }, face);

    const harm = async (amount: string) => {
      await press(page, "Damage");
      await answer(page, { Amount: amount, Source: "Goblin" }, "Apply damage");
    };
    await step(page, () => harm("5"), "Took 5 damage");
    const heal = async () => {
      await press(page, "Heal");
      await answer(page, { Amount: "2" }, "Apply");
    };
    await step(page, heal, "Healed 2 HP");
    // 12 less 5 is 7, and 2 healed makes 9, which shows that the second pass of each step counted
    // exactly once.
    expect((await hero(page)).hp.cur).toBe(9);
    // Takes the remaining 9 hit points, so that the hero is at 0 and a death save is offered. It
    // stands outside `step` because it only prepares the next one.
    await harm("9");
    await roll(20);
    await step(page, () => press(page, "Roll death save"), "back up with 1 HP");

    const breathe = async () => {
      await press(page, "Short rest");
      await dialog(page).getByRole("button", { name: "One more" }).click();
      await answer(page, {}, "Take short rest");
    };
    await roll(3);
    await step(page, breathe, /^Short rest · healed/);
    const sleep = async () => {
      await press(page, "Long rest");
      await answer(page, {}, "Rest 8 hours");
    };
    await step(page, sleep, "Long rest complete");
    // The long rest brings the hero from whatever the short rest healed back to the full 12. This
    // is read before levelling up, which comes later.
    expect((await hero(page)).hp.cur).toBe(12);

    const learn = async () => {
      await press(page, "Award XP");
      await answer(page, { Activity: "The ford is held", "Character XP": "300" }, "Award");
    };
    await step(page, learn, "XP awarded: The ford is held");
    const rise = async () => {
      await press(page, "Level up");
      await answer(page, {}, "Become level 2");
    };
    await step(page, rise, "Level 2!");
    expect((await hero(page)).level).toBe(2);

    const buy = async () => {
      await press(page, "Log gold");
      await answer(page, { Amount: "1.5", Description: "Rope" }, "Log");
    };
    await step(page, buy, "-1.5 gp logged");
    const find = async () => {
      await press(page, "Item change");
      await answer(page, { "Quantity change": "2", Reason: "Found" }, "Record");
    };
    await step(page, find, /^\+2 /);
    const write = async () => {
      await press(page, "Journal");
      await answer(page, { "What happened": "We held the ford." }, "Add to journal");
    };
    await step(page, write, "Journal updated");

    const give = async () => {
      await card(page, "Odo Brask").getByRole("button", { name: "Give gold / item" }).click();
      await answer(page, { Gold: "3" }, "Give");
    };
    await step(page, give, "Gift between heroes");
    const share = async () => {
      await press(page, "Split the loot");
      await answer(page, { "Gold to share": "37" }, "Share it out");
    };
    await step(page, share, "Loot shared");
    // Purses are read in the order of the party's list: Ilse, Odo, Joss.
    const purses = await page.evaluate(() => {
      const { core, party } = window.TW;
      return party!.list(core!.get()).map(({ view }) => core!.derive(view).purse.carried);
    });
    // 37 gp is 3700 copper, or 1233 for each of three with 1 left over, which goes to the first.
    // Ilse has 15 - 1.5 - 3 + 12.34 = 22.84, Odo 40 + 3 + 12.33 = 55.33, and Joss, who began with
    // nothing, 12.33.
    expect(purses).toEqual([22.84, 55.33, 12.33]);

    await card(page, "Odo Brask").getByRole("button", { name: "Play" }).click();
    await expect(card(page, "Odo Brask")).toContainText("Playing");
    // Repeated after the change of hero, so that damage and its Undo are also tried on a hero who
    // joined the party later.
    await step(page, () => harm("1"), "Took 1 damage");
    await card(page, "Joss Wherry").getByRole("button", { name: "Gear" }).click();
    await expect(page.locator("h1")).toContainText("Joss Wherry");
    // Opening Joss's gear changed the hero being played, and the keyboard's undo takes that change
    // back to Odo.
    await page.keyboard.press("Control+z");
    await expect(page.locator("h1")).toContainText("Odo Brask");
  });
}

test("every dialog of play and of the party can be read aloud and reached by keys", async ({
  page,
}) => {
  test.setTimeout(300_000);
  await bringChecker(page);
  await play(page);
  await page.evaluate(sitDown);
  // Each function is sent to the page by itself, and its key names the dialog in a failure
  // message.
  const open = {
    damage: () => window.TW.flows!.hp("damage"),
    "short rest": () => window.TW.flows!.shortRest(),
    "long rest": () => window.TW.flows!.longRest(),
    "level up": () => {
      // The experience and the level are committed before the dialog opens, so that it has a level
      // to offer. The change is not undone, and the dialogs after it see a hero of level 3.
      window.TW.core!.commit("Ready", ({ xpLog, character }) => {
        const award = { id: "X", day: 1, activity: "", relatedId: "", notes: "", smithXP: 0 };
        xpLog.push({ ...award, charXP: 5000 });
        character.level = 3;
      });
      window.TW.flows!.levelUp();
    },
    gold: () => window.TW.flows!.gold(),
    defeat: () => window.TW.flows!.defeat(),
    loot: () => window.TW.party!.lootDialog!(),
    stats: () => window.TW.party!.statsDialog!("H-002"),
    comparison: () => window.TW.party!.compareDialog!(),
  };
  for (const [name, show] of Object.entries(open)) {
    await page.evaluate(show);
    await expect(dialog(page)).toBeVisible();
    expect(await accessFaults(page), name).toEqual([]);
    // Closing by Escape tests the keyboard and also clears the way for the next dialog in the
    // loop.
    await page.keyboard.press("Escape");
    await expect(dialog(page)).toBeHidden();
  }
});
