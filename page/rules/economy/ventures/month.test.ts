/*
 * Plays thirty days of random deeds on a sample shop and compares the result with a far simpler
 * tally. Each deed calls the real venture functions and makes the matching change in Plain by
 * hand. When a day ends, its income less wages goes to unpaid, which a settling moves into gold.
 * The seeds cover both kinds of books: odd ones use the shop's own, even ones the shared.
 */
import { expect, test } from "vitest";
import { type Random, seededRandom } from "../../../../tests/fixtures/random";
import { round } from "../../../basics/numbers";
import { derive } from "../../../campaign/figures/derive";
import type { CampaignState, Venture } from "../../../campaign/record";
import { moveGold, post } from "./books";
import { dismiss, upsertStaff } from "./crew";
import { dailyChange } from "./daily";
import { onHand, treasury } from "./logs";
import { shopOf } from "./samples";
import { settle } from "./settle";
import { stockChange } from "./stock";

/** The books as a child would keep them: every day adds what it earns and costs. */
interface Plain {
  /**
   * What the shop has booked so far; unpaid holds the days not yet settled, and stored is the
   * hero's own gold.
   */
  gold: number;
  unpaid: number;
  stored: number;
  lamps: number;
  /**
   * Holds only those now at work, by name; dismissing somebody deletes the entry.
   */
  wages: Map<string, number>;
  lines: Map<string, number>;
}

type Deed = (shop: Venture, state: CampaignState, books: Plain, random: Random) => void;

const NAMES = ["Ana", "Tor", "Wim"];
const LINES = ["Stall sales", "Rent"];

const DEEDS: readonly Deed[] = [
  (shop, state, books, random) => {
    // The upper-case spelling checks that "ANA" reaches the Ana already hired instead of adding a
    // second wage.
    const [name, wage] = [random.pick(NAMES), random.below(300) / 100];
    upsertStaff(state, shop, {
      name: random.pick([name, name.toUpperCase()]),
      wage,
      status: "Working",
    });
    books.wages.set(name, wage);
  },
  (shop, state, books, random) => {
    // A name is drawn afresh for each member looked at, so there may be no match, and then the
    // deed does nothing.
    const member = shop.staff.find(({ name }) => name === random.pick(NAMES));
    if (!member) return;
    dismiss(state, shop, member);
    books.wages.delete(member.name);
  },
  (shop, state, books, random) => {
    // Taking off 2 yields costs as well as income: a draw of 150 gives -0.5.
    const [name, change] = [random.pick(LINES), random.below(600) / 100 - 2];
    const isLeaving = random.below(3) === 0;
    dailyChange(state, shop, { name, change }, isLeaving);
    if (isLeaving) books.lines.delete(name);
    else books.lines.set(name, round(change));
  },
  (shop, state, books, random) => {
    const [qty, price] = [random.below(9) + 1, random.below(2000) / 100];
    const sale = { id: `event-${shop.stockLog.length}`, name: "Lamp", qty, gold: -price };
    // Told twice, it happened once.
    stockChange(state, shop, sale);
    // Carries the same id as the call before, so it must change neither stock nor gold; the tally
    // counts the purchase once.
    stockChange(state, shop, sale);
    books.lamps += qty;
    books.gold -= price;
  },
  (shop, state, books, random) => {
    // Sells no more lamps than the tally holds, and nothing while the shelf is empty.
    const qty = Math.min(books.lamps, random.below(6));
    if (!qty) return;
    stockChange(state, shop, { name: "lamp", qty: -qty, gold: qty * 2.35 });
    books.lamps -= qty;
    books.gold += qty * 2.35;
  },
  (shop, state, books) => {
    // With shared books both sides are the same purse, so the tally stays as it is.
    moveGold(state, shop, 1.25, true);
    if (shop.books === "shared") return;
    books.stored -= 1.25;
    books.gold += 1.25;
  },
  (shop, state, books) => {
    // The id is the same every time, so only the first posting may count. The shop's notes serve
    // as the test's memory that it happened.
    post(state, shop, { id: "fair", desc: "Won at the fair", change: 7.5 });
    if (!shop.notes) books.gold += 7.5;
    shop.notes = "was at the fair";
  },
  (shop, state, books) => {
    // A deferred settling books nothing, so the unpaid sum has to wait for a later one.
    if (settle(state, shop)?.deferred) return;
    books.gold += books.unpaid;
    books.unpaid = 0;
  },
];

test.each([1, 2, 3, 4, 5, 6, 7, 8])(
  "a merchant's month is right to the copper (seed %i)",
  (seed) => {
    const random = seededRandom(seed);
    const { state, shop } = shopOf({ books: seed % 2 ? "own" : "shared" });
    state.meta.openingGold = 1000;
    const books: Plain = {
      gold: 0,
      unpaid: 0,
      stored: 1000,
      lamps: 0,
      wages: new Map(),
      lines: new Map(),
    };
    const sum = (amounts: Map<string, number>) =>
      [...amounts.values()].reduce((total, one) => total + one, 0);
    for (let day = 0; day < 30; day++) {
      // Deeds come before the clock moves, so the day is counted at the wages and lines that stand
      // after its last deed.
      for (let deed = 0; deed < 4; deed++) random.pick(DEEDS)(shop, state, books, random);
      state.meta.day += 1;
      books.unpaid += sum(books.lines) - sum(books.wages);
    }
    settle(state, shop);
    const gold = books.gold + books.unpaid;
    const own = shop.books === "own";
    // Shared books leave the shop's treasury at 0, and the same gold must then turn up in the
    // hero's purse.
    expect(treasury(shop)).toBeCloseTo(own ? gold : 0, 6);
    expect(derive(state).purse.forge).toBeCloseTo(books.stored + (own ? 0 : gold), 6);
    // A single stock row proves that "Lamp" and "lamp" were taken for the same goods; it stays
    // listed even at 0.
    expect(onHand(shop)).toEqual(shop.stock.length ? { "STK-001": books.lamps } : {});
  },
);
