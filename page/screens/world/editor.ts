/*
 * Opens the dialog that adds, edits or removes a contact. edit copies the record as the dialog
 * opens and keeps its starting values; on saving, write compares the answers with them and carries
 * only touched fields into the record as it stands by then. That record is found again by id, or
 * through the ids merged into it, because the story may go on while the dialog is open. Every
 * change to the campaign runs inside commit.
 */
import { Refusal } from "../../basics/refusal";
import { nextRecordId } from "../../campaign/figures/ids";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, Contact } from "../../campaign/record";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { remove } from "../../rules/update/records";
import { isPlace, isRegular, places } from "../../rules/world/contacts";
import { renamePlace } from "../../rules/world/renaming";
import { STATUS } from "../../rules/world/tables";
import { editedFacts, linesOf } from "./fact-lines";
import { type Kind, NOUN, PREFIX } from "./memory";

const FACTS: FormField = {
  key: "facts",
  label: "Established facts (one per line) — the GM is shown these every turn",
  type: "textarea",
  rows: 12,
};

const SITE_FACTS = "Stone boundary wall, intact all the way round\nIron gate at the drive, no lock";

function commonFields(kind: Kind): FormField[] {
  // Inside this function the name hides the imported isPlace, which tests a contact and not a
  // kind.
  const isPlace = kind === "Places";
  return [
    { key: "name", label: "Name", required: true },
    { key: "role", label: isPlace ? "Where" : "Role / business" },
    { key: "personality", label: isPlace ? "How found" : "Personality" },
    { key: "relationship", label: "Relationship / current state" },
    { key: "services", label: "Services / features", type: "textarea", rows: 2 },
    { key: "limits", label: "Limits / unknowns", type: "textarea", rows: 2 },
    { key: "status", label: "Latest status", type: "textarea", rows: 2 },
  ];
}

function placeFields(state: CampaignState): FormField[] {
  // An empty region becomes an empty array, which flatMap drops, and the Set lets each region
  // appear once.
  const regions = new Set(places(state).flatMap(({ region }) => region || []));
  const states = Object.entries(STATUS).map(([value, label]) => ({ value, label }));
  return [
    {
      key: "region",
      label: "Region / map page",
      placeholder: "e.g. Hollowbrook",
      options: [...regions],
    },
    {
      key: "mapStatus",
      label: "Status on the map",
      type: "select",
      options: [{ value: "", label: "—" }, ...states],
    },
    { ...FACTS, placeholder: SITE_FACTS },
  ];
}

/** What the automatic rule says, with the player's own choice set aside. */
function decided({ regularByPlayer, regular, ...contact }: Contact): string {
  // Under a player's choice, regular holds that choice and is withheld from isRegular along with
  // the mark. Without one, a regular that is set came from elsewhere and still counts.
  const isOne = isRegular(
    regularByPlayer || regular === undefined ? contact : { ...contact, regular },
  );
  return isOne ? "Regulars" : "Passing through";
}

function personFields(state: CampaignState, person: Contact): FormField[] {
  return [
    { key: "at", label: "Last seen at", options: places(state).map(({ name }) => name) },
    {
      key: "list",
      label: "List",
      type: "select",
      options: [
        { value: "", label: `Decide for me (now: ${decided(person)})` },
        { value: "regulars", label: "Regulars (shops, services, people I meet again)" },
        { value: "passing", label: "Passing through (one-time people)" },
      ],
    },
    FACTS,
  ];
}

/**
 * A kind without an entry gets the common fields alone.
 */
const EXTRA: Partial<Record<Kind, (state: CampaignState, contact: Contact) => FormField[]>> = {
  Places: placeFields,
  People: personFields,
};

/**
 * The empty text stands for "Decide for me", the first option of the list field.
 */
const listOfPlayer = ({ regular, regularByPlayer }: Contact): string =>
  regularByPlayer ? (regular ? "regulars" : "passing") : "";

function setList(contact: Contact, list: string): void {
  // The choice and its mark are set together; regular alone would read as the Game Master's word
  // and not the player's.
  if (list) Object.assign(contact, { regular: list === "regulars", regularByPlayer: true });
  else {
    // What the Game Master said stays; what the player chose is taken back.
    if (contact.regularByPlayer) delete contact.regular;
    delete contact.regularByPlayer;
  }
}

/** The record under its id, or under the one it was merged into. */
const recordOf = ({ story }: CampaignState, id: string): Contact | undefined =>
  story.contacts.find((one) => one.id === id) ??
  story.contacts.find(({ mergedIds }) => mergedIds?.includes(id));

/** Opens a contact of the list, or a new one of a kind, in the editor. */
export function edit(
  index: number | undefined,
  kind: Kind = "People",
  preset: Partial<Contact> = {},
): void {
  const state = get();
  // No index means a new contact. An index that leads to none opens nothing.
  const known = index === undefined ? undefined : state.story.contacts[index];
  if (index !== undefined && !known) return;
  const fresh: Contact = { id: "", name: "", role: "", status: "", facts: [], ...preset };
  // A deep copy, so later changes to the state can't shift the values that write compares against.
  const opened = structuredClone(known ?? fresh);
  // This list also decides what gets saved, since write goes through exactly these keys.
  const fields = [...commonFields(kind), ...(EXTRA[kind]?.(state, opened) ?? [])];
  // The form holds facts as lines of text, and list is no field of a contact at all: setList turns
  // it into regular and regularByPlayer.
  const before: Record<string, unknown> = {
    ...opened,
    facts: linesOf(opened.facts),
    list: listOfPlayer(opened),
  };

  const write = (s: CampaignState, contact: Contact, values: Record<string, unknown>): void => {
    for (const { key } of fields) {
      const value = String(values[key] ?? "");
      // A field that nobody touched must not undo what the story wrote meanwhile.
      if (known && value === String(before[key] ?? "").trim()) continue;
      // Facts are worked out from the current record, those seen at opening and the edited text. A
      // known place is renamed through renamePlace instead of a plain assignment. In the last
      // branch a cleared field of a known contact is saved as empty, while a new contact gets no
      // key for a blank field it didn't already have.
      if (key === "facts") contact.facts = editedFacts(contact, opened.facts, value, s.meta.day);
      else if (key === "name" && known && isPlace(contact)) renamePlace(s, contact, value);
      else if (key === "list") setList(contact, value);
      else if (value || known || key in contact) Object.assign(contact, { [key]: value });
    }
  };

  const dialog = form({
    title: known ? `Edit ${known.name}` : `New ${NOUN[kind]}`,
    wide: true,
    fields,
    value: before,
    onSave(values) {
      const name = String(values.name);
      if (!known) {
        commit(`Added ${name}`, (s) => {
          // The record starts without facts even if the preset had some: those were turned into
          // lines of the form, and write brings them in from there.
          const contact = { ...fresh, id: nextRecordId(s, "contacts", PREFIX[kind]), facts: [] };
          write(s, contact, values);
          s.story.contacts.push(contact);
        });
        return;
      }
      // Checked before the commit, so a vanished record leaves the state alone, and the assertion
      // in the commit below can count on finding one.
      if (!recordOf(get(), opened.id)) {
        throw new Refusal(
          `${opened.name} is no longer on record. Copy what you wrote, then close.`,
        );
      }
      commit(`${name} updated`, (s) => {
        // If the opened contact was merged into another meanwhile, the touched fields go into that
        // other record.
        write(s, recordOf(s, opened.id)!, values);
      });
    },
    ...(known && {
      // Follows a merge too: what is removed is the record that took the opened one in.
      onDelete: () => {
        commit(`Removed ${opened.name}`, (s) => {
          remove(s, "contacts", recordOf(s, opened.id)?.id ?? opened.id);
        });
      },
    }),
  });
  dialog.el.querySelector("form")?.classList.add("contact-form", kind.toLowerCase());
}
