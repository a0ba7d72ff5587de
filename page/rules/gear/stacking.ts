import { num, round } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import { itemText, textOf } from "../../campaign/figures/collections";
import { defaultLocation } from "../../campaign/figures/defaults";
import { onHandOf } from "../../campaign/figures/derive";
import type { CampaignState, HeroView, Item } from "../../campaign/record";
import { material } from "../actions/items";
import { addLink, followLinks } from "../actions/stacks";
import { ownsSlot } from "../economy/crafting/materials";
import { isAmmo, isForOneWeapon } from "./ammunition";
import { lookup } from "./catalogue/lookup";
import { enrich } from "./enrich";

const unitOf = ({ unit }: Partial<Item>): string => folded(unit) || "item";

/** Equal, or one of them says nothing. */
function agree(one: unknown, other: unknown): boolean {
  const [first, second] = [folded(one), folded(other)];
  return !first || !second || first === second;
}

/** An item that is worn, set aside or promised to someone keeps its own row. */
function isFree({ character }: HeroView, { id, reserved, holds }: Partial<Item>): boolean {
  return (
    !num(reserved) &&
    !Object.keys(holds ?? {}).length &&
    !Object.values(character.equipped ?? {}).includes(id ?? "")
  );
}

/** Whether two rows may be one. */
export function stacksWith(
  state: HeroView,
  one: Partial<Item> | undefined,
  other: Partial<Item> | undefined,
): boolean {
  if (!one || !other || one.id === other.id) return false;
  const name = folded(one.name);
  return (
    !!name &&
    name === folded(other.name) &&
    unitOf(one) === unitOf(other) &&
    folded(one.location) === folded(other.location) &&
    agree(one.props, other.props) &&
    agree(one.rarity, other.rarity) &&
    isFree(state, one) &&
    isFree(state, other)
  );
}

/** The row that a new item joins. */
export function stackFor(state: HeroView, given: object): Item | null {
  const probe: Partial<Item> = itemText({ ...given });
  probe.id = "";
  probe.location = textOf(probe.location) || defaultLocation(state);
  const alike = state.items.filter((item) => stacksWith(state, item, probe));
  if (!alike.length) return null;
  const onHand = onHandOf(state);
  return alike.find(({ id }) => (onHand[id] ?? 0) > 0) ?? null;
}

/**
 * The stats of a heap in which two of a kind lie together. Arrows of which some were made for one
 * bow are shot by all that shoot the others.
 */
export function joinedProps(row: Item, other: Partial<Item>): string {
  const [one, another] = [row.props, textOf(other.props)];
  if (folded(one) === folded(another)) return one;
  const said = folded(one) ? one : another;
  const isNarrow = isAmmo(row) && isForOneWeapon({ props: said });
  return isNarrow ? (lookup(row.name)?.base.props ?? "") : said;
}

const DETAILS = ["desc", "rarity", "value", "weight"] as const;

/** Moves all of a row to another one, with what only it knew of the thing. */
function fold(state: HeroView, from: Item, into: Item, qty: number): void {
  material(state, { itemId: from.id, qty: -qty, reason: `Stacked with ${into.id}` });
  material(state, { itemId: into.id, qty, reason: `Stacked from ${from.id}` });
  into.props = joinedProps(into, from);
  for (const field of DETAILS) {
    if (!folded(into[field]) && folded(from[field])) Object.assign(into, { [field]: from[field] });
  }
  const { resources } = state.settings;
  for (const [name, id] of Object.entries(resources)) {
    // The campaign's stock of food or iron is counted under this id.
    if (id === from.id && ownsSlot(state, name)) Object.assign(resources, { [name]: into.id });
  }
  addLink(state, from.id, into.id);
}

/** Puts matching rows together; gives each folded id with the one that it joined. */
export function stack(state: HeroView): [folded: string, kept: string][] {
  const onHand = onHandOf(state);
  const folds: [string, string][] = [];
  const kept = new Map<string, Item[]>();
  for (const item of state.items) {
    const qty = onHand[item.id] ?? 0;
    // Changes of a row that was folded before land on another one.
    if (qty <= 0 || followLinks(state, item.id) !== item.id) continue;
    const name = folded(item.name);
    const rows = kept.get(name) ?? [];
    const row = rows.find((other) => stacksWith(state, other, item));
    if (row) {
      fold(state, item, row, round(qty, 3));
      folds.push([item.id, row.id]);
    } else {
      kept.set(name, [...rows, item]);
    }
  }
  return folds;
}

/** Fills in the items of a stored campaign and puts matching rows together. */
export function migrate(state: CampaignState): CampaignState {
  for (const item of state.items) enrich(item);
  if (state.materialLog && state.itemNames) stack(state);
  return state;
}
