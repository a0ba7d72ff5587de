import { gearArt } from "../../art/gear";
import type { Markup } from "../../basics/markup";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import { remembered } from "../../campaign/live/open";
import type { HeroView } from "../../campaign/record";
import { qty } from "../../kit/pieces";
import { type Drawing, type Rarity, rarityOf, thing } from "../../kit/shared";
import { drawingOf } from "../../rules/gear/drawing";
import { rarity } from "../../rules/gear/rarity";

/** An item as the bag, the slots and the pickers show it. */
export interface ItemRow {
  item: StockedItem;
  drawing: Drawing;
  rarity: Rarity;
}

export const rowOf = (item: StockedItem): ItemRow => ({
  item,
  drawing: drawingOf(item),
  rarity: rarityOf(rarity(item)),
});

/** Everything that the hero holds or held, made once for each version of the campaign. */
export function itemRows(state: HeroView): readonly ItemRow[] {
  return remembered(state, "item rows", () => derive(state).items.map(rowOf));
}

export function picture({ item, drawing, rarity: rank }: ItemRow, size = 44): Markup {
  return gearArt.render(item, "thumb", thing({ drawing, rarity: rank, size }));
}

/** "2 items", "3 lb". */
export function amount({ onHand, unit }: StockedItem): string {
  return `${qty(onHand)} ${unit === "item" && onHand !== 1 ? "items" : unit}`;
}

/** The name and what it does, for a pointer that rests on it. */
export const described = ({ name, props }: StockedItem): string =>
  props ? `${name} — ${props}` : name;
