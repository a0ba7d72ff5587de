/*
 * Gives a hero being made the starting gear of the chosen era and kit. apply clears the class's
 * gear, gives the custom pieces, fills the places from them or from the era's lists, adds supplies
 * and works out the armor class. The pieces all pass through give, and custom ones are kept by key
 * so that fillPlaces can equip them. The "class" kit keeps the class's gear and adds the custom
 * pieces; "empty" leaves the custom pieces alone, unequipped.
 */
import { nextRecordId } from "../../campaign/figures/ids";
import { mod } from "../../campaign/figures/skills";
import type { CustomGear, KitChoice, Loadout } from "../../campaign/neighbours";
import type { CampaignState, Item } from "../../campaign/record";
import { wornArmorClass } from "../creation/armor";
import { giveItem } from "../creation/first-items";
import { attackFor } from "../gear/attack-rows";
import { equip } from "../gear/equip";
import { era } from "./eras";
import { ensure, FIELDS, PLACES, type Place } from "./loadouts";
import type { Era, KitItem } from "./rows";

const AMMUNITION = 20;
const RATIONS = 5;

const GOGGLES = {
  name: "Night-vision goggles",
  category: "Equipment",
  props:
    "House rule: while powered, see in darkness out to 60 ft in shades of green; no benefit through walls or opaque cover. Requires batteries.",
};

/** Gives a hero being made the starting gear that was chosen. */
export function apply(state: CampaignState, hero: KitChoice): void {
  // The copy is shallow: top-level fields set on it don't reach the caller's object, but nested
  // ones are shared.
  const chosen = { ...hero };
  const loadout = ensure(chosen);
  const table = era(chosen.era);
  state.rules.push({
    k: "Era and starting gear",
    v: `${table.name}. ${table.note} Selected kit statistics and custom item descriptions are campaign house rules; do not substitute different equipment based on class.`,
  });
  const { kit } = loadout;
  // Has to come before giveCustom, since it empties the item list.
  if (kit !== "class") takeAll(state);
  const custom = giveCustom(state, loadout.custom);
  if (kit !== "class" && kit !== "empty") {
    fillPlaces(state, table, loadout, custom);
    giveSupplies(state, kit === "scout" && chosen.era === "modern");
  }
  // Comes last because it depends on what is worn by then.
  if (kit !== "class") state.character.ac = wornArmorClass(state);
}

/** The class's own gear makes room for the kit. */
function takeAll(state: CampaignState): void {
  // Equipped slots, attacks and the food setting refer to items, so they are cleared along with
  // them. A DEX of 14 gives an armor class of 12 until armor is worn.
  const { character } = state;
  Object.assign(state, { items: [], itemNames: {}, materialLog: [] });
  Object.assign(character, { equipped: {}, attacks: [], ac: 10 + mod(character.abilities.DEX) });
  state.settings.resources.food = "";
}

type Piece = Pick<Item, "name" | "category" | "props">;

function give(state: CampaignState, { name, category, props }: Piece, qty = 1): Item {
  const id = nextRecordId(state, "items", "EQ");
  giveItem(state, { id, name, category, props }, qty, `START-${id}`);
  // Relies on giveItem adding the new item at the end of the list.
  return state.items.at(-1)!;
}

function giveCustom(state: CampaignState, gear: readonly CustomGear[] = []): Map<string, Item> {
  const real = gear.filter(({ name, qty }) => name && qty > 0);
  return new Map(real.map((piece) => [piece.key, give(state, piece, piece.qty)]));
}

/** The item of the era that a key such as "w3" names. */
function listed(table: Era, place: Place, key: string): KitItem | undefined {
  const { letter, list } = FIELDS[place];
  // Positions count from 0, so "w3" is the fourth row. A wrong letter, an empty key or a position
  // past the end gives undefined.
  const position = /^([a-z])(\d+)$/.exec(key);
  return position?.[1] === letter ? table[list][Number(position[2])] : undefined;
}

function fillPlaces(
  state: CampaignState,
  table: Era,
  loadout: Loadout,
  custom: ReadonlyMap<string, Item>,
): void {
  // Looked up ahead of the loop, so the answer doesn't depend on where the weapon comes in PLACES.
  const weapon = listed(table, "weapon", loadout.weapon ?? "");
  const handsFull = /two-handed/i.test(weapon?.props ?? "");
  for (const place of PLACES) {
    const key = loadout[place] ?? "";
    const own = custom.get(key);
    const kitItem = own ? undefined : listed(table, place, key);
    // A custom piece is already among the items, so only one from the era's list is given here.
    const item = own ?? (kitItem && give(state, kitItem));
    if (!item) continue;
    const { slot } = FIELDS[place];
    // With a two-handed weapon the offhand piece is still handed over, just not equipped.
    if (slot && !(place === "offhand" && handsFull)) equip(state, slot, item.id);
    if (kitItem?.ammo) giveAmmunition(state, item, kitItem.ammo);
  }
}

function giveAmmunition(state: CampaignState, weapon: Item, name: string): void {
  const piece = { name, category: "Ammunition", props: `Matches ${weapon.name}` };
  const { id } = give(state, piece, AMMUNITION);
  const attack = attackFor(state, weapon);
  // The attack row refers to its ammunition by item id.
  if (attack) attack.ammo = id;
}

function giveSupplies(state: CampaignState, seesAtNight: boolean): void {
  const rations = { name: "Rations", category: "Consumable", props: "Food for one day" };
  // The food setting holds the id of the rations, not their name.
  state.settings.resources.food = give(state, rations, RATIONS).id;
  if (seesAtNight) give(state, GOGGLES);
}
