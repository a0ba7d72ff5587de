/*
 * Adds the circlet and the crown to the bodies, one step per kin. The table of numbers and kins is
 * turned into steps that share one body: define the two items, then place both on each body of the
 * kin. The bodies must already be in the catalogue.
 */
import { HEADGEAR } from "../fits";
import { bodiesOf } from "../landmarks";
import type { Item } from "../types";
import { define, place, type Step } from "../write";

const CROWNS: Readonly<Record<string, Item>> = {
  circlet: { label: "Engraved circlet", era: "fantasy", coversHair: false },
  crown: { label: "Medieval crown", era: "fantasy", coversHair: false },
};

/** A frame for all that rises above the full picture; Human crowns are as wide as they are high. */
const EVEN = "translate(256 -128) scale(.5)";

/**
 * Keyed by body id and item, with a space between.
 */
const MEASURED: Readonly<Record<string, string>> = {
  "human_m_medium crown": "translate(389 -6) scale(.224)",
  "halfelf_f_medium circlet": "translate(435.274 31.355) scale(0.14790 0.17051)",
  "dwarf_m_medium crown": "translate(149.4 -18) scale(.7053 .75)",
};

const ORDER: readonly (readonly [n: number, key: string])[] = [
  [58, "human"],
  [65, "elf"],
  [66, "dwarf"],
  [79, "gnome"],
  [85, "halfling"],
  [93, "halfelf"],
  [94, "halforc"],
  [95, "orc"],
];

export const CROWN_STEPS: readonly Step[] = ORDER.map(([n, key]) => ({
  n,
  name: `circlets and crowns on the ${key} bodies`,
  run(catalogue) {
    // Every kin's step defines the same two items; the last argument is false only for the Humans,
    // whose step has the lowest number.
    define(catalogue, "head", CROWNS, key !== "human");
    for (const { id, prefix } of bodiesOf(key)) {
      for (const item of Object.keys(CROWNS)) {
        // A measured place wins, then the even frame for Human crowns, then the common headgear
        // frame. So "human_f crown" gets EVEN, and "human_f circlet" gets HEADGEAR.
        const isEven = key === "human" && item === "crown";
        place(catalogue, id, "head", item, {
          file: `${prefix}-${item}-fitted-v1.png`,
          transform: MEASURED[`${id} ${item}`] ?? (isEven ? EVEN : HEADGEAR),
          ...(id === "halfelf_f_medium" && item === "circlet" && { height: 1535 }),
          era: "fantasy",
          coversHair: false,
          shadow: { dx: 0, dy: 1, blur: 0.45, opacity: 0.26 },
        });
      }
    }
  },
}));
