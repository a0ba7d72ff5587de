/*
 * Checks two repairs to the party record of a saved campaign. The first tests call ensure, which
 * rebuilds the list of used ids, the party itself and its active hero; the later ones call
 * migrate, which goes on to mend the data of each parked hero. Most start from a sound party by
 * partyOf and damage it on purpose.
 */
import { afterEach, expect, test } from "vitest";
import { migrate as migrateCampaign } from "../../campaign/migrate";
import { smallSave } from "../../campaign/migrate/samples";
import type { CampaignState, Item, Party } from "../../campaign/record";
import { TW } from "../../tw";
import { hero, packOf } from "../heroes/model";
import { ensure } from "./ensure";
import { migrate } from "./migrate";
import { partyOf } from "./samples";

afterEach(() => {
  // TW is one object shared by these tests, so equipment left on it would reach the next one.
  delete TW.equipment;
});

test("a hero id that anything still names is never free again", () => {
  const state = partyOf("Ash", "Birch");
  // The 7 is not a string and must be dropped, while H-003 stays although no hero has it.
  state.party!.usedIds = ["H-003", 7] as string[];
  Object.assign(state, {
    encounters: [{ participants: [{ id: "H-004", name: "Gone" }] }],
    ventures: [{ id: "VEN-001", owner: "H-007" }, { id: "VEN-002" }],
    guild: {
      members: [
        { id: "M-1", inParty: "H-008" },
        { id: "M-2", inParty: "" },
      ],
    },
  });
  state.combat.participants = [{ id: "H-005", name: "Gone too" }];
  state.saga.turns = [
    { id: "T1", role: "player", heroId: "H-006", text: "", at: 0, day: 1, time: "" },
    { id: "N2", role: "note", text: "", at: 0, day: 1, time: "" },
  ];
  // The comparison minds the order: ids already listed, then the party's heroes, then those named
  // elsewhere. A venture without an owner, a member with an empty inParty and a note without a
  // heroId add nothing.
  expect(ensure(state).usedIds).toEqual([
    "H-003",
    "H-001",
    "H-002",
    "H-004",
    "H-005",
    "H-006",
    "H-007",
    "H-008",
  ]);
});

// Nothing of the old record survives, neither takeTurns nor the used H-007.
test.each([
  ["missing", undefined],
  ["without heroes", { active: "H-007", heroes: [], usedIds: ["H-007"], takeTurns: true }],
  ["with heroes that are no list", { active: "H-001", heroes: {} }],
])("a party record %s is made anew around the hero at the keyboard", (_, party) => {
  const state = partyOf("Ash");
  state.party = party as Party;
  expect(ensure(state)).toEqual({
    active: "H-001",
    heroes: [{ id: "H-001", player: "", color: "#ff9c4a" }],
    usedIds: ["H-001"],
  });
});

test("an active hero who isn't there gives way to the one whose data is in play", () => {
  const state = partyOf("Ash", "Birch");
  // With Birch now first in the list, simply taking the first row would give the wrong hero.
  state.party!.heroes.reverse();
  state.party!.active = "H-009";
  expect(ensure(state).active).toBe("H-001");
});

test("a parked hero of an old save is made whole, with nobody else's attacks", () => {
  // Conditions kept as one text must become a list, and gold kept as text a number.
  const broken = { character: { name: "Birch", conditions: "Prone; Poisoned" }, goldCarried: "12" };
  const party = {
    active: "H-001",
    heroes: [
      { id: "H-001", color: "red" },
      { id: "H-002", color: "red", bundle: broken },
      { id: "H-003", bundle: { items: [null, { id: "EQ-001", name: "Rope" }], ledger: "x" } },
    ],
  };
  const state = migrate(migrateCampaign(smallSave({ party })) as CampaignState);
  // "red" is replaced by a colour that goes with the hero's place in the list, so the two red rows
  // end up different.
  expect(state.party!.heroes.map((row) => row.color)).toEqual(["#ff9c4a", "#39e6d2", "#b481f7"]);
  // Birch's attacks must come out as an empty list of their own.
  expect(packOf(state, "H-002")).toMatchObject({
    goldCarried: 12,
    openingGold: 0,
    items: [],
    caches: [],
    features: [],
    character: {
      conditions: ["Prone", "Poisoned"],
      hp: { cur: 1, max: 1 },
      hitDice: { cur: 1, max: 1 },
      attacks: [],
      skillProfs: [],
      saveProfs: [],
      abilities: { STR: 10 },
      level: 1,
    },
  });
  expect(packOf(state, "H-003")).toMatchObject({
    character: { name: "Hero" },
    itemNames: { "EQ-001": "Rope" },
    ledger: [],
  });
});

test("gear and spells are brought up to date on each parked hero", () => {
  const state = partyOf("Ash", "Birch", "Cole");
  for (const id of ["H-002", "H-003"]) {
    const { items, character } = packOf(state, id);
    items.push({ id: "EQ-001", name: "Longsword", location: "Equipped" } as Item);
    // The old weapon slot should turn into mainHand, and the Wizard class should bring
    // spellcasting by INT.
    Object.assign(character, { classPath: "Wizard", equipped: { weapon: "EQ-001" } });
  }
  migrate(state);
  for (const id of ["H-002", "H-003"]) {
    const { character } = hero(state, id)!.bundle!;
    expect(character.equipped).toEqual({ mainHand: "EQ-001" });
    expect(character.spellcasting).toMatchObject({ ability: "INT" });
  }
});
