import { html, type Markup } from "../../basics/markup";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import type { Item } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { type Dialog, modal } from "../../kit/dialogs";
import { owner } from "../../kit/owner";
import { itemOf } from "../../rules/actions/items";
import { equip } from "../../rules/gear/equip";
import { freeRing } from "../../rules/gear/equip-key";
import { suggest } from "../../rules/gear/placing";
import { isRing, SLOTS, type Slot, slot } from "../../rules/gear/slots";
import { tryStep } from "./equipping";

/** What a question is about: it is no longer asked when any of it has changed. */
interface Subject {
  owner: string;
  id: string;
  name: string;
}

const subjectOf = ({ id, name }: Item): Subject => ({ owner: owner(), id, name });

/** The item that is meant, while it is still the same campaign, hero and thing. */
function stillThere(subject: Subject): Item | undefined {
  const item = subject.owner === owner() ? itemOf(get(), subject.id) : undefined;
  return item?.name === subject.name ? item : undefined;
}

function answer(subject: Subject, { k, label }: Slot): void {
  const item = stillThere(subject);
  if (!item) return;
  tryStep(`${item.name} → ${label}`, (state) => {
    const key = freeRing(k, state);
    const answered = itemOf(state, subject.id)!;
    answered.slot = key;
    delete answered.askSlot;
    equip(state, key, subject.id);
  });
}

function choice({ k, label, hint }: Slot, isBest: boolean): Markup {
  return html`
    <button type="button" class="btn ${isBest && "primary"}" data-act="slot" data-slot="${k}">
      <b>${label}</b> <small>${isBest && "Best guess · "}${hint}</small>
    </button>`;
}

let shown: { subject: Subject; dialog: Dialog } | undefined;

/** Asks the player where an item of the open campaign is worn or held. */
export function askSlot(id: string): void {
  const item = itemOf(get(), id);
  if (!item) return;
  const subject = subjectOf(item);
  const guess = slot(item.askSlot)?.k ?? suggest({ ...item, slot: undefined });
  const best = isRing(guess) ? "ring1" : guess;
  // One "Ring" stands for both.
  const choices = SLOTS.filter(({ k }) => k !== "ring2");
  const ordered = [...choices].sort((one, other) => +(other.k === best) - +(one.k === best));
  const dialog = modal({
    title: `Where does ${item.name} go?`,
    body: html`
      <p class="prose">Pick the slot it's worn or held in. ${item.props}</p>
      <div class="slot-choices">${ordered.map((row) => choice(row, row.k === best))}</div>`,
    actions: [{ label: "Cancel" }],
    onMount(root, close) {
      delegate(root, {
        slot(data) {
          close();
          answer(subject, slot(data.slot)!);
        },
      });
    },
    onClose() {
      shown = undefined;
    },
  });
  shown = { subject, dialog };
}

const FIRST_MS = 600;
const AGAIN_MS = 1500;
const MOST_RETRIES = 20;

/** Asked about since the page was loaded; who cancels isn't asked again. */
const asked = new Set<string>();

const keyOf = ({ owner: whose, id, name }: Subject): string => [whose, id, name].join("\n");

function askWhenFree(subject: Subject, retries: number): void {
  if (!stillThere(subject)?.askSlot) return;
  if (!document.querySelector(".modal-back")) askSlot(subject.id);
  else if (retries > 0) setTimeout(askWhenFree, AGAIN_MS, subject, retries - 1);
}

/** Asks about gear that the Game Master put on without knowing where it goes. */
export function noticeFlagged(): void {
  if (shown && !stillThere(shown.subject)) shown.dialog.close();
  if (isRemote()) return;
  const flagged = get().items?.find((item) => item.askSlot && !asked.has(keyOf(subjectOf(item))));
  if (!flagged) return;
  const subject = subjectOf(flagged);
  asked.add(keyOf(subject));
  setTimeout(askWhenFree, FIRST_MS, subject, MOST_RETRIES);
}
