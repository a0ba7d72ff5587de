import { expect, test } from "vitest";
import type { CampaignState, HeroView } from "../../campaign/record";
import { view } from "../heroes/model";
import { addCompanion } from "./companions";
import { partyOf } from "./samples";
import { arrayFor } from "./scores";

const companion = (told: object): HeroView => {
  const state: CampaignState = partyOf("Ash");
  return view(state, addCompanion(state, { name: "Cole", ...told }));
};

test("who joins later is strong enough for the class's own gear", () => {
  expect(arrayFor("Cleric")).toMatchObject({ WIS: 15, CON: 14, STR: 13 });
  expect(companion({ class: "Cleric", cls: "Cleric" }).character.abilities.STR).toBeGreaterThan(12);
});

test.each<[object, unknown]>([
  [{ role: "a young dock hand" }, { outfitStyle: "tunic", age: "young", drawn: true }],
  [{ role: "old fisherman" }, { outfitStyle: "tunic", age: "elder", drawn: true }],
  [{ role: "town guard" }, undefined],
  [{ cls: "Fighter", role: "young" }, undefined],
])("a companion told as %j looks like it", (told, look) => {
  expect(companion(told).character.portrait).toEqual(look);
});
