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
  const random = crypto.getRandomValues.bind(crypto);
  crypto.getRandomValues = (array) => {
    if (window.fixed === undefined || !(array instanceof Uint32Array)) return random(array);
    array.fill(window.fixed - 1);
    return array;
  };
}

const dice = (page: Page, face: number) =>
  page.evaluate((shown) => {
    window.fixed = shown;
  }, face);

const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name }).first().click();

/** An archer with ten arrows, and a goblin of the Game Master's. */
function meet(): void {
  const { core, go } = window.TW;
  core!.commit("An ambush", (state) => {
    const there = { qty: 1, location: "Carried" };
    core!.actions.newItem(state, { name: "Longbow", category: "Weapon", ...there });
    core!.actions.newItem(state, { name: "Arrows", category: "Ammunition", ...there, qty: 10 });
    state.character.equipped = {};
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

test("a fight from the first goblin to its XP", async ({ page }) => {
  await page.addInitScript(holdDice);
  await play(page);
  await page.evaluate(meet);

  await dice(page, 1);
  await press(page, /^Attack it/);
  await page
    .getByRole("button", { name: "Roll the attack" })
    .click({ timeout: 3000 })
    .catch(() => {});
  await expect.poll(async () => (await state(page)).log).toMatch(/miss/);
  expect((await state(page)).foe).toBe(7);

  // The goblin's natural 20 fells the hero.
  await page.evaluate(() => {
    window.TW.core!.commit("Hurt", ({ character: { hp } }) => void Object.assign(hp, { cur: 3 }));
  });
  await dice(page, 20);
  // It is open by itself on the foe's own turn.
  await page.locator(".turn-row.foe details").evaluate((row) => row.setAttribute("open", ""));
  await press(page, /^Its turn: attacks/);
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).hp).toBe(0);
  await expect(page.getByRole("button", { name: "Roll death save" }).first()).toBeVisible();

  await page.evaluate(() => {
    window.TW.core!.commit("Healed", ({ character: { hp } }) => void Object.assign(hp, { cur: 9 }));
  });
  await press(page, /^Attack it/);
  await page
    .getByRole("button", { name: "Roll the attack" })
    .click({ timeout: 3000 })
    .catch(() => {});
  await press(page, "Apply damage");
  await expect.poll(async () => (await state(page)).foe).toBe(0);

  const left = await arrows(page);
  await press(page, "End encounter");
  await page.getByLabel(/recovered/).fill("2");
  await press(page, "End combat");
  await expect.poll(async () => (await state(page)).xp).toBe(50);
  expect((await state(page)).told).toBe("Combat: Defeated Goblin");
  expect(await arrows(page)).toBe(left! + 2);
});
