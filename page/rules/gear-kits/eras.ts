import { own } from "../../basics/data";
import { ANCIENT } from "./ancient";
import { INDUSTRIAL } from "./industrial";
import { MEDIEVAL } from "./medieval";
import { MODERN } from "./modern";
import { PREHISTORIC } from "./prehistoric";
import { type Era, eraOf } from "./rows";
import { SAIL } from "./sail";

export const FIRST_ERA = "medieval";

const eras = {
  prehistoric: eraOf(PREHISTORIC),
  ancient: eraOf(ANCIENT),
  [FIRST_ERA]: eraOf(MEDIEVAL),
  sail: eraOf(SAIL),
  industrial: eraOf(INDUSTRIAL),
  modern: eraOf(MODERN),
};

export const ERAS: Readonly<Record<string, Era>> = eras;

/** An era that isn't in the table reads as the medieval one. */
export const era = (id: string | undefined): Era => own(ERAS, id ?? "") ?? eras[FIRST_ERA];
