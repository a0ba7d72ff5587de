/*
 * Checks the words for a look, the translation of classic portraits, the naming of hair colours
 * and the clothes a hero starts in. Expected texts and ids are those of the real catalogue, so a
 * renamed label or piece there shows up here. The tables mostly compare only the fields they name.
 */
import { expect, test } from "vitest";
import { setState } from "../../campaign/live/open";
import { blankState } from "../../rules/creation/blank-state";
import { fromClassic, nearestColor } from "./classic";
import { prompt } from "./prompt";
import { startingLook } from "./start";

// Runs once on loading, so every test below shares this state.
setState(blankState({ name: "The ford", preset: "standard", hero: { name: "Mira" } }));

test("a look in words", () => {
  // Beard and hair colour are left out on purpose of the expected text: normalize fills them in as
  // "Clean shaven" and "Dark brown".
  const look = { version: 1, body: "human_f", skin: "custom", skinColor: "#112233", hair: "long" };
  const helmed = { ...look, head: "helm", clothing: "leather", background: "tavern" };
  // A hero without name or class gets both fallbacks, hence "an adventurer, adventurer".
  expect(prompt({}, helmed)).toBe(
    "Photorealistic fantasy character portrait of an adventurer, adventurer. Adult Human, feminine, medium build, neutral confident expression. Skin: Custom skin color #112233. Hair: Long wavy hair, Dark brown. Facial hair: Clean shaven, Dark brown. Accessories: none. Clothing: Leather armour. Headgear: Open nasal helmet, hair falls from beneath the helmet rim. Physically realistic cloth and worn steel; soft warm left light and cool right rim. No text or logos. Background scene: Tavern.",
  );
  // This head isn't "helm", so its words about hair come by way of coversHair.
  const soldier = { version: 1, body: "gnome_m_medium", clothing: "fatigues", head: "combat" };
  const words = prompt({ name: "Tock", classPath: "Rogue" }, { ...soldier, accessories: ["nvg"] });
  expect(words).toContain("modern military character portrait of Tock, Rogue.");
  expect(words).toContain("Ballistic combat helmet, hair covered by the helmet.");
  expect(prompt({}, { version: 3 })).toBe("");
});

const classic = (portrait: object) => fromClassic({ ancestry: "Human", portrait: { ...portrait } });

test.each<[string, object, object]>([
  ["the nearest preset", { skin: "#efc8a8" }, { skin: "porcelain" }],
  ["further, and still a preset", { skin: "#c46a5a" }, { skin: "olive" }],
  ["too far from all", { skin: "#f8dcc8" }, { skin: "custom", skinColor: "#f8dcc8" }],
  [
    "pieces that are there",
    { outfitStyle: "chain", head: "crown", bg: "cave" },
    { clothing: "chain", head: "crown", background: "cave" },
  ],
  [
    "pieces that stand in",
    { hair: "curly", beard: "goatee", outfitStyle: "toga", gear: ["torc", "teeth"] },
    { hair: "long", beard: "short", clothing: "tunic", accessories: ["amulet"] },
  ],
  [
    "a helm among modern things",
    { head: "crested", outfitStyle: "tshirt" },
    { clothing: "fatigues", head: "combat" },
  ],
  ["an optic without a helmet", { gear: ["nvg"], head: "none" }, { accessories: [] }],
  ["a beard makes a man", { beard: "short" }, { body: "human_m_medium" }],
])("from the classic look: %s", (_, portrait, look) => {
  // Fields that a row doesn't name are ignored, but a list must match in full: accessories: []
  // fails if the optic is kept.
  expect(classic(portrait)).toMatchObject(look);
});

// The hash is optional and capitals are fine; a word that is no hex colour gives undefined.
test.each([
  ["#4f3220", "brown"],
  ["e2c27a", "blond"],
  ["#8A8A8A", "grey"],
  ["#2c3e8f", "blue"],
  ["blond", undefined],
])("hair of the colour %s is %s", (hex, id) => {
  expect(nearestColor(hex)).toBe(id);
});

// "Archmage" needs its own word in the pattern, since "mage" inside it has no word boundary before
// it. "Fighter" matches no pattern and falls back to plate, and the modern era overrides what
// "Wizard" would wear.
test.each([
  ["Archmage", "medieval", { clothing: "robe" }],
  ["Druid", "medieval", { clothing: "cloak" }],
  ["Fighter", "medieval", { clothing: "plate", accessories: [] }],
  ["Wizard", "modern", { clothing: "fatigues", head: "combat", accessories: ["carrier"] }],
])("a %s of %s times begins in fitting clothes", (classPath, era, look) => {
  expect(startingLook({ ancestry: "Human", classPath, era })).toMatchObject(look);
});
