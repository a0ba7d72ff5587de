/*
 * Logs gold, moves coin between a hero's two purses, and holds the funds check that the item
 * dialogs share. A logged transaction belongs to one chosen purse and is tested against that purse
 * as it stands on saving. A move sets how much is carried and is no income or expense.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { purseOf } from "../../campaign/figures/ledger";
import { stash } from "../../campaign/figures/money";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { HeroView, LedgerEntry, Purse } from "../../campaign/record";
import { form } from "../../kit/forms";
import { gp } from "../../kit/pieces";
import { gold as book, moveGold as carry } from "../../rules/actions/gold";
import { exceeds, purseFor } from "../../rules/economy/booking";

/**
 * Passed on so that the item dialogs and the index can take it from here together with the other
 * money functions.
 */
export { purseFor };

/** A quick transaction may take from the pocket and from the stored gold. */
export function checkFunds(s: HeroView, change: number, refusal: (total: string) => string): void {
  const { carried, forge } = purseOf(s);
  const total = carried + forge;
  // Spending is negative, so the sign is turned for the comparison. With 10 carried and 25 stored,
  // a change of -30 is held against 35 and fits, while -40 is refused with the total of 35 in the
  // text.
  if (exceeds(-change, total)) throw new Refusal(refusal(gp(total)));
}

const MOST_CATEGORIES = 40;
/**
 * Names must be shorter than this, so 29 characters still pass and 30 do not.
 */
const LONGEST_CATEGORY = 30;

/**
 * Suggests categories already in the ledger, without repeats or blanks. The set keeps the order of
 * first appearance and the slice takes its end, so with 45 fitting names the first five are
 * dropped.
 */
function usedCategories(ledger: readonly LedgerEntry[]): string[] {
  const used = new Set(ledger.map(({ category }) => category));
  const short = [...used].filter((name) => name && name.length < LONGEST_CATEGORY);
  return short.slice(-MOST_CATEGORIES);
}

/**
 * Values that fill the form in advance. The direction is carried by dir, not by the sign of
 * amount.
 */
export interface GoldStart {
  dir?: "Expense" | "Income";
  purse?: Purse;
  amount?: number;
  desc?: string;
  category?: string;
  relatedId?: string;
  day?: number;
  notes?: string;
}

/** Logs a transaction of the hero at the keyboard. */
export function gold(start: GoldStart = {}): void {
  const state = get();
  const { carried, forge } = purseOf(state);
  form({
    title: "Log gold",
    fields: [
      { key: "dir", label: "Type", type: "select", options: ["Expense", "Income"] },
      {
        key: "purse",
        label: "Purse",
        type: "select",
        options: [
          { value: "carried", label: `Carried (${gp(carried)})` },
          { value: "forge", label: `${stash(state).name} (${gp(forge)})` },
        ],
      },
      {
        key: "amount",
        label: "Amount (gp — 1 sp = 0.1)",
        type: "number",
        step: 0.01,
        required: true,
      },
      {
        key: "category",
        label: "Category",
        options: usedCategories(state.ledger),
        placeholder: "Purchase, Commission, Food…",
      },
      {
        key: "desc",
        label: "Description",
        required: true,
        full: true,
        placeholder: "7 lb workable iron from Bessa",
      },
      { key: "relatedId", label: "Related ID", placeholder: "COM-012, MT-001…", rare: true },
      { key: "day", label: "Campaign day", type: "number", rare: true },
      { key: "notes", label: "Notes", full: true, rare: true },
    ],
    rareTitle: "Related ID, day, notes",
    value: { dir: "Expense", purse: "carried", day: state.meta.day, ...start },
    submit: "Log",
    onSave({ dir, purse, amount, category, ...told }) {
      // The chosen type alone decides the sign: 5 or -5 typed as an Expense gives -5, and as
      // Income gives 5.
      const change = Math.abs(num(amount)) * (dir === "Expense" ? -1 : 1);
      if (!change) throw new Refusal("Amount cannot be 0");
      // Read again, since the purses may have changed while the form was open. Just the chosen
      // purse counts here, unlike in checkFunds, which adds the two.
      const held = purseOf(get())[purse as Purse];
      if (exceeds(-change, held)) {
        throw new Refusal(`Only ${gp(held)} in that purse — pick the other one or move coin first`);
      }
      // A blank category is logged as "Expense" or "Income". The plus sign is added by hand
      // because a negative number already prints its own.
      commit(`${change > 0 ? "+" : ""}${change} gp logged`, (now) =>
        book(now, { ...told, purse, change, category: category || dir }),
      );
    },
  });
}

/** Moves coin between the pocket and the stored gold. */
export function moveGold(): void {
  const state = get();
  const { carried, forge } = purseOf(state);
  const total = carried + forge;
  form({
    title: "Move coin",
    fields: [
      {
        key: "carried",
        label: `Gold carried (the rest is ${stash(state).name.toLowerCase()}; total ${gp(total)})`,
        type: "number",
        step: 0.01,
        full: true,
        help: "Deposits and withdrawals are not income or spending, so no ledger entry is made.",
      },
    ],
    value: { carried },
    submit: "Set carried gold",
    onSave({ carried: given }) {
      const kept = num(given);
      // With a total of 35, anything from 0 to 35 may be carried; both ends are allowed, so either
      // purse can be emptied.
      if (kept < 0 || exceeds(kept, total)) {
        throw new Refusal(`Carried gold must be between 0 and ${gp(total)}`);
      }
      // What is handed on is the new carried amount, not the difference: going from 10 to 4 passes
      // 4.
      commit(`Carrying ${gp(kept)}`, (now) => carry(now, kept));
    },
  });
}
