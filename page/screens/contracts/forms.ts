/*
 * Holds the dialogs and direct changes that create, edit, accept, decline, deliver and delete
 * contracts. Each dialog is filled from the state at the moment it opens, but changes are written
 * inside a commit or edit step to the state handed to that step. Contracts are therefore looked up
 * again by id there, not carried over from the form. A campaign that speaks of adventures gets
 * other labels over the same field keys, so the saved record has one shape either way.
 */
import { num, round } from "../../basics/numbers";
import { jobWord } from "../../campaign/figures/defaults";
import { nextRecordId } from "../../campaign/figures/ids";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Contract } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { qty } from "../../kit/pieces";
import { contractOf, freeIfOff, STATUSES } from "../../rules/economy/contracts/board";
import { completeContract, type Goods, goodsFor } from "../../rules/economy/contracts/deliver";
import { remove } from "../../rules/update/records";
import { isAdventurous } from "./words";

function fieldsFor(state: CampaignState) {
  const tells = isAdventurous(state);
  // Names already used are offered as options; the Set keeps each one once and the filter drops
  // contracts without a client.
  const clients = new Set(state.contracts.map(({ client }) => client).filter(Boolean));
  return [
    {
      key: "client",
      label: tells ? "Quest giver" : "Client / issuer",
      required: true,
      options: [...clients],
    },
    { key: "status", label: "Status", options: STATUSES },
    {
      key: "objective",
      label: tells ? "Objective" : "Order / objective",
      required: true,
      full: true,
    },
    {
      key: "pay",
      label: tells ? "Promised reward (gp)" : "Promised pay (gp, negative for purchases)",
      type: "number",
    },
    { key: "acceptedDay", label: "Accepted day", type: "number" },
    { key: "dueDay", label: tells ? "Due day (if any)" : "Due day", type: "number" },
    { key: "project", label: tells ? "Where / related lead" : "Related project / recipe" },
    {
      key: "notes",
      label: tells ? "Notes / what happened" : "Requirements / outcome",
      type: "textarea",
    },
  ] as const satisfies readonly FormField[];
}

/**
 * Opens an empty form with the status "Offered" and a due day three days ahead: on day 12 it
 * proposes day 15.
 */
export function newContract(): void {
  const state = get();
  const { one } = jobWord(state);
  form({
    title: `New ${one}`,
    wide: true,
    fields: fieldsFor(state),
    value: { status: "Offered", dueDay: state.meta.day + 3 },
    onSave(values) {
      // Decides only the prefix of the new id. In an adventurous campaign it is QUEST for all new
      // contracts; elsewhere it is QUEST if the objective contains "quest" in any letter case, and
      // COM if not.
      const isQuest = isAdventurous(state) || /quest/i.test(values.objective);
      commit(`${one.charAt(0).toUpperCase()}${one.slice(1)} added`, (now) => {
        // The id is drawn from the state being changed, not from the one the form was opened with,
        // so contracts added in between are counted.
        const id = nextRecordId(now, "contracts", isQuest ? "QUEST" : "COM");
        // The id comes after the spread, so no form value can replace it.
        now.contracts.push({ ...values, id });
      });
    },
  });
}

export function editContract(id: string): void {
  editRow(({ contracts }) => contracts.find((one) => one.id === id), {
    title: `Edit ${id}`,
    wide: true,
    step: `${id} updated`,
    fields: fieldsFor(get()),
    write(contract, changed, now) {
      // The changes go in first, because freeIfOff has to judge the contract by its new status.
      Object.assign(contract, changed);
      freeIfOff(now, contract);
    },
    remove: { step: `Deleted ${id}`, run: (now) => remove(now, "contracts", id) },
  });
}

/** Accepts, declines or gives up a contract. */
export function setStatus(id: string, status: string): void {
  // An unknown id ends here, before a commit is made for nothing.
  if (!get().contracts.some((one) => one.id === id)) return;
  commit(`${id}: ${status}`, (now) => {
    const contract = contractOf(now, id);
    contract.status = status;
    // Accepting stamps today's day over any earlier one; other statuses leave the accepted day as
    // it was.
    if (status === "Accepted") contract.acceptedDay = now.meta.day;
    freeIfOff(now, contract);
  });
}

/**
 * The hero is part of the key, so equal item ids under different heroes stay separate choices in
 * the select.
 */
const keyOf = ({ heroId, item }: Goods): string => `${heroId}/${item.id}`;

function wordsFor({ item, held, hero }: Goods): string {
  // What is reserved in all, less what this order holds: 5 reserved and 2 held leaves 3 for
  // others. Rounding hides floating-point remains, as 0.3 - 0.1 would otherwise give
  // 0.19999999999999998.
  const others = round(num(item.reserved) - held, 3);
  return [
    `${item.id} · ${item.name} — ${qty(item.onHand)} ${item.unit}`,
    held > 0 && `${qty(held)} held for this order`,
    others > 0 && `${qty(others)} held for others`,
    hero && `carried by ${hero}`,
  ]
    .filter(Boolean)
    .join(", ");
}

/** What the order is most likely about. */
function proposed({ id }: Contract, goods: readonly Goods[]): Goods | undefined {
  // A plain substring test for the contract's id, used only when no goods are held for the order.
  // Missing text counts as empty and so matches no id.
  const names = (text: unknown): boolean => String(text ?? "").includes(id);
  return (
    goods.find(({ held }) => held > 0) ??
    goods.find(({ item }) => names(item.status) || names(item.props))
  );
}

function xpFields(state: CampaignState): FormField[] {
  const word = state.campaign.labels.track || "Smithing";
  const smith: FormField = {
    key: "smithXP",
    label: `${word} XP (delivery bonus)`,
    type: "number",
    help: "Campaign precedent: 10–30 XP for an accepted commission.",
  };
  const label = isAdventurous(state) ? "Character XP" : "Character XP (quests)";
  const char: FormField = { key: "charXP", label, type: "number" };
  // The delivery bonus is asked for only if the campaign has smith levels; character XP is asked
  // for in both cases.
  return state.progression.smithLevels.length ? [smith, char] : [char];
}

/** Hands the goods over and takes the payment. */
export function deliver(id: string): void {
  const state = get();
  const contract = contractOf(state, id);
  const tells = isAdventurous(state);
  const goods = goodsFor(state, id);
  // The proposal also sets the starting quantity. Goods held for this order propose the held
  // amount, say 3. Otherwise it is one unit at most: 4 usable gives 1, 0.5 usable gives 0.5, and
  // none usable gives 0. Without a proposal the form starts at "nothing" and 0.
  const first = proposed(contract, goods);
  form({
    title: `${tells ? "Complete" : "Deliver"} ${id} — ${contract.client}`,
    wide: true,
    submit: tells ? "Complete" : "Mark paid",
    fields: [
      {
        key: "item",
        label: "Goods handed over",
        type: "select",
        full: true,
        options: [
          { value: "", label: "— nothing (service, quest or already handed over) —" },
          ...goods.map((one) => ({ value: keyOf(one), label: wordsFor(one) })),
        ],
      },
      {
        key: "itemQty",
        label: "Quantity handed over",
        type: "number",
        help: "Removed from inventory; this order's hold is released. Units held for other orders can't be used.",
      },
      {
        key: "pay",
        label: tells ? "Gold reward received" : "Gold received",
        type: "number",
        step: 0.01,
      },
      ...xpFields(state),
      { key: "note", label: "Outcome note", type: "textarea" },
    ],
    value: {
      item: first ? keyOf(first) : "",
      itemQty: first ? first.held || Math.max(0, Math.min(1, first.usable)) : 0,
      pay: contract.pay ?? 0,
      smithXP: 0,
      charXP: 0,
    },
    onSave({ item, itemQty, pay, smithXP, charXP, note }) {
      // Looks the key up in the same list that filled the select. The "nothing" choice has an
      // empty value, which matches no key, so the item and hero are then left out of what
      // completeContract receives.
      const chosen = goods.find((one) => keyOf(one) === item);
      commit(`${id} delivered`, (now) =>
        completeContract(now, id, {
          pay,
          smithXP,
          charXP,
          note: String(note),
          itemQty,
          ...(chosen && { itemId: chosen.item.id, itemHero: chosen.heroId }),
        }),
      );
    },
  });
}
