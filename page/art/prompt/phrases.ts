/*
 * Holds the wording for the parts of a look that aren't clothes, and the type that ties such
 * tables to the look builder's options. The tables are plain data: lines.ts picks a phrase by the
 * chosen key and sets it into a sentence, so each one must fit the words around it. Two of them
 * work differently: SPECIES is searched by pattern from the top, and SKIN_TONES is read by
 * position. The imports are types only, so the option lists are used for checking and not loaded
 * from here.
 */
import type { Era } from "../look/eras";
import type { FACE_OPTIONS } from "../look/face-options";
import type { OUTFIT_OPTIONS } from "../look/outfit-options";

/*
 * What each choice of the look builder is called when a picture is asked for in words. An option
 * without its phrase doesn't compile.
 */

type Options = typeof FACE_OPTIONS & typeof OUTFIT_OPTIONS;
/**
 * Takes the keys from the option list itself, so a table can neither miss a choice nor hold one
 * that doesn't exist. "none" has no phrase: looking it up finds nothing, and the caller's fallback
 * is used, which for a mark is the empty text that drops its line.
 */
export type Phrases<Field extends keyof Options> = Readonly<
  Record<Exclude<keyof Options[Field], "none">, string>
>;

/** By the words of a species; the longest that matches counts. */
export const SPECIES: readonly (readonly [RegExp, string])[] = [
  [
    /Half-dwarf/i,
    "half-dwarf — shorter than a human, stocky and broad-shouldered, a strong broad face",
  ],
  [/Dragonborn/i, "dragonborn — a humanoid dragon with a scaled draconic head, snout and no hair"],
  [/Half-Elf/i, "half-elf with slightly pointed ears"],
  [/Halfling/i, "halfling — small, youthful round features"],
  [
    /Half-Orc/i,
    "half-orc with grey-green skin, a heavy jaw and two small tusks from the lower lip",
  ],
  [/Tiefling/i, "tiefling with horns and a faintly infernal look"],
  [
    /Goliath/i,
    "goliath — a towering, heavily muscled humanoid descended from giants, grey stone-like skin with dark lichen-like markings",
  ],
  [/Human/i, "human"],
  [/Dwarf/i, "dwarf — short, very stocky and broad-shouldered, a broad face"],
  [/Gnome/i, "gnome — small, large bright eyes and a sharp nose"],
  [/Elf/i, "elf with long, elegant pointed ears and fine angular features"],
  [
    /Orc/i,
    "orc — tall and powerful, green-grey skin, a heavy brow and jaw, two tusks from the lower lip",
  ],
];

/**
 * The first letter decides the article before it: "an adult", "an elderly", but "a young".
 */
export const AGE: Phrases<"age"> = {
  young: "young (about 20)",
  adult: "adult (about 30–40)",
  weathered: "weathered, middle-aged (about 50)",
  elder: "elderly (about 70), with grey in the hair and lined skin",
};

/** In the order of the skin colours. */
export const SKIN_TONES = [
  "very fair",
  "fair",
  "light",
  "light-medium",
  "medium olive",
  "tan",
  "brown",
  "deep brown",
  "very dark brown",
];

export const MOUTH: Phrases<"mouth"> = {
  neutral: "a calm, neutral expression",
  smile: "a warm smile",
  smirk: "a confident smirk",
  stern: "a stern, serious expression",
  grin: "a broad grin",
};

/**
 * "auto" is empty on purpose of the sentence it feeds: without a phrase, the face line says
 * nothing about ears.
 */
export const EARS: Phrases<"ears"> = {
  auto: "",
  pointed: "pointed ears",
  long: "long pointed ears",
  round: "round human ears",
};

/**
 * The hair's colour is added after these, except for "bald", which is told alone.
 */
export const HAIR: Phrases<"hair"> = {
  bald: "a completely bald, shaved head",
  buzz: "very short buzzed hair",
  short: "short hair",
  swept: "medium-length hair swept back",
  curly: "thick curly hair",
  long: "long straight hair past the shoulders",
  ponytail: "hair tied back in a ponytail",
  bun: "hair in a bun",
  braids: "long braided hair",
  topknot: "hair tied in a topknot",
  mohawk: "a mohawk with shaved sides",
  undercut: "an undercut with the top swept over",
  wild: "wild, untamed hair",
  locks: "long locs",
};

/**
 * Used twice, so a phrase has to read well in both places: before ", colour: brown" under facial
 * hair, and after "a man with" in the closing reminder.
 */
export const BEARD: Phrases<"beard"> = {
  stubble: "short stubble",
  mustache: "a mustache and no beard",
  goatee: "a goatee and mustache",
  short: "a short, full, neatly trimmed beard",
  long: "a long, thick, full beard reaching the chest",
  braided: "a long, thick, full beard reaching the chest, worked into braids with metal rings",
  chops: "mutton-chop sideburns and a mustache, shaven chin",
};

export const MARK: Phrases<"mark"> = {
  facepaint: "green, brown and black camouflage face paint in stripes across the face",
  ochre: "red ochre paint: stripes under the eyes and dots on the forehead",
  freckles: "freckles across the nose and cheeks",
  scar: "a visible scar across one eye and cheek",
  warpaint: "red war paint stripes on the cheeks",
  tattoo: "a blue tribal tattoo on one cheek",
  eyepatch: "a black leather eyepatch over one eye",
};

/**
 * Each is followed by "softly out of focus", so it names a place and no focus of its own.
 */
export const BACKDROP: Phrases<"bg"> = {
  cave: "a cave lit by a campfire, with rough rock walls",
  temple: "a sunlit temple with marble columns",
  ship: "the deck of a sailing ship at sea, with rigging and masts",
  frontier: "a dusty frontier landscape with mesas at sunset",
  city: "a modern city at night with lit windows",
  battlefield: "a smoky modern battlefield with ruined buildings",
  desert: "a sunbaked desert with dunes",
  forge: "a blacksmith forge with glowing embers",
  tavern: "a warm, candle-lit tavern",
  forest: "a misty forest",
  night: "a starry night sky",
  arcane: "a dark room with faint glowing arcane circles",
  stone: "a stone hall",
  plain: "a plain dark backdrop",
};

/**
 * Stands between "a single" and "character", as in "a single Age-of-Sail character". It is read
 * without a fallback, so each era needs its entry.
 */
export const GENRE: Readonly<Record<Era, string>> = {
  prehistoric: "prehistoric",
  ancient: "ancient-world",
  medieval: "fantasy",
  sail: "Age-of-Sail",
  industrial: "industrial-era (Victorian / Wild West)",
  modern: "modern-day",
};

/**
 * Stands before "video game concept art". The modern entry gives way to "modern military" when the
 * clothes, headwear, gear or pattern are a soldier's.
 */
export const STYLE: Readonly<Record<Era, string>> = {
  prehistoric: "prehistoric survival",
  ancient: "ancient-world historical",
  medieval: "fantasy",
  sail: "Age-of-Sail pirate and naval",
  industrial: "Victorian / Wild West",
  modern: "modern-day action",
};
