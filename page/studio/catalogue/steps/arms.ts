/*
 * Fits sleeves, cuffs and helmet hair to the Human, Elf and Dwarf bodies in three catalogue steps.
 * One table of heights feeds both the skin masks and the uniforms, through the same pair of
 * rectangles. The steps change records that are already there, so the bodies, uniforms and combat
 * helmets of the lower-numbered steps must come first.
 */
import { AS_DRAWN, box } from "../fits";
import { bodiesOf } from "../landmarks";
import { change, maskOf, placementOf, type Step } from "../write";

/** How far down the undershirt's sleeves reach, left and right, and then the uniform's cuffs. */
const ARMS: Readonly<Record<string, readonly [number, number, number, number]>> = {
  human_m_medium: [725, 729, 729, 731],
  human_m_skinny: [701, 700, 705, 706],
  human_m_heavyset: [712, 716, 703, 703],
  human_f: [609, 602, 700, 701],
  human_f_skinny: [586, 586, 629, 628],
  human_f_heavyset: [599, 602, 613, 607],
  elf_f_skinny: [680, 681, 680, 667],
  elf_f_medium: [689, 691, 703, 703],
  elf_f_heavyset: [689, 684, 671, 684],
  elf_m_skinny: [706, 706, 708, 711],
  elf_m_medium: [673, 681, 688, 696],
  elf_m_heavyset: [709, 712, 703, 703],
  dwarf_f_skinny: [707, 711, 702, 709],
  dwarf_f_medium: [744, 726, 762, 760],
  dwarf_f_heavyset: [737, 733, 751, 756],
  dwarf_m_skinny: [756, 759, 748, 750],
  dwarf_m_medium: [784, 785, 790, 790],
  dwarf_m_heavyset: [772, 771, 767, 766],
};

/**
 * Both rectangles start at height 450 and leave the columns from 360 to 664 free; only their lower
 * edges vary. The undershirt of human_m_medium gives 450 to 725 on the left and 450 to 729 on the
 * right.
 */
const bands = (left: number, right: number): string[] => [
  box(0, 450, 360, left),
  box(664, 450, 1024, right),
];

const HELMET_HAIR: Readonly<Record<string, string>> = {
  elf_f_skinny: "translate(320.36757 78.51351) scale(0.35676 0.27027)",
  dwarf_m_heavyset: "translate(280.01532 87.12339) scale(0.43412 0.35868)",
};

export const ARM_STEPS: readonly Step[] = [
  {
    n: 11,
    name: "sleeves aren't skin",
    run(catalogue) {
      for (const [id, [left, right]] of Object.entries(ARMS)) {
        change(maskOf(catalogue, id), { excludePaths: bands(left, right) });
      }
    },
  },
  {
    n: 12,
    name: "uniforms hide the arms down to their cuffs",
    // The first pair of numbers is skipped here, as it belongs to the undershirt. Step 5 lays the
    // uniform that is looked up.
    run(catalogue) {
      for (const [id, [, , left, right]] of Object.entries(ARMS)) {
        const uniform = placementOf(catalogue, id, "clothing", "fatigues");
        change(uniform, { skinOcclusion: bands(left, right) });
      }
    },
  },
  {
    n: 14,
    name: "long hair under the helmets of Elves and Dwarves",
    // Both helmets share one picture per body, and a body without a measured place shows it as
    // drawn.
    run(catalogue) {
      for (const { id, prefix } of bodiesOf("elf", "dwarf")) {
        const file = `${prefix}-helmet-hair-sides-v1.png`;
        for (const helmet of ["helm", "combat"]) {
          const long = { file, transform: HELMET_HAIR[id] ?? AS_DRAWN };
          change(placementOf(catalogue, id, "head", helmet), { hairLayers: { long } });
        }
      }
    },
  },
];
