import { own } from "../../basics/data";
import { sameName } from "../../basics/texts";
import type { HeroView } from "../../campaign/record";
import { campaignOf, idOf } from "../heroes/model";

/*
 * An item that joined another row leaves a link behind, so that a later change sent for its
 * id lands on that row. Item ids are counted per hero, and two heroes can each have an
 * EQ-008: each link is kept under the hero's id and the item's.
 */

const MOST_LINKS = 5;

const keyOf = (s: HeroView, itemId: string): string => `${idOf(s)}/${itemId}`;

/** Notes that the item is now part of another row of the same hero. */
export function addLink(s: HeroView, itemId: string, rowId: string): void {
  const campaign = campaignOf(s);
  campaign.itemStack ??= {};
  campaign.itemStack[keyOf(s, itemId)] = rowId;
}

/**
 * A link of an older save names no hero. It counts for the one whose records show it: the
 * log says so, or the id has only a name left, and it is the other row's.
 */
function showsLink(s: HeroView, itemId: string, rowId: string): boolean {
  const { items, itemNames, materialLog } = s;
  if (items.some((item) => item.id === itemId)) {
    const reason = `Stacked with ${rowId}`;
    return materialLog.some((event) => event.itemId === itemId && event.reason === reason);
  }
  const name = own(itemNames, itemId);
  return name !== undefined && sameName(name, own(itemNames, rowId));
}

function nextRow(s: HeroView, itemId: string): string | undefined {
  const links = campaignOf(s).itemStack ?? {};
  const linked = own(links, keyOf(s, itemId));
  if (linked) return linked;
  const old = own(links, itemId);
  return old && showsLink(s, itemId, old) ? old : undefined;
}

/** The row that a change of this item belongs to. */
export function followLinks(s: HeroView, itemId: string): string {
  let row = itemId;
  // Links of a damaged save may lead in a circle.
  for (let step = 0; step < MOST_LINKS; step++) {
    const next = nextRow(s, row);
    if (!next) break;
    row = next;
  }
  return row;
}
