import { option } from "./option";

/*
 * Looks are saved by these keys, so none is ever renamed or removed. A new one goes to the end
 * of its list, and never into `face`, `eyeShape`, `brows` or `nose`: heroes without a saved look
 * are drawn by their place in those.
 */

export const FACE_OPTIONS = {
  sex: {
    male: option("Male"),
    female: option("Female"),
  },
  face: {
    oval: option("Oval"),
    round: option("Round"),
    square: option("Square"),
    long: option("Long"),
    heart: option("Heart"),
  },
  age: {
    young: option("Young"),
    adult: option("Adult"),
    weathered: option("Weathered"),
    elder: option("Elder"),
  },
  eyeShape: {
    almond: option("Almond"),
    round: option("Round"),
    narrow: option("Narrow"),
    hooded: option("Hooded"),
  },
  brows: {
    natural: option("Natural"),
    thin: option("Thin"),
    thick: option("Thick"),
    arched: option("Arched"),
    fierce: option("Fierce"),
  },
  nose: {
    straight: option("Straight"),
    button: option("Button"),
    broad: option("Broad"),
    hooked: option("Hooked"),
    long: option("Long"),
  },
  mouth: {
    neutral: option("Neutral"),
    smile: option("Smile"),
    smirk: option("Smirk"),
    stern: option("Stern"),
    grin: option("Grin"),
  },
  hair: {
    bald: option("Bald"),
    buzz: option("Buzzed"),
    short: option("Short"),
    swept: option("Swept"),
    curly: option("Curly"),
    long: option("Long"),
    ponytail: option("Ponytail"),
    bun: option("Bun"),
    braids: option("Braids"),
    topknot: option("Topknot"),
    mohawk: option("Mohawk"),
    undercut: option("Undercut"),
    wild: option("Wild"),
    locks: option("Locks"),
  },
  beard: {
    none: option("None"),
    stubble: option("Stubble"),
    mustache: option("Mustache"),
    goatee: option("Goatee"),
    short: option("Short beard"),
    long: option("Long beard"),
    braided: option("Braided"),
    chops: option("Mutton chops"),
  },
  horns: {
    none: option("None"),
    curved: option("Curved"),
    ram: option("Ram"),
    straight: option("Straight"),
    small: option("Nubs"),
  },
  ears: {
    auto: option("By species"),
    round: option("Round"),
    pointed: option("Pointed"),
    long: option("Long pointed"),
  },
  mark: {
    none: option("None"),
    freckles: option("Freckles"),
    scar: option("Scar"),
    warpaint: option("War paint", "medieval", "prehistoric"),
    tattoo: option("Tattoo"),
    eyepatch: option("Eyepatch"),
    facepaint: option("Camo face paint", "modern"),
    ochre: option("Ochre paint", "prehistoric"),
  },
} as const;
