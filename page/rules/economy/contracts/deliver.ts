/*
 * Finds the goods that may be handed over for a contract, and closes the contract with goods,
 * payment and XP. completeContract first lets check turn the raw input into numbers and hold them
 * against the stock and the purse, so a refusal there comes before the first change. Only then do
 * the goods leave their owner's bag, the remaining holds fall away, and the receipt, the gold and
 * the XP are written. Goods may come from another hero's bag, but the payment is measured against
 * the purse of the hero at the keyboard.
 */
import { own, safeKey } from "../../../basics/data";
import { isNumeric, num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { derive, type StockedItem } from "../../../campaign/figures/derive";
import { purseOf } from "../../../campaign/figures/ledger";
import { statusTone } from "../../../campaign/figures/tones";
import type { CampaignState, Contract, HeroView } from "../../../campaign/record";
import { xp as award } from "../../actions/experience";
import { isGiven } from "../../actions/given";
import { gold } from "../../actions/gold";
import { holdStatus, releaseHold } from "../../actions/holds";
import { itemOf, material } from "../../actions/items";
import { list } from "../../heroes/list";
import { activeId, viewIfHere, withHero } from "../../heroes/model";
import { releaseFromAll } from "../../update/records";
import { exceeds } from "../booking";
import { contractOf } from "./board";

export interface Delivery {
  /**
   * May be negative: -30 takes 30 gp out of the pocket.
   */
  pay?: unknown;
  smithXP?: unknown;
  charXP?: unknown;
  itemId?: string;
  /** Whose item it is; that of the hero at the keyboard when absent. */
  itemHero?: string;
  itemQty?: unknown;
  note?: string;
}

/** Something that can be handed over for a contract. */
export interface Goods {
  /**
   * Goes back as itemHero, since two heroes can have items with the same id.
   */
  heroId: string;
  /** Empty for the hero at the keyboard. */
  hero: string;
  item: StockedItem;
  /** Held for this contract. */
  held: number;
  /** What nobody else is promised. */
  usable: number;
}

function goodsIn(s: HeroView, contractId: string): Omit<Goods, "heroId" | "hero">[] {
  return derive(s)
    .items.filter(({ onHand }) => onHand > 0)
    .map((item) => {
      const held = num(own(item.holds ?? {}, safeKey(contractId)));
      // With five on hand and two held for each of two orders, one is available and 1 + 2 = 3 are
      // usable for either order.
      return { item, held, usable: round(item.available + held, 3) };
    });
}

/** The bag of the hero at the keyboard, and what the others hold for the contract. */
export function goodsFor(state: CampaignState, contractId: string): Goods[] {
  return list(state).flatMap(({ id: heroId, name, active, view }) =>
    goodsIn(view, contractId)
      .filter(({ held }) => active || held > 0)
      .map((goods) => ({ ...goods, heroId, hero: active ? "" : name })),
  );
}

const INVALID = "Use a valid payment, nonnegative quantity and whole XP amounts.";

function numberIn(value: unknown, isFine: (number: number) => boolean): number {
  // What was not given counts as 0; the rest must be numeric and pass isFine.
  if (!isGiven(value)) return 0;
  if (!isNumeric(value) || !isFine(num(value))) throw new Refusal(INVALID);
  return num(value);
}

const isWhole = (number: number): boolean => number >= 0 && Number.isInteger(number);

interface Terms {
  pay: number;
  smithXP: number;
  charXP: number;
  qty: number;
}

function check(state: CampaignState, contract: Contract, given: Delivery): Terms {
  // The receipt bars a second delivery even when the status is set back to an active one.
  if (contract.deliveryReceipt || statusTone(contract.status) !== "warn") {
    throw new Refusal(
      "This contract is no longer awaiting delivery. Review its status and receipts.",
    );
  }
  const { itemId, itemHero = activeId(state) } = given;
  // A quantity counts only together with an item; without one it is 0 and its value is not even
  // looked at.
  const terms = {
    pay: round(numberIn(given.pay, () => true)),
    smithXP: numberIn(given.smithXP, isWhole),
    charXP: numberIn(given.charXP, isWhole),
    qty: itemId
      ? round(
          numberIn(given.itemQty, (qty) => qty >= 0),
          3,
        )
      : 0,
  };
  const owner = viewIfHere(state, itemHero);
  if (itemId && !(owner && itemOf(owner, itemId))) {
    throw new Refusal("The selected delivery item is no longer held.");
  }
  if (exceeds(-terms.pay, purseOf(state).carried)) {
    throw new Refusal("Not enough carried gold for this payment.");
  }
  // Without an item nothing is found here, and a quantity of 0 against 0 usable passes.
  const goods = owner && goodsIn(owner, contract.id).find(({ item }) => item.id === itemId);
  if (exceeds(terms.qty, goods?.usable ?? 0)) {
    throw new Refusal(
      "Not enough unreserved goods for this order. Reopen delivery to see current stock.",
    );
  }
  return terms;
}

function handOver(s: HeroView, { id, client }: Contract, itemId: string, qty: number): void {
  const evidence = `Handed to ${client}`;
  material(s, { itemId, qty: -qty, reason: "Delivered", project: id, evidence });
  const item = itemOf(s, itemId)!;
  // Kept from before releaseHold, so that the test for older marks sees the status as it was.
  const status = item.status.toLowerCase();
  // Older campaigns tell in the item's status alone for whom it is.
  const isMarked = status.includes("reserved for") && status.includes(id.toLowerCase());
  if (releaseHold(s, itemId, id, qty) || !isMarked) return;
  // Without a hold to release, the reserved count falls by hand, but not below 0.
  item.reserved = round(Math.max(0, num(item.reserved) - qty), 3);
  holdStatus(item);
}

/** Closes a contract: hands the goods over, takes the payment and writes a receipt. */
export function completeContract(state: CampaignState, id: string, given: Delivery): Contract {
  const contract = contractOf(state, id);
  const { pay, smithXP, charXP, qty } = check(state, contract, given);
  const { itemId, itemHero } = given;
  if (itemId && qty) withHero(state, itemHero, (s) => handOver(s, contract, itemId, qty));
  // Comes after the handover, which draws on the holds: if one of two held was delivered, the
  // other becomes free here.
  releaseFromAll(state, id);
  const { day, time } = state.meta;
  contract.status = "Paid";
  contract.deliveryReceipt = { day, time, heroId: activeId(state) };
  const note = `Day ${day}: ${given.note?.trim() || "Delivered and paid."}`;
  contract.notes = [contract.notes, note].filter(Boolean).join(" ");
  // check measured a negative pay against the carried purse, so the booking names that purse too;
  // relatedId lets the board count the gold for this contract.
  if (pay) {
    gold(state, {
      category: "Commission",
      desc: `${contract.client}: ${contract.objective}`,
      change: pay,
      relatedId: id,
      purse: "carried",
    });
  }
  if (smithXP || charXP) {
    const activity = `${id} delivered to ${contract.client}`;
    award(state, { activity, smithXP, charXP, relatedId: id });
  }
  return contract;
}
