import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { HeroView, Item } from "../../campaign/record";
import { itemOf } from "../actions/items";
import { followLinks } from "../actions/stacks";
import { withYou } from "../actions/with-you";
import type { UpdateLog } from "../keys/table";
import { equip } from "./equip";
import { sure } from "./placing";
import { type SlotKey, slot } from "./slots";

/** Everyday words for the slots, without blanks and hyphens. */
const SLOT_WORDS: Readonly<Record<SlotKey, string>> = {
  cloak: "cloak cape mantle back shoulders shawl",
  head: "head helm helmet hat hood headgear headwear crown circlet",
  neck: "neck amulet necklace pendant",
  body: "body armor armour chest torso clothes clothing",
  hands: "hands hand gloves gauntlets bracers wrists arms",
  waist: "waist belt girdle sash",
  feet: "feet foot boots shoes",
  mainHand: "mainhand main weapon righthand primary",
  offHand: "offhand off shield lefthand secondary",
  ranged: "ranged bow crossbow rangedweapon",
  ammo: "ammo ammunition arrows bolts quiver bullets",
  ring1: "ring1 ring finger",
  ring2: "ring2",
  trinket: "trinket charm talisman",
};

const KEYS = new Map(
  Object.entries(SLOT_WORDS).flatMap(([key, words]) =>
    words.split(" ").map((word) => [word, key as SlotKey] as const),
  ),
);

/** A second ring goes to the other hand. */
export function freeRing(key: SlotKey, { character: { equipped } }: HeroView): SlotKey {
  return key === "ring1" && equipped.ring1 && !equipped.ring2 ? "ring2" : key;
}

/** The slot that a word means; for a hero, "ring" is the free one. */
export function slotKey(word: string, state?: HeroView): SlotKey | undefined {
  const exact = slot(word)?.k;
  if (exact) return exact;
  const said = word.toLowerCase().replace(/[\s_-]+/g, "");
  const key = KEYS.get(said);
  return key && state && said !== "ring1" ? freeRing(key, state) : key;
}

/** The item of that id, or else of that name. */
const itemSaid = (state: HeroView, said: string): Item | undefined =>
  itemOf(state, followLinks(state, said)) ?? state.items.find(({ name }) => sameName(name, said));

/** Found and put on in one breath: only what names no place would lie in the workshop. */
const isFound = ({ newItems }: Loose, item: Item): boolean =>
  !withYou(item) &&
  listOf(newItems).some((one) => isRecord(one) && !one.location && sameName(one.name, item.name));

/** What the Game Master says is worn and wielded; a refusal refuses the whole update. */
export function applyUpdate(
  state: HeroView,
  value: unknown,
  log: UpdateLog,
  block: Readonly<Loose> = {},
): void {
  if (!isRecord(value)) return;
  for (const [word, given] of Object.entries(value)) {
    const key = slotKey(word, state);
    if (!key) throw new Refusal(`Unknown equipment slot "${word}"`);
    const said = textOf(given);
    const item = said ? itemSaid(state, said) : undefined;
    if (item && isFound(block, item)) item.location = "Carried";
    if (item && !sure(item)) {
      item.askSlot = key;
      log.op(html`${item.name}: choose its slot on the Equipment page (Equip asks where it goes)`);
    } else {
      log.op(html`Equipment: ${equip(state, key, item?.id ?? said)}`);
    }
  }
}
