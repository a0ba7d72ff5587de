import { accountSection } from "../account/section";
import { survivalSection } from "../survival/section";
import { about } from "./about";
import { diceSection } from "./dice";
import { display } from "./display";
import type { Section } from "./section";

/** The sections in the order in which the screen draws them. */
export const SECTIONS: readonly Section[] = [
  accountSection,
  survivalSection,
  display,
  diceSection,
  about,
];
