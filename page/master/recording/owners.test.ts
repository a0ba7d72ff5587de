/*
 * Sends invented replies through record and checks whose change each part of the update becomes.
 * The party is Aster Moss, Birch Lee and the companion Wren, and hear records for H-001, who is
 * Aster. In the turn's change lines, what giveToOwners leaves at the top level bears no name,
 * while what it files under "heroes" starts with the hero's full name.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import type { GameMasterTurn } from "../../campaign/record";
import { core } from "../../rules/core";
import { list } from "../../rules/heroes/list";
import { record } from "./record";

// Everyone stands at 9 of 10 hit points, so the 5 and 4 in the rows below are real losses.
beforeEach(() => {
  play("Aster Moss", "Birch Lee");
  core.commit("A dog", (state) => {
    core.applyUpdate(state, { companions: { name: "Wren", species: "Human", class: "Cleric" } });
    for (const { view } of list(state)) Object.assign(view.character.hp, { cur: 9, max: 10 });
  });
});

const hear = (update: object): GameMasterTurn =>
  record(replyWith(update, "Rain."), { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;

// Aster's own wound stays at the top level, but under "heroes" even "You" turns into "Aster Moss:
// …". The miller is nobody known, so his net stays with whoever acts.
test.each<[update: object, told: string[]]>([
  [{ character: { name: "Birch", hp: { cur: 5 } } }, ["Birch Lee: Character: hp"]],
  [{ character: { name: "Aster", hp: { cur: 5 } } }, ["Character: hp"]],
  [{ gold: [{ hero: "Birch", desc: "Toll", change: -2 }] }, ["Birch Lee: −2 gp — Toll"]],
  [{ newItems: [{ name: "Net", owner: "Birch Lee" }] }, ["Birch Lee: New item EQ-001 Net ×1"]],
  [{ newItems: [{ name: "Net", owner: "the miller" }] }, ["New item EQ-001 Net ×1"]],
  [
    {
      xp: [
        { name: "Birch", charXP: 5 },
        { activity: "A song", charXP: 9 },
      ],
    },
    ["XP: +9 character — A song", expect.stringMatching(/^Birch Lee: XP: \+5 character/)],
  ],
  [{ character: { name: "you", hp: 5 } }, ["Character: hp"]],
  [{ heroes: [{ hero: "Birch", new_items: ["Net"] }] }, ["Birch Lee: New item EQ-001 Net ×1"]],
  [
    { heroes: { You: { hp: 4 }, "Aster Moss": { gold: -1 } } },
    ["Aster Moss: Character: hp", "Aster Moss: −1 gp — Told in the story"],
  ],
  [{ companions: [{ name: "Wren", hp: 4 }] }, ["Wren: Character: hp"]],
  [{ companions: [{ name: "Wren", newItems: ["Net"] }] }, ["Wren: New item EQ-001 Net ×1"]],
  [{ companions: [{ name: "Wren", left: true }] }, ["Wren leaves the party"]],
  [
    { heroes: { everyone: { newItems: ["Net"] } } },
    ["Aster Moss", "Birch Lee", "Wren"].map((name) => `${name}: New item EQ-001 Net ×1`),
  ],
])("%j is for whom it names", (update, told) => {
  expect(hear(update)).toMatchObject({ changes: told, warnings: [] });
  // Had the name "Birch" stayed in "character", it would have renamed Aster.
  expect(list(core.get())[0]!.name).toBe("Aster Moss");
});

test("a name that nobody has yet is a new one", () => {
  // Sharing "Moss" with Aster is no match, so sheet leaves the name where it is.
  hear({ character: { name: "Captain Moss" } });
  expect(core.get().character.name).toBe("Captain Moss");
});

test("a roll for all is one for each player's hero", () => {
  // "all" covers those in the scene without the gm mark, which leaves Wren out: two rolls, then
  // Birch's.
  const asked = [
    { check: "Stealth", DC: 12, hero: "all" },
    { label: "Lift", hero: "Birch" },
  ];
  const { rolls = [] } = hear({ rolls: asked });
  expect(rolls).toEqual([
    { done: false, skill: "Stealth", dc: 12, hero: "Aster Moss" },
    { done: false, skill: "Stealth", dc: 12, hero: "Birch Lee" },
    { done: false, label: "Lift", hero: "Birch Lee" },
  ]);
});
