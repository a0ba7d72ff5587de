import { num } from "../../basics/numbers";
import type { Item } from "../../campaign/record";
import { shooterIn } from "./shooting";
import { slot, wearableSlot } from "./slots";
import { itself, remembering, whole } from "./words";

/** What the gear rules read of an item. */
export type Thing = Partial<Pick<Item, "name" | "category" | "props">>;

export interface Damage {
  /** "2d6": without the number that is added to it. */
  dice: string;
  added: number;
  /** In lower case; empty when the item names none. */
  type: string;
}

export interface ArmorFigures {
  base: number;
  /** What the wearer's Dexterity adds. */
  weight: "light" | "medium" | "heavy";
}

/** An item as the rules of play see it. */
export interface Gear {
  kind: "weapon" | "shield" | "armor" | "ammunition" | "other";
  /** Nothing for what isn't struck or shot with. */
  damage: Damage | undefined;
  hands: 1 | 2;
  isRanged: boolean;
  isFinesse: boolean;
  /** The bonus in the name: a "+1 Longsword". */
  magic: number;
  armor: ArmorFigures | undefined;
  /** Clothes that the rules count as no armor. */
  isNoArmor: boolean;
  acBonus: number | undefined;
  saveBonus: number;
}

export const DAMAGE_TYPES =
  "piercing|slashing|bludgeoning|fire|cold|lightning|acid|poison|necrotic|radiant|thunder|force|psychic";
/** A second die, "1d8 + 1d6 fire", is no bonus. */
const DICE = "(?<!\\d)(\\d+d\\d+)(?:\\s*([+-])\\s*(\\d+)(?!\\d*d\\d))?";

/** Dice that do damage: "add 1d4 to the roll" does none. */
export const DAMAGE = new RegExp(`${DICE}\\s+(?:${DAMAGE_TYPES}|damage)\\b`, "i");
const ANY_DICE = new RegExp(`${DICE}(?:\\s+(${DAMAGE_TYPES})\\b)?`, "i");

const SHIELD = whole("shields?|bucklers?");
const ARMOR_NAME =
  /^(?:chain|scale|ring|splint) mail$|\bbreastplate\b|\bplate armou?r\b|\bleather armou?r\b/i;
const TWO_HANDED = /two[- ]handed|versatile \(2h\)/i;
const SHOOTS = /ammunition|range\s*\(?\s*\d|\bdart/i;

const AMMUNITION = whole(
  "ammunition|ammo|cartridges?|rounds?|bullets?|shells?|magazines?|mags?|clips?|arrows?|bolts?(?! of)|quarrels?|needles?|pellets?|shot|sling ?stones?|stones?|(?:power|energy|plasma) cells?|cells?|charges?|quivers?",
);
/** More words after it, and the thing is named by those: a "round table", a "shell comb". */
const NAMES_IT = /^ *(?:$|[^a-z ]|(?:and|for|from|in|of|with)\b)/i;

/** Shells and stones that are kept for what they are worth. */
const OTHER_STOCK = /material|metal|gem|treasure|consumable|food|tool/i;

const JEWELRY = ["neck", "ring1"] as const;

function isAmmunition(name: string, category: string): boolean {
  if (/ammunition|\bammo\b/i.test(category)) return true;
  const word = OTHER_STOCK.test(category) ? null : AMMUNITION.exec(name);
  if (!word || !NAMES_IT.test(name.slice(word.index + word[0].length))) return false;
  // A "cloak of arrows" is worn.
  return !JEWELRY.some((key) => slot(key)!.re.test(name)) && !wearableSlot(name);
}

function kindOf(name: string, category: string, props: string): Gear["kind"] {
  const isArmor = /armou?r/i.test(category);
  if (SHIELD.test(name)) return "shield";
  if (/weapon/i.test(category)) return "weapon";
  if (isArmor || ARMOR_NAME.test(name.trim())) return "armor";
  if (isAmmunition(name, category)) return "ammunition";
  return DAMAGE.test(props) ? "weapon" : "other";
}

function damageOf(category: string, props: string): Damage | undefined {
  if (!/weapon/i.test(category) && !DAMAGE.test(props)) return undefined;
  const found = ANY_DICE.exec(props);
  if (!found) return undefined;
  const [, dice = "", sign, added, type = ""] = found;
  return { dice, added: num(`${sign ?? ""}${added ?? 0}`), type: type.toLowerCase() };
}

function armorOf(name: string, props: string): ArmorFigures | undefined {
  const found = /\bAC\s*(\d+)/i.exec(`${props} ${name}`);
  if (!found) return undefined;
  const base = Number(found[1]);
  const named = /\b(light|medium|heavy) armou?r/i.exec(props)?.[1]?.toLowerCase();
  const weight = (named as ArmorFigures["weight"]) ?? weightIn(name, props, base);
  return { base, weight };
}

const HEAVY_NAME = /\b(?:chain ?mail|splint|ring ?mail|(?<!half[- ])plate)\b/i;
const MEDIUM_NAME = /\b(?:hide|chain shirt|scale|breastplate|half[- ]plate)\b/i;
const LEAST_HEAVY = 16;

/** What the props leave unsaid, the name and the figures tell. */
function weightIn(name: string, props: string, base: number): ArmorFigures["weight"] {
  if (/max\s*\+?2\b/i.test(props)) return "medium";
  // Armor that lets Dexterity count isn't heavy, however good it is.
  const isStiff = !/\bDEX/i.test(props);
  if (isStiff && (base >= LEAST_HEAVY || HEAVY_NAME.test(name))) return "heavy";
  return MEDIUM_NAME.test(name) ? "medium" : "light";
}

const AC_BONUS =
  /\+(\d+)(?: bonus)?(?: to)? ?(?:AC|armou?r class)\b|\b(?:AC|armou?r class) \+(\d+)/i;
const SAVE_BONUS =
  /\+(\d+)(?: bonus)?(?: to)?(?: (?:AC|armou?r class) and)?(?: all)? (?:saving throws|saves)\b/i;

function read(text: string): Gear {
  const [title = "", category = "", props = ""] = text.split("\n");
  const name = itself(title);
  const words = `${name} ${props}`;
  const bonus = AC_BONUS.exec(props);
  return {
    kind: kindOf(name, category, props),
    damage: damageOf(category, props),
    hands: TWO_HANDED.test(words) ? 2 : 1,
    isRanged: (SHOOTS.test(words) || !!shooterIn(words)) && !/thrown/i.test(words),
    isFinesse: /finesse/i.test(words),
    magic: Number(/\+(\d)\b/.exec(title)?.[1] ?? 0),
    armor: armorOf(title, props),
    isNoArmor: /no armou?r\b/i.test(props),
    acBonus: bonus ? Number(bonus[1] ?? bonus[2]) : undefined,
    saveBonus: Number(SAVE_BONUS.exec(props)?.[1] ?? 0),
  };
}

const reading = remembering(read);

const oneLine = (text = ""): string => (text.includes("\n") ? text.replaceAll("\n", " ") : text);

/** The last answer for each record, with the texts that it was read from. */
const latest = new WeakMap<Thing, Thing & { gear: Gear }>();

/** Reads an item once: the answer holds for as long as its texts do. */
export function classify(item: Thing): Gear {
  const { name, category, props } = item;
  const last = latest.get(item);
  if (last && last.name === name && last.props === props && last.category === category) {
    return last.gear;
  }
  // A copy of the record has the same texts, and isn't read again.
  const gear = reading(`${oneLine(name)}\n${oneLine(category)}\n${oneLine(props)}`);
  latest.set(item, { name, category, props, gear });
  return gear;
}
