import { TW } from "../../tw";
import { excerpt } from "./excerpt";
import { art } from "./picture";
import { play } from "./play";
import { slides } from "./slides";

/** The highlights of an evening, or of the whole story, on the big screen. */
const recap = { excerpt, art, slides, play };

type Parts = typeof recap;

declare module "../../campaign/neighbours/page" {
  interface Recap extends Parts {}
}

TW.recap = recap;
