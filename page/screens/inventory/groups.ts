import type { Item } from "../../campaign/record";
import type { Drawing } from "../../kit/shared";
import { itself, remembering } from "../../rules/gear/words";

interface Group {
  key: string;
  label: string;
  drawing: Drawing;
  /** Stands anywhere in the category. */
  category?: RegExp;
  /** Whole words of the name. */
  name?: RegExp;
  /** Whole words of the name, the category or the stats. */
  text?: RegExp;
  /** Its stats have dice, and it is no armor. */
  hasDice?: true;
}

const words = (all: string): RegExp => new RegExp(`\\b(?:${all})\\b`, "i");

/** The first that an item fits is its group: a dart is ammunition before it is a weapon. */
const GROUPS: readonly Group[] = [
  {
    key: "ammo",
    label: "Ammunition",
    drawing: "arrows",
    category: /ammunition/i,
    name: words("arrows?|bolts?|bullets?|quiver|shots?|cartridges?|darts?|sling stones?"),
  },
  {
    key: "healing",
    label: "Healing",
    drawing: "potion",
    text: words(
      "potions?|healing|heal|bandages?|salves?|herbs?|antidotes?|poultices?|medicine|healer'?s kit|first[ -]aid",
    ),
  },
  {
    key: "food",
    label: "Food & water",
    drawing: "food",
    category: /food|drink/i,
    name: words(
      "rations?|food|water|waterskin|bread|meat|carcass|jerky|cheese|fruit|berries|ale|wine|mead|flask|fish|stew|grouse|rabbit|venison",
    ),
  },
  {
    key: "armor",
    label: "Armor & shields",
    drawing: "shield",
    category: /armou?r/i,
    name: words("shield|buckler|mail|plate|helm|helmet|gauntlets?"),
  },
  { key: "weapons", label: "Weapons", drawing: "sword", category: /weapon/i, hasDice: true },
  {
    key: "docs",
    label: "Keys, notes & documents",
    drawing: "scroll",
    category: /document|quest|key/i,
    name: words(
      "keys?|notes?|letters?|maps?|sketch|chit|scrap|scraps|messages?|strips?|packet|deed|contract|journal|book|scroll",
    ),
  },
  {
    key: "valuables",
    label: "Valuables",
    drawing: "gem",
    category: /treasure|valuable|gem|jewel/i,
    name: words(
      "gems?|rings?|necklace|amulet|pearls?|coins?|pouch of|gold|silver|jewel\\w*|crown|idol|trinket",
    ),
  },
  {
    key: "materials",
    label: "Materials",
    drawing: "material",
    category: /material|resource|ore|fuel/i,
    name: words(
      "iron|steel|ore|coal|charcoal|timber|wood|leather hides?|ingots?|handles?|stone|cloth",
    ),
  },
  {
    key: "gear",
    label: "Tools & gear",
    drawing: "container",
    category: /tool|gear|kit|container|instrument|light/i,
    name: words(
      "pack|rope|torch|lantern|bedroll|tinderbox|tools?|kit|whistle|lute|instrument|crowbar|pick|shovel|tent|backpack",
    ),
  },
  { key: "other", label: "Other", drawing: "trinket", name: /^/ },
];

const ORDER = [
  "weapons",
  "armor",
  "ammo",
  "healing",
  "food",
  "gear",
  "docs",
  "valuables",
  "materials",
  "other",
];

/** The groups as they stand on the screen. */
export const SHOWN: readonly Group[] = ORDER.map((key) => GROUPS.find((one) => one.key === key)!);

const isNoArmor = (category: string): boolean => !/armou?r/i.test(category);

const groupIn = remembering((text) => {
  const [name = "", category = "", props = ""] = text.split("\n");
  const fits = (group: Group): boolean =>
    !!group.category?.test(category) ||
    !!group.name?.test(name) ||
    !!group.text?.test(`${name} ${category} ${props}`) ||
    (!!group.hasDice && /\d+d\d+/i.test(props) && isNoArmor(category));
  return GROUPS.find(fits)!.key;
});

const oneLine = (text = ""): string => text.replaceAll("\n", " ");

/** The key of the group that an item belongs to. */
export const groupOf = ({
  name,
  category,
  props,
}: Pick<Item, "name" | "category" | "props">): string =>
  // A scroll of Shield lies with the documents.
  groupIn([itself(name), category, props].map(oneLine).join("\n"));
