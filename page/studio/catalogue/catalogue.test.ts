/*
 * Checks the finished catalogue as a whole: its counts, its file names and, for chosen bodies, the
 * records left after all steps have run. The last test alone assembles a catalogue of its own,
 * from a shortened list. The expected numbers are written out, so one more offered body or newly
 * named picture makes a test fail until they are brought up to date.
 */
import { expect, test } from "vitest";
import { assemble, STEPS } from "./assemble";
import { catalogue } from "./index";
import { picturesOf } from "./pictures";
import type { Layer } from "./types";

const bodies = Object.entries(catalogue.body).filter(([, { hidden }]) => !hidden);
/**
 * An item fits a body that has an entry for it in that layer; a body without the layer counts as
 * not wearing it.
 */
const wearers = (layer: Layer, item: string): string[] =>
  bodies.filter(([, { layers }]) => Object.hasOwn(layers[layer] ?? {}, item)).map(([id]) => id);

test("a hundred steps make 66 bodies, whose pictures are all named once", () => {
  // The sorted steps must be numbered 1 to 100 without a gap or a repeat, so the order of two
  // steps never hangs on the lists they come from.
  expect(STEPS.map(({ n }) => n)).toEqual(Array.from({ length: 100 }, (_, at) => at + 1));
  expect(bodies).toHaveLength(66);
  const files = picturesOf(catalogue).map(({ file }) => file);
  expect(new Set(files).size).toBe(1129);
  expect(files.filter((file) => !/^[a-z0-9-]+\.png$/.test(file))).toEqual([]);
});

// Eleven ancestries, two sexes and three builds make 66, so a smaller count means that some bodies
// go without the item.
test.each<[Layer, string, number]>([
  ["clothing", "plate", 66],
  ["clothing", "fatigues", 66],
  ["clothing", "robe", 66],
  ["clothing", "leather", 66],
  ["clothing", "chain", 66],
  ["clothing", "tunic", 14],
  ["clothing", "cloak", 2],
  ["clothing", "fur", 2],
  ["hair", "long", 60],
  ["beard", "short", 60],
  ["head", "helm", 66],
  ["head", "combat", 66],
  ["head", "crown", 48],
  ["head", "circlet", 48],
  ["accessories", "nvg", 66],
  ["accessories", "amulet", 66],
])("%s %s fits %i bodies", (layer, item, count) => {
  expect(wearers(layer, item)).toHaveLength(count);
});

test("whoever wrote last holds", () => {
  const { body, clothing } = catalogue;
  const worn = (id: string, layer: Layer, item: string) => body[id]!.layers[layer]![item];
  expect(clothing.leather!.label).toBe("Leather armour");
  // toEqual also fails on a value left over from an earlier step, where toMatchObject below looks
  // only at the fields it names.
  expect(worn("dragonborn_f_skinny", "accessories", "nvg")).toEqual({
    file: "nvg-raised-threequarter-v1.png",
    width: 1312,
    height: 1199,
    overHead: true,
    transform: "translate(445.74000 -32.56000) scale(0.098)",
  });
  expect(worn("dragonborn_m_heavyset", "accessories", "nvg")).toMatchObject({
    transform: "translate(454.74000 -44.86000) scale(0.098)",
  });
  expect(worn("dwarf_m_medium", "clothing", "plate")).toMatchObject({
    file: "dwarf-m-medium-plate-fitted-v2.png",
    clipOut: "M430.5 0H596.5V271Q513.5 308 430.5 271Z",
  });
  expect(worn("dwarf_m_medium", "beard", "short")).toEqual({
    file: "beardshort-v2.png",
    transform: "translate(411.1 107) scale(0.2 0.14)",
  });
  expect(body.dragonborn_m_medium!.skinMask!.excludePaths).toEqual([
    "M0 380H1024V747H0Z",
    "M330 350H700V1200H330Z",
    "M0 950H1024V1536H0Z",
  ]);
  expect(body.goliath_f_medium!.crop).toBe("230 -75 564 564");
  expect(Object.keys(body.human_f!.complexions!)).toEqual(["deep", "ebony"]);
  expect(worn("halfling_f_medium", "head", "combat")?.hairLayers?.long?.file).toBe(
    "halfling-f-medium-helmet-hair-sides-v1.png",
  );
});

test("the finished uniforms hold what their last steps gave them, and nothing older", () => {
  const uniforms = bodies.map(([id, body]) => [id, body.layers.clothing!.fatigues!] as const);
  // A field counts even when its value is undefined, so a step that withdraws one must delete it
  // or write the record anew.
  const having = (field: string): string[] =>
    uniforms.filter(([, uniform]) => field in uniform).map(([id]) => id);
  expect(having("replacesOutfit")).toHaveLength(66);
  expect(having("clipOut")).toEqual(["elf_m_heavyset", "orc_f_skinny", "orc_m_medium"]);
  expect(having("neckSkin")).toHaveLength(61);
  // Humans, Elves and Dwarves alone have arms that must end at the cuffs.
  expect(having("skinOcclusion")).toHaveLength(18);
  // A uniform without a file is listed too, and a failure names the bodies concerned.
  expect(
    uniforms.filter(([, { file }]) => !file?.endsWith("-fatigues-live-fitted-v3.png")),
  ).toEqual([]);
  expect(catalogue.body.human_m_medium!.layers.clothing!.fatigues).toEqual({
    file: "human-m-medium-fatigues-live-fitted-v3.png",
    transform: "translate(21.000 95.000) scale(0.95100 0.94800)",
    replacesOutfit: true,
    skinOcclusion: ["M0 450H360V729H0Z", "M664 450H1024V731H664Z"],
    neckSkin: {
      file: "human-m-medium-uniform-neck-source-v1.png",
      bounds: [401, 208.5, 210, 200],
    },
  });
});

test("a step whose body isn't there yet says so", () => {
  // Without step 1 there is no human_f, and a later step that needs it must throw instead of going
  // on.
  expect(() => assemble(STEPS.slice(1))).toThrow("no human_f");
});
