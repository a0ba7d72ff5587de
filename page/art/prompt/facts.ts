import { own } from "../../basics/data";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { lookup } from "../../rules/gear/catalogue/lookup";
import { CAMO } from "../drawing/camouflage";
import { fantasyFor } from "../look/colors";
import { type Era, eraOf } from "../look/eras";
import { type Look, textsOf } from "../look/look";
import { HELMETS } from "../look/outfit-options";
import { GEAR, MILITARY } from "./clothes";
import { colorName } from "./colors";

/** All that the lines of the prompt are written from. */
export interface Facts {
  look: Look;
  species: string;
  /** Scales in place of skin and hair. */
  isScaled: boolean;
  /** The species has skin colours of its own. */
  hasOwnSkin: boolean;
  isMan: boolean;
  role: string;
  /** A weapon that the class names: "Fighter — greatsword". */
  weapon: string;
  era: Era;
  /** A helmet hides hair and horns. */
  isCovered: boolean;
  isCamouflaged: boolean;
  gear: string[];
  isMilitary: boolean;
  hairColor: string;
}

/** "Fighter — Battle Master" carries no battle master, and a bard no college of swords. */
function weaponIn(text = ""): string {
  const name = text.trim().toLowerCase();
  const isWeapon = !/\b(?:of|the)\b/.test(name) && lookup(name)?.base.category === "Weapon";
  return isWeapon ? name : "";
}

export function factsOf(hero: PortraitSubject, look: Look): Facts {
  const { species, className } = textsOf(hero);
  const [role = "", carried] = (className || "adventurer").split(/\s[—–-]\s/);
  const gear = Object.keys(GEAR).filter((piece) => look.gear?.includes(piece));
  const isCamouflaged = own(CAMO, look.pattern) !== undefined;
  return {
    look,
    species: species || "Human",
    isScaled: species.includes("Dragonborn"),
    hasOwnSkin: fantasyFor(species).length > 0,
    isMan: look.sex !== "female",
    role: role.trim().toLowerCase(),
    weapon: weaponIn(carried),
    era: eraOf(hero),
    isCovered: HELMETS.includes(look.head),
    isCamouflaged,
    gear,
    isMilitary:
      isCamouflaged ||
      look.outfitStyle === "fatigues" ||
      MILITARY.head.includes(look.head) ||
      gear.some((piece) => MILITARY.gear.includes(piece)),
    hairColor: colorName(look.hairColor),
  };
}
