/*
 * Builds the catalogue by running every step, in the order of its number, over one object that
 * starts out empty. The steps change that object in place and may need what earlier ones put
 * there.
 */
import { ARM_STEPS } from "./steps/arms";
import { BASE } from "./steps/base";
import { CROWN_STEPS } from "./steps/crowns";
import { FIXES } from "./steps/fixes";
import { MODERN } from "./steps/modern";
import { MOUTHS } from "./steps/mouths";
import { OWN_BODIES } from "./steps/own-bodies";
import { SCENES } from "./steps/scenes";
import { UNIFORMS } from "./steps/uniforms";
import { WARDROBE } from "./steps/wardrobe";
import type { Catalogue } from "./types";
import type { Step } from "./write";

/** All steps in their order, which is part of the data: of two that write one place, the later. */
export const STEPS: readonly Step[] = [
  ...BASE,
  ...MODERN,
  ...MOUTHS,
  ...ARM_STEPS,
  ...OWN_BODIES,
  ...FIXES,
  ...UNIFORMS,
  ...WARDROBE,
  ...CROWN_STEPS,
  ...SCENES,
].sort((one, other) => one.n - other.n);

/**
 * Each call starts with empty records of its own, so a step can't lean on what an earlier run
 * wrote.
 */
export function assemble(steps = STEPS): Catalogue {
  const catalogue: Catalogue = {
    body: {},
    skin: {},
    hair: {},
    beard: {},
    clothing: {},
    head: {},
    accessories: {},
    colors: {},
    background: {},
  };
  for (const step of steps) step.run(catalogue);
  return catalogue;
}
