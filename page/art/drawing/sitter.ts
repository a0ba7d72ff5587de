import { own } from "../../basics/data";
import type { Look } from "../look/look";
import { CLOSE_HEADWEAR, HELMETS } from "../look/outfit-options";
import { CAMO } from "./camouflage";
import { type Face, faceOf } from "./face";
import { type Paints, paintsOf } from "./paints";
import { clothTones, glowOf, hairTones, mix, skinTones, type Tones } from "./tones";

/** The hero as the painters see them. */
export interface Sitter {
  look: Look;
  species: string;
  face: Face;
  skin: Tones;
  hair: Tones;
  /** Clothes; in camouflage, its own ground. */
  cloth: Tones;
  /** The look's own colour, whatever pattern the clothes have. */
  plain: Tones;
  paints: Paints;
  /** The lantern behind them: in the colour the page gives the hero, where it gives one. */
  rim: string;
  /** Too small for anything fine. */
  isSmall: boolean;
  isFemale: boolean;
  /** The hair style as far as the head piece leaves it. */
  hairStyle: string;
}

const GREYING: Readonly<Record<string, readonly [color: string, share: number]>> = {
  weathered: ["#9a9a9a", 0.15],
  elder: ["#cfcfcf", 0.55],
};

const TALL = ["mohawk", "topknot", "bun", "wild"];

function hairStyleOf({ hair, head }: Look): string {
  if (HELMETS.includes(head)) return "bald";
  return CLOSE_HEADWEAR.includes(head) && TALL.includes(hair) ? "short" : hair;
}

export function sitterOf(look: Look, species: string, prefix: string, isSmall: boolean): Sitter {
  const grey = own(GREYING, look.age);
  const hair = hairTones(grey ? mix(look.hairColor, ...grey) : look.hairColor);
  const skin = skinTones(look.skin);
  const plain = clothTones(look.outfit);
  const camo = CAMO[look.pattern];
  return {
    look,
    species,
    face: faceOf(look, species),
    skin,
    hair,
    plain,
    cloth: camo ? clothTones(camo.base) : plain,
    paints: paintsOf(prefix, { skin, hair, plain, camo: camo?.base }),
    rim: `var(--hero, ${glowOf(look.outfit)})`,
    isSmall,
    isFemale: look.sex === "female",
    hairStyle: hairStyleOf(look),
  };
}
