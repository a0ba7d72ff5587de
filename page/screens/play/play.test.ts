// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { insertDice, type TestDice } from "../../../tests/fixtures/dice";
import { insertDisk } from "../../../tests/fixtures/disk";
import { onHandOf } from "../../campaign/figures/derive";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { newItem } from "../../rules/actions/items";
import { view } from "../../rules/heroes/model";
import { switchTo } from "../../rules/party/keyboard";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../master/answering";
import "../../rules/party";
import { flows } from ".";
import { healedBy } from "./rests";

/**
 * Replaced before each test. A throw stays in the air until land is called, which lets a test
 * change the state in between.
 */
let dice: TestDice;

// Starts each test with Ash (H-001) at the keyboard and Birch (H-002) in the party. Ash has 4 of
// 20 HP and two d8 Hit Dice, the figures that the expected results below are counted from.
// Emptying the page removes dialogs and notices of the test before.
beforeEach(() => {
  insertDisk();
  dice = insertDice();
  document.body.replaceChildren();
  const state = partyOf("Ash", "Birch");
  state.settings.deathRule = "standard";
  Object.assign(state.character, { hp: { cur: 4, max: 20 }, hitDie: "d8" });
  state.character.hitDice = { cur: 2, max: 2 };
  setState(state);
});

// Restores the clock even when the test with fake timers fails, so the tests after it are not left
// waiting.
afterEach(() => vi.useRealTimers());

/**
 * Form fields carry the id "f_" plus their key.
 */
const box = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
/**
 * Finds a dialog button by its exact text; if there is none, the click throws and the test fails
 * at that point.
 */
const press = (words: string) =>
  [...document.querySelectorAll<HTMLElement>(".modal-back .actions button")]
    .find((button) => button.textContent === words)!
    .click();
/**
 * Gives undefined when no dialog is open, which one test relies on.
 */
const title = () => document.querySelector(".modal-back h2")?.textContent;
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);

// The modifier counts once per die: 1 and 6 with CON 2 give 7 + 4 = 11, and with CON -1 they give
// 7 - 2 = 5. Without dice nothing is healed, whatever the modifier.
test.each([
  [[1, 6], -1, 5],
  [[1, 6], 2, 11],
  [[], 3, 0],
])("Hit Dice that show %o with CON %i heal %i", (faces, con, healed) => {
  expect(healedBy(faces, con)).toBe(healed);
});

/** Dice that show each face, as the real ones tell it. */
function show(...faces: number[]): void {
  // The present roll is kept first, because the replacement calls it and changes just the dice in
  // its result.
  const { roll } = TW.dice!;
  TW.dice!.roll = (options) => {
    const result = roll(options)!;
    return Object.assign(result, { dice: faces.map((value) => ({ sides: 8, value })) });
  };
}

test("a short rest is the hero's who rolled, whoever has the keyboard by then", async () => {
  show(5);
  flows.shortRest();
  box("dice").value = "1";
  press("Take short rest");
  // Hands the keyboard to Birch while the dice are still in the air.
  commit("Now playing Birch", (state) => switchTo(state, "H-002"), { silent: true });
  await dice.land();
  const { hp, hitDice } = view(get(), "H-001").character;
  // Ash's 4 HP and the face 5 make 9, and one of the two Hit Dice is spent.
  expect([hp.cur, hitDice.cur]).toEqual([9, 1]);
  // Undo returns the label of the step it takes back, so this shows that the healing was one step
  // of its own.
  expect(undo()).toBe("Short rest · healed 5");
  expect(view(get(), "H-001").character.hp.cur).toBe(4);
});

test("dice that land in another campaign change nothing", async () => {
  show(5);
  flows.shortRest();
  box("dice").value = "1";
  press("Take short rest");
  const other = partyOf("Cedar");
  other.campaign.id = "another";
  setState(other);
  // Kept as text, because comparing the object with itself would hide a change made in place.
  const before = JSON.stringify(other);
  await dice.land();
  expect(JSON.stringify(get())).toBe(before);
});

test("more Hit Dice than are left are refused before anything is rolled", () => {
  flows.shortRest();
  box("dice").value = "3";
  press("Take short rest");
  expect(notices()).toEqual(["Choose a whole number of available Hit Dice."]);
  // The notice alone would not show that the refusal came before the throw.
  expect(dice.thrown).toEqual([]);
});

test("a night's meal is this hero's food, never the arrows with the usual id", () => {
  commit("Pack", (state) => {
    // The arrows take the id that the settings name for food, while the real food has another one.
    // A rest that trusted the id would eat an arrow.
    const food = state.settings.resources.food;
    newItem(state, { id: food, name: "Arrows", location: "Carried", qty: 20 });
    newItem(state, { id: "EQ-077", name: "Trail rations", location: "Carried", qty: 2 });
  });
  flows.longRest();
  expect(box("ate").checked).toBe(true);
  press("Rest 8 hours");
  // One of two rations is eaten, and all 20 arrows are still there.
  expect(onHandOf(get())).toMatchObject({ "EQ-077": 1, [get().settings.resources.food]: 20 });
  commit("Lost", (state) => {
    // Rations in Storage are not at hand for a meal, so the next rest must offer the box disabled.
    state.items.find(({ id }) => id === "EQ-077")!.location = "Storage";
  });
  get().settings.relaxedRests = true;
  flows.longRest();
  expect(box("ate").disabled).toBe(true);
});

test("two presses are one death save, and it counts for who rolled it", async () => {
  commit("Down", ({ character }) => Object.assign(character, { hp: { cur: 0, max: 20 } }));
  // Two faces are ready, so a wrongly accepted second throw would show up as a second failure.
  dice.faces = [4, 4];
  flows.deathSave();
  flows.deathSave();
  commit("Now playing Birch", (state) => switchTo(state, "H-002"), { silent: true });
  await dice.land();
  expect(view(get(), "H-001").character.deathSaves).toEqual({ ok: 0, fail: 1 });
  // A save for a hero who is not in the party ends in a notice instead of an error.
  flows.recordDeathSave({ total: 3, natural: 3 }, "H-009");
  expect(notices().at(-1)).toMatch(/no longer in the party/);
});

test("the save that a reply asks for is thrown once, from whichever button", async () => {
  commit("Down", ({ character, saga }) => {
    Object.assign(character, { hp: { cur: 0, max: 20 } });
    // The open roll that the reply asks for; a save thrown from the dialog has to tick it off.
    const rolls = [{ label: "Death save", death: true, hero: "Ash", done: false }];
    const moment = { id: "T9", at: 0, day: 1, time: "8:00 a.m." };
    saga.turns.push({ ...moment, role: "gm", text: "Ash falls.", rolls, heroId: "H-001" });
  });
  dice.faces = [14];
  flows.deathSave();
  await dice.land();
  expect(get().character.deathSaves).toEqual({ ok: 1, fail: 0 });
  // The 14 counts as one success, and the same throw marks the asked roll as done, so it is not
  // owed a second time.
  expect(get().saga.turns.find(({ id }) => id === "T9")).toMatchObject({ rolls: [{ done: true }] });
});

test.each([true, false])(
  "the third failure under the respawn rule asks (healed first: %s)",
  (healed) => {
    vi.useFakeTimers();
    commit("Down", ({ character, settings }) => {
      settings.deathRule = "respawn";
      // Two failures are already noted, so the 3 recorded below is the third.
      Object.assign(character, { hp: { cur: 0, max: 20 }, deathSaves: { ok: 0, fail: 2 } });
    });
    flows.recordDeathSave({ total: 3, natural: 3 }, "H-001");
    if (healed) commit("Healed", (state) => flows.applyHp(state, "heal", 5));
    // The question comes after a delay. Healing within that time must keep it from opening, so the
    // healed run expects no dialog.
    vi.advanceTimersByTime(1000);
    expect(title()).toBe(healed ? undefined : "Three failed death saves — defeated");
  },
);

test("the dead are not healed, and no step says so", () => {
  commit("Dead", ({ character }) => character.conditions.push("Dead"));
  flows.hp("heal");
  box("amount").value = "5";
  press("Apply");
  expect(notices().at(-1)).toMatch(/^Ash is dead/);
  // The latest step to undo is still the one that set the condition, so the refused healing left
  // none.
  expect(undo()).toBe("Dead");
});

test("an item change is checked against what is there by then", () => {
  commit("Pack", (state) => {
    newItem(state, { id: "EQ-077", name: "Torch", location: "Carried", qty: 2 });
  });
  flows.itemEvent("EQ-077", { qty: -2 });
  commit("A reply", (state) => {
    // Lowers the logged quantity from 2 to 1 while the dialog is open, so a check against the
    // stock at opening would wrongly pass.
    state.materialLog.at(-1)!.qty = 1;
  });
  press("Record");
  expect(notices().at(-1)).toBe("Only 1 on hand — you can't use 2");
});

test("a new item's id follows its kind, and none is given twice", () => {
  commit("Pack", (state) => {
    for (const id of ["TL-001", "TL-004"]) newItem(state, { id, name: id, qty: 1 });
  });
  // The gap after TL-001 is not filled; numbering goes on from TL-004 to TL-005.
  flows.newItem({ category: "Tool", name: "Awl" });
  press("Add item");
  expect(get().items.at(-1)).toMatchObject({ id: "TL-005", name: "Awl" });
  // Typed in lower case to show that ids are compared in upper case. The owner reads "TL-004"
  // because the setup used each id as the name too.
  flows.newItem({ name: "Saw", id: "tl-004" });
  press("Add item");
  expect(notices().at(-1)).toMatch(/^TL-004 already belongs to "TL-004"/);
});
