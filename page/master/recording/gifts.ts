import { isRecord, type Loose, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { activeId } from "../../rules/heroes/model";
import { byName, isActing } from "../../rules/party/names";
import { itemCalled } from "../../rules/update/item-keys";
import { ownerOf } from "../turns";
import type { Draft } from "./draft";
import { giveTo } from "./owners";

/** Books coin that one hero hands another, as two changes of gold. */
function payOver(update: Loose, from: PartyEntry, to: PartyEntry, coin: number): void {
  const entry = { category: "Gift", purse: "carried" };
  giveTo(update, from, { gold: [{ ...entry, desc: `Gave to ${to.name}`, change: -coin }] });
  giveTo(update, to, { gold: [{ ...entry, desc: `From ${from.name}`, change: coin }] });
}

/** A first name, "me" or nobody at all: without a name it is the hero whose reply it is. */
function meant(state: CampaignState, said: unknown, ownerId: string): PartyEntry | undefined {
  const name = textOf(said);
  const isOwner = (!name || isActing(name)) && !byName(state, name);
  return isOwner ? list(state).find(({ id }) => id === ownerId) : byName(state, name);
}

/** Gives gifts the full names and the item's id that the sheet asks for. */
export function nameGifts({ turn, update }: Draft): void {
  if (!update.give) return;
  const state = get();
  const ownerId = ownerOf(state, turn) ?? activeId(state);
  update.give = listOf(update.give).flatMap((row) => {
    if (!isRecord(row)) return [row];
    const [from, to] = [meant(state, row.from, ownerId), meant(state, row.to, ownerId)];
    const thing = [row.itemId, row.item, row.name].map(textOf).find(Boolean) ?? "";
    const coin = toGp(row.gold);
    const isPaid = coin > 0 && !!from && !!to && from.id !== to.id;
    if (isPaid) payOver(update, from, to, coin);
    if (isPaid && !thing) return [];
    const itemId = (from && itemCalled(from.view, thing)?.id) ?? thing;
    return [{ qty: 1, ...row, from: from?.name ?? row.from, to: to?.name ?? row.to, itemId }];
  });
}
