/*
 * Brings the modern outfit to the Human, Elf and Dwarf bodies, along with fitted plate and painted
 * dark complexions. The steps run over the bodies that step 1 put in, first defining an item where
 * it is new and then placing it on each body. Collars are cut from the landmarks of neck and
 * mouth, and headgear follows the head. The optic's picture and place and the combat helmet's
 * shadow are exported, since the bodies built later use them too.
 */
import { AS_DRAWN, AS_DRAWN_EVENLY, aboveRim, collarCut, HEADGEAR, onHead } from "../fits";
import { bodiesOf, type Landmarks, middleOf } from "../landmarks";
import type { Placement } from "../types";
import { bodyOf, change, define, place, placementOf, type Step } from "../write";

/** The colour of the skin in each body's deep painting. */
const DEEP: Readonly<Record<string, string>> = {
  human_m_skinny: "#76452c",
  human_m_medium: "#7b472d",
  human_m_heavyset: "#764732",
  human_f_skinny: "#945638",
  human_f: "#77442a",
  human_f_heavyset: "#8b4e30",
  elf_m_skinny: "#724126",
  elf_m_medium: "#6c3c23",
  elf_m_heavyset: "#693e2a",
  elf_f_skinny: "#693822",
  elf_f_medium: "#74422a",
  elf_f_heavyset: "#7d452b",
  dwarf_m_skinny: "#6c3c28",
  dwarf_m_medium: "#73412b",
  dwarf_m_heavyset: "#71432f",
  dwarf_f_skinny: "#82462a",
  dwarf_f_medium: "#7a4328",
  dwarf_f_heavyset: "#79452d",
};

/**
 * These closer crops, which start higher up, take the place of the ones from step 1 once step 5
 * adds the modern gear.
 */
const CROPS: Readonly<Record<string, string>> = {
  human: "270 -60 490 490",
  elf: "270 -84 490 490",
  dwarf: "200 -80 624 624",
};

/** Both helmets show the same hair, painted to fall from under them. */
const HUMAN_HELMET_HAIR: Readonly<Record<string, string>> = {
  human_m_medium: "translate(324.3639 74.9139) scale(0.35454 0.29277)",
};

/** The raised optic is one picture with a frame of its own. */
export const OPTIC: Placement = {
  file: "nvg-raised-v2.png",
  width: 1242,
  height: 1266,
  overHead: true,
};
/**
 * x, y and the two scales as onHead expects them, for the head it measures from. The tuple is
 * read-only, so callers spread it into a fresh array.
 */
export const OPTIC_PLACE = [452.378, -25.092, 0.08649, 0.08649] as const;

/**
 * A function, so that each placement gets a shadow object of its own and changing one cannot alter
 * the others.
 */
export const combatShadow = () => ({ dx: 0, dy: 2, blur: 1.2, opacity: 0.28 });

/**
 * The kins that step 1 built; the others bring their modern gear along when their bodies are put
 * in.
 */
const first = (): Landmarks[] => bodiesOf("human", "elf", "dwarf");

/** Where a rear collar would cross the neck: as wide as the neck, down to the collar's line. */
function neckOf(body: Landmarks, top = 0): string {
  // The sizes grow with the body's unit. With a unit of 3.1 the half width is 29 * 3.1 = 89.9,
  // rounded to 90, and the collar's line lies 40.3 below the mouth before rounding.
  const middle = Math.round(middleOf(body));
  const half = Math.round(29 * body.unit);
  const depth = Math.round(body.mouth[1] + 13 * body.unit);
  return collarCut([middle - half, middle + half], depth, 28, { top });
}

/**
 * The cut for the plate starts at the height of the mouth, where the uniform's starts at the
 * picture's top edge. The medium masculine Human has a picture at another scale, so both its place
 * and its cut are fixed numbers.
 */
function plate(body: Landmarks): Placement {
  const file = `${body.prefix}-plate-fitted-v2.png`;
  if (body.id !== "human_m_medium") {
    return { file, transform: AS_DRAWN, clipOut: neckOf(body, Math.round(body.mouth[1])) };
  }
  return {
    file,
    transform: "translate(217.28 38.16) scale(0.5600 0.5600)",
    clipOut:
      "M414.40 166.40H593.60V231.92L565.60 234.16Q504.00 262.16 442.40 234.16L414.40 231.92Z",
  };
}

export const MODERN: readonly Step[] = [
  {
    n: 2,
    name: "painted dark complexions of the first bodies",
    // The reference is the skin colour found in the painting itself. It differs from body to body
    // for deep, while ebony has one value for all, the same as the ebony preset among the skins.
    run(catalogue) {
      for (const { id, prefix } of first()) {
        change(bodyOf(catalogue, id), {
          complexions: {
            deep: {
              file: `${prefix}-skin-deep-painted-v3.png`,
              reference: DEEP[id] as string,
            },
            ebony: { file: `${prefix}-skin-ebony-painted-v1.png`, reference: "#38251c" },
          },
        });
      }
    },
  },
  {
    n: 3,
    name: "plate fitted to each of the first bodies",
    run(catalogue) {
      for (const body of first()) place(catalogue, body.id, "clothing", "plate", plate(body));
    },
  },
  {
    n: 5,
    name: "uniform, combat helmet and plate carrier",
    // Defines the three items before placing them. Steps 12 and 14 fetch the uniform and the
    // combat helmet laid here, and step 6 names that helmet as a requirement.
    run(catalogue) {
      define(catalogue, "clothing", { fatigues: { label: "Combat uniform", era: "modern" } });
      define(catalogue, "head", {
        combat: { label: "Ballistic combat helmet", era: "modern", coversHair: true },
      });
      define(catalogue, "accessories", { carrier: { label: "Plate carrier", era: "modern" } });
      for (const body of first()) {
        const { id, key, prefix } = body;
        place(catalogue, id, "clothing", "fatigues", {
          file: `${prefix}-fatigues-fitted-v1.png`,
          transform: AS_DRAWN,
          clipOut: neckOf(body),
        });
        place(catalogue, id, "head", "combat", {
          file: `${prefix}-combat-fitted-v1.png`,
          transform:
            id === "human_m_medium" ? "translate(392.7976 -5.7824) scale(0.2235 0.2646)" : HEADGEAR,
          hairClip: aboveRim(body),
          coversHair: true,
          shadow: combatShadow(),
        });
        place(catalogue, id, "accessories", "carrier", {
          file: `${prefix}-carrier-fitted-v1.png`,
          transform: AS_DRAWN,
          bodySilhouette: true,
        });
        // The heavyset masculine Human needs a crop that starts 20 units higher, as it did in step
        // 1.
        const crop = id === "human_m_heavyset" ? "270 -80 490 490" : CROPS[key];
        change(bodyOf(catalogue, id), { crop: crop as string });
      }
    },
  },
  {
    n: 6,
    name: "slung rifle and raised night vision",
    // The optic can be worn only with the combat helmet, so that item has to be defined by then.
    run(catalogue) {
      define(catalogue, "accessories", {
        ar15: { label: "Slung AR15", era: "modern" },
        nvg: {
          label: "Raised night vision",
          era: "modern",
          requiresHead: ["combat"],
          overHead: true,
        },
      });
      for (const body of first()) {
        place(catalogue, body.id, "accessories", "ar15", {
          file: `${body.prefix}-ar15-fitted-v1.png`,
          transform: AS_DRAWN_EVENLY,
        });
        // Moves the optic with the head, so that it stays at the same spot of the helmet on bodies
        // of other sizes.
        const transform = onHead(body, [...OPTIC_PLACE]);
        place(catalogue, body.id, "accessories", "nvg", { ...OPTIC, transform });
      }
    },
  },
  {
    n: 7,
    name: "long hair under the helmets of Humans",
    // The picture is named for the combat helmet but serves the nasal helmet too. That one was
    // placed by step 1 and the other by step 5, so both records exist here.
    run(catalogue) {
      for (const { id, prefix } of bodiesOf("human")) {
        const file = `${prefix}-combat-longhair-fitted-v1.png`;
        for (const helmet of ["helm", "combat"]) {
          const long = { file, transform: HUMAN_HELMET_HAIR[id] ?? AS_DRAWN };
          change(placementOf(catalogue, id, "head", helmet), { hairLayers: { long } });
        }
      }
    },
  },
];
