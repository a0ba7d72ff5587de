import { type Drawable, html, type Markup } from "../../basics/markup";
import { type IconName, icon } from "../../kit/icons";
import { type Face, hexagon } from "../../kit/shared";
import type { Press } from "../../kit/shared/press";

/** The question that the window asks now. */
export const stepHeading = (mark: string, title: string): Markup =>
  html`<h3 class="step-heading"><span class="step-mark">${mark}</span>${title}</h3>`;

export interface LargeChoice {
  sign: IconName;
  title: string;
  words: string;
  press?: Press;
  /** Why it can't be chosen yet. */
  off?: string;
}

/** One of two ways to go on. */
export function largeChoice({ sign, title, words, press, off }: LargeChoice): Markup {
  return html`
    <button type="button" class="large-choice" ${press}${off && html` disabled aria-disabled="true"`}>
      ${icon(sign)}${off && html`<span class="tag">${off}</span>`}
      <b>${title}</b><span>${words}</span>
    </button>`;
}

export interface PersonRow {
  face?: Face;
  /** In place of a face: lit for somebody who is there. */
  dot?: { isLit: boolean; hint: string };
  name: string;
  badge?: Markup | undefined;
  /** How they stand. */
  words: Drawable;
  isFaint?: boolean;
  buttons?: Drawable;
}

export function personRow(row: PersonRow): Markup {
  const { face, dot, name, badge, words, isFaint, buttons } = row;
  return html`
    <li class="person ${isFaint && "faint"}">
      ${face && hexagon(face, 34)}
      ${dot && html`<i class="dot ${dot.isLit && "lit"}" title="${dot.hint}"></i>`}
      <p><b>${name}</b>${badge} <span>${words}</span></p>
      ${buttons && html`<div class="person-buttons">${buttons}</div>`}
    </li>`;
}
