/*
 * Checks who acts while combatants roll, join and leave. `combat.turn` is a place in the sorted
 * order, not in the list, so a change to either has to move it along with whoever acts. Most tests
 * begin with the same three foes and compare the name of the one acting together with the round.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { partyOf } from "../party/samples";
import { addFoe } from "./foes";
import { acting, note, order, passTurn, removeCombatant, setInitiative } from "./order";
import { fighter, fightOf } from "./samples";

const names = (state: CampaignState): string[] => order(state.combat.list).map(({ name }) => name);
const turn = ({ combat }: CampaignState): unknown => [acting(combat)?.name, combat.round];

/**
 * The list runs Wolf, Bear, Crow, but the turns run Bear 15, Crow 9, Wolf 5, so place 0 is Bear.
 */
const three = (): CampaignState =>
  fightOf(
    partyOf("Ash"),
    fighter("Wolf", { init: 5 }),
    fighter("Bear", { init: 15 }),
    fighter("Crow", { init: 9 }),
  );

const orc = { name: "Orc", hp: 9, ac: 12, init: 0, attack: "", notes: "" };

test("the highest initiative comes first, one not rolled yet last, ties by bonus", () => {
  const state = fightOf(
    partyOf("Ash"),
    fighter("unrolled", { init: null, initBonus: 9 }),
    fighter("slow", { init: -2 }),
    fighter("tied", { init: 15, initBonus: 1 }),
    fighter("quick", { init: 15, initBonus: 3 }),
    fighter("tied too", { init: 15, initBonus: 1 }),
  );
  // A missing roll ranks as -99, below even -2, whatever its bonus. The two with equal roll and
  // bonus stay in list order because the sort is stable.
  expect(names(state)).toEqual(["quick", "tied", "tied too", "slow", "unrolled"]);
});

test("until the turn has moved on, the highest initiative acts; then whoever acts keeps it", () => {
  const state = three();
  const [wolf, bear] = state.combat.list;
  // The turn hasn't moved yet, so Wolf's 20 takes it from Bear. As everybody has now rolled, this
  // call also marks the first turn as under way.
  setInitiative(state.combat, wolf!, 20);
  expect(turn(state)).toEqual(["Wolf", 1]);

  passTurn(state.combat, 1);
  expect(turn(state)).toEqual(["Bear", 1]);
  addFoe(state.combat, orc, 25);
  setInitiative(state.combat, wolf!, 1);
  expect(turn(state)).toEqual(["Bear", 1]);
  // Bear drops behind Crow's 9 while acting, and `turn` follows it from place 1 to place 2.
  setInitiative(state.combat, bear!, 2);
  expect(names(state)).toEqual(["Orc", "Crow", "Bear", "Wolf"]);
  expect(turn(state)).toEqual(["Bear", 1]);
});

test("once everybody has rolled, a late foe doesn't take the first turn away", () => {
  const state = three();
  const [wolf] = state.combat.list;
  // One missing roll keeps the first turn open, so the Orc's 16 may still take it from Bear's 15.
  wolf!.init = null;
  addFoe(state.combat, orc, 16);
  expect(turn(state)).toEqual(["Orc", 1]);
  setInitiative(state.combat, wolf!, 20);
  expect(turn(state)).toEqual(["Wolf", 1]);
  // Wolf's roll was the last one missing. The Orc's 25 now only goes ahead in line, and Wolf acts
  // from place 1.
  addFoe(state.combat, orc, 25);
  expect(turn(state)).toEqual(["Wolf", 1]);
});

test("once it has moved on, even the first in line keeps the turn", () => {
  const state = three();
  passTurn(state.combat, 1);
  removeCombatant(state, "Bear");
  // Crow moves up from place 1 to 0 as Bear leaves. Place 0 alone doesn't reopen the first turn,
  // because `turned` stays set.
  expect([turn(state), state.combat.turn]).toEqual([["Crow", 1], 0]);
  addFoe(state.combat, orc, 25);
  expect(turn(state)).toEqual(["Crow", 1]);
});

test.each([
  ["the last, acting: the first acts and a round begins", 2, "Wolf", ["Bear", 2]],
  ["the first, acting: the next acts", 0, "Bear", ["Crow", 1]],
  ["one before", 1, "Bear", ["Crow", 1]],
  ["one after", 1, "Wolf", ["Crow", 1]],
  ["nobody", 1, "Yeti", ["Crow", 1]],
])("removing %s", (_, at, leaving, then) => {
  const state = three();
  // Wolf leaving from place 2 of three leaves `turn` equal to the new length of 2, so it wraps to
  // 0 and the round goes up. Bear leaving ahead of Crow lowers `turn` from 1 to 0 within the same
  // round.
  passTurn(state.combat, at);
  expect(removeCombatant(state, leaving)).toBe(leaving !== "Yeti");
  expect(turn(state)).toEqual(then);
});

test("the log keeps its newest 60 lines", () => {
  const { combat } = three();
  for (let line = 1; line <= 61; line++) note(combat, `line ${line}`);
  expect([combat.log.length, combat.log[0], combat.log.at(-1)!.text]).toEqual([
    60,
    { r: 1, text: "line 61" },
    "line 2",
  ]);
});
