import { has, isRecord, own, safeKey } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import type { CraftingProject, HeroView, Item } from "../../campaign/record";
import { viewIfHere } from "../heroes/model";
import { itemOf } from "./items";

/*
 * Goods set aside: held for a contract, or reserved by a planned crafting job. Whatever is
 * set aside is counted in the item's `reserved`.
 */

function unreserve(item: Item, quantity: number): void {
  item.reserved = Math.max(0, round(num(item.reserved) - quantity, 3));
}

/** The item's status names the contracts that hold some of it. */
export function holdStatus(item: Item): void {
  const holds = Object.entries(item.holds ?? {});
  if (holds.length) {
    item.status = `Reserved: ${holds.map(([contract, held]) => `${contract} ×${held}`).join(", ")}`;
  } else if (/^reserved/i.test(item.status)) {
    item.status = "Recorded";
  }
}

/** Sets finished goods aside for one contract; no two contracts share a hold. */
export function hold(s: HeroView, itemId: string, contractId: string, quantity: number): void {
  const item = itemOf(s, itemId);
  const more = num(quantity);
  if (!item || more <= 0) return;
  const contract = safeKey(contractId);
  item.holds ??= {};
  item.holds[contract] = round((own(item.holds, contract) ?? 0) + more, 3);
  item.reserved = round(num(item.reserved) + more, 3);
  holdStatus(item);
}

/** Frees what a contract holds of an item, or a part of it; gives the quantity freed. */
export function releaseHold(
  s: HeroView,
  itemId: string,
  contractId: string,
  quantity?: number,
): number {
  const item = itemOf(s, itemId);
  const contract = safeKey(contractId);
  if (!item?.holds || !has(item.holds, contract)) return 0;
  const held = num(item.holds[contract]);
  const freed = Math.min(held, Math.max(0, num(quantity ?? held)));
  const left = round(held - freed, 3);
  if (left > 0) item.holds[contract] = left;
  else delete item.holds[contract];
  unreserve(item, freed);
  holdStatus(item);
  return freed;
}

/** Frees everything that a contract holds: it was cancelled, has failed or is gone. */
export function releaseHolds(s: HeroView, contractId: string): void {
  for (const item of s.items) releaseHold(s, item.id, contractId);
}

/** Frees what a planned crafting job reserved, once, in the bag that it was reserved in. */
export function releasePlan(s: HeroView, job: CraftingProject): boolean {
  const { plan } = job;
  if (!isRecord(plan) || plan.released) return false;
  const { iron, charcoal } = s.settings.resources;
  const reserved = [
    [plan.ironItem ?? iron, plan.iron],
    [plan.charcoalItem ?? charcoal, plan.charcoal],
    [plan.handleItem, plan.handles],
  ] as const;
  // Plans of older saves name no hero. Who has left the party took the material along.
  const owner = plan.hero ? viewIfHere(s, plan.hero) : s;
  for (const [itemId, quantity] of reserved) {
    const item = itemId && owner && itemOf(owner, itemId);
    if (item) unreserve(item, num(quantity));
  }
  plan.released = true;
  return true;
}
