/*
 * Writes the measured lips into the skin masks and then uses them to lay beards and cut collars.
 * Step 4 has to come before steps 30 and 31, which read the lips back from the masks. The Gnomes
 * stand apart: their beards are pictures of their own at measured places.
 */
import { beardAt, numbersOf } from "../fits";
import { bodiesOf } from "../landmarks";
import { LIPS } from "../lips";
import type { Ellipse } from "../types";
import { change, maskOf, place, placementOf, type Step } from "../write";

const GNOME_BEARDS: Readonly<Record<string, string>> = {
  gnome_f_skinny: "translate(300.000 154.000) scale(0.40800 0.40300)",
  gnome_f_medium: "translate(252.000 132.000) scale(0.50000 0.49200)",
  gnome_f_heavyset: "translate(288.000 145.000) scale(0.42700 0.43600)",
  gnome_m_skinny: "translate(335.000 168.000) scale(0.35700 0.33600)",
  gnome_m_medium: "translate(323.000 168.000) scale(0.37200 0.38500)",
  gnome_m_heavyset: "translate(284.000 168.000) scale(0.44500 0.44800)",
};

export const MOUTHS: readonly Step[] = [
  {
    n: 4,
    name: "the lips keep some of their colour",
    run(catalogue) {
      for (const [id, lips] of Object.entries(LIPS)) change(maskOf(catalogue, id), { lips });
    },
  },
  {
    n: 30,
    name: "collars and beards of the Dwarves by their lips",
    // Replaces the mouth landmark of step 1 with the centre of the lips, for the plate's cut as
    // well as the beard.
    run(catalogue) {
      for (const { id, sex } of bodiesOf("dwarf")) {
        const lips = maskOf(catalogue, id).lips as Ellipse;
        const [x, y] = lips;
        const [scale, half] = sex === "masculine" ? [0.2, 83] : [0.19, 75];
        // The cut's sides end 45 below the lips. The curve's control point lies 82 below them, but
        // a quadratic curve goes only halfway there, so the collar's lowest point is 45 + 37 / 2 =
        // 63.5 below.
        const side = y + 45;
        change(placementOf(catalogue, id, "clothing", "plate"), {
          clipOut: `M${x - half} 0H${x + half}V${side}Q${x} ${y + 82} ${x - half} ${side}Z`,
        });
        place(catalogue, id, "beard", "short", {
          file: "beardshort-v2.png",
          transform: beardAt(lips, scale, 0.14),
        });
      }
    },
  },
  {
    n: 31,
    name: "beards of Humans and Elves by their lips",
    // Reads the two scales back from the present transform and keeps them, so only the position
    // changes.
    run(catalogue) {
      for (const { id } of bodiesOf("human", "elf")) {
        const beard = placementOf(catalogue, id, "beard", "short");
        const [, , sx, sy] = numbersOf(beard.transform);
        change(beard, { transform: beardAt(maskOf(catalogue, id).lips as Ellipse, sx, sy) });
      }
    },
  },
  {
    n: 55,
    name: "the Gnomes' own beards",
    // Takes the place of the shared beard that step 13 laid by the mouth landmark.
    run(catalogue) {
      for (const { id, prefix } of bodiesOf("gnome")) {
        place(catalogue, id, "beard", "short", {
          file: `${prefix}-beard-live-fitted-v3.png`,
          transform: GNOME_BEARDS[id] as string,
          naturalTint: [0.9, 0.65, 0.45],
        });
      }
    },
  },
];
