import { parseTime } from "../../campaign/figures/clock";
import { TW } from "../../tw";
import { clock } from "./clock";
import { requestSnapshot, snapshot } from "./facts";
import { prompt } from "./prompt";
import { heldFor, unverified, view } from "./unconfirmed";
import { validate } from "./validate";

/** Guards what is recorded, and what the Game Master takes for recorded. */
export const continuity = {
  time: parseTime,
  clock,
  validate,
  unverified,
  view,
  heldFor,
  snapshot,
  requestSnapshot,
  prompt,
};

type Checks = typeof continuity;

/** Open: its dialog joins it later. */
export interface Continuity extends Checks {}

declare module "../../tw" {
  interface Modules {
    continuity: Continuity;
  }
}

TW.continuity = continuity as Continuity;
