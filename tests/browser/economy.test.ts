/*
 * Plays a smith's business through the contract, forge, ledger and venture screens, and checks the
 * resulting figures. Both tests begin with openForge, which replaces the state with a small known
 * stock and purse. The first goes by the buttons from an order to its payment and compares the
 * books before and after a reload. The second writes staff, stock and contracts straight into the
 * state, so that each screen has rows when its accessibility is checked.
 */
import { expect, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { play } from "./playing";

test.use({ serviceWorkers: "block" });

/** A smith with a good stock, whose board and recipe book are still empty. */
const openForge = (page: Page) =>
  page.evaluate(() => {
    const { core, ventures, go } = window.TW;
    // One commit holds the whole setup, and the screen is changed after it so that the board is
    // drawn from the finished state.
    core!.commit("Begin", (state) => {
      const { campaign, meta } = state;
      campaign.modules = ["character", "inventory", "business", "contracts", "gold", "ventures"];
      Object.assign(campaign, { format: "custom", preset: "forge" });
      state.settings.resources = { iron: "", charcoal: "", food: "", handles: "" };
      Object.assign(state, { recipes: [], contracts: [], crafting: [] });
      Object.assign(state, { items: [], itemNames: {}, materialLog: [] });
      state.character.equipped = {};
      Object.assign(meta, { openingGold: 10, goldCarried: 10 });
      const there = { unit: "lb", qty: 12, location: "Forge" };
      core!.actions.newItem(state, { name: "Workable iron", ...there });
      core!.actions.newItem(state, { name: "Charcoal", ...there });
      // Runs last, when the modules, the preset and both materials are in place for it to work
      // from.
      ventures!.migrate(state);
    });
    go!("contracts");
  });

const goTo = (page: Page, screen: string) => page.evaluate((id) => window.TW.go?.(id), screen);

/**
 * A string must match the button's whole name, so "Save" can't also hit a longer label; a click
 * fails if two buttons match. A pattern matches any part of the name.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: typeof name === "string" }).click();

test("a sword, from the order to the payment", async ({ page }) => {
  await play(page);
  await openForge(page);
  await press(page, "New contract");
  await page.getByLabel("Client / issuer").fill("Tobin Quill");
  await page.getByLabel("Order / objective").fill("A plain longsword");
  await page.getByLabel(/^Promised pay/).fill("20");
  await press(page, "Save");
  await press(page, "Accept");

  await goTo(page, "forge");
  await page
    .locator(".drawer", { hasText: "Recipe book" })
    .getByRole("button", { name: "Add" })
    .click();
  await page.getByLabel("Recipe", { exact: true }).last().fill("Longsword");
  await page.getByLabel("Iron (lb)").fill("3");
  await press(page, "Save");
  // With 12 lb of iron in stock and 3 lb asked for, the shortage shown here is not one of
  // quantity: the resource names were set empty, so the iron has yet to be pointed out.
  await expect(page.getByText("Not enough free iron or charcoal")).toBeVisible();
  // What is called charcoal needs no question.
  await press(page, "Which is your iron?");
  await press(page, "Use it");
  // This is the first contract on an emptied board, and its number ties the finished sword to the
  // order. The delivery below relies on that when it finds one held.
  await page.getByLabel("Related contract (optional)").fill("COM-001");
  await press(page, "Start project & reserve materials");
  await press(page, "+4 hr");
  await press(page, "Complete");
  await press(page, "Complete project");

  await goTo(page, "contracts");
  await press(page, "Deliver & get paid");
  await expect(page.getByLabel("Goods handed over")).toContainText("1 held for this order");
  await press(page, "Mark paid");
  await expect(page.getByText("Earned from contracts").locator("..")).toContainText("20 gp");

  // Reads derived figures instead of the screen, as one flat list that can be compared in a single
  // step before and after the reload.
  const books = () =>
    page.evaluate(() => {
      const { gold, items, smithXP } = window.TW.core!.derive();
      return [
        gold,
        smithXP,
        ...items.map(({ name, onHand, reserved }) => [name, onHand, reserved]),
      ];
    });
  // Gold is the opening 10 plus the 20 promised. Iron falls from 12 to 9 by the recipe's 3 lb, and
  // charcoal from 12 to 11. The sword has been made and handed over, so none is on hand, and
  // nothing stays reserved.
  const right = [30, 5, ["Workable iron", 9, 0], ["Charcoal", 11, 0], ["Longsword", 0, 0]];
  expect(await books()).toEqual(right);
  // Writes the pending save out before the page goes away; otherwise the reload could read an
  // older state.
  await page.evaluate(() => window.TW.core!.flushSave());
  await page.reload();
  // If this is a promise, evaluate waits for it to settle, so the books are read after loading has
  // finished.
  await page.evaluate(() => window.TW.whole);
  expect(await books()).toEqual(right);
});

test("business, board and ledger are accessible", async ({ page }) => {
  await bringChecker(page);
  await play(page);
  await openForge(page);
  await page.evaluate(() => {
    const { core, ventures } = window.TW;
    core!.commit("A week of business", (state) => {
      // Takes the first venture listed, which has to exist by now; openForge's migrate call comes
      // before this.
      const [forge] = ventures!.list(state);
      ventures!.upsertStaff(state, forge!, { name: "Ana", wage: 1, team: "Day shift" });
      ventures!.dailyChange(state, forge!, { name: "Stall sales", change: 3 });
      ventures!.stockChange(state, forge!, { name: "Nails", qty: 90, gold: -2 });
      state.contracts.push({
        id: "COM-001",
        client: "Bo",
        objective: "Nails",
        status: "Accepted",
        pay: 3,
      });
      state.contracts.push({
        id: "COM-002",
        client: "Bo",
        objective: "Hooks",
        status: "Paid",
        pay: 3,
      });
      state.crafting.push({
        id: "CRAFT-001",
        name: "Hooks",
        status: "Queued",
        hoursReq: 2,
        hoursDone: 1,
      });
      // The time is in minutes: 60 × 24 × 3 is 4320, or three days. The settle button and Ana's
      // wage line at the end both count these three days.
      core!.advance(state, 60 * 24 * 3);
    });
  });
  for (const screen of ["contracts", "forge", "ledger", "ventures"]) {
    await goTo(page, screen);
    // The second argument puts the screen's name into the failure message, since the loop runs the
    // same check for each.
    expect(await accessFaults(page), screen).toEqual([]);
  }
  // The 1 in the tab's name counts the single stock row, the nails added above, so another stock
  // row would change the label to press.
  for (const tab of ["Stock (1)", "Books"]) {
    await press(page, tab);
    expect(await accessFaults(page), tab).toEqual([]);
  }
  await press(page, "Settle 3 days");
  await expect(page.getByText(/^Wages \(Ana 3d\)/)).toBeVisible();
});
