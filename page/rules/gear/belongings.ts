import { own } from "../../basics/data";
import { sameName } from "../../basics/texts";
import { onHandOf } from "../../campaign/figures/derive";
import { remembered } from "../../campaign/live/open";
import type { HeroView, Item } from "../../campaign/record";
import { followLinks } from "../actions/stacks";
import { withYou } from "../actions/with-you";
import { campaignOf, idOf } from "../heroes/model";

/** A hero's items for the questions of one call: their quantities are summed once. */
export interface Belongings {
  state: HeroView;
  find(id: string | undefined): Item | undefined;
  onHand(id: string): number;
  /** Whether the hero has some of it at hand. */
  isHere(item: Item): boolean;
  /** The row that holds now what the id once named: rows are stacked, used up and bought again. */
  current(id: string): Item | undefined;
  /** What is worn or held in the slot. */
  worn(slot: string): Item | undefined;
}

export function belongingsOf(state: HeroView): Belongings {
  let amounts: Readonly<Record<string, number>> | undefined;
  const onHand = (id: string): number => {
    // A parked hero's log changes with the campaign, as the open one does.
    const name = `on hand of ${idOf(state)}`;
    amounts ??= remembered(campaignOf(state), name, () => onHandOf(state));
    return amounts[id] ?? 0;
  };
  const find = (id: string | undefined): Item | undefined =>
    id ? state.items.find((item) => item.id === id) : undefined;
  const isHere = (item: Item): boolean => withYou(item) && onHand(item.id) > 0;
  const current = (id: string): Item | undefined => {
    const row = find(followLinks(state, id));
    if (row && onHand(row.id) > 0) return row;
    const name = row?.name ?? own(state.itemNames, id);
    const alike = state.items.filter((item) => name && sameName(item.name, name));
    return alike.find(isHere) ?? alike.find((item) => onHand(item.id) > 0) ?? row;
  };
  return {
    state,
    find,
    onHand,
    isHere,
    current,
    worn: (slot) => find(own(state.character.equipped, slot)),
  };
}
