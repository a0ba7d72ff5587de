/*
 * Turns a compact table of body armor into catalogue rows and adds the shield as a row already
 * finished. An entry's kind picks both the Dexterity wording and the word before "armor", and
 * line() joins the parts that are present. The result is more than text for the player: classify
 * reads the number after "AC" and the words "light armor", "medium armor" or "heavy armor" back
 * out of props, so a change of wording here can change how an item plays.
 */
import { type CatalogueRow, line } from "./row";

interface ArmorRow {
  name: string;
  kind: "light" | "medium" | "heavy";
  /**
   * The number printed after "AC", before Dexterity is counted.
   */
  base: number;
  /** The least Strength it asks for. */
  strength?: number;
  /**
   * Left out, not set to false, for quiet armor: the type admits nothing but true.
   */
  isLoud?: true;
  value: number;
  weight: number;
  desc: string;
}

const ROWS: readonly ArmorRow[] = [
  {
    name: "Padded armor",
    kind: "light",
    base: 11,
    isLoud: true,
    value: 5,
    weight: 8,
    desc: "Quilted layers of cloth and batting.",
  },
  {
    name: "Leather armor",
    kind: "light",
    base: 11,
    value: 10,
    weight: 10,
    desc: "A breastplate and shoulder guards of leather stiffened in oil.",
  },
  {
    name: "Studded leather armor",
    kind: "light",
    base: 12,
    value: 45,
    weight: 13,
    desc: "Tough but supple leather, set with close rows of rivets.",
  },
  {
    name: "Hide armor",
    kind: "medium",
    base: 12,
    value: 10,
    weight: 12,
    desc: "Thick furs and pelts, crudely stitched together.",
  },
  {
    name: "Chain shirt",
    kind: "medium",
    base: 13,
    value: 50,
    weight: 20,
    desc: "A shirt of linked rings, worn between layers of cloth or leather.",
  },
  {
    name: "Scale mail",
    kind: "medium",
    base: 14,
    isLoud: true,
    value: 50,
    weight: 45,
    desc: "A leather coat and leggings covered with overlapping metal scales.",
  },
  {
    name: "Breastplate",
    kind: "medium",
    base: 14,
    value: 400,
    weight: 20,
    desc: "A fitted metal chest piece over supple leather.",
  },
  {
    name: "Half plate",
    kind: "medium",
    base: 15,
    isLoud: true,
    value: 750,
    weight: 40,
    desc: "Shaped metal plates that cover most of the body, with simple greaves.",
  },
  {
    name: "Ring mail",
    kind: "heavy",
    base: 14,
    isLoud: true,
    value: 30,
    weight: 40,
    desc: "Leather armor with heavy rings sewn into it.",
  },
  {
    name: "Chain mail",
    kind: "heavy",
    base: 16,
    strength: 13,
    isLoud: true,
    value: 75,
    weight: 55,
    desc: "Interlocking metal rings from neck to knee, over a quilted layer.",
  },
  {
    name: "Splint armor",
    kind: "heavy",
    base: 17,
    strength: 15,
    isLoud: true,
    value: 200,
    weight: 60,
    desc: "Narrow strips of metal riveted to a backing of leather.",
  },
  {
    name: "Plate armor",
    kind: "heavy",
    base: 18,
    strength: 15,
    isLoud: true,
    value: 1500,
    weight: 65,
    desc: "Shaped, interlocking metal plates that cover the whole body.",
  },
];

/**
 * Each text follows the base directly, so it brings its own leading space: a chain shirt reads "AC
 * 13 + DEX (max 2)". Heavy armor adds nothing, and where props name no weight, classify takes a
 * missing "DEX" as one sign of heavy armor.
 */
const DEXTERITY = { light: " + DEX", medium: " + DEX (max 2)", heavy: "" };

/**
 * Stands outside the table because its figure is a bonus and no base: "+2 AC" is read by classify
 * as acBonus, whereas "AC 2" would be read as armor with a base of 2.
 */
const SHIELD: CatalogueRow = {
  name: "Shield",
  category: "Armor",
  props: "+2 AC",
  desc: "A sturdy shield of wood or metal, carried in one hand.",
  value: 10,
  weight: 6,
};

/**
 * Chain mail, with base 16, strength 13 and isLoud, becomes "AC 16 · heavy armor · needs STR 13 ·
 * stealth disadvantage". A missing strength or isLoud gives a falsy part, which line() drops along
 * with its separator.
 */
export const ARMOR: readonly CatalogueRow[] = [
  ...ROWS.map(({ name, kind, base, strength, isLoud, value, weight, desc }) => ({
    name,
    category: "Armor" as const,
    props: line(
      `AC ${base}${DEXTERITY[kind]}`,
      `${kind} armor`,
      !!strength && `needs STR ${strength}`,
      isLoud && "stealth disadvantage",
    ),
    desc,
    value,
    weight,
  })),
  SHIELD,
];
