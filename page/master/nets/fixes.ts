/*
 * Carries out the player's answer to a question the app put under a reply: a lost or left item, a
 * coin or hit point booking, a wrong count. Each exported function first lets asGuest take the
 * call over, then looks the question up and stops if it is no longer open. settle then commits one
 * step that closes the question and, unless the player declined, has fix run a rule on the reply's
 * owner. The line a rule returns lands in the reply's changes; undefined leaves them as they are.
 */
import { isNumeric, round } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import { coins } from "../../campaign/figures/money";
import { commit } from "../../campaign/live/commit";
import type { CampaignState, GameMasterTurn, HeroView } from "../../campaign/record";
import { gold } from "../../rules/actions/gold";
import { applyHp } from "../../rules/actions/hit-points";
import { material } from "../../rules/actions/items";
import { moveItem } from "../../rules/actions/moving";
import { keepingArmor } from "../../rules/gear/armor-class";
import { withHero } from "../../rules/heroes/model";
import { asGuest } from "../guest";
import { noteStep } from "../own-steps";
import { ownerOf, replyOf } from "../turns";
import type { BooksProposal } from "./books-told";

/* What the player answers to a proposal, done to the hero whose reply it stands under. */

/** Runs a fix on the reply's owner and writes what it did under the reply. */
function fix(
  state: CampaignState,
  turn: GameMasterTurn,
  rule: (hero: HeroView) => string | undefined,
): void {
  const line = withHero(state, ownerOf(state, turn) ?? undefined, rule);
  if (line) turn.changes = [...(turn.changes ?? []), line];
}

/** The step belongs to the reply: rewriting that one takes the fix back as well. */
function settle(
  turnId: string,
  label: string,
  isApplied: boolean,
  mend: (state: CampaignState, turn: GameMasterTurn) => void,
): void {
  // The reply is looked up again in the state being changed; the ! rests on the callers having
  // found it just before. A refusal is committed as well, since the question must close, but
  // silently.
  commit(label, (state) => mend(state, replyOf(turnId, state)!), { silent: !isApplied });
  noteStep(turnId);
}

const withSign = (amount: number): string => (amount < 0 ? `−${-amount}` : `+${amount}`);

function leaveHere(hero: HeroView, itemId: string): string | undefined {
  // One text serves as the target of the move and as the player's line, so the two agree. With no
  // location set it reads "Left at: this place".
  const place = `Left at: ${hero.meta.location || "this place"}`;
  const item = moveItem(hero, itemId, place);
  return item ? `${item.name} → ${place}` : undefined;
}

function loseItem(hero: HeroView, itemId: string): string | undefined {
  const item = derive(hero).items.find(({ id }) => id === itemId);
  if (!item) return undefined;
  // Taken before the booking, because the returned line tells how many there were.
  const { name, onHand } = item;
  const { equipped } = hero.character;
  keepingArmor(hero, () => {
    if (onHand) material(hero, { itemId, qty: -onHand, reason: "Gone", evidence: "Story" });
    // Runs even when none was on hand, so that no slot keeps pointing at the lost item.
    for (const slot in equipped) if (equipped[slot] === itemId) delete equipped[slot];
  });
  return `−${onHand} ${name} (gone)`;
}

const ITEM_FIXES = new Map([
  ["here", leaveHere],
  ["gone", loseItem],
]);

export function fixItem(turnId: string, itemId: string, kind: string): void {
  if (asGuest("fix-item", { turnId, itemId, kind })) return;
  const isOpen = replyOf(turnId)?.itemCheck?.some((one) => one.itemId === itemId);
  if (!isOpen) return;
  // A kind outside the map finds no rule and counts as keeping the item: the question closes and
  // the hero stays as is.
  const rule = ITEM_FIXES.get(kind);
  settle(turnId, rule ? "Inventory fixed" : "Kept item", !!rule, (state, turn) => {
    turn.itemCheck = turn.itemCheck!.filter((one) => one.itemId !== itemId);
    if (rule) fix(state, turn, (hero) => rule(hero, itemId));
  });
}

/**
 * Gold carries its direction in the sign, so −5 is an Expense. For hit points the kind tells the
 * direction and the amount goes in as it is.
 */
function book(hero: HeroView, { kind, text }: BooksProposal, amount: number): void {
  if (kind === "gold") {
    const category = amount > 0 ? "Income" : "Expense";
    gold(hero, { desc: text.slice(0, 80), change: amount, category, purse: "carried" });
  } else applyHp(hero, kind, amount);
}

/**
 * Settled proposals keep their place, so that a click that comes late never books the next one;
 * once none is open the list goes.
 */
export function fixBooks(turnId: string, index: number, apply: boolean, given?: number): void {
  if (asGuest("fix-books", { turnId, index, apply, amount: given ?? null })) return;
  const proposal = replyOf(turnId)?.booksCheck?.[index];
  if (!proposal || proposal.settled) return;
  const amount = isNumeric(given) ? round(given) : proposal.amount;
  // Only the text takes the minus: damage of 6 reads "−6 HP", while book still gets 6.
  const signed = proposal.kind === "damage" ? -amount : amount;
  const line = proposal.kind === "gold" ? coins(amount, { sign: true }) : `${withSign(signed)} HP`;
  settle(turnId, apply ? line : "No change", apply, (state, turn) => {
    turn.booksCheck![index]!.settled = true;
    if (turn.booksCheck!.every(({ settled }) => settled)) turn.booksCheck = [];
    if (!apply) return;
    fix(state, turn, (hero) => {
      book(hero, proposal, amount);
      return line;
    });
  });
}

export function fixCount(turnId: string, itemId: string, kind: string): void {
  if (asGuest("fix-count", { turnId, itemId, kind })) return;
  const proposal = replyOf(turnId)?.countCheck?.find((one) => one.itemId === itemId);
  if (!proposal) return;
  const isSet = kind === "set";
  settle(turnId, isSet ? "Count fixed" : "Kept the count", isSet, (state, turn) => {
    turn.countCheck = turn.countCheck!.filter((one) => one.itemId !== itemId);
    if (isSet) fix(state, turn, (hero) => setCount(hero, proposal));
  });
}

function setCount(
  hero: HeroView,
  { itemId, said }: { itemId: string; said: number },
): string | undefined {
  const item = derive(hero).items.find(({ id }) => id === itemId);
  // Counted afresh when the answer comes: with 20 told and 23 on hand, qty is −3. Rounding to
  // three decimals turns a tiny remainder into 0, which books nothing.
  const qty = item ? round(said - item.onHand, 3) : 0;
  if (!item || !qty) return undefined;
  material(hero, { itemId, qty, reason: "Count corrected", evidence: "Story" });
  return `${withSign(qty)} ${item.name} (count corrected to ${said})`;
}
