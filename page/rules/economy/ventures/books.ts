/*
 * Books gold for ventures and for the modules linked to them, and decides whose gold it is. A
 * venture with its own books keeps a ledger and treasury; one with shared books uses the stored
 * gold of the hero who owns it; a module without a venture uses that of the hero at the keyboard.
 * Modules ask for a balance and then book through a path that puts off what can't be paid, while
 * direct bookings either happen or are refused.
 */
import { isRecord } from "../../../basics/data";
import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { textOf } from "../../../campaign/figures/collections";
import { purseOf } from "../../../campaign/figures/ledger";
import type { HeroView, Purse, Venture, VentureEntry } from "../../../campaign/record";
import type { Given } from "../../actions/given";
import { type GoldChange, gold } from "../../actions/gold";
import { campaignOf, withHero } from "../../heroes/model";
import { amountOf, exceeds } from "../booking";
import { nextEntryId, treasury } from "./logs";
import { ownerFunds, ownerId, ownerView } from "./owner";
import { forLink } from "./records";

export type Booking = Given<VentureEntry>;

/** The row of the books; marked when the event had been booked before. */
export type Booked = VentureEntry & { duplicate?: true };

/** Money that waits until the venture can be settled. */
export interface Deferred {
  /**
   * The literal true tells this from a booked row. The change is 0 because no gold has moved yet,
   * and pending keeps the sign, such as −30 for an expense.
   */
  deferred: true;
  change: 0;
  pending: number;
}

const UNREADABLE = "Venture gold needs a finite amount.";

/**
 * A change of exactly 0 counts as income.
 */
const categoryOf = ({ category }: Booking, change: number): string =>
  textOf(category) || (change >= 0 ? "Income" : "Expense");

/** Books money of a venture: into its own ledger, or as stored gold of the hero who owns it. */
export function post(state: HeroView, venture: Venture, entry: Booking): Booked {
  const change = round(amountOf(isRecord(entry) ? entry.change : undefined, UNREADABLE));
  const event = textOf(entry.id);
  const booking = { desc: textOf(entry.desc), change, category: categoryOf(entry, change) };
  // An owner's ledger also holds entries from elsewhere, so the event's id gets the venture's in
  // front: "dues" becomes "VEN-001:dues". An empty id stays empty, since a bare prefix would make
  // every unnamed event look like a repeat.
  return venture.books === "shared"
    ? postShared(state, venture, { ...booking, id: event && `${venture.id}:${event}` })
    : postOwn(state, venture, { ...booking, id: event, day: entry.day });
}

/**
 * The mark goes on a copy, so the stored row never carries it. Without an id nothing is ever a
 * duplicate.
 */
const bookedBefore = (ledger: readonly VentureEntry[], id: unknown): Booked | undefined => {
  const row = id ? ledger.find((one) => one.id === id) : undefined;
  return row && { ...row, duplicate: true };
};

function postShared(state: HeroView, venture: Venture, entry: Booking): Booked {
  const owner = ownerView(state, venture);
  if (!owner) {
    throw new Refusal(
      `Choose a current owner for ${venture.name} before changing its shared gold.`,
    );
  }
  // Only the id is compared: a repeat with another amount still returns the first booking and
  // moves no gold.
  const before = bookedBefore(owner.ledger, entry.id);
  if (before) return before;
  const own = `${venture.name}: `;
  // Guild and settlement put their name before what they book, and are mostly called the same.
  const desc = own + textOf(entry.desc).replace(own, "");
  // The owner need not be the hero at the keyboard, so the gold is booked with that hero as the
  // acting one.
  return withHero(campaignOf(state), ownerId(state, venture), (hero) =>
    gold(hero, { ...entry, desc, relatedId: venture.id, purse: "forge" }),
  );
}

function postOwn(state: HeroView, venture: Venture, entry: Booking): Booked {
  const before = bookedBefore(venture.ledger, entry.id);
  if (before) return before;
  const row: VentureEntry = {
    id: textOf(entry.id) || nextEntryId(venture),
    day: num(entry.day) || num(state.meta.day),
    desc: textOf(entry.desc),
    change: num(entry.change),
    category: textOf(entry.category),
  };
  venture.ledger.push(row);
  return row;
}

/** What a module's screen may spend. */
export function moduleBalance(state: HeroView, link: string): number {
  const venture = forLink(state, link);
  if (!venture) return purseOf(campaignOf(state)).forge;
  if (venture.books !== "shared") return treasury(venture);
  const funds = ownerFunds(state, venture);
  // No owner is not the same as no gold: a balance of 0 would hide that an owner must be chosen
  // first.
  if (funds === undefined) throw new Refusal(`Choose a current owner for ${venture.name}.`);
  return funds;
}

/**
 * The one way in which holdings and guild book money. What can't be paid now, or has nobody to
 * receive it, waits for the venture's next settling.
 */
export function modulePost(state: HeroView, link: string, entry: GoldChange): Booked | Deferred {
  const venture = forLink(state, link);
  if (!venture) return gold(campaignOf(state), entry);
  if (venture.books !== "shared") return post(state, venture, entry);
  const change = round(amountOf(entry.change, UNREADABLE));
  const funds = ownerFunds(state, venture);
  // Income needs only an owner, an expense also needs enough funds. With 0 gp stored, −30 is put
  // off while +40 goes through.
  const canBook = funds !== undefined && (change >= 0 || !exceeds(-change, funds));
  return canBook ? post(state, venture, entry) : defer(state, venture, { ...entry, change });
}

function defer(state: HeroView, venture: Venture, entry: Booking): Deferred {
  const change = num(entry.change);
  const id = textOf(entry.id);
  const waiting = venture.moduleAccruals;
  // An event that has an id waits once, however often it is sent; those without one are all kept.
  if (!id || !waiting.some((one) => one.id === id)) {
    waiting.push({
      day: num(state.meta.day),
      desc: textOf(entry.desc),
      category: categoryOf(entry, change),
      change,
      ...(id && { id }),
    });
  }
  return { deferred: true, change: 0, pending: change };
}

const PLACES: Readonly<Record<Purse, string>> = { carried: "on you", forge: "in storage" };

/** Moves gold between the hero at the keyboard and a venture's treasury: no income, no expense. */
export function moveGold(
  state: HeroView,
  venture: Venture,
  asked: unknown,
  toVenture: boolean,
  purse: Purse = "forge",
): void {
  const refusal = "Transfer amount must be a nonnegative number.";
  const amount = round(amountOf(asked, refusal, 0));
  // Shared books have no treasury of their own to move gold to or from, so nothing happens.
  if (!amount || venture.books === "shared") return;
  const hero = campaignOf(state);
  const has = toVenture ? purseOf(hero)[purse] : treasury(venture);
  if (exceeds(amount, has)) {
    throw new Refusal(
      toVenture
        ? `You only have ${has} gp ${PLACES[purse]}`
        : `${venture.name}'s treasury only holds ${has} gp`,
    );
  }
  // The sign is the purse's, and the treasury gets the opposite: paying in 60 books −60 with the
  // hero and +60 with the venture. The funds are checked before either side is written, so a
  // refused transfer leaves both as they were.
  const change = toVenture ? -amount : amount;
  gold(hero, {
    category: "Venture transfer",
    desc: `${toVenture ? "Paid into" : "Drew from"} ${venture.name} treasury`,
    change,
    relatedId: venture.id,
    purse,
    notes: "Moved between your purse and the venture — not income or spending.",
  });
  const desc = toVenture ? "Owner paid in" : "Owner drew out";
  post(state, venture, { desc, change: -change, category: "Owner transfer" });
}
