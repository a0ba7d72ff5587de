/*
 * Builds the bodies of the eight kins that have a full set of pictures of their own. Each entry of
 * KINS becomes a step, which turns the landmarks of each body in that kin into a complete record:
 * clothes, hair, helmets, extras and skin mask. The helpers compute what follows from the
 * landmarks and the kin, and tables supply the exceptions. The items themselves are defined by
 * steps 1, 5 and 6, which have lower numbers than any kin.
 */
import {
  AS_DRAWN,
  AS_DRAWN_EVENLY,
  aboveRim,
  beardAt,
  box,
  collarCut,
  HEADGEAR,
  type Numbers,
  onHead,
} from "../fits";
import { bodiesOf, inPicture, type Landmarks } from "../landmarks";
import { skinMask } from "../masks";
import type { Body, Placed, Placement, SkinMask } from "../types";
import { putBody, type Step } from "../write";
import { DRAGONBORN, KINS, type Kin } from "./kins";
import { combatShadow, OPTIC, OPTIC_PLACE } from "./modern";

/** Places that were measured; every other picture of a body's own lies as it was drawn. */
const MEASURED: Readonly<Record<string, string>> = {
  "halfling-f-skinny-helm-fitted-v2.png": "translate(261.5614 -5.2495) scale(0.47520 0.48527)",
  "halfling-f-skinny-combat-longhair-fitted-v1.png":
    "translate(325.79581 -37.54747) scale(0.34555 0.33228)",
  "halfling-f-skinny-ar15-fitted-v2.png": "translate(266.50727 246.46330) scale(0.42729)",
  "gnome-f-skinny-helm-fitted-v2.png": "translate(254.0000 -0.5212) scale(0.50000 0.50085)",
  "gnome-f-skinny-helmet-hair-sides-v1.png": "translate(254.04088 88.35443) scale(0.48742 0.40084)",
  "gnome-f-skinny-ar15-fitted-v2.png": "translate(273.77058 304.83894) scale(0.46886)",
  "halforc-f-skinny-helm-fitted-v2.png": "translate(337.5714 -4.9919) scale(0.33482 0.35656)",
  "halforc-f-skinny-helmet-hair-sides-v1.png":
    "translate(329.99171 64.78358) scale(0.35359 0.36567)",
  "goliath-m-medium-ar15-fitted-v2.png": "translate(293.06364 215.00000) scale(0.49015)",
  "dragonborn-f-skinny-fatigues-fitted-v2.png":
    "translate(6.3200 124.48697) scale(0.98000 0.95086)",
};

/**
 * A measured place wins over the one passed in. The key is the whole file name with its version,
 * so a picture under a new version falls back to the default until it is measured again.
 */
const own = (file: string, transform = AS_DRAWN): Placed => ({
  file,
  transform: MEASURED[file] ?? transform,
});

/**
 * In units of the face's grid, from which inPicture leads to the picture.
 */
const [TUSK_TIP, TUSK_HEIGHT] = [64.4, 9];

/** One row of the picture after another: areas that overlap would cancel each other. */
function tusks(body: Landmarks): string {
  // Cuts both tusks out of the beard as a stack of boxes, each one pixel high and ending where the
  // next begins.
  const [, top] = inPicture(body, 0, TUSK_TIP);
  const rows = Array.from({ length: 25 }, (_, row) => {
    const y = Math.round(top) + row;
    // Runs from the tip towards 1 at the root and stays there. With a unit of 3.1 a tusk is 27.9
    // pixels high, so the first row gives 0.5 / 27.9 = 0.018 and the last 0.878.
    const down = Math.min(1, (row + 0.5) / (TUSK_HEIGHT * body.unit));
    // The edges of the left tusk as it is drawn: no skin may show beside it.
    const left = 54 - 4 * down + 2.6 * down ** 2;
    // Both edges start at 54, so the tip has no width; at the root they are 52.6 and 57. The right
    // tusk mirrors them about column 60, giving 63 and 67.4.
    const right = 57 - 3 * (1 - down) ** 2;
    return [
      [left, right],
      [120 - right, 120 - left],
    ].map((edges) => {
      // Rounding to whole pixels can bring both edges together near the tip, which leaves an empty
      // box.
      const [from = 0, to = 0] = edges.map((x) => Math.round(inPicture(body, x, 0)[0]));
      return box(from, y, to, y + 1);
    });
  });
  return rows.flat().join(" ");
}

const SHORT_HAIR: Numbers = [379, -4, 0.26, 0.26];
const LONG_HAIR: Numbers = [333, 10, 0.35, 0.23];
/** With one factor for both directions, unlike on the first bodies. */
const PENDANT: Numbers = [420, 230, 0.18, 0.18];

/**
 * Bald kins get only the empty choice in both layers. For the others, hair follows the head and
 * the beard follows the mouth, unless the kin has long hair painted for each body.
 */
function hairOf(body: Landmarks, kin: Kin): Pick<Body["layers"], "hair" | "beard"> {
  if (kin.bald) return { hair: { none: {} }, beard: { none: {} } };
  const long = `${body.prefix}-combat-longhair-fitted-v1.png`;
  // The beard is 0.12 at a unit of 3.1 and grows in proportion, so a unit of 4.65 would give 0.18.
  const beard = 0.12 * (body.unit / 3.1);
  return {
    hair: {
      none: {},
      short: { transform: onHead(body, SHORT_HAIR) },
      long: kin.ownLongHair ? own(long) : { transform: onHead(body, LONG_HAIR) },
    },
    beard: {
      none: {},
      short: {
        transform: beardAt(body.mouth, beard, beard),
        ...(kin.hasTusks && { clipOut: tusks(body) }),
      },
    },
  };
}

/**
 * Long hair under a helmet has three outcomes: a picture of its own where the kin names one, a cut
 * above the rim where it doesn't, and neither for bald kins. By the present table the Tieflings
 * alone are cut.
 */
function helmetsOf(body: Landmarks, kin: Kin): Record<string, Placement> {
  const { prefix } = body;
  const hair = {
    sides: `${prefix}-helmet-hair-sides-v1.png`,
    own: `${prefix}-combat-longhair-fitted-v1.png`,
  };
  const helmet = (id: string, shadow: Placement["shadow"]): Placement => ({
    ...own(`${prefix}-${id}-fitted-v2.png`, HEADGEAR),
    coversHair: true,
    shadow,
    ...(kin.helmetHair && { hairLayers: { long: own(hair[kin.helmetHair]) } }),
    ...(!kin.helmetHair && !kin.bald && { hairClip: aboveRim(body) }),
  });
  const helmShadow = kin.bald ? combatShadow() : { dx: 1, dy: 2, blur: 1.5, opacity: 0.32 };
  return { none: {}, helm: helmet("helm", helmShadow), combat: helmet("combat", combatShadow()) };
}

/**
 * The collars come from the kin's numbers, but a Dragonborn's uniform takes its depth from the
 * body's own row.
 */
function clothesOf({ id, prefix }: Landmarks, kin: Kin): Record<string, Placement> {
  const cut = ([left, right, depth, inset]: Kin["plate"], more = {}): string =>
    collarCut([left, right], depth, inset, more);
  // Undefined for other kins. The tests below go by truth, so a depth of zero would count as no
  // entry.
  const [, depth] = DRAGONBORN[id] ?? [];
  // Three of the Half-elf bodies have a third version of the uniform's picture.
  const version = /^halfelf_(f_skinny|f_medium|m_heavyset)$/.test(id) ? 3 : 2;
  const goliath = id.startsWith("goliath") ? { drop: 19 } : {};
  const [left, right] = kin.uniform;
  return {
    none: {},
    plate: {
      ...own(`${prefix}-plate-fitted-v3.png`),
      clipOut: depth ? "M442 0H615V218Q530 244 442 218Z" : cut(kin.plate),
    },
    fatigues: {
      ...own(`${prefix}-fatigues-fitted-v${version}.png`),
      clipOut: depth
        ? cut([left, right, depth, 45], { step: 5, drop: 30, insetRight: 55 })
        : cut(kin.uniform, goliath),
      ...(depth && { replacesOutfit: true }),
    },
  };
}

/**
 * The optic and the pendant follow the head's landmarks; the carrier and the rifle are pictures
 * made for the body. Bald kins wear the amulet at a fixed place.
 */
function extrasOf(body: Landmarks, { bald }: Kin): Record<string, Placement> {
  const { prefix } = body;
  return {
    carrier: { ...own(`${prefix}-carrier-fitted-v2.png`), bodySilhouette: true },
    nvg: { ...OPTIC, transform: onHead(body, [...OPTIC_PLACE]) },
    ar15: {
      ...own(`${prefix}-ar15-fitted-v2.png`, AS_DRAWN_EVENLY),
      bodySilhouetteAbove: 370,
    },
    amulet: bald
      ? { file: "amulet-v1.png", transform: "translate(458 275) scale(.12 .10)" }
      : { transform: onHead(body, PENDANT) },
  };
}

function maskOf(body: Landmarks, kin: Kin): SkinMask {
  // For a Dragonborn the band spans the full width from 350 down to this height, and the sleeves
  // are added to it.
  const [band] = DRAGONBORN[body.id] ?? [];
  // One of them was painted without anything down there.
  const sleeves = kin.sleeves.slice(0, body.id === "dragonborn_f_skinny" ? 1 : undefined);
  // The bodies listed as exceptions get no hands and so no include at all. Otherwise the list is
  // copied below, which keeps later changes to one mask out of KINS.
  const hands = kin.withoutHands?.includes(body.id) ? undefined : kin.hands;
  return {
    ...skinMask(body, `${body.prefix}-skin-mask-v${kin.mask}.png`),
    excludePaths: band ? [box(0, 350, 1024, band), ...sleeves] : sleeves,
    ...(hands && { include: [...hands] }),
  };
}

/**
 * Joins the helpers' results into one record; hairOf fills two layers at once, hence the spread.
 */
function bodyFor(landmarks: Landmarks, kin: Kin): Body {
  const { ancestry, sex, build, prefix } = landmarks;
  return {
    label: `${ancestry} · ${sex} · ${build}`,
    ancestry,
    sex,
    build,
    file: `${prefix}-base-v1.png`,
    crop: kin.crop,
    layers: {
      clothing: clothesOf(landmarks, kin),
      ...hairOf(landmarks, kin),
      head: helmetsOf(landmarks, kin),
      accessories: extrasOf(landmarks, kin),
    },
    skinMask: maskOf(landmarks, kin),
    complexions: {
      deep: { file: `${prefix}-skin-deep-painted-v4.png`, reference: "#82462a" },
      ebony: { file: `${prefix}-skin-ebony-painted-v4.png`, reference: "#38251c" },
    },
  };
}

/**
 * The numbers run from 8 to 21, below those of the fixes that look these bodies up.
 */
export const OWN_BODIES: readonly Step[] = Object.entries(KINS).map(([key, kin]) => ({
  n: kin.n,
  name: `the six ${key} bodies`,
  run(catalogue) {
    for (const body of bodiesOf(key)) putBody(catalogue, body.id, bodyFor(body, kin));
  },
}));
