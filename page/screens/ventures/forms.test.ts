// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { gold } from "../../rules/actions/gold";
import { upsertStaff } from "../../rules/economy/ventures/crew";
import { treasury } from "../../rules/economy/ventures/logs";
import { shopOf } from "../../rules/economy/ventures/samples";
import { stockChange } from "../../rules/economy/ventures/stock";
import { quest } from "../../rules/update/quests";
import "../../kit/ui";
import "../../rules/party";
import { editContract } from "../contracts/forms";
import { editEntry } from "../gold/entry-form";
import { editStaff } from "./crew-form";
import { moneyForm, settleBooks } from "./money-forms";
import { stockForm } from "./stock-forms";
import { editVenture } from "./venture-form";

/**
 * Fields are found by the id f_ plus their key, so renaming a key in a form breaks the tests that
 * fill it.
 */
const box = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
/**
 * Takes the last button in the row of actions, so the tests rely on Save standing last.
 */
const save = () => document.querySelector<HTMLElement>(".actions button:last-child")!.click();
const isOpen = () => !!document.querySelector(".modal-back");
const told = () => document.querySelector(".toast.bad span")?.textContent;
const options = (key: string) =>
  [...box(key).querySelectorAll("option")].map((one) => one.textContent);
/**
 * Reads the state anew at each call, so that an expectation sees the venture as the latest commit
 * or undo left it.
 */
const shop = () => get().ventures![0]!;

// The page is emptied as well as the state renewed; otherwise a form or a notice left by one test
// could answer the queries of the next.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  setState(shopOf({}, "Birch").state);
});

test("a venture whose owner has left is asked for a new one, and none is taken for granted", () => {
  // H-009 is none of the heroes on offer, so the form has to show the gap as an option of its own
  // and must not quietly pick Ash or Birch.
  Object.assign(shop(), { books: "shared", owner: "H-009" });
  editVenture("VEN-001");
  expect(options("owner")).toEqual(["Former owner — choose an owner", "Ash", "Birch"]);
  box("name").value = "Hook & Lantern";
  box("owner").value = "H-002";
  save();
  expect(shop()).toMatchObject({ name: "Hook & Lantern", owner: "H-002" });
  moneyForm("VEN-001");
  // The owner's own gold: nothing could be paid in or taken out.
  expect(options("what")).toEqual(["Income", "Expense"]);
});

test("what the story changes while the crew form is open stays", () => {
  // The books are settled through Day 3, so four days are open on Day 7. They are owed at the old
  // wage, 4 × 2 = 8 gp of arrears, and the new wage of 4 counts from Day 7.
  upsertStaff(get(), shop(), { name: "Ana", wage: 2 });
  get().meta.day = 7;
  editStaff("VEN-001", "HIRE-001");
  // The role arrives after the form was opened without it. Saving may write only the wage that was
  // changed, or the empty role would wipe out "Cook".
  commit("A reply", (now) => upsertStaff(now, now.ventures![0]!, { name: "Ana", role: "Cook" }));
  box("wage").value = "4";
  save();
  expect(shop().staff).toMatchObject([{ role: "Cook", wage: 4, arrears: 8, wageFrom: 7 }]);
  settleBooks("VEN-001");
  expect(treasury(shop())).toBe(-8);
  expect(get().journal.at(-1)!.v).toBe(
    "Settled 4 day(s): −8 gp wages, treasury short by 8 gp (a debt).",
  );
  // The undo gives back the name of the step it reversed, and the treasury returns from −8 to 0
  // with it.
  expect(undo()).toBe("Lantern & Hook: books reviewed");
  expect(treasury(shop())).toBe(0);
});

test("books that can't be settled say why", () => {
  shop().books = "shared";
  // Two days are open on Day 5, which makes 2 × 60 = 120 gp in wages; the 20 gp in the message is
  // what the owner's purse lacks.
  upsertStaff(get(), shop(), { name: "Ana", wage: 60 });
  get().meta.day = 5;
  settleBooks("VEN-001");
  expect(told()).toBe(
    "Not settled: add 20 gp to the owner’s stored purse. Unpaid entries are retained.",
  );
  // A refused settlement must leave the settled day where it was, or the two days would count as
  // paid.
  expect(shop().paidThrough).toBe(3);
});

test("goods that aren't there can't go, and the form stays open", () => {
  stockForm("VEN-001");
  box("name").value = "Lamp";
  box("qty").value = "-1";
  save();
  // The refusal comes before the commit, so the stock is still empty and the form can be
  // corrected.
  expect([told(), isOpen(), shop().stock]).toEqual(["Only 0 on hand", true, []]);
});

test("goods are called as the form calls them", () => {
  // The misspelt name is deliberate: saving has to rename STK-001, not add a second row called
  // Lamp.
  stockChange(get(), shop(), { name: "Lapm", qty: 2 });
  stockForm("VEN-001", "STK-001");
  box("name").value = "Lamp";
  box("qty").value = "1";
  save();
  expect(shop().stock).toMatchObject([{ id: "STK-001", name: "Lamp", unit: "item" }]);
});

test("a quest that the story finished while its form was open stays finished", () => {
  const { x } = quest(get(), { title: "The lost mine", giver: "Bo" })!;
  editContract(x.id);
  // The form still holds the status from before this commit, so saving the notes must not write
  // the old status back.
  commit("A reply", (now) => quest(now, { id: x.id, status: "done" }));
  box("notes").value = "Bring a lamp";
  save();
  expect(get().contracts).toMatchObject([{ status: "Complete", notes: "Bring a lamp" }]);
});

test("a ledger entry is corrected where it stands by then", () => {
  const [first, second] = ["Inn", "Toll"].map((desc) => gold(get(), { desc, change: -1 }));
  editEntry(second!.id);
  // Removing the first entry moves the second from index 1 to 0, so the form has to find its entry
  // by id and not by position.
  commit("A reply", ({ ledger }) => ledger.splice(0, 1));
  box("change").value = "-3";
  save();
  expect(get().ledger).toMatchObject([{ desc: "Toll", change: -3 }]);
  expect(first!.change).toBe(-1);
});
