/*
 * Starts a fight in the page's state and attacks through the buttons on a phone-sized screen. The
 * first attack is followed to its damage, and the second is left with its damage roll pending, to
 * see that this offer disappears when the player goes to another screen.
 */
import { expect } from "@playwright/test";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block", viewport: { width: 390, height: 844 } });

test("a foe takes the press that strikes it, and its dice leave the next screen free", async ({
  page,
}) => {
  await play(page);
  await page.evaluate(() => {
    const { core, go } = window.TW;
    // An armour class of 1 leaves a natural 1 as the miss to allow for, and the turn is moved to
    // the player's hero so that the attack buttons can be used.
    core!.commit("A fight", (state) => {
      const foe = { name: "Goblin", hp: 7, ac: 1, attack: "Scimitar +4 to hit, 5 (1d6+2)" };
      core!.applyUpdate(state, { combat: { start: true, foes: [foe] } });
      state.combat.turn = state.combat.list.findIndex(({ pc }) => pc);
    });
    go!("combat");
  });
  const rolls = () => page.evaluate(() => window.TW.core!.get().rolls.length);
  await page
    .getByRole("button", { name: /^Attack it/ })
    .first()
    .click();
  await expect.poll(rolls).toBeGreaterThan(0);
  const apply = page.getByRole("button", { name: "Apply damage" });
  // Read after the poll has seen a roll, since the list is empty before the attack.
  const natural = await page.evaluate(() => window.TW.core!.get().rolls[0]!.nat);
  // A natural 1 misses even this one.
  if (natural === 1) await expect(apply).toBeHidden();
  else await apply.click();

  await page.getByRole("button", { name: /^Hit / }).first().click();
  const next = page.getByRole("button", { name: /^Roll .*damage/ });
  await expect(next).toBeVisible();
  await page.evaluate(() => window.TW.go!("story"));
  await expect(next).toBeHidden();
});
