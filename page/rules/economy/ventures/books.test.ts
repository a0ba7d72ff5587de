/*
 * Follows the gold, crew and stock of a venture through whole stories: people are hired, days
 * pass, accounts are settled, and the ledgers are read afterwards. Time moves only when a test
 * writes the campaign's day, so what is owed can be worked out by hand. Most tests lean on the
 * sample shop, Lantern & Hook, whose id is VEN-001. Both kinds of books occur, a treasury of the
 * venture's own and the stored gold of an owner.
 */
import { expect, test } from "vitest";
import { newItem } from "../../actions/items";
import { view } from "../../heroes/model";
import "../../gear";
import { ventures } from ".";
import { moduleBalance, modulePost, moveGold, post } from "./books";
import { upsertStaff } from "./crew";
import { awardCrew, memberTracks } from "./crew-tracks";
import { dailyChange } from "./daily";
import { moveStock } from "./moving-stock";
import { owed } from "./owed";
import { bookEntries } from "./owner";
import { blank, remove } from "./records";
import { shopOf } from "./samples";
import { settle, settleAll } from "./settle";
import { stockChange } from "./stock";

/**
 * Settling gives undefined when there is nothing to do, and so does this.
 */
const lineOf = (settled: ReturnType<typeof settle>) => settled?.lines.join(", ");

// The raise on day 7 fixes 8 gp of arrears, four days at 2, and starts the new wage from there.
// Two days at 4 until she leaves on day 9 make it 16. Saying on day 12 that she has departed must
// not move the day she left, or three idle days would be paid; her return keeps the 16 and counts
// afresh from day 12.
test("wages, a raise, a farewell and a return are paid for the days that were worked", () => {
  const { state, shop } = shopOf();
  const { m: ana } = upsertStaff(state, shop, { name: "Ana", wage: "2" });
  state.meta.day = 7;
  expect(upsertStaff(state, shop, { name: "ANA", wage: 4 })).toEqual({ m: ana, added: false });
  expect(ana).toMatchObject({ name: "Ana", arrears: 8, wageFrom: 7 });
  state.meta.day = 9;
  upsertStaff(state, shop, { id: ana.id, status: "Departed" });
  state.meta.day = 12;
  upsertStaff(state, shop, { name: "Ana", status: "Departed" });
  expect(ana.left).toBe(9);
  expect(owed(state, shop).wages).toBe(16);
  upsertStaff(state, shop, { name: "Ana", status: "Working" });
  expect(ana).toMatchObject({ arrears: 16, hired: 12 });
  expect(lineOf(settle(state, shop))).toBe("−16 gp wages, treasury short by 16 gp (a debt)");
  expect(shop.ledger).toMatchObject([{ id: "VEN-001-G-001", desc: "Wages (arrears)" }]);
  expect(settle(state, shop)).toBeUndefined();
});

// Ten days at the first rates are 20 gp of wages and 10 of rent, a net of −30. The rates change
// again on day 8, but the days up to 13 have been counted already and add nothing on the second
// pass. After settling, paidThrough stays at 13 even when the day goes back to 5.
test("a clock set back pays no day twice", () => {
  const { state, shop } = shopOf();
  const { m: ana } = upsertStaff(state, shop, { name: "Ana", wage: 2 });
  dailyChange(state, shop, { name: "Rent", change: -1 });
  state.meta.day = 13;
  upsertStaff(state, shop, { id: ana.id, wage: 3 });
  dailyChange(state, shop, { name: "Rent", change: -2 });
  state.meta.day = 8;
  upsertStaff(state, shop, { id: ana.id, wage: 2 });
  dailyChange(state, shop, { name: "Rent", change: -1 });
  state.meta.day = 13;
  expect(owed(state, shop)).toMatchObject({ wages: 20, net: -30 });
  settle(state, shop);
  state.meta.day = 5;
  expect(settle(state, shop)).toBeUndefined();
  expect(shop.paidThrough).toBe(13);
});

// Birch starts with no stored gold, so the feast waits and a first settling fails without losing
// it. Dues of 40 are booked at once, since income needs no funds, and then cover the 30. The
// repeated id "dues" books nothing more.
test("shared books use the stored gold of the owner, and wait when it can't pay", () => {
  const { state, shop } = shopOf({ books: "shared", link: "guild", owner: "H-002" }, "Birch");
  const birch = () => view(state, "H-002");
  expect(moduleBalance(state, "guild")).toBe(0);
  expect(modulePost(state, "guild", { desc: "Lantern & Hook: Feast", change: -30 })).toEqual({
    deferred: true,
    change: 0,
    pending: -30,
  });
  expect(settleAll(state)).toEqual([
    "Lantern & Hook: Not settled: add 30 gp to the owner’s stored purse. Unpaid entries are retained.",
  ]);
  modulePost(state, "guild", { id: "dues", desc: "Dues", change: 40 });
  expect(modulePost(state, "guild", { id: "dues", change: 40 })).toHaveProperty("duplicate", true);
  expect(settleAll(state)).toEqual(["Lantern & Hook: -30 gp previously unpaid"]);
  expect(bookEntries(state, shop).map(({ desc, change }) => [desc, change])).toEqual([
    ["Lantern & Hook: Dues", 40],
    ["Lantern & Hook: Previously unpaid: Feast", -30],
  ]);
  expect(birch().ledger).toHaveLength(2);
  // Shared gold is booked with its owner, so the hero at the keyboard has no entry.
  expect(state.ledger).toEqual([]);

  // Once the owner can't be found, even income waits when it comes through modulePost, whereas
  // post refuses outright.
  shop.owner = "H-009";
  expect(modulePost(state, "guild", { desc: "Dues", change: 5 })).toMatchObject({ pending: 5 });
  expect(lineOf(settle(state, shop))).toMatch(/^Not settled: choose a current owner/);
  expect(() => post(state, shop, { change: 1 })).toThrow("Choose a current owner for Lantern");
  expect(ventures.brief(state)[2]).toContain("uses Former owner — choose an owner's gold");
});

// Of 100 gp in storage 60 are paid in, so 41 is one more than the 40 left and 61 one more than the
// treasury holds. Text that is wholly a number is accepted, "5 gp" is not.
test("gold moves between purse and treasury, never more than there is", () => {
  const { state, shop } = shopOf();
  moveGold(state, shop, "60", true);
  expect(() => moveGold(state, shop, 41, true)).toThrow("You only have 40 gp in storage");
  expect(() => moveGold(state, shop, 1, true, "carried")).toThrow("You only have 0 gp on you");
  expect(() => moveGold(state, shop, 61, false)).toThrow("Hook's treasury only holds 60 gp");
  expect(() => moveGold(state, shop, "5 gp", false)).toThrow("must be a nonnegative number");
});

test("the id of a deleted venture is never given again, nor one that a ledger names", () => {
  const { state, shop } = shopOf();
  remove(state, shop);
  expect(blank(state).id).toBe("VEN-002");
  // Forgetting the retired ids leaves the ledger as the only witness: its VEN-007 alone pushes the
  // next number to 8.
  state.retiredRecordIds = {};
  state.ledger.push({ ...post(state, shop, { change: 1 }), relatedId: "VEN-007", notes: "" });
  expect(blank(state).id).toBe("VEN-008");
});

// Moving the sword out must also empty the hand that held it. Its description survives the stay in
// the shop, but it returns as carried, not equipped.
test("a worn sword goes to the shop and comes back the same", () => {
  const { state, shop } = shopOf();
  const sword = { name: "Sword", desc: "With a notch", location: "Equipped", qty: 1 };
  const { id } = newItem(state, sword);
  state.character.equipped = { mainHand: id };
  moveStock(state, shop, { toVenture: true, itemId: id, qty: 1 });
  expect(state.character.equipped).toEqual({});
  expect(() => stockChange(state, shop, { name: "sword", qty: -2 })).toThrow(
    "Lantern & Hook only has 1 item of Sword",
  );
  moveStock(state, shop, { stockId: "STK-001", qty: 1 });
  expect(state.items).toMatchObject([{ desc: "With a notch", location: "Carried" }]);
  state.items[0]!.reserved = 1;
  expect(() => moveStock(state, shop, { toVenture: true, itemId: id, qty: 1 })).toThrow(
    "Sword is held for an order — release the hold first",
  );
});

// Level 2 takes 100 XP and level 3 another 150, hence 250. Asking for level 2 afterwards does not
// lower her. Thirteen slips of 20 would take 260, so the XP stops at 0, and only twelve notes are
// kept. The heroes' own XP log stays empty.
test("the crew levels the heroes' tracks with XP of its own", () => {
  const { state, shop } = shopOf();
  const { m: ana } = upsertStaff(state, shop, { name: "Ana" });
  expect(() => awardCrew(state, ana, { xp: 5 })).toThrow('No skill track called "?"');
  const fishing = { id: "fishing", name: "Fishing", max: 20, base: 100, step: 50, desc: "" };
  state.progression.tracks = [{ ...fishing, milestones: [{ level: 4, unlock: "Nets" }] }];
  awardCrew(state, ana, { track: "fishing", trackLevel: 3 });
  awardCrew(state, ana, { trackLevel: 2 });
  expect(ana).toMatchObject({ trackXP: { fishing: 250 }, level: 3, skill: "Fishing" });
  for (let day = 0; day < 13; day++) awardCrew(state, ana, { xp: -20, activity: `Slip ${day}` });
  expect(ana.trackXP).toEqual({ fishing: 0 });
  expect(ana.xpNotes).toHaveLength(12);
  expect(memberTracks(state, ana)).toMatchObject([{ level: 1, nextXp: 100, reached: [] }]);
  expect(state.xpLog).toEqual([]);
});

test("each module that has something to serve gets its venture, once", () => {
  const { state } = shopOf();
  state.campaign.modules = ["business", "guild", "ventures"];
  state.campaign.labels.business = "Smithy";
  state.campaign.id = "smithy";
  // The second run works on the result of the first and must add no further venture. The guild is
  // switched on but gets none here.
  ventures.migrate(ventures.migrate(state));
  expect(state.ventures!.map(({ name, link }) => [name, link])).toEqual([
    ["Lantern & Hook", ""],
    ["Smithy", "business"],
  ]);
});
