/*
 * Takes heroes through a whole level-up: the preview from nextLevel(), a pick among its
 * suggestions, then reachLevel(), which writes the choice to the sheet. Each test starts from a
 * sample party with just enough XP for one more level. The checks look at the derived results,
 * such as skill bonuses, attack rows and known spells, and not only at the stored fields. They
 * also cover the refusals that must leave the hero as they were.
 */
import { expect, test } from "vitest";
import { num } from "../../basics/numbers";
import { proficiencyOf, skillBonus } from "../../campaign/figures/skills";
import type { HeroSheet } from "../../campaign/record";
import { itemOf, newItem } from "../actions/items";
import { attackFromItem } from "../gear/attack-rows";
import { equip } from "../gear/equip";
import { partyOf } from "../party/samples";
import { find } from "../spells/list";
import { ensure } from "../spells/record";
import { canLearn, newSpells, nextLevel } from "./next-level";
import { type LevelChoices, reachLevel } from "./reach-level";

/**
 * The base for each call, which spreads it and replaces what matters to the test. A proficiency of
 * null keeps the bonus that the sheet has.
 */
const CHOICES: LevelChoices = {
  hpGain: 8,
  proficiency: 3,
  features: [],
  spell: "",
  notes: "",
};

/** A hero with the XP for the next level. */
function ready(sheet: Partial<HeroSheet> = {}) {
  const state = partyOf("Ash");
  Object.assign(state.character, { level: 3, classPath: "Fighter", hitDie: "d10", ...sheet });
  // Level n needs (n − 1) × 100 XP, so a hero of level 3 with 300 XP has exactly what level 4 asks
  // for.
  state.progression.charLevels = Array.from({ length: 20 }, (_, index) => ({
    level: index + 1,
    xp: index * 100,
  }));
  const xp = state.character.level * 100;
  const award = { activity: "", relatedId: "", notes: "", smithXP: 0, charXP: xp };
  // One entry replaces the whole log, so no XP of the sample party is added to the award.
  state.xpLog = [{ id: "X", day: 1, ...award }];
  return state;
}

const scores = (CON: number) => ({ STR: 15, DEX: 10, CON, INT: 10, WIS: 10, CHA: 10 });

// The first row is 6 for the d10 plus 2 for CON 14, so 8. An empty die counts as a d10, so the
// third row gives 6 + 0. Proficiency is that of the new level: 9 gives 2 + floor(8 / 4) = 4.
test.each<[string, number, number, string, number, number]>([
  ["d10", 14, 4, "Fighter", 8, 3],
  ["1d6", 8, 1, "Wizard", 3, 2],
  ["", 10, 8, "Fighter", 6, 4],
  ["d12", 16, 16, "Barbarian", 10, 6],
])(
  "%s with CON %i after level %i of a %s: +%i HP, proficiency %i",
  (die, con, level, name, gain, bonus) => {
    const sheet = { hitDie: die, abilities: scores(con), level, classPath: name };
    const next = nextLevel(ready(sheet));
    expect(next).toMatchObject({ level: level + 1, hpGain: gain, proficiency: bonus });
  },
);

test("an improvement raises both abilities, none above 20, and is kept as a feature", () => {
  const state = ready({ abilities: { ...scores(20), STR: 15 } });
  // Only the split increase has a comma in its name, so this finds the one that touches two
  // abilities.
  const suggestion = nextLevel(state).suggestions.find(({ name }) => name.includes(", "))!;
  expect(suggestion.name).toBe("+1 Strength, +1 Constitution");
  reachLevel(state, 4, { ...CHOICES, suggestion, features: [{ name: "", effect: "" }] });
  expect(state.character).toMatchObject({ level: 4, abilities: { STR: 16, CON: 20 } });
  // The nameless feature passed along is dropped, so the suggestion is the last one on the list.
  expect(state.features.at(-1)?.name).toBe(suggestion.name);
  // The hero is at level 4 by now, and a step to level 4 is accepted only from level 3. A second
  // click can't level up twice.
  expect(() => reachLevel(state, 4, CHOICES)).toThrow("Reopen Level up.");
});

test("the sheet follows what was chosen: expertise in its skills, a style in its attacks", () => {
  const rogue = ready({ classPath: "Rogue", level: 5, skillProfs: ["Stealth"], expertise: [] });
  const before = skillBonus(rogue, "Stealth");
  const [mastery] = nextLevel(rogue).suggestions;
  expect(mastery?.name).toBe("Expertise: Stealth");
  reachLevel(rogue, 6, { ...CHOICES, proficiency: null, suggestion: mastery });
  // Expertise adds the proficiency bonus once more. The bonus itself must not change in this step,
  // hence the null above.
  expect(skillBonus(rogue, "Stealth")).toBe(before + proficiencyOf(rogue));

  const paladin = ready({ classPath: "Paladin", level: 1, proficiency: 2 });
  const { id } = newItem(paladin, { name: "Longsword", qty: 1, location: "Carried" });
  equip(paladin, "mainHand", id);
  const [sword] = paladin.character.attacks.slice(-1);
  expect(sword).toMatchObject({ name: "Longsword", damage: expect.stringMatching(/^1d8/) });
  // Cuts off "1d8" and keeps the flat bonus behind it, so that the two damage texts can be
  // compared as numbers.
  const added = num(sword!.damage.slice(3));
  const style = nextLevel(paladin).suggestions.find(({ name }) => name.endsWith("Dueling"));
  reachLevel(paladin, 2, { ...CHOICES, suggestion: style });
  // The row was fetched before the level-up and is read again here, so the style has to reach that
  // same object. Dueling adds 2 damage.
  expect(num(sword!.damage.slice(3))).toBe(added + 2);
  // A row built afresh from the item must agree with the updated one, or equipping the sword again
  // would change its numbers.
  expect(attackFromItem(paladin, itemOf(paladin, id)!)).toMatchObject({
    bonus: sword!.bonus,
    damage: sword!.damage,
  });
});

test("a caster learns what the new level opens, and what the list doesn't know", () => {
  const state = ready({ classPath: "Wizard", level: 2 });
  // Learning does nothing on a sheet without spellcasting, so the record has to be there first.
  ensure(state);
  const misty = find("Misty Step")!;
  expect(canLearn(state, misty, 2)).toBe(false);
  expect(newSpells(state, 3)).toContain(misty);
  expect(newSpells(state, 3).map(({ name }) => name)).not.toContain("Magic Missile");
  // The spell is checked before anything is written, so the hero is still at level 2 and the next
  // call can succeed.
  expect(() => reachLevel(state, 3, { ...CHOICES, spell: "Fireball" })).toThrow("not available");
  // A name that the list doesn't know passes without a check and is entered as a 1st-level spell.
  reachLevel(state, 3, { ...CHOICES, proficiency: null, spell: "Grandmother's Kettle" });
  const learnt = { name: "Grandmother's Kettle", level: 1, notes: "Learned at level 3" };
  expect(state.character.spellcasting?.spells.at(-1)).toMatchObject(learnt);
});
