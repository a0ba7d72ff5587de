/*
 * Puts forgePlan and completeCraft on TW and adds their types to the Modules interface.
 */
import { TW } from "../../../tw";
import { completeCraft } from "./complete";
import { forgePlan } from "./plan";

declare module "../../../tw" {
  interface Modules {
    forgePlan: typeof forgePlan;
    completeCraft: typeof completeCraft;
  }
}

TW.forgePlan = forgePlan;
TW.completeCraft = completeCraft;
