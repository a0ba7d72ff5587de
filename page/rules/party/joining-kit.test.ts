/*
 * Checks what a hero starts with: scores that suit the class, gear they can carry, and a
 * companion's looks. The gear is tested by building a fresh state for each pairing of class and
 * species, the companions by adding one to a small party.
 */
import { expect, test } from "vitest";
import type { CampaignState, HeroView } from "../../campaign/record";
import type { HeroAnswers } from "../creation/answers";
import { blankState } from "../creation/blank-state";
import { CLASSES, type ClassName } from "../creation/classes";
import { STANDARD_ARRAY, suggestOrder } from "../creation/scores";
import { SPECIES } from "../creation/species";
import { enrich } from "../gear/enrich";
import { weightOf } from "../gear/weights";
import { view } from "../heroes/model";
import { addCompanion } from "./companions";
import { partyOf } from "./samples";
import { arrayFor, placed } from "./scores";

/**
 * `told` is spread last, so a case may replace the name too.
 */
const companion = (told: object): HeroView => {
  const state: CampaignState = partyOf("Ash");
  return view(state, addCompanion(state, { name: "Cole", ...told }));
};

test("who joins later is strong enough for the class's own gear", () => {
  expect(arrayFor("Cleric")).toMatchObject({ WIS: 15, CON: 14, STR: 13 });
  expect(companion({ class: "Cleric", cls: "Cleric" }).character.abilities.STR).toBeGreaterThan(12);
});

/** Pounds that a hero with drawbacks begins with, over what they can carry. */
function overload(cls: ClassName, species: string, scores: HeroAnswers["scores"]): number {
  // The sum starts at minus 15 pounds for each point of Strength, so a result above zero is too
  // much. With Strength 10 and 160 pounds of gear it is -150 + 160 = 10.
  const hero = { name: "Ash", cls, species, scores, drawbacks: true };
  const { items, materialLog, character } = blankState({ preset: "standard", hero });
  const load = materialLog.map(({ itemId, qty }) => {
    const item = items.find(({ id }) => id === itemId)!;
    enrich(item);
    return weightOf(item) * qty;
  });
  return load.reduce((sum, pounds) => sum + pounds, -15 * character.abilities.STR);
}

test("whoever takes the suggested scores can carry the class's own gear", () => {
  // Both ways of placing the scores are tried, the suggested order and the array for those who
  // join later. A failure lists the species only, once for each class that is overladen.
  const laden = (Object.keys(CLASSES) as ClassName[]).flatMap((cls) =>
    Object.keys(SPECIES).filter((species) =>
      [placed(suggestOrder(cls), STANDARD_ARRAY), arrayFor(cls)].some(
        (scores) => overload(cls, species, scores) > 0,
      ),
    ),
  );
  expect(laden).toEqual([]);
});

// The last two rows expect no portrait at all: one for a town guard, the other for "young" told
// beside a class.
test.each<[object, unknown]>([
  [{ role: "a young dock hand" }, { outfitStyle: "tunic", age: "young", drawn: true }],
  [{ role: "old fisherman" }, { outfitStyle: "tunic", age: "elder", drawn: true }],
  [{ role: "town guard" }, undefined],
  [{ cls: "Fighter", role: "young" }, undefined],
])("a companion told as %j looks like it", (told, look) => {
  expect(companion(told).character.portrait).toEqual(look);
});
