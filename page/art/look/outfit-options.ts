import { option } from "./option";

/* What a hero wears, and where they stand. Keys are saved: see the face's options. */

export const OUTFIT_OPTIONS = {
  outfitStyle: {
    tunic: option("Tunic", "medieval", "ancient"),
    leather: option("Leather", "medieval", "prehistoric"),
    chain: option("Chain mail", "medieval"),
    plate: option("Plate", "medieval"),
    robe: option("Robe", "medieval", "ancient"),
    cloak: option("Cloak", "medieval"),
    fur: option("Furs", "medieval", "prehistoric"),
    hide: option("Hide wrap", "prehistoric"),
    toga: option("Toga", "ancient"),
    cuirass: option("Bronze cuirass", "ancient"),
    sailor: option("Sailor stripes", "sail"),
    captain: option("Naval coat", "sail"),
    waistcoat: option("Shirt & waistcoat", "sail", "industrial"),
    duster: option("Duster coat", "industrial"),
    greatcoat: option("Greatcoat", "industrial", "sail"),
    fatigues: option("Combat uniform", "modern"),
    tshirt: option("T-shirt", "modern"),
    hoodie: option("Hoodie", "modern"),
    jacket: option("Leather jacket", "modern"),
    suit: option("Suit & tie", "modern", "industrial"),
    scavenger: option("Scavenger rags", "modern"),
  },
  head: {
    none: option("None"),
    hood: option("Hood", "medieval", "ancient"),
    helm: option("Helm", "medieval"),
    circlet: option("Circlet", "medieval"),
    crown: option("Crown", "medieval", "ancient"),
    bandana: option("Bandana", "medieval", "sail", "modern"),
    earrings: option("Earrings"),
    headband: option("Headband", "prehistoric"),
    bones: option("Bone headdress", "prehistoric"),
    laurel: option("Laurel wreath", "ancient"),
    crested: option("Crested helmet", "ancient"),
    tricorn: option("Tricorn", "sail"),
    bicorne: option("Bicorne", "sail"),
    cowboy: option("Cowboy hat", "industrial"),
    tophat: option("Top hat", "industrial"),
    bowler: option("Bowler", "industrial"),
    combat: option("Combat helmet", "modern"),
    boonie: option("Boonie hat", "modern"),
    beret: option("Beret", "modern"),
    patrol: option("Patrol cap", "modern"),
    balaclava: option("Balaclava", "modern"),
    cap: option("Ball cap", "modern"),
    beanie: option("Beanie", "modern"),
  },
  bg: {
    forge: option("Forge glow", "medieval"),
    tavern: option("Tavern", "medieval"),
    forest: option("Forest"),
    night: option("Night sky"),
    arcane: option("Arcane", "medieval"),
    stone: option("Stone hall", "medieval", "ancient"),
    plain: option("Plain"),
    cave: option("Cave fire", "prehistoric"),
    temple: option("Temple", "ancient"),
    ship: option("Ship deck", "sail"),
    frontier: option("Frontier sunset", "industrial"),
    city: option("City night", "modern"),
    battlefield: option("Battlefield", "modern"),
    desert: option("Desert", "modern", "ancient"),
  },
  pattern: {
    none: option("None (plain colour)"),
    woodland: option("Woodland", "modern"),
    desert: option("Desert", "modern"),
    marpatw: option("Digital woodland (MARPAT)", "modern"),
    marpatd: option("Digital desert (MARPAT)", "modern"),
    multicam: option("Multicam", "modern"),
    urban: option("Urban grey", "modern"),
    tiger: option("Tiger stripe", "modern"),
    snow: option("Snow", "modern"),
  },
  /** Worn any number at a time; `none` is a button that takes them all off, and never kept. */
  gear: {
    none: option("None"),
    carrier: option("Plate carrier", "modern"),
    chestrig: option("Tactical vest", "modern"),
    sling: option("Rifle sling", "modern"),
    dogtags: option("Dog tags", "modern"),
    headset: option("Headset", "modern"),
    nvg: option("Night vision (NVG)", "modern"),
    shemagh: option("Shemagh scarf", "modern"),
    respirator: option("Gas mask", "modern"),
    sunglasses: option("Sunglasses", "modern"),
    glasses: option("Glasses", "modern", "industrial"),
    backpack: option("Backpack straps", "modern"),
    goggles: option("Brass goggles", "industrial"),
    bandolier: option("Bandolier", "industrial", "sail"),
    neckerchief: option("Neckerchief", "industrial", "sail"),
    torc: option("Gold torc", "ancient", "prehistoric"),
    teeth: option("Tooth necklace", "prehistoric"),
    amulet: option("Amulet", "medieval", "ancient"),
  },
} as const;

/** Clothes of the painted heroes, who are all of fantasy. */
export const CLASSIC_CLOTHES = ["tunic", "leather", "chain", "plate", "robe", "cloak", "fur"];

/** They sit on the hair. */
export const HATS = [
  "boonie",
  "beret",
  "patrol",
  "cap",
  "beanie",
  "cowboy",
  "tophat",
  "bowler",
  "tricorn",
  "bicorne",
];

/** They press tall hair flat. */
export const CLOSE_HEADWEAR = [...HATS, "hood", "bandana"];

/** They hide the hair, the horns and the ears. */
export const HELMETS = ["helm", "combat", "crested", "balaclava"];
