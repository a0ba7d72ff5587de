/*
 * Checks how a location, a clock time and a fight become a scene, and which painting that scene
 * then picks. The tables call `sceneOf` alone; the last test also stubs the global list of
 * paintings, so its results depend on the order in which `sceneArt` tries names.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { CampaignState } from "../../../campaign/record";
import { scenePicture } from "./drawing";
import { type Moment, sceneArt, sceneOf } from "./scene";

const at = (location: string, time = "12:00", more: Partial<Moment> = {}): CampaignState =>
  ({ meta: { location, time }, ...more }) as CampaignState;

// Takes `TW_ART` away again, so no later test finds paintings listed.
afterEach(() => vi.unstubAllGlobals());

// The first broad word wins: "Smithy Inn" is a tavern because that row stands before the forge.
// "Temple ruins" gets its base from "ruin" but its type from "temple", which comes earlier among
// the finer places.
test.each([
  ["The Old Smithy Inn", "tavern", "tavern"],
  ["Temple ruins", "dungeon", "temple"],
  ["Grand Library", "tavern", "library"],
  ["Aboard the Sea Wolf", "water", "ship"],
  ["The Innkeeper's cousin", "castle", "castle"],
  ["Hollowbrook Green", "town", "town"],
  ["Saltmere village, the Lantern Coast", "town", "town"],
  ["The reeve's hall", "tavern", "room"],
  ["Town hall, upper floor", "tavern", "room"],
  ["The clinic, exam room", "tavern", "room"],
  ["The Gilded Rose inn, common room", "tavern", "tavern"],
  ["Market square before the town hall", "town", "market"],
  ["Hall Street", "town", "town"],
  ["Outside the Red Anvil", "town", "town"],
  ["Just outside the old mine", "wild", "wild"],
  ["", "wild", "wild"],
])("%s looks like %s", (location, base, type) => {
  // "Hollowbrook Green" holds no known word and is a town only by this setting. The world's name
  // is cut from the Saltmere row, or "Coast" would make it water.
  const campaign = { setting: { town: "Hollowbrook", world: "The Lantern Coast" } };
  expect(sceneOf(at(location, "12:00", { campaign }))).toMatchObject({ base, type });
});

// Both sides of a boundary are tried: 4:59 a.m. is minute 299, one short of 5 * 60. "soon" can't
// be read and counts as noon.
test.each([
  ["4:59 a.m.", "night"],
  ["5:00 a.m.", "dawn"],
  ["7:00 a.m.", "day"],
  ["4:59 p.m.", "day"],
  ["5:00 p.m.", "dusk"],
  ["8:00 p.m.", "night"],
  ["12:00 a.m.", "night"],
  ["13:45", "day"],
  ["soon", "day"],
])("%s is %s", (time, tod) => {
  expect(sceneOf(at("", time)).tod).toBe(tod);
});

// A finer place at the wrong hour beats the broad one at the right hour: the night market takes
// `market-day` although `town-night` is listed.
test("a painting that fits is taken, else the place is drawn", () => {
  const temple = at("The temple", "11:00 p.m.");
  expect(sceneArt(temple)).toBe("");
  expect(scenePicture(temple)).toMatch(/^data:image\/svg/);
  const scenes = ["battle", "temple", "market-day", "town-night", "town-day"];
  vi.stubGlobal("TW_ART", { scenes });
  expect(sceneArt(temple)).toBe("art/scenes/temple.jpg");
  expect(sceneArt(at("Night market", "11:00 p.m."))).toBe("art/scenes/market-day.jpg");
  expect(sceneArt(at("Cave", "12:00", { combat: { active: true } }))).toBe("art/scenes/battle.jpg");
  expect(sceneArt(at("Cave"))).toBe("");
});
