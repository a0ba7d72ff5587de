/*
 * Lets the player put gear on, starting either from a slot or from an item. From a slot, a dialog
 * lists what is at hand with the best matches first, and the choice is equipped there. From an
 * item, the rules suggest the slot, and the player is asked when they can't settle it. Both ways
 * end in tryEquip or tryStep, except where the question is passed to askSlot.
 */
import { html, type Markup } from "../../basics/markup";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { type ModalAction, modal } from "../../kit/dialogs";
import { draw } from "../../kit/draw";
import { rarityClass } from "../../kit/shared";
import { itemOf } from "../../rules/actions/items";
import { withYou } from "../../rules/actions/with-you";
import { equip } from "../../rules/gear/equip";
import { suggest, sure } from "../../rules/gear/placing";
import { SLOTS, type Slot, slot } from "../../rules/gear/slots";
import { tryEquip, tryStep } from "../gear/equipping";
import { amount, type ItemRow, itemRows, picture } from "../gear/item-row";
import { askSlot } from "../gear/slot-question";
import { worn } from "./worn";

/** How well an item suits the slot: 2 is where it belongs. */
function fitOf({ item }: ItemRow, { k, re }: Slot): number {
  // A suggested slot beats the pattern test, which gives 1 if the slot's expression matches the
  // name or category. Items with 0 are listed too, only last.
  if (suggest(item) === k) return 2;
  return re.test(`${item.name} ${item.category}`) ? 1 : 0;
}

interface Candidate {
  row: ItemRow;
  fit: number;
}

/** What could go in the slot, the best first. */
function candidates(state: CampaignState, place: Slot): Candidate[] {
  // What is already in this slot is left out, as are items that are used up or not with the hero.
  // Equal fits are ordered by name.
  const current = worn(state, place.k)?.item.id;
  return itemRows(state)
    .filter(({ item }) => item.onHand > 0 && withYou(item) && item.id !== current)
    .map((row) => ({ row, fit: fitOf(row, place) }))
    .sort((a, b) => b.fit - a.fit || a.row.item.name.localeCompare(b.row.item.name));
}

const SHORT = 70;
/** Of a bag with hundreds of things, the last are hardly what is looked for. */
const FIRST = 40;

const button = ({ row, fit }: Candidate): Markup => html`
  <button type="button" class="gear-line ${rarityClass(row.rarity)} ${fit > 0 && "fits"}" data-act="wear" data-id="${row.item.id}">
    ${picture(row)}<span class="gear-words"><b>${row.item.name}</b><small>${amount(row.item)} · ${row.item.location}</small>
    <small>${row.item.props.slice(0, SHORT)}</small></span></button>`;

/** The player's choice is the answer for an item that the program knows no slot for. */
function wear(id: string, place: Slot): void {
  const item = itemOf(get(), id);
  if (!item) return;
  const label = `Equipped ${item.name}`;
  // The rules are sure about this item, so its own record needs no change, and it goes in the slot
  // that was opened.
  if (sure(item)) {
    tryEquip(label, place.k, id);
    return;
  }
  // The answer is stored on the item in the same step that equips it. With the slot set and the
  // open question deleted, the choice is kept beyond this one time.
  tryStep(label, (state) => {
    const answered = itemOf(state, id)!;
    answered.slot = place.k;
    delete answered.askSlot;
    equip(state, place.k, id);
  });
}

/** Chooses what goes in a slot of the hero at the keyboard. */
export function pick(key: string): void {
  const place = slot(key);
  if (!place) return;
  const state = get();
  const id = state.character.equipped[place.k];
  // If the item can't be found as worn, the remembered name is used, then the bare id. For an
  // empty slot this stays falsy, which also leaves out the Unequip button and shortens the title.
  const name = id && (worn(state, place.k)?.item.name ?? state.itemNames[id] ?? id);
  const unequip: ModalAction = {
    label: "Unequip",
    cls: "danger",
    left: true,
    onClick: () => tryEquip(`Unequipped ${name}`, place.k, null),
  };
  const found = candidates(state, place);
  const more = html`
    <button type="button" class="btn small ghost list-more" data-act="more">Show all ${found.length}</button>`;
  modal({
    title: name ? `${place.label} — ${name}` : place.label,
    wide: true,
    body: html`
      <p class="muted">${place.hint}. Best matches first.</p>
      ${
        found.length
          ? html`<div class="gear-lines">${found.slice(0, FIRST).map(button)}</div>${found.length > FIRST && more}`
          : html`<p>Nothing in your inventory fits. Add items on the Inventory screen.</p>`
      }`,
    actions: [...(name ? [unequip] : []), { label: "Close" }],
    onMount(root, close) {
      delegate(root, {
        wear({ id: chosen = "" }) {
          close();
          // This calls the module's wear function and not the handler around it, because a
          // method's short form creates no name in its own scope.
          wear(chosen, place);
        },
        more(_data, press) {
          press.remove();
          // Draws the whole list into the same container, including the first 40. The new buttons
          // need no handlers of their own, since clicks are handled at the dialog's root.
          draw(root.querySelector<HTMLElement>(".gear-lines")!, html`${found.map(button)}`);
        },
      });
    },
  });
}

/**
 * Offers every slot, with no check of fit; for items that are settled but have no suggested slot.
 */
function askWhere(id: string, name: string): void {
  modal({
    title: `Where does ${name} go?`,
    body: html`
      <div class="slot-choices">${SLOTS.map(
        ({ k, label, hint }) =>
          html`<button type="button" class="btn" data-act="place" data-slot="${k}"><b>${label}</b> <small>${hint}</small></button>`,
      )}</div>`,
    actions: [{ label: "Cancel" }],
    onMount(root, close) {
      delegate(root, {
        place({ slot: key = "" }) {
          close();
          tryEquip(`Equipped ${name}`, key, id);
        },
      });
    },
  });
}

/** Puts an item on where it belongs, and asks when nobody knows. */
export function quickEquip(id: string): void {
  const state = get();
  const item = itemOf(state, id);
  if (!item) return;
  const best = suggest(item);
  // The other hand gets the second ring, and every later one.
  const key = best === "ring1" && state.character.equipped.ring1 ? "ring2" : best;
  // Uncertainty is tested first, so an unsure item leads to the question even if a slot was
  // suggested. With ring1 taken, another ring goes to ring2 and replaces what is there.
  if (!sure(item)) askSlot(id);
  else if (key) tryEquip(`Equipped ${item.name}`, key, id);
  else askWhere(id, item.name);
}
