/*
 * Places the fatigues on the bodies and then refines them with collar cut-outs and the skin of the
 * neck. `place` swaps a whole placement while `change` keeps its other fields, so a refinement has
 * to run after the step that places the uniform, or it is lost. `placementOf` throws when a body
 * has no such placement yet. The array isn't sorted by `n`: the Halflings' 42 stands before the
 * Gnomes' 40.
 */
import { AS_DRAWN } from "../fits";
import { bodiesOf, type Landmarks } from "../landmarks";
import type { Ellipse } from "../types";
import { change, exchange, place, placementOf, type Step } from "../write";

/** Which step gives a kin its uniforms, and which then opens their collars. */
const ORDER = {
  human: [33, 34],
  elf: [35, 36],
  dwarf: [37, 38],
  halfling: [39, 42],
  gnome: [40, 43],
  halfelf: [41, 44],
  orc: [45, 46],
  halforc: [47, 48],
  tiefling: [49, 50],
  goliath: [51, 52],
} as const;

/**
 * Bodies that need their own fit; one that isn't listed has its uniform moved down by 28 at full
 * size.
 */
const PLACES: Readonly<Record<string, string>> = {
  human_m_medium: "translate(21.000 95.000) scale(0.95100 0.94800)",
  orc_m_medium: "translate(0.000 29.000) scale(1.00000 1.00600)",
};

/** Where the skin below the chin shows in an open collar. */
const THROATS: Readonly<Record<string, Ellipse>> = { orc_m_medium: [405.5, 169.7, 210, 200] };
/**
 * Derived from the mouth unless the body is listed above. A mouth at [510, 240] gives [405,
 * 269.475, 210, 200], because 240 + 40 = 280 goes past the limit of 269.475.
 */
const throatOf = ({ id, mouth: [x, y] }: Landmarks): Ellipse =>
  THROATS[id] ?? [x - 105, Math.min(y + 40, 269.475), 210, 200];

const uniformOf = ({ prefix }: Landmarks): string => `${prefix}-fatigues-live-fitted-v3.png`;
const neckOf = ({ prefix }: Landmarks): string => `${prefix}-uniform-neck-source-v1.png`;

const LIVE: readonly Step[] = Object.entries(ORDER).flatMap(([key, [uniforms, necks]]) => [
  {
    n: uniforms,
    name: `uniforms on the ${key} bodies`,
    run(catalogue) {
      for (const body of bodiesOf(key)) {
        // Read before `place` replaces the record, since the occlusion is the one field carried
        // over. A `transform` or `clipOut` from an earlier step is gone afterwards.
        const { skinOcclusion } = placementOf(catalogue, body.id, "clothing", "fatigues");
        place(catalogue, body.id, "clothing", "fatigues", {
          file: uniformOf(body),
          transform: PLACES[body.id] ?? "translate(0.000 28.000) scale(1.00000 1.00000)",
          replacesOutfit: true,
          ...(skinOcclusion && { skinOcclusion }),
        });
      }
    },
  } satisfies Step,
  {
    n: necks,
    name: `open collars of the ${key} uniforms`,
    run(catalogue) {
      for (const body of bodiesOf(key)) {
        const neckSkin = { file: neckOf(body), bounds: throatOf(body) };
        // Adds to the placement made by this kin's uniform step; run before it, the neck would be
        // wiped out again.
        change(placementOf(catalogue, body.id, "clothing", "fatigues"), { neckSkin });
      }
    },
  } satisfies Step,
]);

/**
 * These cuts are for the plate armour, not for the uniform, although the same step writes both.
 */
const DEEPER: Readonly<Record<string, string>> = {
  dragonborn_f_heavyset: "M420 0H620V255Q530 292 420 255Z",
  dragonborn_m_skinny: "M445 0H615V265Q530 300 445 265Z",
};

/**
 * Each path runs from the top edge down to a curved lower edge. For orc_m_medium the sides end at
 * 225 and the curve's control point is at 255, so the cut is deepest at 240, in the middle.
 */
const REAR_COLLARS: Readonly<Record<string, string>> = {
  elf_m_heavyset: "M430 0H595V230Q512 270 430 230Z",
  orc_f_skinny: "M445 0H580V250Q513 280 445 250Z",
  orc_m_medium: "M440 0H580V225Q510 255 440 225Z",
};

export const UNIFORMS: readonly Step[] = [
  {
    n: 9,
    name: "the uniform takes the place of what is worn beneath",
    // Without a fatigues item the change lands on a throwaway record, and the step does nothing
    // instead of throwing.
    run: ({ clothing }) => change(clothing.fatigues ?? { label: "" }, { replacesOutfit: true }),
  },
  {
    n: 10,
    name: "uniforms of the Halflings moved",
    run(catalogue) {
      for (const { id } of bodiesOf("halfling")) {
        const transform =
          id === "halfling_f_skinny"
            ? "translate(24.80000 155.24659) scale(0.96000 0.89935)"
            : AS_DRAWN;
        change(placementOf(catalogue, id, "clothing", "fatigues"), { transform });
      }
    },
  },
  {
    n: 16,
    name: "two uniforms painted anew",
    run(catalogue) {
      const uniform = (id: string) => placementOf(catalogue, id, "clothing", "fatigues");
      change(uniform("elf_f_heavyset"), { file: "elf-f-heavyset-fatigues-fitted-v2.png" });
      change(uniform("gnome_m_skinny"), { file: "gnome-m-skinny-fatigues-fitted-v3.png" });
    },
  },
  {
    n: 22,
    name: "the heavyset masculine Half-Orc's uniform",
    run: (catalogue) =>
      place(catalogue, "halforc_m_heavyset", "clothing", "fatigues", {
        file: "halforc-m-heavyset-fatigues-fitted-v2.png",
        transform: "translate(0.8800 96.37004) scale(1.01000 0.95448)",
        clipOut: "M402 0H622V228L602 231Q512 259 422 231L402 228Z",
      }),
  },
  {
    n: 32,
    name: "uniforms on the dragonborn bodies",
    run(catalogue) {
      for (const body of bodiesOf("dragonborn")) {
        const file = uniformOf(body);
        place(catalogue, body.id, "clothing", "fatigues", { file, replacesOutfit: true });
      }
      for (const [id, clipOut] of Object.entries(DEEPER)) {
        change(placementOf(catalogue, id, "clothing", "plate"), { clipOut });
      }
      // Lowers the top of one area that doesn't count as skin from 350 to 380. The old path must
      // match to the letter; otherwise `exchange` changes nothing and gives no error.
      const [from, to] = ["M0 350H1024V747H0Z", "M0 380H1024V747H0Z"] as const;
      exchange(catalogue, "dragonborn_m_medium", from, to);
    },
  },
  ...LIVE,
  {
    n: 53,
    name: "rear collars cut out of three uniforms",
    run(catalogue) {
      for (const [id, clipOut] of Object.entries(REAR_COLLARS)) {
        change(placementOf(catalogue, id, "clothing", "fatigues"), { clipOut });
      }
    },
  },
  {
    n: 54,
    name: "the medium masculine Dragonborn's open collar",
    run(catalogue) {
      const file = "dragonborn-m-medium-uniform-neck-source-v1.png";
      // Dragonborn have no entry in ORDER, so no neck step reaches them; this relies on the
      // placement from step 32.
      const uniform = placementOf(catalogue, "dragonborn_m_medium", "clothing", "fatigues");
      change(uniform, { neckSkin: { file, bounds: [445, 280, 180, 170] } });
    },
  },
];
