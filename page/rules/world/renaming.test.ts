/*
 * Renames a mill and then gives it its first name back, checking the fields that refer to it and
 * the lookups by location and by old name.
 */
import { expect, test } from "vitest";
import { find } from "./contacts";
import { renamePlace } from "./renaming";
import { campaignWith, contact } from "./samples";
import { here } from "./whereabouts";

test("a place with another name keeps what lies in it, its people, the party and its old name", () => {
  const mill = contact("LOC-001", "Old mill");
  const attic = contact("LOC-002", "Attic", { parent: "the old mill" });
  const pond = contact("LOC-003", "Old millpond", { parent: "Old millpond farm" });
  const miller = contact("NPC-001", "Mara", { at: "Old mill (cellar)" });
  const state = campaignWith(mill, attic, pond, miller);
  state.meta.location = "Old mill, upper floor";
  renamePlace(state, mill, "Lantern Mill");
  // Old millpond farm merely begins like the old name; the whole place name is compared, so it
  // stays.
  expect([attic.parent, pond.parent, miller.at, state.meta.location]).toEqual([
    "Lantern Mill",
    "Old millpond farm",
    "Lantern Mill (cellar)",
    "Lantern Mill, upper floor",
  ]);
  expect([here(state), find(state, "the old mill", "place")]).toEqual([mill, mill]);
  // The name in use again leaves aka.
  renamePlace(state, mill, "Old mill");
  expect(mill.aka).toEqual(["Lantern Mill"]);
});
