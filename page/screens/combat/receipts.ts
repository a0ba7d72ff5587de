/*
 * Lets the player pick a past fight and correct its foes' outcomes and XP. The first form hands
 * the chosen id to the second, which turns its values into one settlement, tries that on a copy,
 * takes a restore point and only then commits it. Both dialogs are put on the shared encounters
 * object, and a click on the page opens the first.
 */
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get, openCopy } from "../../campaign/live/open";
import { snapshot } from "../../campaign/live/restore-points";
import type { EncounterReceipt } from "../../campaign/record";
import { pageClick } from "../../kit/delegate";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { encounters } from "../../rules/combat";
import { settle } from "../../rules/combat/receipts";

const NONE = "No encounter receipts yet. New fights will create them.";
const CHANGED = "The campaign or hero changed. Reopen encounter history.";

function choose(): void {
  const whose = owner();
  // The receipt stored last comes first and is preselected. toReversed makes a new array, so the
  // campaign's own order stays as it is.
  const receipts = (get().encounters ?? []).toReversed();
  if (!receipts[0]) {
    toast(NONE);
    return;
  }
  const label = ({ id, day, location, pending }: EncounterReceipt): string =>
    `${id} · Day ${day} · ${location}${pending ? " · Needs review" : ""}`;
  form({
    title: "Encounter history",
    submit: "Review",
    fields: [
      {
        key: "id",
        label: "Encounter to review",
        type: "select",
        options: receipts.map((one) => ({ value: one.id, label: label(one) })),
        full: true,
      },
    ],
    value: { id: receipts[0].id },
    onSave({ id }) {
      // Once this form has closed.
      setTimeout(() => {
        // The campaign or hero may have changed while the form was open, and the id would then be
        // looked up among another owner's receipts.
        if (owner() === whose) review(id);
        else toast(CHANGED, "bad");
      });
    },
  });
}

/**
 * Keys go by the foe's place, not its name, so two goblins get fields of their own: status0 and
 * xp0, then status1 and xp1. The review form fills in and reads its values by the same keys.
 */
function fieldsOf({ foes }: EncounterReceipt): FormField[] {
  return [
    {
      key: "total",
      label: "Optional manual encounter total (blank = add defeated foes)",
      type: "number",
      full: true,
    },
    ...foes.flatMap(({ name }, place): FormField[] => [
      {
        key: `status${place}`,
        label: `${name} outcome`,
        type: "select",
        options: ["unresolved", "defeated", "escaped"],
      },
      {
        key: `xp${place}`,
        label: `${name} XP (whole encounter value for this foe)`,
        type: "number",
      },
    ]),
  ];
}

/** Corrects what a fight's end could not know; XP that was awarded is never taken back. */
function review(id?: string): void {
  const all = get().encounters ?? [];
  // Without an id the receipt stored last is taken. An id that is no longer there ends in the same
  // notice as an empty history.
  const receipt = id ? all.find((one) => one.id === id) : all.at(-1);
  if (!receipt) {
    toast(NONE);
    return;
  }
  const { foes, participants, credited, reason, overrideTotal } = receipt;
  const names = participants.map(({ name }) => name).join(", ");
  form({
    title: `Review ${receipt.id} · Day ${receipt.day}`,
    help: `${reason ? `${reason} ` : ""}Recorded participants: ${names}. ${credited} XP already awarded to each. Confirm outcomes and XP; unchanged reviews cannot award twice. This receipt preserves the sharing mode used when the fight ended.`,
    wide: true,
    fields: fieldsOf(receipt),
    value: {
      total: overrideTotal,
      ...Object.fromEntries(
        foes.flatMap(({ status, xp }, place) => [
          [`status${place}`, status],
          [`xp${place}`, xp],
        ]),
      ),
    },
    onSave(values) {
      // The foes keep the receipt's order, so the second one takes status1 and xp1 and is sent
      // under its own id.
      const settlement = {
        id: receipt.id,
        totalXP: values.total,
        foes: foes.map((foe, place) => ({
          id: foe.id,
          status: values[`status${place}`],
          xp: values[`xp${place}`],
        })),
      };
      // Tried on a copy first: a refusal leaves no restore point behind.
      settle(openCopy(), settlement);
      // Has to come before the commit, or the point would hold the state after the change.
      // Throwing here means the commit below is never reached.
      if (!snapshot("Before encounter XP review")) {
        throw new Refusal("Could not save a restore point.");
      }
      commit("Reviewed encounter XP", (state) => settle(state, settlement));
    },
  });
}

const dialogs = { choose, review };

type Dialogs = typeof dialogs;

/**
 * Only tells the type checker that the two dialogs exist there; the assignment below adds them
 * when this module loads.
 */
declare module "../../rules/combat" {
  interface EncounterDialogs extends Dialogs {}
}

Object.assign(encounters, dialogs);

pageClick("data-encounter-review", choose);
