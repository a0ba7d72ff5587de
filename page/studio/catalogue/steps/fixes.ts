/*
 * Corrects single details on bodies that earlier steps have built: hands in the skin masks, hair
 * around helmets and faces, the raised optic, crops. The steps look up existing records or place
 * new ones over them, so they depend on their numbers being higher than those of the steps that
 * build the bodies. Two of them treat the Dragonborn's optic, and the second starts from the same
 * point of contact as the first.
 */
import { AS_DRAWN, box, numbersOf, onHead, placed } from "../fits";
import { bodiesOf, inPicture, type Landmarks } from "../landmarks";
import type { Catalogue } from "../types";
import { bodyOf, change, include, place, placementOf, type Step } from "../write";
import { OPTIC, OPTIC_PLACE } from "./modern";

const TRESSES: Readonly<Record<string, string>> = {
  halfling_f_skinny: "translate(325.54735 63.56511) scale(0.34339 0.26929)",
  halfling_m_heavyset: "translate(312.42137 7.50299) scale(0.37298 0.36440)",
};

/** Where the raised optic meets the mount of a Dragonborn's helmet. */
const CONTACT: Readonly<Record<string, string>> = {
  dragonborn_f_skinny: "translate(476.33807 -34.52865) scale(0.09291)",
  dragonborn_m_heavyset: "translate(485.33536 -46.82925) scale(0.09291)",
};
/**
 * Only the position is taken, from the measured table or the head's landmarks; the scale is
 * 0.09291 for all of them, whatever onHead returns.
 */
const contactOf = (body: Landmarks): string => {
  const [x, y] = numbersOf(CONTACT[body.id] ?? onHead(body, [...OPTIC_PLACE]));
  return placed(x, y, 0.09291);
};

/** The face itself, between brows and chin, which no lock may hide. */
function faceOf(body: Landmarks): string {
  // The columns 49 and 71 lie 11 to either side of 60, the middle of the face's own grid;
  // inPicture turns them into picture coordinates.
  const [left, top] = inPicture(body, 49, 53).map(Math.round) as [number, number];
  const [right, bottom] = inPicture(body, 71, 80).map(Math.round) as [number, number];
  return box(left, top, right, bottom);
}

/** Where each of the twelve bodies is seen from a little further away. */
const HEADROOM = { goliath: "230 -75 564 564", dragonborn: "270 -110 530 530" } as const;

/**
 * Gives the Halflings' helmets the side hair in place of the bare head's long hair, which step 8
 * put there. Spreading the present layers first keeps any others, and naming long last lets it
 * win.
 */
function lowerTresses(catalogue: Catalogue): void {
  for (const { id, prefix } of bodiesOf("halfling")) {
    const file = `${prefix}-helmet-hair-sides-v1.png`;
    for (const helmet of ["helm", "combat"]) {
      const record = placementOf(catalogue, id, "head", helmet);
      const long = { file, transform: TRESSES[id] ?? AS_DRAWN };
      change(record, { hairLayers: { ...record.hairLayers, long } });
    }
  }
}

export const FIXES: readonly Step[] = [
  {
    n: 23,
    name: "fingertips of the skinny feminine Dwarf",
    // The second area is a rectangle as well, from 700 to 885 across and from 711 to 940 down.
    run: (catalogue) =>
      include(catalogue, "dwarf_f_skinny", [box(140, 707, 320, 940), "M700 711H885V940H700Z"]),
  },
  {
    n: 24,
    name: "fingertips of the Tieflings",
    // KINS lists no hands for the Tieflings, so their masks are built without areas to include;
    // these two boxes supply them.
    run(catalogue) {
      for (const { id } of bodiesOf("tiefling")) {
        include(catalogue, id, [box(260, 755, 326, 875), box(698, 750, 764, 876)]);
      }
    },
  },
  { n: 25, name: "tresses under the Halflings' helmets", run: lowerTresses },
  {
    n: 26,
    name: "the Halflings' hair keeps clear of their faces",
    // The clip belongs to the long hair of the bare head; the hair under the helmets has records
    // of its own.
    run(catalogue) {
      for (const body of bodiesOf("halfling")) {
        change(placementOf(catalogue, body.id, "hair", "long"), { clipOut: faceOf(body) });
      }
    },
  },
  {
    n: 27,
    name: "the Dragonborn's optic meets the helmet",
    run(catalogue) {
      for (const body of bodiesOf("dragonborn")) {
        place(catalogue, body.id, "accessories", "nvg", { ...OPTIC, transform: contactOf(body) });
      }
    },
  },
  {
    n: 28,
    name: "long hair of the Dwarves, headroom for Goliaths and Dragonborn",
    // Replaces the one fixed place that step 1 gave the Dwarves with one that follows each head.
    run(catalogue) {
      for (const body of bodiesOf("dwarf")) {
        place(catalogue, body.id, "hair", "long", {
          transform: onHead(body, [333, 10, 0.35, 0.23]),
          file: "longhair-v2.png",
        });
      }
      // The cast holds because the loop asks for just the two kins that HEADROOM lists.
      for (const { id, key } of bodiesOf("goliath", "dragonborn")) {
        change(bodyOf(catalogue, id), { crop: HEADROOM[key as keyof typeof HEADROOM] });
      }
    },
  },
  {
    n: 29,
    name: "the Dragonborn's optic turns with the head",
    // Places the optic anew with a picture seen at an angle. Its file and frame must follow the
    // spread, or those of OPTIC would win.
    run(catalogue) {
      for (const body of bodiesOf("dragonborn")) {
        const [x, y] = numbersOf(contactOf(body));
        // Shifts the contact point to suit the other picture and scale. The result is rounded to
        // two decimals and padded with zeros below: an x of 476.33807 becomes 445.74207 and is
        // written 445.74000.
        const [right, down] = [x - 30.596, y + 1.969].map((value) => value.toFixed(2));
        place(catalogue, body.id, "accessories", "nvg", {
          ...OPTIC,
          file: "nvg-raised-threequarter-v1.png",
          width: 1312,
          height: 1199,
          transform: `translate(${right}000 ${down}000) scale(0.098)`,
        });
      }
    },
  },
];
