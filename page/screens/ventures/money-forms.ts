/*
 * Holds the forms for a venture's money: single bookings, daily lines, and the settling of what is
 * open. Each one reads the state to fill its form or make its check, then changes the books inside
 * a commit. There the venture is looked up again by id, because the story may have changed the
 * state while a form was open. Settling can come back deferred, which is then told to the player
 * as well as noted in the journal.
 */
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Purse } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { moveGold, post } from "../../rules/economy/ventures/books";
import { dailyChange } from "../../rules/economy/ventures/daily";
import { isUnsettled } from "../../rules/economy/ventures/owed";
import { find } from "../../rules/economy/ventures/records";
import { settle } from "../../rules/economy/ventures/settle";
import { ventureOf } from "./venture-form";

/**
 * These texts are both the options shown and the values compared on saving, so they are kept in
 * one place.
 */
const PAY_IN = "I pay in from my purse";
const TAKE_OUT = "I take out to my purse";

/** Income and costs, and what the hero pays in or takes out. */
export function moneyForm(ventureId: string): void {
  const { name, books } = ventureOf(get(), ventureId);
  const hasTreasury = books !== "shared";
  const purse: FormField = {
    key: "purse",
    label: "My purse",
    type: "select",
    options: [
      { value: "carried", label: "Coin I carry" },
      { value: "forge", label: "Coin in storage" },
    ],
  };
  form({
    title: `${name} — money`,
    fields: [
      {
        key: "what",
        label: "What",
        type: "select",
        // Shared books are the owner's own gold: there is nothing to move.
        options: ["Income", "Expense", ...(hasTreasury ? [PAY_IN, TAKE_OUT] : [])],
      },
      { key: "amount", label: "Amount (gp)", type: "number", required: true },
      {
        key: "desc",
        label: "Details",
        full: true,
        placeholder: "e.g. Sold 3 horseshoes, Rent for the stall",
      },
      ...(hasTreasury ? [purse] : []),
    ],
    onSave({ what, amount: given, desc, purse: from }) {
      // The sign is dropped because the choice above sets the direction: −5 entered as an expense
      // is still booked as −5, not as +5. An amount of 0 is refused.
      const amount = Math.abs(num(given));
      if (!amount) throw new Refusal("Enter an amount");
      const kind = String(what);
      const words = kind.toLowerCase().replace(/^i /, "I ");
      commit(`${name}: ${words} ${amount} gp`, (now) => {
        const venture = ventureOf(now, ventureId);
        if (kind === PAY_IN || kind === TAKE_OUT) {
          moveGold(now, venture, amount, kind === PAY_IN, from as Purse);
        } else {
          // An empty description falls back to the choice itself, so the entry reads "Income" or
          // "Expense".
          const change = kind === "Expense" ? -amount : amount;
          post(now, venture, { desc: desc || kind, change });
        }
      });
    },
  });
}

const LINE_FIELDS = [
  { key: "name", label: "Name", required: true, placeholder: "Stall sales, Rent, Horse feed" },
  { key: "change", label: "gp per day (+ income, − cost)", type: "number" },
] as const satisfies readonly FormField[];

/** Adds what a venture earns or costs every day, or changes it. */
export function dailyForm(ventureId: string, lineId = ""): void {
  const venture = ventureOf(get(), ventureId);
  // An id that matches no line, the empty default included, leads to the form for a new line.
  const line = venture.daily.find(({ id }) => id === lineId);
  if (!line) {
    form({
      title: "Add a daily line",
      fields: LINE_FIELDS,
      value: { change: 1 },
      onSave: ({ name, change }) =>
        commit(
          `${venture.name}: ${name}`,
          (now) => void dailyChange(now, ventureOf(now, ventureId), { name, change }),
        ),
    });
    return;
  }
  // The row is sought in whatever state is passed in, and ended lines don't match, so a line that
  // was ended meanwhile isn't taken for a live one.
  editRow((now) => find(now, ventureId)?.daily.find(({ id, ended }) => id === lineId && !ended), {
    title: `Edit ${line.name}`,
    fields: LINE_FIELDS,
    step: ({ name = line.name }) => `${venture.name}: ${name}`,
    // A field that isn't handed over keeps the row's value at the time of writing, not the one
    // seen when the form opened.
    write: (row, { name = row.name, change = row.change }, now) =>
      dailyChange(now, ventureOf(now, ventureId), { id: lineId, name, change }),
    remove: {
      step: `Removed ${line.name}`,
      // The same call removes a line when its last argument is true.
      run: (now, row) => dailyChange(now, ventureOf(now, ventureId), row, true),
    },
  });
}

/** Pays wages and daily lines until today; the journal keeps what it came to. */
export function settleBooks(ventureId: string): void {
  const state = get();
  const { name } = ventureOf(state, ventureId);
  // Stops before the commit, so settled books gain no empty step to undo.
  if (!isUnsettled(state, ventureOf(state, ventureId))) {
    toast(`${name} is settled through today`);
    return;
  }
  const settled = commit(`${name}: books reviewed`, (now) => {
    const result = settle(now, ventureOf(now, ventureId));
    // Without lines there is nothing to tell, so the journal stays as it is, but the result is
    // still returned.
    if (!result?.lines.length) return result;
    const { days, lines, deferred } = result;
    const text = `${deferred ? "Pending" : "Settled"} ${days} day(s): ${lines.join(", ")}`;
    // Some lines are whole sentences and bring their own full stop, such as "Unpaid entries are
    // retained."; others, such as "−8 gp wages", need one added.
    journal(now, `${name} books`, text.endsWith(".") ? text : `${text}.`);
    return result;
  });
  // Reviewed isn't paid: what is in the way must not stand in the journal alone.
  if (settled?.deferred) toast(settled.lines.join(" "), "bad", { ms: 6000 });
}
