/*
 * Checks that withNewScores moves initiative and attacks by the difference a change of abilities
 * makes, and keeps its hands off what the change wrote itself. The hero's attacks cover a melee
 * weapon, a ranged one, one kept by hand and one without an item.
 */
import { expect, test } from "vitest";
import type { Ability, Attack } from "../../campaign/record";
import { withNewScores } from "./new-scores";
import { heroWith } from "./samples";

const attack = (name: string, fields: Partial<Attack>): Attack => ({
  name,
  bonus: 4,
  damage: "1d8+2",
  type: "",
  ...fields,
});

/** A hero with 14 in every ability, a sword, a bow, and two attacks of other kinds. */
function armed() {
  const all = { STR: 14, DEX: 14, CON: 14, INT: 14, WIS: 14, CHA: 14 };
  const worn = { mainHand: { name: "Longsword" }, offHand: { name: "Shortbow" } };
  const state = heroWith(worn, [], { abilities: all, initiative: 7 });
  // A score of 14 adds 2, so the Longsword's 1d8+5 holds 3 from elsewhere, which must survive
  // every shift.
  state.character.attacks = [
    attack("Longsword", { itemId: "EQ-001", damage: "1d8+5" }),
    attack("Shortbow", { itemId: "EQ-002" }),
    attack("Old sword", { itemId: "EQ-001", manual: true }),
    attack("Bite", { natural: true }),
  ];
  return state;
}

// STR 16 raises the modifier from 2 to 3, so the Longsword goes from 4 to 5 and from 1d8+5 to
// 1d8+6. STR 9 gives -1, three less: 1 and 1d8+2. The manual attack is skipped, and Bite stays
// because no usual ability is passed. DEX 18 adds 2 to the Shortbow and to initiative.
test.each<[Ability, number, string[], number]>([
  ["STR", 16, ["5 1d8+6", "4 1d8+2", "4 1d8+2", "4 1d8+2"], 7],
  ["STR", 9, ["1 1d8+2", "4 1d8+2", "4 1d8+2", "4 1d8+2"], 7],
  ["DEX", 18, ["4 1d8+5", "6 1d8+4", "4 1d8+2", "4 1d8+2"], 9],
  ["CON", 18, ["4 1d8+5", "4 1d8+2", "4 1d8+2", "4 1d8+2"], 7],
])("with %s at %i the attacks are %j", (ability, score, attacks, initiative) => {
  const state = armed();
  const { character } = state;
  withNewScores(state, () => {
    character.abilities[ability] = score;
  });
  expect(character.attacks.map(({ bonus, damage }) => `${bonus} ${damage}`)).toEqual(attacks);
  expect(character.initiative).toBe(initiative);
});

test("what the change itself writes stands", () => {
  const state = armed();
  const { character } = state;
  const written = attack("Longsword", { itemId: "EQ-001", bonus: 9 });
  withNewScores(state, () => {
    // Initiative no longer equals the 7 from before, so nothing is added to it. The shifts go to
    // the old list of attacks, which this one replaces.
    Object.assign(character, { initiative: 1, attacks: [written] });
    Object.assign(character.abilities, { STR: 20, DEX: 20 });
  });
  expect(character).toMatchObject({ initiative: 1, attacks: [{ bonus: 9, damage: "1d8+2" }] });
});
