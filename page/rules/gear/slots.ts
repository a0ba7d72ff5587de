import { RANGED_WORDS } from "./shooting";
import { whole } from "./words";

/** A "greatsword" is a sword and a "longbow" a bow, but a "password" and an "elbow" aren't. */
const MADE = "(?:battle|broad|cross|great|hand|long|pole|quarter|short|sledge|war)?";

const RING = whole("(?<!key )(?:rings?|bands?|signets?)(?! mail)");

/** The slots of a hero, in the order in which they are listed, with the words that name an item for each. */
export const SLOTS = [
  {
    k: "head",
    label: "Head",
    hint: "Helm, hat, hood",
    re: whole("helm(?:et)?s?|hats?|hoods?|caps?|crowns?|circlets?"),
  },
  {
    k: "neck",
    label: "Neck",
    hint: "Amulet, pendant",
    re: whole("amulets?|necklaces?|pendants?|torcs?|periapts?|medallions?"),
  },
  { k: "cloak", label: "Cloak", hint: "Cloak, cape", re: whole("cloaks?|capes?|mantles?") },
  {
    k: "body",
    label: "Armor",
    hint: "Body armor or clothes",
    re: whole(
      "armou?rs?|(?:chain|plate|ring|scale)?mail|(?:breast|half|full) ?plate|brigandine|studded leather|robes?|clothes|clothing|vests?|jerkins?|aprons?",
    ),
  },
  {
    k: "hands",
    label: "Hands",
    hint: "Gloves, gauntlets, bracers",
    re: whole("gloves?|gauntlets?|bracers?|forearm guards?"),
  },
  { k: "waist", label: "Waist", hint: "Belt, girdle", re: whole("belts?|girdles?|sash(?:es)?") },
  {
    k: "feet",
    label: "Feet",
    hint: "Boots, shoes",
    re: whole("boots?|shoes?|sandals?|greaves"),
  },
  {
    k: "mainHand",
    label: "Main hand",
    hint: "Weapon",
    re: whole(
      `${MADE}(?:swords?|axes?|mauls?|hammers?|maces?|spears?|daggers?|kni(?:fe|ves)|clubs?|staffs?|staves|flails?|glaives?|halberds?|pikes?|rapiers?|scimitars?|whips?|tridents?|lances?|morningstars?|sickles?|weapons?)`,
    ),
  },
  {
    k: "offHand",
    label: "Off hand",
    hint: "Shield, second weapon, focus",
    re: whole(
      "shields?|bucklers?|daggers?|kni(?:fe|ves)|torch(?:es)?|focus|orbs?|wands?|lanterns?",
    ),
  },
  {
    k: "ranged",
    label: "Ranged",
    hint: "Bow, crossbow, sling",
    re: whole(`${RANGED_WORDS}|darts?|javelins?`),
  },
  {
    k: "ammo",
    label: "Ammunition",
    hint: "Arrows, bolts, bullets",
    // A bolt of cloth is shot by nobody.
    re: whole(
      "arrows?|bolts?(?! of (?:canvas|cloth|cotton|fabric|linen|silk|velvet|wool))|bullets?|ammo|ammunition|quivers?",
    ),
  },
  { k: "ring1", label: "Ring", hint: "Ring", re: RING },
  { k: "ring2", label: "Ring", hint: "Ring", re: RING },
  {
    k: "trinket",
    label: "Trinket",
    hint: "Charm, holy symbol, tool",
    re: whole("charms?|holy symbols?|tokens?|totems?|trinkets?|talismans?|idols?"),
  },
] as const;

export type Slot = (typeof SLOTS)[number];
export type SlotKey = Slot["k"];

const BY_KEY = new Map<unknown, Slot>(SLOTS.map((row) => [row.k, row]));

export const slot = (key: unknown): Slot | undefined => BY_KEY.get(key);

export const isRing = (key: unknown): boolean => key === "ring1" || key === "ring2";

/** Weapons are held in these, the one in the main hand first. */
export const WEAPON_SLOTS = ["mainHand", "ranged", "offHand"] as const;

// The cloak first: a cape with a hood is no hat.
const WORN = (["cloak", "head", "hands", "feet", "waist"] as const).map((key) => slot(key)!);

/** The worn slot that a name points to. */
export function wearableSlot(name: string): Slot | undefined {
  return WORN.find(({ re }) => re.test(name));
}
