import type { StartingGear } from "../../campaign/neighbours";
import { TW } from "../../tw";
import { apply } from "./apply";
import { addCustom } from "./custom";
import { ERAS, era } from "./eras";
import { ensure, firstLoadout, KITS, kit, options } from "./loadouts";

/** What a new hero begins with, by the era of the campaign. */
const rules = { ERAS, KITS, era, options, kit, firstLoadout, ensure, addCustom, apply };

type Rules = typeof rules;

declare module "../../campaign/neighbours/rules" {
  // Open: the picker of the starting gear adds itself while it loads.
  interface StartingGear extends Rules {}
}

export const startingGear: StartingGear = rules;

TW.startingGear = startingGear;
