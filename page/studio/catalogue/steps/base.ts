/*
 * Fills the catalogue with its first items, hair colours, skins and bodies, on which the later
 * steps build. A single step defines the items layer by layer, then puts in one hidden bust and
 * the standing Human, Elf and Dwarf bodies. Each standing body is assembled from its landmarks,
 * with tables that override the computed place or size where a body needs its own. Later steps
 * look these records up and change them, so this one has to run before them.
 */
import { AS_DRAWN, aboveRim, beardAt, HEADGEAR, numbersOf, onHead, placed } from "../fits";
import { bodiesOf, type Landmarks, landmarksOf } from "../landmarks";
import { aroundMouth, earsOf, skinMask } from "../masks";
import { type Body, type Catalogue, type Item, LAYERS, type Layer, type Placement } from "../types";
import { define, putBody, type Step } from "../write";
import { COLORS } from "./colors";

/**
 * What holds for an item on whichever body wears it. A body's own placement may give just a
 * transform, as the amulet's does, and leave the picture to the item.
 */
const ITEMS: Readonly<Record<Layer, Readonly<Record<string, Item>>>> = {
  hair: {
    none: { label: "Shaved head" },
    short: {
      label: "Short hair",
      file: "human-m-hair-short-v1.png",
      transform: "translate(266 0) scale(.48)",
    },
    long: { label: "Long wavy hair", file: "longhair-v2.png" },
  },
  beard: {
    none: { label: "Clean shaven" },
    short: { label: "Short full beard", file: "beardshort-v2.png" },
  },
  clothing: {
    none: { label: "Travel undershirt" },
    plate: { label: "Forged steel plate", file: "human-m-plate-v1.png" },
  },
  head: {
    none: { label: "Bare head" },
    helm: {
      label: "Open nasal helmet",
      file: "human-m-helm-v1.png",
      transform: "translate(128 -20) scale(.75)",
    },
  },
  accessories: { amulet: { label: "Amber pendant", file: "amulet-v1.png" } },
};

/** The first Human bodies differ in the version of their picture, their crop and short hair. */
const HUMANS: Readonly<Record<string, readonly [number, string, string]>> = {
  human_m_medium: [2, "300 0 430 430", "translate(379 -4) scale(.26)"],
  human_m_skinny: [2, "300 0 430 430", "translate(379 -4) scale(.26)"],
  human_m_heavyset: [2, "300 -20 430 430", "translate(364 -18) scale(.29)"],
  human_f: [2, "300 0 430 430", "translate(384 0) scale(.25)"],
  human_f_skinny: [1, "300 0 430 430", "translate(384 0) scale(.25)"],
  human_f_heavyset: [1, "300 0 430 430", "translate(384 0) scale(.25)"],
};

/**
 * Humans have no entry, because their crops stand in the table above; a further kin built here
 * would need one.
 */
const CROPS: Readonly<Record<string, string>> = {
  elf: "300 -24 430 430",
  dwarf: "230 -20 564 564",
};

/** On all other bodies short hair is centred on the picture's middle column. */
const SHORT_HAIR: Readonly<Record<string, string>> = {
  elf_f_skinny: "translate(384 -22) scale(.25)",
  dwarf_m_heavyset: "translate(302 -17) scale(.41)",
  dwarf_m_medium: "translate(302 -16) scale(.41)",
};

/**
 * Takes the height and scale that the head's landmarks give, but drops their x. Scaling by s about
 * column 512 needs a shift of 512 * (1 - s): a scale of .25 gives 384, and 384 + 512 * .25 is 512
 * again.
 */
function shortHair(body: Landmarks): string {
  const [, y, scale] = numbersOf(onHead(body, [379, -4, 0.26, 0.26]));
  return placed(512 * (1 - scale), y, scale);
}

/** Standing bodies share one place for long hair, but for heads that lie higher or lower. */
const LONG_HAIR = "translate(333 10) scale(.35 .23)";
/**
 * Worked out once, when the module loads, so LONG_HAIR has to be declared above. The four listed
 * bodies get the shared numbers moved onto their own heads; the heavyset masculine Human has a
 * place set by hand.
 */
const OWN_LONG_HAIR: Readonly<Record<string, string>> = {
  human_m_heavyset: "translate(312 -10) scale(.39 .23)",
  ...Object.fromEntries(
    ["human_f_heavyset", "elf_f_heavyset", "elf_m_skinny", "elf_m_heavyset"].map((id) => [
      id,
      onHead(landmarksOf(id), numbersOf(LONG_HAIR)),
    ]),
  ),
};

/** How large the short beard is; a later step lays it on the lips. */
const BEARDS: Readonly<Record<string, readonly [number, number]>> = {
  human_m_medium: [0.12, 0.12],
  human_m_skinny: [0.12, 0.12],
  human_m_heavyset: [0.14, 0.12],
  elf_m_skinny: [0.12, 0.12],
  elf_m_medium: [0.13, 0.12],
  elf_m_heavyset: [0.14, 0.12],
};

/**
 * The medium masculine Human has a hair clip drawn by hand, while the others get theirs computed
 * from the landmarks.
 */
const helm = (body: Landmarks): Placement => ({
  file: `${body.prefix}-helm-fitted-v1.png`,
  transform: HEADGEAR,
  hairClip:
    body.id === "human_m_medium"
      ? "M0 0H1024V260L670 230Q625 200 610 175Q590 145 584 100H440Q430 145 410 175Q390 200 350 230L0 260Z"
      : aboveRim(body),
  shadow: { dx: 1, dy: 3, blur: 2, opacity: 0.36 },
});

/**
 * Builds the whole record of a standing body from its landmarks. File names come from the prefix,
 * places from the tables or, failing an entry, from the head and mouth.
 */
function firstBody(body: Landmarks): Body {
  const { id, key, prefix, ancestry, sex, build, mouth } = body;
  // The right side is evaluated only for bodies missing from HUMANS, which are the Elves and
  // Dwarves; that is why the crop can be cast to a string.
  const [version, crop, short] = HUMANS[id] ?? [
    1,
    CROPS[key] as string,
    SHORT_HAIR[id] ?? shortHair(body),
  ];
  // Dwarves differ in more than size: they take other fixed places for long hair and the amulet,
  // and a beard picture of their own.
  const isDwarf = key === "dwarf";
  // These two factors outlive this step for Humans and Elves: step 31 reads them back from the
  // transform and changes only the position.
  const [sx, sy] = BEARDS[id] ?? (isDwarf ? [0.2, 0.17] : [0.115, 0.115]);
  return {
    label: `${ancestry} · ${sex} · ${build}`,
    ancestry,
    sex,
    build,
    file: `${prefix}-base-v${version}.png`,
    crop,
    layers: {
      clothing: { none: {}, plate: { file: `${prefix}-plate-v1.png`, transform: AS_DRAWN } },
      hair: {
        none: {},
        short: { transform: short },
        long: {
          transform: isDwarf
            ? "translate(230 -10) scale(.55 .35)"
            : (OWN_LONG_HAIR[id] ?? LONG_HAIR),
        },
      },
      beard: {
        none: {},
        short: {
          ...(isDwarf && { file: "beard-dwarf-trim-v3.png" }),
          transform: beardAt(mouth, sx, sy),
        },
      },
      head: { none: {}, helm: helm(body) },
      accessories: {
        amulet: {
          transform: isDwarf
            ? "translate(358 290) scale(.3 .22)"
            : "translate(420 230) scale(.18 .13)",
        },
      },
    },
    skinMask: {
      ...skinMask(body, `${prefix}-skin-mask-v1.png`),
      include: [...earsOf(body), aroundMouth(body)],
    },
    ...(key === "human" && {
      complexions: {
        fair: { file: `human-${sex.charAt(0)}-${build}-skin-fair-v1.png` },
        deep: { file: `human-${sex.charAt(0)}-${build}-skin-deep-v1.png` },
      },
    }),
  };
}

/** Never offered, but old looks name it. It wears what has a picture for all bodies. */
const BUST: Body = {
  label: "Human · masculine · medium",
  ancestry: "Human",
  sex: "masculine",
  build: "medium",
  file: "human-m-base-v1.png",
  crop: "200 0 624 624",
  hidden: true,
  layers: {
    hair: { none: {}, short: {}, long: { transform: "translate(179 35) scale(.65 .42)" } },
    beard: { none: {}, short: { transform: "translate(374 230) scale(.27 .2)" } },
    accessories: { amulet: { transform: "translate(358 375) scale(.3 .22)" } },
  },
};

/**
 * Items, colours and skins go in first, then the bodies that refer to them by id.
 */
function run(catalogue: Catalogue): void {
  for (const layer of LAYERS) define(catalogue, layer, ITEMS[layer]);
  Object.assign(catalogue.colors, COLORS);
  Object.assign(catalogue.skin, {
    default: { label: "Original complexion" },
    fair: { label: "Fair" },
    deep: { label: "Deep brown" },
  });
  // The clone gives the catalogue a body of its own, so that changing it later leaves the constant
  // as written.
  putBody(catalogue, "human_m", structuredClone(BUST));
  // The ids come from the table and not from the kin, so exactly the six Humans with a row in it
  // are built here.
  for (const id of Object.keys(HUMANS)) putBody(catalogue, id, firstBody(landmarksOf(id)));
  for (const body of bodiesOf("elf", "dwarf")) putBody(catalogue, body.id, firstBody(body));
}

export const BASE: readonly Step[] = [
  { n: 1, name: "the first nineteen bodies, the items and the colours", run },
];
