/*
 * Defines six fantasy garments and dresses the bodies in them, kin by kin. Step 56 writes the
 * items and puts all six on the medium Humans; each later step puts one garment on one kin. All of
 * them go through `dress`, which works out the file name and lays any measured fit over the
 * defaults. Cloak and furs are placed in step 56 alone.
 */
import { AS_DRAWN, box } from "../fits";
import { bodiesOf, type Landmarks } from "../landmarks";
import type { Catalogue, Item, Placement } from "../types";
import { define, place, type Step } from "../write";

/**
 * The keys do double duty: they are the item ids and also a part of every garment's file name.
 */
const GARMENTS: Readonly<Record<string, Item>> = {
  robe: { label: "Wizard robes", era: "fantasy" },
  leather: { label: "Ranger leather armour", era: "fantasy" },
  chain: { label: "Chain-mail hauberk", era: "fantasy" },
  tunic: { label: "Traveller tunic", era: "fantasy" },
  cloak: { label: "Travelling cloak", era: "fantasy" },
  fur: { label: "Northern furs", era: "fantasy" },
};

/** What was measured; every other garment lies as it was drawn on its body. */
const MEASURED: Readonly<Record<string, Placement>> = {
  "human_m_medium tunic": {
    transform: "translate(0.000 4.000) scale(1.00000 0.99300)",
    clipOut: "M438 0H582V232Q510 320 438 232Z",
    skinOcclusion: [box(0, 215, 437, 360), box(578, 215, 1024, 360)],
    neckSkin: {
      file: "human-m-medium-tunic-fantasy-neck-v1.png",
      bounds: [437, 210, 145, 150],
    },
  },
  "human_m_skinny leather": { transform: "translate(12.000 88.000) scale(0.97500 0.97000)" },
  "human_m_heavyset leather": { transform: "translate(19.000 113.000) scale(0.95500 0.95000)" },
  "human_f_skinny leather": { transform: "translate(61.000 172.000) scale(0.87800 0.87200)" },
  "human_f_heavyset leather": { transform: "translate(62.000 135.000) scale(0.87800 0.88700)" },
  "human_m_skinny chain": { transform: "translate(48 75) scale(0.9 0.906)" },
  "human_m_heavyset chain": {
    transform: "translate(47 108) scale(0.903 0.887)",
    skinOcclusion: [box(0, 195, 442, 340), box(582, 195, 1024, 340)],
  },
  "human_f_skinny chain": {
    transform: "translate(13 41) scale(0.973 0.968)",
    skinOcclusion: [box(0, 225, 454, 340), box(572, 225, 1024, 340)],
  },
  "human_f_heavyset chain": {
    transform: "translate(12.000 36.000) scale(0.97500 0.99300)",
    clipOut: "M457 0H562V212Q558 238 530 247L512 275L492 247Q462 238 457 212Z",
  },
  "orc_f_heavyset chain": {
    transform: "translate(50.000 148.000) scale(0.90300 0.89800)",
    clipOut: "M440 0H578V197Q574 223 535 234L512 272L490 234Q444 223 440 197Z",
  },
  "dwarf_m_skinny chain": {
    transform: "translate(46.000 147.000) scale(0.90500 0.90100)",
    skinOcclusion: [box(375, 260, 441, 330), box(590, 260, 650, 330)],
  },
};

/**
 * The file name comes from the body and the garment: a skinny feminine Elf in a robe gets
 * elf-f-skinny-robe-fantasy-fitted-v1.png. MEASURED is spread last so that its fields win over the
 * defaults, and a missing entry adds nothing. For "human_m_skinny chain" the point x = 512 thus
 * lands at 48 + 0.9 × 512 = 508.8. The record is placed whole, so whatever the body had for this
 * garment before is replaced.
 */
function dress(catalogue: Catalogue, body: Landmarks, garment: string): void {
  const { id, key, sex, build } = body;
  // The Dragonborn robes are the one set whose files carry version 2; a change here points at
  // other pictures.
  const version = key === "dragonborn" && garment === "robe" ? 2 : 1;
  place(catalogue, id, "clothing", garment, {
    file: `${key}-${sex.charAt(0)}-${build}-${garment}-fantasy-fitted-v${version}.png`,
    transform: AS_DRAWN,
    replacesOutfit: true,
    ...MEASURED[`${id} ${garment}`],
  });
}

/** Which step dresses which kin in what; Humans of medium build have all six from the first. */
const ORDER: readonly (readonly [n: number, key: string, garment: string])[] = [
  [57, "human", "robe"],
  [59, "dragonborn", "robe"],
  [60, "elf", "robe"],
  [61, "halfelf", "robe"],
  [62, "dwarf", "robe"],
  [63, "gnome", "robe"],
  [64, "halfling", "robe"],
  [67, "orc", "robe"],
  [68, "halforc", "robe"],
  [69, "tiefling", "robe"],
  [70, "goliath", "robe"],
  [71, "elf", "leather"],
  [72, "halfelf", "leather"],
  [73, "dragonborn", "leather"],
  [74, "dwarf", "leather"],
  [75, "gnome", "leather"],
  [76, "halfling", "leather"],
  [77, "elf", "chain"],
  [78, "halfelf", "chain"],
  [80, "human", "leather"],
  [81, "orc", "leather"],
  [82, "halforc", "leather"],
  [83, "tiefling", "leather"],
  [84, "goliath", "leather"],
  [86, "elf", "tunic"],
  [87, "halfelf", "tunic"],
  [88, "dragonborn", "chain"],
  [89, "dwarf", "chain"],
  [90, "gnome", "chain"],
  [91, "halfling", "chain"],
  [96, "human", "chain"],
  [97, "orc", "chain"],
  [98, "halforc", "chain"],
  [99, "tiefling", "chain"],
  [100, "goliath", "chain"],
];

/**
 * Keeps step 56 and the later Human steps apart: what one takes, the others leave.
 */
const isMediumHuman = ({ key, build }: Landmarks): boolean => key === "human" && build === "medium";

export const WARDROBE: readonly Step[] = [
  {
    n: 56,
    name: "six garments on the medium Humans",
    run(catalogue) {
      // Called without `keep`, so an item that already has one of these ids is overwritten, though
      // it holds its place in the order.
      define(catalogue, "clothing", GARMENTS);
      for (const body of bodiesOf("human").filter(isMediumHuman)) {
        for (const garment of Object.keys(GARMENTS)) dress(catalogue, body, garment);
      }
    },
  },
  ...ORDER.map(
    ([n, key, garment]): Step => ({
      n,
      name: `${garment} on the ${key} bodies`,
      run(catalogue) {
        // From here on the leather isn't only the ranger's.
        if (n >= 73 && n <= 76) {
          // All four steps write the same record, so repeating it does no harm. It replaces the
          // item for every body, including those dressed in leather by steps 56, 71 and 72.
          define(catalogue, "clothing", { leather: { label: "Leather armour", era: "fantasy" } });
        }
        for (const body of bodiesOf(key)) {
          // Dressing the medium Humans again would replace their placements whole, along with
          // anything a step in between had added to them.
          if (!isMediumHuman(body)) dress(catalogue, body, garment);
        }
      },
    }),
  ),
];
