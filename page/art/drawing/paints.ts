import type { Tones } from "./tones";

/** What shapes are filled with beyond flat colours. */
export interface Paints {
  backdrop: string;
  glow: string;
  blush: string;
  skin: string;
  hair: string;
  /** The look's own colour. */
  plain: string;
  /** The clothes: the same, or camouflage. */
  cloth: string;
  steel: string;
  gold: string;
  horn: string;
  /** Lies over a hat. */
  hat: string;
}

interface Materials {
  skin: Tones;
  hair: Tones;
  plain: Tones;
  camo?: string | undefined;
}

/**
 * A paint is found by its id in the whole page. Where the same face stands earlier in something
 * that isn't shown, the browser finds nothing there: each has a colour to fall back on.
 */
export function paintsOf(prefix: string, { skin, hair, plain, camo }: Materials): Paints {
  const paint = (name: string, instead: string): string => `url(#${prefix}${name}) ${instead}`;
  const own = paint("out", plain.base);
  return {
    backdrop: paint("bg", "#17100c"),
    glow: paint("glow", "none"),
    blush: paint("red", "none"),
    skin: paint("sk", skin.base),
    hair: paint("hr", hair.base),
    plain: own,
    cloth: camo ? paint("cam", camo) : own,
    steel: paint("met", "#93a0ac"),
    gold: paint("gold", "#d4a640"),
    horn: paint("hn", "#6a4a48"),
    hat: paint("hat", "none"),
  };
}
