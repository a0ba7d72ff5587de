/*
 * Moves items and gold between two heroes of the party. Both entry points put goods through the
 * same check, which changes nothing and yields either a complete offer or undefined; only a
 * complete offer is carried out. One entry point returns undefined for goods it can't move, the
 * other throws a refusal that the player can read. Since every check comes before the first
 * change, a refused gift leaves both sheets as they were.
 */
import { isNumeric, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { derive } from "../../campaign/figures/derive";
import { journal } from "../../campaign/figures/journal";
import { purseOf } from "../../campaign/figures/ledger";
import type { CampaignState, HeroView, Item } from "../../campaign/record";
import { gold } from "../actions/gold";
import { material, newItem } from "../actions/items";
import { followLinks } from "../actions/stacks";
import { withYou } from "../actions/with-you";
import { activeId, hero, view, withHero } from "../heroes/model";

/** What one hero hands another; a quantity from the Game Master may be anything. */
export interface Goods {
  itemId: string;
  qty: unknown;
}

interface Offer {
  item: Item;
  /**
   * Above 0, with at most three decimals, and no more than the giver has free.
   */
  qty: number;
  /** The heroes' names. */
  giver: string;
  receiver: string;
}

/** The goods with everything their handing over needs; nothing when they can't be given. */
function offerOf(s: HeroView, fromId: string, toId: string, goods: Goods): Offer | undefined {
  const [from, to] = [hero(s, fromId), hero(s, toId)];
  // Anything but a number becomes 0 and is refused below. So is an amount that rounds to nothing,
  // such as 0.0004.
  const qty = isNumeric(goods.qty) ? round(goods.qty, 3) : 0;
  if (!from || !to || from === to || qty <= 0) return undefined;
  const owner = view(s, fromId);
  const receiver = view(s, toId).character.name;
  // The id is followed through the giver's links first, so the search uses the id that it leads to
  // now.
  const itemId = followLinks(owner, goods.itemId);
  const item = owner.items.find(({ id }) => id === itemId);
  if (!item) return undefined;
  // Only an explicit false means away; a row without the field counts as present.
  const apart = from.present === false || to.present === false;
  // An item whose place is "With Birch" already lies with Birch. It may change owner while the two
  // are apart, and needn't be on the giver.
  const isThere = sameName(item.location, `With ${receiver}`);
  if (!isThere && (apart || !withYou(item))) return undefined;
  const stock = derive(owner).items.find(({ id }) => id === itemId)!;
  // Held pieces don't count: of five arrows with three reserved, two can go.
  if (stock.available < qty) return undefined;
  return { item, qty, giver: owner.character.name, receiver };
}

function handOut(s: HeroView, { item, qty, receiver }: Offer): void {
  const evidence = `To ${receiver}`;
  material(s, { itemId: item.id, qty: -qty, reason: "Given away", evidence });
}

/** What must be alike before two items are one. */
const KIND = ["props", "rarity", "survivalKind"] as const;

/**
 * Joins a carried stack of the same name, unit and kind, or else makes a new item. A missing field
 * and an empty one count as alike. Description and value aren't compared, so a stack that is
 * joined keeps the receiver's own.
 */
function takeIn(s: HeroView, { item, qty, giver }: Offer): void {
  const like = s.items.find(
    (own) =>
      own.location === "Carried" &&
      own.unit === item.unit &&
      sameName(own.name, item.name) &&
      KIND.every((field) => (own[field] || "") === (item[field] || "")),
  );
  const reason = "Received";
  const source = `From ${giver}`;
  if (like) {
    material(s, { itemId: like.id, qty, reason, evidence: source });
    return;
  }
  // All that describes the thing goes along; what the giver had recorded of it does not.
  const { id, reserved, holds, status, ...described } = item;
  // The named fields come after the spread, so they replace the giver's quantity, place and
  // source.
  newItem(s, { ...described, location: "Carried", qty, reason, source });
}

/**
 * Checks nothing itself: the offer must come from offerOf with the same two ids, and the state
 * must not have changed in between.
 */
function handOver(st: CampaignState, fromId: string, toId: string, offer: Offer): string {
  withHero(st, fromId, (giver) => handOut(giver, offer));
  withHero(st, toId, (receiver) => takeIn(receiver, offer));
  return `${offer.qty} × ${offer.item.name}: ${offer.giver} → ${offer.receiver}`;
}

/** Hands an item from one hero to another; nothing when that isn't possible. */
export function transfer(
  st: CampaignState,
  fromId: string,
  toId: string,
  goods: Goods,
): string | undefined {
  const offer = offerOf(st, fromId, toId, goods);
  return offer && handOver(st, fromId, toId, offer);
}

export interface Gift extends Partial<Goods> {
  /** Gold pieces. */
  gold?: number;
}

/** The hero at the keyboard gives another gold, an item, or both. */
export function give(st: CampaignState, toId: string, gift: Gift): void {
  // The giver is the active hero, whose sheet is the state itself. That is why the purse, the name
  // and the ledger are read from st directly, while the receiver's need view or withHero.
  const fromId = activeId(st);
  const [from, to] = [hero(st, fromId), hero(st, toId)];
  if (!from || !to || from === to) throw new Refusal("Choose a different hero.");
  if (from.present === false || to.present === false) {
    throw new Refusal("Both heroes must be in the scene to hand over supplies.");
  }
  const { gold: amount = 0, itemId = "", qty } = gift;
  const coins = round(amount);
  // The finite test is needed because NaN is neither below 0 nor above the purse, and would pass
  // the other two. The purse is compared with the rounded sum, which is the one that moves.
  if (!Number.isFinite(amount) || amount < 0 || coins > purseOf(st).carried) {
    throw new Refusal("Not enough carried gold.");
  }
  // Worked out before any gold moves, so that a bad item stops the whole gift.
  const offer = itemId ? offerOf(st, fromId, toId, { itemId, qty }) : undefined;
  if (itemId && !offer) {
    throw new Refusal("That carried item or quantity is not available to give.");
  }
  const giver = st.character.name;
  const receiver = view(st, toId).character.name;
  // With no coins to move, neither ledger gets an entry. Otherwise both get one, with the same sum
  // and opposite signs.
  if (coins) {
    const entry = { category: "Gift", purse: "carried", notes: "Between party members" };
    gold(st, { ...entry, desc: `Gave ${coins} gp to ${receiver}`, change: -coins });
    withHero(st, toId, (view) =>
      gold(view, { ...entry, desc: `Received ${coins} gp from ${giver}`, change: coins }),
    );
  }
  if (offer) handOver(st, fromId, toId, offer);
  // Parts that weren't given are 0 or undefined and drop out, so the line reads "2.5 gp and 1 ×
  // Arrows", or just "1 gp".
  const given = [coins && `${coins} gp`, offer && `${offer.qty} × ${offer.item.name}`];
  journal(st, `${giver} → ${receiver}`, given.filter(Boolean).join(" and "));
}
