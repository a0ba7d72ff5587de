/*
 * Gathers the tables and functions for hero looks into one object and puts it on `TW` as the
 * module loads. Code that uses `TW.portrait` needs this import to have run first.
 */
import { TW } from "../tw";
import { CAMO } from "./drawing/camouflage";
import { EYES, fantasyFor, HAIR_COLORS, OUTFIT, SKIN, SKIN_FANTASY } from "./look/colors";
import { of } from "./look/complete";
import { defaults } from "./look/defaults";
import { ERAS, eraOf } from "./look/eras";
import { OPTIONS, order } from "./look/options";
import { random } from "./look/random";
import { fantasyLook, matches, painted } from "./paintings/closest";
import { address, badge, svg } from "./picture";

/** The looks of heroes: what may be chosen, what each hero has, and its picture. */
export const portrait = {
  fantasyFor,
  SKIN,
  SKIN_FANTASY,
  HAIR_COLORS,
  EYES,
  OUTFIT,
  OPTIONS,
  ERAS,
  CAMO,
  eraOf,
  order,
  defaults,
  of,
  random,
  painted,
  matches,
  fantasyLook,
  svg,
  address,
  badge,
};

type Looks = typeof portrait;

/**
 * Takes the type from the object itself, so a member added there is typed here too.
 */
declare module "../campaign/neighbours/page" {
  interface Portrait extends Looks {}
}

TW.portrait = portrait;
