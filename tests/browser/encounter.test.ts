/*
 * Plays fights on the Combat screen with dice that the test decides. The holdDice function goes in
 * before the page loads, meet then sets up an archer against one goblin, and dice picks the face
 * for the rolls that follow. The tests press the buttons a player would and read hit points, log
 * and XP from the program's state. Between rounds they commit small changes to that state to reach
 * the next case, such as a hero near death.
 */
import { expect, type Page } from "@playwright/test";
import { test } from "./game";
import { play } from "./playing";

test.use({
  serviceWorkers: "block",
  viewport: { width: 1280, height: 800 },
  actionTimeout: 20_000,
});

declare global {
  interface Window {
    /** What every die shows next; without it chance decides. */
    fixed?: number;
  }
}

function holdDice(): void {
  // Bound to crypto because the browser's own method fails when called without its object.
  const random = crypto.getRandomValues.bind(crypto);
  crypto.getRandomValues = (array) => {
    // Arrays of other types keep their random content, as does everything until a face is set.
    if (window.fixed === undefined || !(array instanceof Uint32Array)) return random(array);
    // Faces count from 1 and the random numbers from 0, so a wanted 20 is written as 19 in every
    // slot.
    array.fill(window.fixed - 1);
    return array;
  };
}

const dice = (page: Page, face: number) =>
  page.evaluate((shown) => {
    // The face lives on the page's window, so it stays for all later rolls until it is set again,
    // and a reload clears it.
    window.fixed = shown;
  }, face);

const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name }).first().click();

/** An archer with ten arrows, and a goblin of the Game Master's. */
function meet(): void {
  // The function is sent to the browser as text, so it can use what it finds on window but nothing
  // from this module.
  const { core, go } = window.TW;
  core!.commit("An ambush", (state) => {
    const there = { qty: 1, location: "Carried" };
    core!.actions.newItem(state, { name: "Longbow", category: "Weapon", ...there });
    core!.actions.newItem(state, { name: "Arrows", category: "Ammunition", ...there, qty: 10 });
    state.character.equipped = {};
    // The bow has to be in the inventory first, because equipping goes by the item's id.
    const bow = state.items.find(({ name }) => name === "Longbow")!;
    window.TW.equipment!.equip(state, "mainHand", bow.id);
    const goblin = { name: "Goblin", hp: 7, ac: 15, cr: "1/4", attack: "+4 · 1d6+2" };
    core!.applyUpdate(state, { combat: { start: true, foes: [goblin] } });
  });
  go!("combat");
}

const state = (page: Page) =>
  page.evaluate(() => {
    const { character, combat, xpLog, journal } = window.TW.core!.get();
    // The foe is the first row that is neither the hero nor another player character. XP and
    // journal are read from the end of their lists, where the newest entry stands.
    return {
      hp: character.hp.cur,
      foe: combat.list.find(({ hero, pc }) => !hero && !pc)?.hp,
      xp: xpLog.at(-1)?.charXP,
      told: journal.at(-1)?.k,
      log: combat.log.map(({ text }) => text).join("\n"),
    };
  });

const arrows = (page: Page) =>
  page.evaluate(
    () => window.TW.core!.derive().items.find(({ name }) => /arrow/i.test(name))?.onHand,
  );

/** The one button that goes on with the fight; the hero's own deeds are a choice. */
const glows = (page: Page, name: string | RegExp) =>
  expect(page.locator("#view .btn:is(.ember, .primary):visible")).toHaveText([name]);

test("a fight from the first goblin to its XP", async ({ page }) => {
  // Must come before play: an init script runs ahead of the page's own scripts at each load, and
  // not on a page already open.
  await page.addInitScript(holdDice);
  await play(page);
  await page.evaluate(meet);

  // The goblin's turn comes first, whatever it has rolled.
  await page.evaluate(() => {
    window.TW.core!.commit("Order", ({ combat }) => {
      for (const row of combat.list) row.init = row.pc ? 5 : 15;
      Object.assign(combat, { turn: 0, turned: true });
    });
  });
  await dice(page, 1);
  await glows(page, /^Its turn: attacks/);
  await press(page, /^Its turn: attacks/);
  await glows(page, "Next turn");
  await press(page, /^Next turn/);
  await expect(page.locator("#view .btn.outline:visible")).toHaveText(["Attack it"]);

  await press(page, /^Attack it/);
  // This button may not appear, so the wait is cut to 3 seconds and a timeout is ignored. The log
  // check that follows decides whether the attack took place.
  await page
    .getByRole("button", { name: "Roll the attack" })
    .click({ timeout: 3000 })
    .catch(() => {});
  await expect.poll(async () => (await state(page)).log).toMatch(/miss/);
  expect((await state(page)).foe).toBe(7);
  await glows(page, "Next turn");
  await press(page, /^Next turn/);

  // The goblin's natural 20 fells the hero.
  await page.evaluate(() => {
    // Three hit points are the most that any hit is sure to take: the goblin deals 1d6+2, which is
    // at least 3.
    window.TW.core!.commit("Hurt", ({ character: { hp } }) => void Object.assign(hp, { cur: 3 }));
  });
  await dice(page, 20);
  await press(page, /^Its turn: attacks/);
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).hp).toBe(0);
  await press(page, /^Next turn/);
  await glows(page, "Roll death save");

  await page.evaluate(() => {
    // Back above 0, the hero is offered an attack again in place of the death save.
    window.TW.core!.commit("Healed", ({ character: { hp } }) => void Object.assign(hp, { cur: 9 }));
  });
  await press(page, /^Attack it/);
  await page
    .getByRole("button", { name: "Roll the attack" })
    .click({ timeout: 3000 })
    .catch(() => {});
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).foe).toBe(0);

  await glows(page, "End encounter");
  // Counted before the encounter ends, so that the 2 recovered arrows show up as a difference
  // whatever number was shot.
  const left = await arrows(page);
  await press(page, "End encounter");
  await page.getByLabel(/recovered/).fill("2");
  await press(page, "End combat");
  // A goblin of challenge 1/4 is worth 50 XP in the fifth edition rules.
  await expect.poll(async () => (await state(page)).xp).toBe(50);
  expect((await state(page)).told).toBe("Combat: Defeated Goblin");
  expect(await arrows(page)).toBe(left! + 2);
});

test("a wizard casts on the Combat screen, and the foes feel it", async ({ page }) => {
  await page.addInitScript(holdDice);
  await play(page);
  await page.evaluate(meet);
  await page.evaluate(() => {
    window.TW.core!.commit("A wizard", (now) => {
      now.character.classPath = "Wizard";
      // Has to run before the next line, which takes it for granted that the character has a spell
      // list.
      window.TW.spells!.ensure(now, "Wizard");
      const spells = now.character.spellcasting!.spells;
      spells.push({ name: "Burning Hands", level: 1, prepared: true, notes: "" });
    });
  });
  await dice(page, 2);
  await press(page, "Cast Burning Hands");
  // Burning Hands rolls 3d6, so with every die at 2 the damage is 6 and half of it 3. The goblin
  // drops from 7 to 4.
  await page.getByLabel("Goblin", { exact: true }).selectOption({ label: "Half: 3" });
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).foe).toBe(4);

  // A 20 makes the spell's attack hit, and its damage must take the 4 hit points that are left.
  await dice(page, 20);
  await press(page, "Cast Fire Bolt");
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).foe).toBe(0);
});
