/*
 * Tests who has the keyboard: the bare switch on a state, the order of turns, and the buttons that
 * go through the live campaign. A switch swaps the campaign's own slots with the bundle of a
 * parked hero, so the tests compare objects by identity as well as by value. The button tests need
 * `setState` first, as `switchUI` works on the open campaign.
 */
import { afterEach, expect, test } from "vitest";
import { get, open, setState } from "../../campaign/live/open";
import { canUndo, clearUndo } from "../../campaign/live/undo";
import { type Combatant, HERO_KEYS } from "../../campaign/record";
import { TW } from "../../tw";
import { nextUp } from "../heroes/list";
import { activeId, hero, packOf } from "../heroes/model";
import { switchTo, switchUI } from "./keyboard";
import { partyOf } from "./samples";

// `TW`, `open` and the undo steps are shared by all tests here, so what one sets must not reach
// the next.
afterEach(() => {
  open.remote = false;
  delete TW.coop;
  delete TW.core;
  clearUndo();
});

const fighter = (parts: Partial<Combatant>): Combatant => ({
  id: "x",
  name: "?",
  init: 3,
  initBonus: 0,
  ac: 10,
  conditions: [],
  ...parts,
});

test("the keyboard passes on without copying, and everything comes back with it", () => {
  const state = partyOf("Ash", "Birch");
  state.meta.goldCarried = 7;
  const [ash, birch] = [packOf(state, "H-001"), packOf(state, "H-002")];
  expect(switchTo(state, "H-002")).toBe(true);
  // `toBe` asks for the very same object, so a switch that copied a slot would fail.
  for (const key of HERO_KEYS) expect(state[key]).toBe(birch[key]);
  expect([activeId(state), state.meta.goldCarried]).toEqual(["H-002", 15]);
  // Only a parked hero has a bundle. Ash now has one, and Birch's is gone because it lies in the
  // campaign's slots.
  expect(state.party!.heroes.map((row) => !!row.bundle)).toEqual([true, false]);

  expect(switchTo(state, "H-001")).toBe(true);
  for (const key of HERO_KEYS) expect(state[key]).toBe(ash[key]);
  expect(state.meta.goldCarried).toBe(7);

  // A hero who has the keyboard already and one who isn't in the party both give false.
  expect(switchTo(state, "H-001")).toBe(false);
  expect(switchTo(state, "H-009")).toBe(false);
});

test("in a fight the keyboard's row changes its hero", () => {
  const state = partyOf("Ash", "Birch");
  state.combat.list = [
    fighter({ id: "pc", pc: true, name: "Ash" }),
    fighter({ id: "hero-H-002", hero: "H-002", name: "Birch" }),
    fighter({ id: "wolf", name: "Wolf" }),
  ];
  switchTo(state, "H-002");
  // The rows keep their ids and places; only the marks `pc` and `hero` change over. The row with
  // the id "pc" is thus still Ash's after Birch has taken the keyboard.
  expect(state.combat.list).toEqual([
    fighter({ id: "pc", pc: false, hero: "H-001", name: "Ash" }),
    fighter({ id: "hero-H-002", pc: true, name: "Birch" }),
    fighter({ id: "wolf", name: "Wolf" }),
  ]);
});

test("the turn goes round the heroes who can play", () => {
  // Birch is away, Wolf is a companion and Dara is dead, which leaves Ash and Cole to take turns.
  const state = partyOf("Ash", "Birch", "Cole", "Wolf", "Dara");
  hero(state, "H-002")!.away = true;
  Object.assign(hero(state, "H-004")!, { companion: true });
  packOf(state, "H-005").character.conditions = ["Dead"];
  expect(nextUp(state)?.name).toBe("Cole");
  switchTo(state, "H-003");
  expect(nextUp(state)?.name).toBe("Ash");
  // From Birch, who is away, the turn goes to Ash and not on to Cole.
  switchTo(state, "H-002");
  expect(nextUp(state)?.name).toBe("Ash");

  // A companion joins the round once their control is "me". With Cole and Wolf not present only
  // Ash is left, and one hero alone has nobody next.
  hero(state, "H-004")!.control = "me";
  switchTo(state, "H-003");
  expect(nextUp(state)?.name).toBe("Wolf");
  for (const id of ["H-003", "H-004"]) hero(state, id)!.present = false;
  expect(nextUp(state)).toBeUndefined();
  expect(nextUp(partyOf("Ash"))).toBeUndefined();
});

test("the hero buttons make one step that can be undone, and none for nothing", () => {
  setState(partyOf("Ash", "Birch"));
  // Both calls return before `commit`, so no step to undo is made.
  switchUI("H-001");
  switchUI("H-009");
  expect(canUndo()).toBe(false);
  switchUI("H-002");
  expect([activeId(get()), canUndo()]).toEqual(["H-002", true]);
});

test("a guest takes the keyboard of their own hero only", () => {
  setState(partyOf("Ash", "Birch", "Cole"));
  const asked: string[] = [];
  open.remote = true;
  TW.coop = { role: "guest", heroId: "H-003" } as never;
  // The stub only notes the label it is given. One label shows that the click on Birch stopped at
  // the guest lock, while the guest's own hero got through.
  TW.core = { guestCommit: (label: string) => void asked.push(label) } as never;
  switchUI("H-002");
  switchUI("H-003");
  expect(asked).toEqual(["Now playing Cole"]);
});
