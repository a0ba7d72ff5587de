/*
 * Checks what a new hero turns into once the state has been stored and loaded again: the casting
 * of a homemade class, drawbacks after a class repair, healing dice and the text of the ancestry
 * feature. The heroes are made by blankState and pass through loaded, so migrate has a say in each
 * result. The imports without names run only for their side effects.
 */
import { expect, test } from "vitest";
import { migrate } from "../../campaign/migrate";
import { classRepair } from "../class-repair";
import "../core";
import "../party";
import "../spells";
import { diceFor } from "../spells/dice";
import { find } from "../spells/list";
import type { HeroAnswers } from "./answers";
import { blankState } from "./blank-state";
import { OTHER } from "./own-rulebook";

/**
 * The trip through JSON drops undefined fields and shared references, so migrate gets plain data
 * as a saved game would hold it.
 */
const loaded = (hero: HeroAnswers) => migrate(JSON.parse(JSON.stringify(blankState({ hero }))));

test.each([
  ["", undefined],
  ["WIS", "WIS"],
] as const)("a Blood Cleric of an own rulebook casts with %j after a load", (caster, ability) => {
  const customClass = { name: "Blood Cleric", caster };
  expect(loaded({ name: "Ash", cls: OTHER, customClass }).character.spellcasting?.ability).toBe(
    ability,
  );
});

test("a class that was corrected brings its own drawbacks", () => {
  const state = loaded({ name: "Ash", cls: "Fighter", drawbacks: true });
  // The Human drawbacks must stay, while the Fighter ones give way to the Wizard's.
  classRepair.apply(state, { classPath: "Wizard", skills: ["Arcana", "History"] });
  const drawbacks = state.features.filter(({ type }) => type === "Drawback");
  expect(drawbacks.map(({ name }) => name)).toEqual(["Human drawbacks", "Wizard drawbacks"]);
});

test("a life cleric's healing restores more, and nothing else does", () => {
  const cleric = (main: string) =>
    loaded({ name: "Ash", cls: "Cleric", scores: { WIS: 16 }, choice: { main } });
  const cast = (name: string, main: string, slot: number) =>
    diceFor(cleric(main), find(name), slot);
  // WIS 16 gives +3 and the Life Domain adds 2 plus the slot level: 3 + 2 + 1 = 6 here, 3 + 2 + 2
  // = 7 from the next slot.
  expect(cast("Cure Wounds", "Life Domain", 1)).toBe("1d8+6");
  expect(cast("Cure Wounds", "Life Domain", 2)).toBe("2d8+7");
  expect(cast("Cure Wounds", "Light Domain", 1)).toBe("1d8+3");
  expect(cast("Guiding Bolt", "Life Domain", 1)).toBe("4d6");
});

test("a half-elf's free choice is told as it was chosen", () => {
  const effect = (flex: HeroAnswers["flex"]) =>
    loaded({ name: "Ash", species: "Half-Elf", flex }).features.find(
      ({ type }) => type === "Ancestry",
    )!.effect;
  expect(effect(["DEX", "CON"])).toContain("+1 DEX and CON");
  expect(effect([])).toContain("of your choice");
});
