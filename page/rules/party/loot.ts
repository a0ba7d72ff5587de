/*
 * Splits gold and items among the heroes of a party as one step that either happens whole or is
 * refused. A request is first checked without changing anything, then played through on a copy of
 * the campaign, and only then on the real one. Each handover returns a line of text, and those
 * lines become the journal entry, the queued line and the result.
 */
import { copied } from "../../basics/data";
import { round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import { purseOf } from "../../campaign/figures/ledger";
import { queueLine } from "../../campaign/figures/queued-lines";
import type { CampaignState } from "../../campaign/record";
import { gold } from "../actions/gold";
import { list, type PartyEntry } from "../heroes/list";
import { view, withHero } from "../heroes/model";
import { transfer } from "./gifts";

export interface Share {
  id: string;
  /** Gold pieces. */
  amt: number;
}

export interface HandedItem {
  from: string;
  /**
   * Item ids repeat between heroes, so this one means something only together with the giver.
   */
  itemId: string;
  qty: number;
  to: string;
}

export interface LootSplit {
  /** Who carries the gold now; empty when it was just found. */
  from: string;
  /**
   * Serves only to check the shares against; the gold that moves is taken from the shares
   * themselves.
   */
  gold: number;
  shares: readonly Share[];
  items: readonly HandedItem[];
}

/** Even shares of an amount, to the copper: the first ones get what is left over. */
export function evenShares(gold: number, count: number): number[] {
  // Whole copper keeps the division exact: 10 gp among 3 is 1000 copper, 333 each with 1 over, so
  // 3.34, 3.33 and 3.33. Rounding is needed because 0.29 * 100 comes out just below 29.
  const copper = Math.round(gold * 100);
  // The negated comparison also catches NaN, which then gives zeros like an amount of nothing.
  if (count < 1 || !(copper > 0)) return Array.from({ length: count }, () => 0);
  const each = Math.floor(copper / count);
  return Array.from({ length: count }, (_, index) => (each + Number(index < copper % count)) / 100);
}

/**
 * Slack for floating point sums: 0.1 + 0.2 is slightly more than 0.3, yet a purse of 0.3 must be
 * able to pay it.
 */
const A_HAIR = 1e-9;
/** Shares that were typed may miss the total by less than a copper. */
const NEARLY = 0.009;

const isPositive = (amount: number): boolean => Number.isFinite(amount) && amount > 0;

/** Away and fallen heroes may take part; who is elsewhere can neither give nor take. */
function checkHero(heroes: readonly PartyEntry[], id: string): void {
  const found = heroes.find((entry) => entry.id === id);
  if (!found) throw new Refusal("A hero in this split is no longer in the party.");
  if (!found.present) {
    throw new Refusal(`${found.name} is elsewhere. Rejoin the scene before handing over loot.`);
  }
}

function checkGold(s: CampaignState, { from, gold: total, shares }: LootSplit): void {
  // A split of items alone has no gold to check. A total without shares goes on and is refused
  // below, as its sum is 0.
  if (!shares.length && !(total > 0)) return;
  const sum = shares.reduce((all, { amt }) => all + amt, 0);
  if (!Number.isFinite(total) || total < 0 || Math.abs(sum - total) > NEARLY) {
    throw new Refusal("Gold shares must add up to the loot total.");
  }
  if (!from) return;
  // The carrier's own share stays in their purse. Of 10 gp split 6 to the carrier and 4 to another
  // hero, only 4 must be covered.
  const leaving = shares.filter(({ id }) => id !== from).reduce((all, { amt }) => all + amt, 0);
  if (leaving > purseOf(view(s, from)).carried + A_HAIR) {
    throw new Refusal("Not enough carried gold for this split.");
  }
}

function check(s: CampaignState, split: LootSplit): void {
  const { from, shares, items } = split;
  const heroes = list(s);
  if (from) checkHero(heroes, from);
  const sharing = new Set<string>();
  for (const { id, amt } of shares) {
    checkHero(heroes, id);
    if (sharing.has(id)) throw new Refusal("Each hero can have only one gold share.");
    sharing.add(id);
    if (!isPositive(amt)) throw new Refusal("Gold shares must be positive numbers.");
  }
  // Runs after the loop, so the shares it adds up are known to be finite and positive and their
  // heroes to be in the party.
  checkGold(s, split);
  for (const item of items) {
    checkHero(heroes, item.from);
    checkHero(heroes, item.to);
    if (item.from === item.to || !isPositive(item.qty)) {
      throw new Refusal("Choose a different recipient and a positive item quantity.");
    }
  }
  // Comes last so that gold without shares gets the message about the total instead.
  if (!shares.length && !items.length) throw new Refusal("Enter gold or an item to share.");
}

const nameOf = (s: CampaignState, id: string): string => view(s, id).character.name;

function handShare(s: CampaignState, from: string, { id, amt }: Share): string {
  const name = nameOf(s, id);
  if (id === from) return `${name} keeps ${amt} gp`;
  const entry = { category: "Loot share", purse: "carried", notes: "Party loot split" };
  // Found gold has no giver, so only the taker's entry is written; otherwise the two entries
  // cancel out.
  if (from) {
    const desc = `${amt} gp share to ${name}`;
    withHero(s, from, (giver) => gold(giver, { ...entry, desc, change: -amt }));
  }
  const source = from ? `loot from ${nameOf(s, from)}` : "found loot";
  const desc = `Share of ${source}`;
  withHero(s, id, (taker) => gold(taker, { ...entry, desc, change: amt }));
  return `${name} +${amt} gp`;
}

function handItem(s: CampaignState, { from, to, ...goods }: HandedItem): string {
  // Stock and whereabouts are not looked at in check; a handover that yields no line is what
  // reveals them.
  const line = transfer(s, from, to, goods);
  if (line) return line;
  throw new Refusal(
    "An item is missing, stored elsewhere, reserved, or has insufficient stock. Nothing was shared.",
  );
}

const run = (s: CampaignState, { from, shares, items }: LootSplit): string[] => [
  ...shares.map((share) => handShare(s, from, { ...share, amt: round(share.amt) })),
  ...items.map((item) => handItem(s, item)),
];

/** Shares out gold and items between the heroes, whole or not at all; gives what was done. */
export function splitLoot(s: CampaignState, split: LootSplit): string[] {
  check(s, split);
  // Whether the second item can be moved is known only after the first.
  run(copied(s), split);
  const lines = run(s, split);
  const text = lines.join("; ");
  journal(s, "Loot shared", `${text}.`);
  // Without any turns in the saga, the journal alone records the split.
  if (s.saga.turns.length) queueLine(s, `Loot shared at the table: ${text}`);
  return lines;
}
