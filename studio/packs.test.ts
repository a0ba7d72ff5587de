/*
 * Runs packsOf over the pictures of the real catalogue and checks which items wait for a pack and
 * which files a pack holds.
 */
import { expect, it } from "vitest";
import { catalogue } from "../page/studio/catalogue";
import { picturesOf } from "../page/studio/catalogue/pictures";
import { packsOf } from "./packs";

it("leaves at hand what the fantasy set needs, and packs the rest by era", () => {
  // The same size for each, so a pack's bytes simply count its files.
  const drawn = picturesOf(catalogue).map((picture) => ({
    picture,
    file: picture.file,
    bytes: 10,
  }));
  const { eras, items } = packsOf(drawn);
  // toEqual takes the whole list, so an item newly packed or left at hand has to be changed here
  // too.
  expect(items).toEqual({
    "clothing.fatigues": "modern",
    "head.combat": "modern",
    "accessories.carrier": "modern",
    "accessories.ar15": "modern",
    "accessories.nvg": "modern",
    "background.cave": "prehistoric",
    "background.temple": "ancient",
    "background.ship": "sail",
    "background.desert": "modern ancient",
    "background.frontier": "industrial",
    "background.city": "modern",
    "background.battlefield": "modern",
  });
  // Two files of 10 bytes; the desert counts in full here and again under modern.
  expect(eras.ancient).toEqual({
    files: ["background-temple-realistic-v1.png", "background-desert-realistic-v1.png"],
    bytes: 20,
  });
  // The bare neck goes with the uniform whose collar shows it.
  expect(eras.modern?.files).toContain("human-f-uniform-neck-source-v1.png");
  expect(eras.modern?.files).not.toContain("human-f-helm-fitted-v1.png");
});
