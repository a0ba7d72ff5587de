/*
 * Follows a hero's belongings from the bag into use: a sword is equipped and swung, a potion drunk
 * and a spell cast, and the last two are then undone. `prepare` sets the state both tests start
 * from, and the small readers look at rolls and items in the page's state instead of its text. The
 * second test checks the bag and an item's dialog for accessibility faults.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

/** A fighter who has learned to heal, with an old sword and a potion in the bag. */
const prepare = (page: Page) =>
  page.evaluate(() => {
    const { core, spells, go } = window.TW;
    core!.commit("Begin", (state) => {
      const { campaign, character } = state;
      // The set adds the two modules without listing one twice if the campaign already has it.
      campaign.modules = [...new Set([...campaign.modules, "character", "inventory"])];
      // Empty hands make sure that the sword goes to the main hand and replaces nothing.
      character.equipped = {};
      // The level is set before the spells are prepared, since the test later casts with a
      // 2nd-level slot.
      character.level = 3;
      spells!.ensure(state, "Cleric");
      const there = { qty: 1, location: "Carried" };
      const props = "1d8 slashing";
      core!.actions.newItem(state, { name: "Old sword", category: "Weapon", props, ...there });
      core!.actions.newItem(state, { name: "Potion of healing", ...there });
    });
    go!("equipment");
  });

const rolled = (page: Page) =>
  page.evaluate(() => window.TW.core!.get().rolls.map(({ label }) => label));

/**
 * Gives undefined when no item has the name, so expecting 0 also means that a used-up item stays
 * on the list.
 */
const onHand = (page: Page, name: string) =>
  page.evaluate(
    (wanted) => window.TW.core!.derive().items.find((item) => item.name === wanted)?.onHand,
    name,
  );

/** The dice lie over the screen's right half until somebody puts them away. */
async function putDiceAway(page: Page): Promise<void> {
  const button = page.getByTitle("Dice roller (R)");
  // The button toggles, so pressing it while the tray is closed would open it.
  if ((await button.getAttribute("aria-expanded")) === "true") await button.click();
}

test("a sword from the bag, a potion, a spell, and the way back", async ({ page }) => {
  await play(page);
  await prepare(page);
  await page.getByRole("button", { name: /^Old sword.*Equip → Main hand/ }).click();
  await expect(page.getByTitle(/^Old sword \(common\)/)).toBeVisible();
  // This rolls the attack and leaves the damage as the next roll, which is then made without the
  // tray.
  await page.getByRole("button", { name: /^Hit .*with Old sword/ }).click();
  // What the dice tray's own button does.
  await page.evaluate(() => window.TW.heroRolls!.next()!.roll());
  // The newest roll comes first, so damage stands before the attack that led to it.
  expect((await rolled(page)).slice(0, 2)).toEqual([
    // One throw in twenty is a natural 20.
    expect.stringMatching(/^Old sword — (CRITICAL )?damage \(slashing\)$/),
    "Old sword — attack",
  ]);

  // The open tray would lie over the buttons of the bag that are pressed next.
  await putDiceAway(page);
  await page.evaluate(() => window.TW.go?.("inventory"));
  await page.getByText("Healing", { exact: true }).click();
  await page.getByRole("button", { name: "Use one: Potion of healing" }).click();
  await page.getByRole("button", { name: "Record", exact: true }).click();
  await expect.poll(() => onHand(page, "Potion of healing")).toBe(0);

  await page.evaluate(() => window.TW.spells!.castDialog!("Cure Wounds"));
  await page.getByRole("button", { name: /^2nd level/ }).click();
  expect((await rolled(page))[0]).toBe("Cure Wounds — healing (2nd slot)");
  // Undo works backwards and returns the name of what it took back: first the spell, then the
  // potion. The equipped sword is left alone.
  const undone = await page.evaluate(() => [window.TW.core!.undo(), window.TW.core!.undo()]);
  expect(undone).toEqual(["Cast Cure Wounds", "-1 Potion of healing"]);
  expect(await onHand(page, "Potion of healing")).toBe(1);
});

test("the bag is accessible with its drawers open, and so is one item", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await prepare(page);
  await page.evaluate(() => window.TW.go?.("inventory"));
  await page.getByText("Weapons", { exact: true }).click();
  // Checked with the drawer open, so that its contents are part of the page being judged.
  expect(await accessFaults(page)).toEqual([]);
  await page.getByRole("button", { name: "Old sword", exact: true }).click();
  await expect(page.getByRole("dialog", { name: "Old sword" })).toBeVisible();
  expect(await accessFaults(page)).toEqual([]);
});
