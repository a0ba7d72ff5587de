/*
 * Tables that turn a chosen outfit, camouflage, headwear or piece of gear into the words of a
 * painting prompt. The functions in lines.ts look the phrases up by the option's key and set them
 * into longer sentences, so a phrase starts in lower case and has no full stop at its end. Words
 * in braces are filled in there: those of HEAD from the outfit's colour or camouflage, {mount}
 * from the headwear. The facts for a prompt are gathered with these tables too: GEAR's keys decide
 * which pieces are told and in what order, and MILITARY helps to decide whether a modern hero is
 * styled as a soldier.
 */
import type { Phrases } from "./phrases";

/* Clothes, headwear and gear in words: an option without its phrase doesn't compile. */

export const OUTFIT: Phrases<"outfitStyle"> = {
  tunic: "a simple tunic",
  leather: "fitted leather armor with straps and buckles",
  chain: "a chain-mail shirt",
  plate: "polished steel plate armor with pauldrons",
  robe: "layered robes with embroidered trim",
  cloak: "a heavy cloak with a metal clasp",
  fur: "rugged furs over leather",
  hide: "a rough animal-hide wrap worn over one shoulder, the other shoulder bare",
  toga: "a draped toga with deep folds over one shoulder",
  cuirass: "a polished bronze muscle cuirass over a cloth tunic",
  sailor: "a striped sailor shirt",
  captain:
    "a dark naval officer's coat with gold buttons, gold-fringed epaulettes and a white cravat",
  waistcoat: "a white shirt with a buttoned waistcoat and a small black bow tie",
  duster: "a long canvas duster coat with a wide collar over a work shirt",
  greatcoat: "a double-breasted military greatcoat with two rows of brass buttons and a belt",
  fatigues:
    "a modern military combat uniform (field blouse with collar, chest pockets and name tape, sleeves down)",
  tshirt: "a plain crew-neck T-shirt",
  hoodie: "a hooded sweatshirt (hoodie) with drawstrings, hood down",
  jacket: "a leather jacket worn open over a white T-shirt",
  suit: "a tailored suit with a white shirt and a dark red tie",
  scavenger:
    "patched, layered scavenger clothes with a wrapped scarf and a leather strap (post-apocalyptic survivor look)",
};

/**
 * Each phrase is read after "in" and takes the place of the outfit's main colour: a T-shirt with
 * the snow pattern becomes "a plain crew-neck T-shirt, in snow camouflage (white with light grey
 * blotches)". Whether a look counts as camouflaged is decided by the keys of CAMO, not by this
 * table, so a pattern added there needs its phrase here under the same key; without it, nothing
 * would follow the "in". The phrase is told once, with the clothes: hats and helmet covers point
 * back to it as "the same camouflage as the uniform", and a beanie takes the pattern's base colour
 * instead.
 */
export const PATTERN: Phrases<"pattern"> = {
  woodland: "US woodland camouflage (large blotches of green, brown, black and khaki)",
  desert: "three-colour desert camouflage (tan, light brown and khaki)",
  marpatw:
    "MARPAT woodland digital camouflage (small pixel squares of green, brown, black and khaki), as worn by US Marines",
  marpatd:
    "MARPAT desert digital camouflage (small pixel squares of tan, brown and khaki), as worn by US Marines",
  multicam: "MultiCam / OCP camouflage (soft blended blotches of tan, brown and green)",
  urban: "urban camouflage (blotches of grey, black and white)",
  tiger: "tiger-stripe camouflage (horizontal dark green and black stripes on olive)",
  snow: "snow camouflage (white with light grey blotches)",
};

/**
 * In braces stands what follows the clothes: {hat} "in" a colour or the uniform's pattern,
 * {outfit} and {cloth} the word of a colour, {cover} how a helmet is covered.
 */
export const HEAD: Phrases<"head"> = {
  // The hair is told with it.
  hood: "",
  circlet: "a thin gold circlet with a small gem on the brow",
  crown: "a gold crown",
  bandana: "a cloth bandana",
  earrings: "gold earrings",
  helm: "a steel nasal helm (rounded, with a nose guard)",
  headband: "a leather headband",
  bones: "a headdress of bones and feathers on a leather band",
  laurel: "a green laurel wreath",
  crested: "a bronze Greco-Roman helmet with cheek guards and a red horsehair crest",
  tricorn: "a black tricorn hat with gold trim",
  bicorne: "a black bicorne hat worn side to side, with gold trim and a blue cockade",
  cowboy: "a brown cowboy hat",
  tophat: "a black top hat",
  bowler: "a black bowler hat",
  combat:
    "a modern military combat helmet (ACH / ECH style) with side rails and a chin strap, {cover}",
  boonie: "a floppy wide-brimmed boonie hat {hat}",
  beret: "a military beret in {outfit}, pulled to one side, with a metal badge",
  patrol: "a military patrol cap (eight-point cover) {hat}",
  balaclava: "a black balaclava covering the head, face and neck, only the eyes showing",
  cap: "a baseball cap {hat}",
  beanie: "a knitted beanie in {cloth}",
};

/** In this order they are told. */
export const GEAR: Phrases<"gear"> = {
  carrier: "a plate carrier (tactical body-armour vest) with rifle magazine pouches on the front",
  chestrig: "a tactical chest-rig vest with pouches",
  sling: "a rifle sling across the chest, rifle slung",
  dogtags: "metal dog tags on a ball chain around the neck",
  headset: "a tactical headset with ear cups and a boom microphone",
  nvg: "night-vision goggles flipped up on a {mount} mount",
  shemagh: "a tan shemagh scarf around the neck",
  respirator: "a gas mask / respirator covering the nose and mouth",
  sunglasses: "dark sunglasses",
  glasses: "glasses",
  backpack: "backpack shoulder straps",
  goggles: "brass goggles pushed up on the forehead",
  bandolier: "a leather bandolier of cartridges across the chest",
  neckerchief: "a red neckerchief knotted at the throat",
  torc: "a twisted gold torc around the neck",
  teeth: "a necklace of animal teeth on a cord",
  amulet: "an amulet with a glowing gem on a chain",
};

/** What makes the modern style a military one. */
export const MILITARY = {
  head: ["combat", "boonie", "patrol", "beret", "balaclava"],
  gear: ["carrier", "chestrig", "sling", "dogtags", "nvg"],
};
