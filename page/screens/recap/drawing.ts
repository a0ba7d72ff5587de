/*
 * Turns slides and the state of the controls into markup, and keeps no state itself. The show
 * draws slideView into its stage for a new slide, and barView into its bar after a change of
 * slide, pause or sound. The data-act names written here must match the keys of the acts in
 * show.ts, which answer the buttons.
 */
import { html, type Markup } from "../../basics/markup";
import { shortName } from "../../kit/shared/hero";
import { type Face, lanternWindow } from "../../kit/shared/portrait";
import { curly } from "../story/typeset";
import type { Slide } from "./slides";

/**
 * The width comes after the spread, so the stylesheet's --window decides the size.
 */
const hero = (face: Face): Markup => html`
  <figure>${lanternWindow({ ...face, width: "var(--window)" })}<figcaption>${shortName(face.name)}</figcaption></figure>`;

/** One slide: its picture, and the words over it. */
export function slideView({ kind, title, sub, text, art }: Slide, heroes: readonly Face[]): Markup {
  return html`
    <img src="${art}" alt="" data-drop-on-error>
    <div class="recap-words">
      ${kind === "outro" && html`<div class="recap-heroes">${heroes.map(hero)}</div>`}
      <p class="recap-when">${sub}</p>
      ${title && html`<h3>${title}</h3>`}
      ${text && html`<p class="recap-tale">${curly(text)}</p>`}
    </div>`;
}

/**
 * The path is a triangle in a 16 × 16 box: "M12 2.5v11L3 8z" has its tip at x = 3 and points left.
 */
const arrow = (act: string, name: string, path: string): Markup => html`
  <button type="button" class="recap-arrow" data-act="${act}" aria-label="${name}" title="${name}">
    <svg viewBox="0 0 16 16" aria-hidden="true"><path d="${path}"/></svg></button>`;

function dot(slide: Slide, index: number, now: number): Markup {
  const seen = index < now && "seen";
  // People count from 1 while data-slide counts from 0: index 0 is "Slide 1". A moment without a
  // known place has no title and is named by its small line.
  const name = `Slide ${index + 1}: ${slide.title || slide.sub}`;
  return html`
    <button type="button" class="${seen}" data-act="show" data-slide="${index}" aria-label="${name}"${index === now && html` aria-current="true"`}><i></i></button>`;
}

export interface Bar {
  now: number;
  paused: boolean;
  muted: boolean;
}

export function barView(slides: readonly Slide[], { now, paused, muted }: Bar): Markup {
  return html`
    <div class="recap-ways">
      ${arrow("previous", "Previous", "M12 2.5v11L3 8z")}
      <button type="button" class="btn" data-act="pause">${paused ? "Play" : "Pause"}</button>
      ${arrow("next", "Next", "M4 2.5v11L13 8z")}
    </div>
    <div class="recap-dots">${slides.map((slide, index) => dot(slide, index, now))}</div>
    <div class="recap-end">
      <button type="button" class="btn ghost" data-act="mute">${muted ? "Unmute" : "Mute"}</button>
      <button type="button" class="btn ghost" data-act="close">Close</button>
    </div>`;
}
