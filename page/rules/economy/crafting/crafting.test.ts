/*
 * Follows jobs of the forge from the plan through purchases, quality checks and logged work to
 * their completion. workshop sets up the campaign, and the steps within a test build on each
 * other, as they change the same state. Stock is compared as pairs of on hand and reserved, for
 * one hero's bag at a time.
 */
import { expect, test } from "vitest";
import { derive } from "../../../campaign/figures/derive";
import type { CampaignState } from "../../../campaign/record";
import { view } from "../../heroes/model";
import { switchTo } from "../../party/keyboard";
import { remove } from "../../update/records";
import "../../gear";
import { completeCraft } from "./complete";
import { forgePlan, startIssue } from "./plan";
import { bells, SWORD, workshop } from "./samples";
import { startProject } from "./start";
import { abandon, hoursToLog, logWork, noteQuality, rework } from "./work";

const stock = (state: CampaignState, heroId = "H-001") =>
  Object.fromEntries(
    derive(view(state, heroId)).items.map(({ name, onHand, reserved }) => [
      name,
      [onHand, reserved],
    ]),
  );

// Only the figures named in a row are compared. Fine work is asked for with 750 and with 450 XP
// and granted only with 750; a count that is no number is planned as 1.
test.each([
  [{ count: 1 }, 750, { batchOk: false, batch: false, hours: 3, xp: 25, cost: 2, profit: 13 }],
  [{ count: 2, fine: true }, 750, { batch: true, fine: true, hours: 6.72, xp: 70 }],
  [{ count: 2, fine: true, batch: false }, 450, { batchOk: true, fine: false, hours: 6, xp: 50 }],
  [{ count: 2 }, 0, { batchOk: false }],
  [{ count: 6 }, 750, { batchOk: false, buyHandles: 5 }],
  [{ count: "many" }, 750, { n: 1, buyHandles: 0 }],
])("a plan for %o with %i XP", ({ count, ...options }, xp, figures) => {
  expect(forgePlan(SWORD, count, options, workshop(xp))).toMatchObject(figures);
});

test("what is missing is said, and handles are bought from who has them", () => {
  const state = workshop();
  const issue = (count: number, buys = true) =>
    startIssue(forgePlan(SWORD, count, {}, state), buys);
  expect(issue(7)).toBe("Not enough free iron or charcoal — buy materials first.");
  // One handle is there, so three swords lack two, which may be bought.
  expect(issue(3)).toBe("");
  expect(issue(3, false)).toBe('Short 2 handle(s) — tick "buy" or log a purchase.');
  const line = { seller: "Bessa", item: "Axe handles", qty: 1, price: 1, unit: "", notes: "" };
  state.story.sellerStock = [line];
  expect(issue(3)).toMatch(/^Bessa only has 1 handle/);
  // Two swords lack just one handle, which is the last that Bessa has.
  startProject(state, { recipe: SWORD, count: 2 });
  expect(state.story.sellerStock[0]!.qty).toBe(0);
  expect(state.ledger).toMatchObject([{ change: -0.3, purse: "carried", category: "Purchase" }]);
  // Iron and charcoal stay on hand until completion and are only reserved, 6 and 4 for two swords.
  expect(stock(state)).toEqual({
    "Workable iron": [20, 6],
    Charcoal: [15, 4],
    "Ash handle": [2, 2],
  });
});

test("a fine sword needs a passed check, and a failed one more work", () => {
  const state = workshop();
  const { id } = startProject(state, { recipe: SWORD, count: 1, fine: true });
  const done = { iron: 3, charcoal: 3, handles: 1, xp: 35, outName: "Longsword (fine)", outQty: 1 };
  // 12 fails the check and 13 passes it below; rework clears the failed result in between.
  noteQuality(state, id, 12);
  expect(() => completeCraft(state, id, done)).toThrow("Pass the fine-quality check");
  rework(state, id);
  expect(state.crafting[0]).toMatchObject({ hoursReq: 6.2, quality: null, plan: { charcoal: 3 } });
  noteQuality(state, id, 13);
  state.contracts = [
    { id: "COM-004", client: "Tobin", objective: "A sword", status: "Accepted", pay: 75 },
  ];
  state.crafting[0]!.contract = "com-004";
  logWork(state, id, 1.5);
  // 6.2 hours less the 1.5 logged leave 4.7, and the 40 asked for are cut down to that.
  expect(hoursToLog(state.crafting[0]!, 40)).toBe(4.7);
  expect(() => completeCraft(state, id, { ...done, workLeft: 5 })).toThrow("Only 4.7 work hours");
  expect(() => completeCraft(state, id, { ...done, iron: 21 })).toThrow("Not enough iron");
  expect(() => completeCraft(state, id, { ...done, xp: 1.5 })).toThrow("XP must be a whole number");
  completeCraft(state, id, { ...done, workLeft: 4.7, note: "A beauty" });
  // The refused attempts have used nothing up: 20 - 3 iron and 15 - 3 charcoal remain, and the
  // sword is held for the contract although the job names it in lower case.
  expect(stock(state)).toEqual({
    "Workable iron": [17, 0],
    Charcoal: [12, 0],
    "Ash handle": [0, 0],
    "Longsword (fine)": [1, 1],
  });
  expect(state.meta.time).toBe("2:12 p.m.");
  expect(state.xpLog.at(-1)).toMatchObject({ smithXP: 35, relatedId: id });
  expect(() => completeCraft(state, id, done)).toThrow("no longer awaiting completion");
});

test("a job uses the material of who planned it, whoever sits at the keyboard by then", () => {
  const state = workshop(750, "Birch");
  bells(state, "H-002", 4);
  const [first, second, third] = [1, 1, 1].map((count) =>
    startProject(state, { recipe: SWORD, count }),
  );
  switchTo(state, "H-002");
  // Birch's own id EQ-001 are bells.
  expect(forgePlan(SWORD, 1, {}, state)).toMatchObject({ haveIron: 4, haveCoal: 0 });
  // Completing, abandoning and removing must each release the reservation in the first hero's bag,
  // not in that of Birch, who is at the keyboard.
  completeCraft(state, first!.id, { iron: 3, charcoal: 2, xp: 25, outName: "Sword", outQty: 1 });
  abandon(state, second!.id);
  remove(state, "crafting", third!.id);
  expect(stock(state, "H-002")).toEqual({ "Silver bells": [9, 0], "Workable iron": [4, 0] });
  // Only the completed job used iron, 20 - 3 = 17, and nothing stays reserved for the other two.
  expect(stock(state, "H-001")).toMatchObject({ "Workable iron": [17, 0], Sword: [1, 0] });
  expect(view(state, "H-001").xpLog).toHaveLength(2);
});
