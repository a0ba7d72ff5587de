/*
 * Chooses the icon of an item by going from the surest sign to the vaguest. classify settles
 * shields, and armor whose AC can be read; after that the name is held against an ordered list of
 * words, then come the props, the kind and the category, with "material" as the last resort.
 * Answers for names are remembered, which works because they depend on the name alone. The type of
 * drawings is derived from the list, so a new entry there extends it by itself.
 */
import { classify, type Thing } from "./classify";
import { drawnAs } from "./shooting";
import { remembering, whole } from "./words";

/** The line drawings that an item's icon is chosen from. */
export type Drawing = (typeof DRAWINGS)[number][0] | "material";

/**
 * Front parts of names written as one word, so that "longsword" and "battleaxe" are found as well
 * as "sword" and "axe". It is optional and holds no space: in "great axe" the word "axe" matches
 * by itself.
 */
const MADE = "(?:battle|broad|cross|great|hand|long|pick|quarter|short|sledge|war)?";

/** The first whose words the name holds. */
const DRAWINGS = [
  [
    "arrows",
    whole("arrows?|bolts?(?! of)|quivers?|needles?|darts?|bullets?|cartridges?|ammunition|ammo"),
  ],
  ["crossbow", whole(drawnAs("crossbow"))],
  ["bow", whole(drawnAs("bow"))],
  ["firearm", whole(drawnAs("firearm"))],
  ["dagger", whole("daggers?|kni(?:fe|ves)|dirks?|stilettos?|shivs?|sickles?")],
  ["sword", whole(`${MADE}swords?|rapiers?|scimitars?|cutlass|sabres?|sabers?|blades?|katanas?`)],
  ["axe", whole(`${MADE}axes?|hatchets?|halberds?|glaives?`)],
  ["spear", whole("spears?|javelins?|pikes?|lances?|tridents?|harpoons?")],
  [
    "hammer",
    whole(
      `${MADE}(?:hammers?|clubs?)|mauls?|maces?|flails?|morningstars?|war picks?|cudgels?|truncheons?|batons?`,
    ),
  ],
  ["shield", whole("shields?|bucklers?")],
  ["wand", whole("wands?|rods?|scept(?:er|re)s?")],
  ["staff", whole(`${MADE}staffs?|staves|walking sticks?|canes?`)],
  ["scroll", whole("scrolls?|letters?|maps?|notes?|parchments?|papers?|deeds?|contracts?|charts?")],
  [
    "book",
    whole("(?:spell|note|hand)?books?|tomes?|journals?|ledgers?|manuals?|grimoires?|almanacs?"),
  ],
  ["potion", whole("potions?|elixirs?|vials?|draughts?|antitoxin|poisons?|tonics?|philters?")],
  ["cloak", whole("cloaks?|capes?|mantles?")],
  ["helmet", whole("(?:great)?helm(?:et)?s?|hats?|hoods?|caps?|crowns?|circlets?")],
  ["gloves", whole("gloves?|gauntlets?|bracers?")],
  ["boots", whole("boots?|shoes?|sandals?|greaves")],
  ["belt", whole("belts?|girdles?|sash(?:es)?")],
  ["ring", whole("(?<!key )(?:rings?|signets?)(?! mail)")],
  ["amulet", whole("amulets?|necklaces?|pendants?|torcs?|periapts?|medallions?|holy symbols?")],
  ["heavyArmor", whole("plate armou?r|chain ?mail|ring ?mail|splint")],
  ["mediumArmor", whole("(?:breast|half )plate|scale ?mail|chain shirt|hide armou?r|cuirass")],
  ["lightArmor", whole("armou?rs?|brigandine|gambeson")],
  ["clothes", whole("clothes|clothing|robes?|tunics?|shirts?|dress|coats?|vests?|aprons?")],
  ["instrument", whole("lutes?|flutes?|drums?|fiddles?|horns?|harps?|lyres?|instruments?")],
  ["gem", whole("gems?|gemstones?|jewels?|pearls?|diamonds?|rub(?:y|ies)|sapphires?|emeralds?")],
  ["coins", whole("coins?|gold pieces?|silver pieces?|copper pieces?")],
  ["light", whole("torch(?:es)?|lanterns?|lamps?|candles?|oil|tinderbox")],
  ["rope", whole("ropes?|cords?|twine|chains?|grappling hooks?|nets?")],
  ["drink", whole("waterskins?|water|ales?|wines?|beers?|meads?|tea|milk|canteens?")],
  [
    "food",
    whole(
      "rations?|breads?|cheeses?|meats?|fish|trout|apples?|sausages?|jerky|meals?|soups?|stews?|berries|fillets?|hardtack|eggs?",
    ),
  ],
  ["kit", whole("kits?|bedrolls?|tents?|explorer's packs?|bandages?")],
  [
    "tool",
    whole(
      "tools?|shovels?|crowbars?|saws?|chisels?|tongs|anvils?|lock ?picks?|fishing rods?|spyglass|mirrors?|manacles",
    ),
  ],
  [
    "container",
    whole(
      "(?:back)?packs?|bags?|sacks?|pouch(?:es)?|chests?|crates?|barrels?|box(?:es)?|purses?|satchels?",
    ),
  ],
  ["mount", whole("horses?|pon(?:y|ies)|mules?|donkeys?|camels?|saddles?|carts?|wagons?|boats?")],
  [
    "trinket",
    whole("charms?|tokens?|totems?|trinkets?|talismans?|idols?|orbs?|focus|figurines?|dice|cards?"),
  ],
] as const;

/** Where the name tells nothing, the kind of thing does. */
const BY_CATEGORY = [
  ["arrows", /ammunition/i],
  ["potion", /consumable/i],
  ["tool", /tool/i],
  ["container", /equipment/i],
] as const;

/**
 * Keyed by the weights that classify gives, so each of them has its drawing.
 */
const ARMOR = { light: "lightArmor", medium: "mediumArmor", heavy: "heavyArmor" } as const;

/**
 * The first match wins, which makes the order of the list a rule. "Crossbow bolts" shows arrows
 * because that entry stands before the bows, and "plate armor" is heavy because the light entry,
 * which takes any "armor", comes later.
 */
const drawingIn = (name: string): Drawing | undefined =>
  DRAWINGS.find(([, words]) => words.test(name))?.[0];

/** What stands before "of" is the thing itself, when it says anything. */
const drawingNamed = remembering(
  (name) => drawingIn(name.replace(/\b(?:of|with|for)\b.*/i, "")) ?? drawingIn(name),
);

/** The icon of an item. */
export function drawingOf(item: Thing): Drawing {
  // Absent texts become empty ones: a pattern tested against undefined would search the word
  // "undefined".
  const { name = "", category = "", props = "" } = item;
  const { kind, armor, isNoArmor, isRanged } = classify(item);
  // Shields and armor are settled before the name is searched, since their names can hold words of
  // other entries. A "Knight's coat" with "AC 18 · heavy armor" in its props and the category
  // Armor gets the heavy drawing, where its name would give clothes.
  if (kind === "shield") return "shield";
  // Clothes can carry an AC too; props that say "no armor" keep them from being drawn as armor.
  if (kind === "armor" && armor) return isNoArmor ? "clothes" : ARMOR[armor.weight];
  // The part before "of", "with" or "for" is tried first: a "Box of candles" is a container,
  // although "candles" stands earlier in the list. When that part says nothing, the whole name is
  // searched.
  const named = drawingNamed(name);
  if (named) return named;
  // Catches firearms whose names hold none of the listed words.
  if (/firearm/i.test(props)) return "firearm";
  // classify doesn't count thrown weapons as ranged, so one with an unknown name is drawn as a
  // sword.
  if (kind === "weapon") return isRanged ? "bow" : "sword";
  // Armor gets this far only when no AC could be read and its name matched nothing.
  if (kind === "armor") return "lightArmor";
  // "material" is no entry of the list, which is why the type adds it separately.
  return BY_CATEGORY.find(([, words]) => words.test(category))?.[0] ?? "material";
}
