/*
 * Draws one row of the item list, with worth and weight taken from the load helpers. The row
 * changes nothing itself: its buttons carry the name of an action and the item's id, by which the
 * screen's click table opens the dialog or a form. A new figure therefore appears only with the
 * next drawing.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { qty } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { counter, rarityClass } from "../../kit/shared";
import { type ItemRow, picture } from "../gear/item-row";
import { type Each, isCarried, weightIn, worthOf } from "./load";

/**
 * Null and undefined become an empty text. The mark comes on top of the limit: 111 characters cut
 * at 110 keep 110 and gain "…".
 */
const cut = (text: unknown, length: number): string => {
  const all = String(text ?? "");
  return all.length > length ? `${all.slice(0, length)}…` : all;
};

/**
 * The brackets appear only if `all` is set, which the load helpers do for more than one on hand:
 * three of 2 lb read "2 lb (6 lb)".
 */
const figure = (look: string, { one, all }: Each, title: string): Markup =>
  html`<span class="${look}" title="${title}">${one}${all && html` <small>(${all})</small>`}</span>`;

/** One item: what it is and does, where it is, what it is worth and weighs, and how many. */
export function itemLine(one: ItemRow): Markup {
  const { item, rarity } = one;
  const { id, name, onHand, unit, reserved, available, location, category } = item;
  const isLoad = isCarried(item);
  const weighed = item.weightGuess
    ? "Estimated weight: edit the item, or the Game Master gives the real one"
    : "Weight of one";
  const weightHint = isLoad
    ? weighed
    : `${weighed} · not carried, so it does not count toward your load`;
  // A stock below zero is shown as it is and marked, whereas `carriedWeight` counts it as 0.
  const isOwed = onHand < 0;
  const notes = [
    unit !== "item" && html`${unit} `,
    isOwed && html`<span class="bad">negative</span>`,
    num(reserved) !== 0 &&
      html`<span class="warn">${qty(reserved)} reserved · ${qty(available)} avail.</span>`,
  ];
  return row(
    `item-${id}`,
    html`
      <li class="bag-item ${rarityClass(rarity)} ${rarity === "common" && "common"}">
        ${picture(one)}
        <span class="bag-name"><button type="button" data-act="bagItem" data-id="${id}">${name}</button>
          <small>${cut(item.desc, 110)}</small></span>
        <span class="bag-stats">${cut(item.props, 140)}</span>
        <span class="bag-kind">${category || "Other"} <small>${id}</small></span>
        <span class="bag-facts"><span class="bag-place">${location}</span>
        ${figure("bag-value", worthOf(item), "Value each (the whole stack in brackets)")}
        ${figure(`bag-weight ${isLoad ? "" : "faint"}`, weightIn(item), weightHint)}</span>
        ${counter({
          value: html`<span class="${isOwed && "bad"}">${qty(onHand)}</span>`,
          name,
          words: ["Use one", "Add one"],
          less: html`data-act="bagUse" data-id="${id}"`,
          more: html`data-act="bagAdd" data-id="${id}"`,
          note: notes.some(Boolean) && notes,
        })}
      </li>`,
  );
}
