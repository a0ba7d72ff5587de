import { parseTime } from "../../campaign/figures/clock";
import { TW } from "../../tw";
import { clock } from "./clock";
import { validate } from "./validate";

const gates = { time: parseTime, clock, validate };

type Gates = typeof gates;

/** Guards what is recorded. Open: the check that the Game Master reads joins it later. */
export interface Continuity extends Gates {}

declare module "../../tw" {
  interface Modules {
    continuity: Continuity;
  }
}

TW.continuity = gates;
