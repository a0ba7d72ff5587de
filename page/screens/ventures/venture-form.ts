/*
 * Opens the dialogs that create and edit a venture. Both take their fields from fieldsFor and
 * their starting values from shownOf, worked out once from the state at opening. Saving goes
 * through write, which changes the record in the state handed over at that moment, so the values
 * on show and the record written to may come from different states.
 */
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Venture } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { ownerExists, ownerId } from "../../rules/economy/ventures/owner";
import { add, blank, find, remove } from "../../rules/economy/ventures/records";
import { KINDS, TIES } from "../../rules/economy/ventures/tables";
import { list as heroes, label } from "../../rules/heroes/list";
import { memory } from "./memory";

/** The venture as it is by now: others may write while a form is open. */
export function ventureOf(state: CampaignState, id: string): Venture {
  const venture = find(state, id);
  if (!venture) throw new Refusal("This venture is no longer there. Nothing was changed.");
  return venture;
}

const RUNNING = "Running";
const CLOSED = "Closed / sold";

/**
 * The owner argument is only a flag and is never looked up: empty puts the former-owner option
 * first, while any other text, such as "new" or "known", lists just the current heroes.
 */
function fieldsFor(state: CampaignState, owner: string): FormField[] {
  const party = heroes(state).map((hero) => ({ value: hero.id, label: label(hero) }));
  // Else the first hero would seem to be chosen already.
  const former = { value: "", label: "Former owner — choose an owner" };
  return [
    { key: "name", label: "Name", required: true, placeholder: "e.g. Bessa's Trading Post" },
    { key: "kind", label: "Kind", options: KINDS },
    { key: "tie", label: "Your stake", type: "select", options: TIES },
    { key: "location", label: "Where" },
    {
      key: "books",
      label: "Money",
      type: "select",
      options: [
        { value: "own", label: "Its own treasury & books" },
        { value: "shared", label: "Uses the owner’s stored gold" },
      ],
    },
    {
      key: "owner",
      label: "Whose gold (shared books)",
      type: "select",
      options: owner ? party : [former, ...party],
    },
    { key: "status", label: "Status", type: "select", options: [RUNNING, CLOSED] },
    { key: "notes", label: "Notes", type: "textarea" },
  ];
}

/**
 * Turns the record into what the controls hold. Without an owner id the first hero is preselected;
 * an id that no longer belongs to an owner becomes "", the value of the former-owner option. Only
 * an explicit false counts as closed, so a venture without the active flag shows as running.
 */
function shownOf(state: CampaignState, venture: Venture): object {
  const id = ownerId(state, venture) ?? heroes(state)[0]?.id ?? "";
  return {
    ...venture,
    owner: ownerExists(state, id) ? id : "",
    status: venture.active === false ? CLOSED : RUNNING,
  };
}

type Values = Readonly<Record<string, unknown>>;

/**
 * Owner and status are taken out because they need checking or translating; the rest is copied
 * under the same keys. An undefined owner or status leaves the record's own as it is. The owner
 * check comes before the first assignment, so a refusal here leaves the venture's fields
 * untouched.
 */
function write(venture: Venture, { status, owner, ...fields }: Values, state: CampaignState): void {
  if (owner !== undefined) {
    if (!ownerExists(state, String(owner))) throw new Refusal("Choose a current owner.");
    venture.owner = String(owner);
  }
  // The label becomes a flag: "Closed / sold" stores false, "Running" stores true.
  if (status !== undefined) venture.active = status !== CLOSED;
  Object.assign(venture, fields);
}

export function newVenture(): void {
  const state = get();
  // This blank only fills the form. The one that is kept is made and added inside the commit, from
  // the state of that moment.
  const venture = blank(state);
  form({
    title: "New venture",
    wide: true,
    fields: fieldsFor(state, "new"),
    value: shownOf(state, venture),
    onSave({ name, kind, tie, location, books, owner, status, notes }) {
      commit(`New venture: ${String(name)}`, (now) => {
        const made = add(now, blank(now));
        write(made, { name, kind, tie, location, books, owner, status, notes }, now);
        memory().sel = made.id;
      });
    },
  });
}

export function editVenture(id: string): void {
  const state = get();
  const venture = find(state, id);
  if (!venture) return;
  const { name, link } = venture;
  const value = shownOf(state, venture);
  // Only an owner id whose owner is gone asks for the former-owner option. A venture with no owner
  // id counts as "known", because shownOf falls back to the first hero. A venture with a link gets
  // no delete entry below.
  const owner = ownerId(state, venture);
  editRow((now) => find(now, id), {
    title: `Edit ${name}`,
    wide: true,
    step: ({ name: renamed }) => `${String(renamed ?? name)} updated`,
    fields: fieldsFor(state, owner && !ownerExists(state, owner) ? "" : "known"),
    value: () => value,
    write,
    ...(!link && {
      remove: {
        step: `Deleted ${name}`,
        run: remove,
        question: {
          title: `Delete ${name}?`,
          text: "Its crew, stock and books go with it. Undo can bring it back.",
          label: "Delete",
        },
      },
    }),
  });
}
