import { type Drawable, html, type Markup } from "../../basics/markup";
import { icon } from "../icons";
import type { Press } from "./press";

export interface PickPlate {
  value: string;
  title: string;
  /** At the right of the title: "d10 · STR/CON". */
  aside?: Drawable;
  note?: Drawable;
  /** A drawing or a portrait at the left. */
  picture?: Markup;
  isOff?: boolean;
}

export interface Picks {
  /** What is picked, for screen readers; also the group's name in the form. */
  label: string;
  /** On each plate's own control: html`data-field="era"`. */
  field: Press;
  plates: readonly PickPlate[];
  chosen: readonly string[];
  /** Ticks in place of one choice. */
  isMany?: boolean;
  /** The least width of a plate, such as "12rem". */
  width?: string;
}

/** Plates to pick from: one of them, or several. */
export function pickPlates({ label, field, plates, chosen, isMany, width }: Picks): Markup {
  const kind = isMany
    ? html`type="checkbox"`
    : html`type="radio" class="unseen" name="pick ${label}"`;
  const plate = ({ value, title, aside, note, picture, isOff }: PickPlate): Markup => html`
    <label class="pick-plate">
      <input ${kind} value="${value}" data-value="${value}" ${field}${chosen.includes(value) && html` checked`}${isOff && html` disabled`}>
      ${picture}
      <span><span class="pick-title"><b>${title}</b>${aside && html`<small class="aside">${aside}</small>`}</span>${note && html`<small>${note}</small>`}</span>
    </label>`;
  return html`
    <div class="pick-plates ${isMany && "many"}" role="${isMany ? "group" : "radiogroup"}" aria-label="${label}"
      ${width && html`style="--least: ${width}"`}>${plates.map(plate)}</div>`;
}

export interface SwitchChip {
  label: Drawable;
  isOn: boolean;
  press: Press;
  /** A condition that the hero has is red when it is on. */
  isBad?: boolean;
  /** Small, after the label: "DEX". */
  aside?: string;
  isOff?: boolean;
}

/** A chip that is on or off. */
export function switchChip({ label, isOn, press, isBad, aside, isOff }: SwitchChip): Markup {
  return html`
    <button type="button" class="switch-chip ${isBad && "bad"}" aria-pressed="${String(isOn)}"${isOff && html` disabled`} ${press}>${label}${aside && html` <small>${aside}</small>`}</button>`;
}

export function switchChips(label: string, chips: readonly SwitchChip[]): Markup {
  return html`<div class="switch-chips" role="group" aria-label="${label}">${chips.map(switchChip)}</div>`;
}

export interface PictureCard {
  title: string;
  picture: Markup;
  note?: Drawable;
  isChosen: boolean;
  press: Press;
  /** What the chosen one says. */
  mark?: string;
}

/** A card that is chosen by its picture: a set of dice, an item, a portrait. */
export function pictureCard(card: PictureCard): Markup {
  const { title, picture, note, isChosen, press, mark = "In use" } = card;
  return html`
    <button type="button" class="press-plate picture-card" aria-pressed="${String(isChosen)}" ${press}>
      <span class="picture">${picture}</span>
      <span class="words"><b>${title}</b>${isChosen && html`<span class="tag gold">${icon("check")}${mark}</span>`}${note && html`<small>${note}</small>`}</span>
    </button>`;
}

export function pictureCards(label: string, cards: readonly PictureCard[]): Markup {
  return html`<div class="picture-cards" role="group" aria-label="${label}">${cards.map(pictureCard)}</div>`;
}

export interface StateOption {
  value: string;
  label: string;
  /** Its own colour, such as "var(--good)". */
  color: string;
}

/** One of a few states, each underlined in its colour. */
export function stateRow(
  label: string,
  field: Press,
  options: readonly StateOption[],
  chosen: string,
): Markup {
  const option = ({ value, label: word, color }: StateOption): Markup => html`
    <label style="--tone: ${color}"><input type="radio" class="unseen" name="state ${label}" value="${value}" ${field}${value === chosen && html` checked`}><span>${word}</span></label>`;
  return html`<div class="state-row" role="radiogroup" aria-label="${label}">${options.map(option)}</div>`;
}
