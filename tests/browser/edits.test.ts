/*
 * Checks that what a player changes by hand is stored, and that derived figures follow. The tests
 * share prepare, which fills the state with one editable row of each sort, named "Old" where it
 * has a name of its own. The first test walks the EDITS table, saving each change and looking for
 * all of them after a reload. The others follow armor class and gold through buying, wearing,
 * selling and undoing a shield, and try emptied boxes and the death marker.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

const go = (page: Page, screen: string) => page.evaluate((to) => window.TW.go!(to), screen);

/** Rows of every kind that the player can edit. */
const prepare = (page: Page) =>
  page.evaluate(() => {
    const { core, spells } = window.TW;
    core!.commit("Begin", (state) => {
      const { campaign, character, meta, rules } = state;
      const modules = ["character", "inventory", "progression"];
      // Adds to the modules already switched on; the Set drops those that are listed twice.
      campaign.modules = [...new Set([...campaign.modules, ...modules])];
      Object.assign(meta, {
        location: "Mill",
        situation: "Rain",
        goldCarried: 50,
        openingGold: 50,
      });
      rules.push({ k: "Old rule", v: "Be kind." });
      character.conditions = ["Prone"];
      spells!.ensure(state, "Cleric");
      core!.actions.journal(state, "Old entry", "It rained.");
      core!.actions.xp(state, { activity: "Old award", charXP: 5 });
      core!.actions.newItem(state, { name: "Old rope", qty: 1, location: "Carried" });
      const row = { bonus: 1, damage: "1d6", type: "piercing", natural: true };
      character.attacks = [{ name: "Old bite", ...row }];
      // The cast to never lets these short rows pass the type check whatever type the features
      // have.
      state.features = [
        { name: "Old feat", type: "Feat", effect: "", recovery: "", notes: "", status: "Unlocked" },
      ] as never;
    });
  });

/** Every row: where it is, what opens it, the box to change and what is written there. */
const EDITS: readonly [
  screen: string,
  open: (page: Page) => Promise<unknown>,
  box: string,
  text: string,
][] = [
  ["chronicle", (page) => page.getByText("Old entry").click(), "Entry", "It poured."],
  ["chronicle", (page) => page.getByText("Old rule").click(), "Agreement", "Be kinder."],
  [
    "home",
    (page) => page.getByRole("heading", { name: "Where we left off" }).getByRole("button").click(),
    "Current situation",
    "A flood",
  ],
  ["character", (page) => page.getByTitle("Edit Old feat").click(), "Effect", "Jumps high"],
  ["character", (page) => page.getByTitle("Edit Old bite").click(), "Notes", "Only at night"],
  [
    "character",
    (page) => page.getByTitle("How long Prone lasts").click(),
    'e.g. "until end of next turn"',
    "one more round",
  ],
  [
    "character",
    (page) => page.getByRole("button", { name: "Edit", exact: true }).click(),
    "Title / nickname",
    "the Tall",
  ],
  [
    "character",
    async (page) => {
      // The spell's button is looked for after its tab is open. Bless comes from the Cleric spells
      // set up in prepare.
      await page.getByRole("tab", { name: "Spells" }).click();
      await page.getByRole("button", { name: "Bless", exact: true }).click();
    },
    "Notes",
    "For the three of us",
  ],
  [
    "inventory",
    async (page) => {
      // Narrows the list to the rope, whose name then opens its details; the edit form is a
      // further step from there.
      await page.getByLabel("Search").first().fill("Old rope");
      await page.getByRole("button", { name: "Old rope", exact: true }).click();
      await page.getByRole("button", { name: "Edit details" }).click();
    },
    "Description",
    "Frayed at one end",
  ],
  ["progression", (page) => page.getByText("Old award").click(), "Notes", "Well earned"],
];

// The first test opens, saves and flushes ten rows one after another, so the time limit is raised
// to three minutes.
test.describe.configure({ timeout: 180_000 });

test("every row that can be edited is saved, and is there after a reload", async ({ page }) => {
  await play(page);
  await prepare(page);
  for (const [screen, open, box, text] of EDITS) {
    await go(page, screen);
    await open(page);
    // Some rows open a form from within another dialog, so the last one is taken as the one in
    // front.
    const dialog = page.getByRole("dialog").last();
    await dialog.getByLabel(box).last().fill(text);
    await dialog.getByRole("button", { name: /^Save/ }).click();
    // The locator is resolved again here, so it would find a dialog left open underneath. Passing
    // means that none is still showing.
    await expect(dialog).toBeHidden();
    await page.evaluate(() => window.TW.core!.flushSave());
    // Saving is checked row by row, with the box's label as the message, so a failed write points
    // to the edit that caused it.
    expect(await page.evaluate(() => window.TW.core!.saveStatus.ok), box).toBe(true);
  }
  await page.reload();
  await expect(page.locator("#boot")).toBeHidden();
  await page.evaluate(() => window.TW.whole);
  const stored = await page.evaluate(() => JSON.stringify(window.TW.core!.get()));
  // Collects the texts that are missing from the stored state, so a failure names them. Each text
  // in the table must therefore differ from what prepare wrote: "Be kinder." can't be found in "Be
  // kind."
  expect(EDITS.map(([, , , text]) => text).filter((text) => !stored.includes(text))).toEqual([]);
});

test("a shield is bought, worn and sold, and the armor class follows each time", async ({
  page,
}) => {
  await play(page);
  await prepare(page);
  await page.evaluate(() => {
    const { core, equipment } = window.TW;
    core!.commit("Bare", (state) => {
      state.character.equipped = {};
      // With nothing equipped, the sheet's armor class is set to the one worked out from gear, so
      // both start equal and can be compared from here on.
      state.character.ac = equipment!.gearAC(state).ac;
    });
  });
  // Gives the armor class on the sheet, the one worked out from gear, and the gold, in that order.
  // The first two must agree after every step.
  const figures = () =>
    page.evaluate(() => {
      const { core, equipment } = window.TW;
      const state = core!.get();
      return [state.character.ac, equipment!.gearAC(state).ac, core!.derive(state).gold];
    });
  // The second figure is skipped because the setup above has just made it equal to the first.
  const [bare, , gold] = (await figures()) as [number, number, number];

  await go(page, "inventory");
  await page.evaluate(() => window.TW.flows!.newItem());
  const adding = page.getByRole("dialog", { name: "Add new item" });
  await adding.getByLabel("Name").fill("Shield");
  // The sign matters: a negative amount is spent and a positive one is received, as in the sale
  // further down.
  await adding.getByLabel(/^Gold paid/).fill("-10");
  await adding.getByRole("button", { name: "Add item" }).click();
  // Owning the shield changes the gold but not the armor class, which rises by 2 once it is in the
  // off hand.
  expect(await figures()).toEqual([bare, bare, gold - 10]);

  await go(page, "equipment");
  await page.getByRole("button", { name: /^Shield.*Equip → Off hand/ }).click();
  await expect.poll(figures).toEqual([bare + 2, bare + 2, gold - 10]);

  await page.evaluate(() => {
    const { core, flows } = window.TW;
    flows!.itemEvent(core!.get().items.find(({ name }) => name === "Shield")!.id);
  });
  const selling = page.getByRole("dialog", { name: "Item change" });
  await selling.getByLabel(/^Gold paid/).fill("5");
  await selling.getByRole("button", { name: "Record" }).click();
  // Ten paid and five received leave the purse 5 below its start: 50 would go to 40 and then to
  // 45.
  await expect.poll(figures).toEqual([bare, bare, gold - 5]);

  // Takes back the sale alone, so the shield is worn again and its price is still spent.
  await page.evaluate(() => window.TW.core!.undo());
  expect(await figures()).toEqual([bare + 2, bare + 2, gold - 10]);
});

test("an emptied box keeps its figure, and death isn't pressed away", async ({ page }) => {
  await play(page);
  await prepare(page);
  const sheet = () => page.evaluate(() => window.TW.core!.get().character);
  // Kept from before the edit, as the figures to which the emptied boxes must fall back.
  const { ac, speed, level, abilities } = await sheet();
  await go(page, "character");
  await page.getByRole("button", { name: "Edit", exact: true }).click();
  const editing = page.getByRole("dialog", { name: "Edit character" });
  for (const box of ["Armor class", "Speed (ft)", "Character level", "Dexterity"]) {
    await editing.getByLabel(box).fill("");
  }
  await editing.getByRole("button", { name: /^Save/ }).click();
  await expect(editing).toBeHidden();
  // The whole set of abilities is compared, so an emptied Dexterity may not disturb the other
  // scores either.
  expect(await sheet()).toMatchObject({ ac, speed, level, abilities });

  await page.evaluate(() =>
    window.TW.core!.commit("Dies", (state) => window.TW.core!.actions.die(state)),
  );
  await page.getByRole("button", { name: "Dead", exact: true }).click();
  // Pressing the marker opens a question about bringing the character back, and the condition must
  // still be there while it is open.
  await expect(page.getByRole("dialog", { name: /^Bring .* back$/ })).toBeVisible();
  expect((await sheet()).conditions).toContain("Dead");
});
