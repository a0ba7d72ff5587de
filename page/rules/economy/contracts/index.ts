/*
 * Puts completeContract on TW and adds its type to Modules.
 */
import { TW } from "../../../tw";
import { completeContract } from "./deliver";

declare module "../../../tw" {
  interface Modules {
    completeContract: typeof completeContract;
  }
}

TW.completeContract = completeContract;
