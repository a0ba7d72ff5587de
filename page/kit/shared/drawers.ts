import { type Drawable, html, type Markup } from "../../basics/markup";
import type { Press } from "./press";

export interface Drawer {
  /** Its own word, under which the page remembers whether it is open. */
  key: string;
  title: string;
  count?: number;
  /** A drawing before the title. */
  picture?: Markup;
  /** Starts at the same place in every drawer: "17 lb carried". */
  figure?: Drawable;
  /** What lies on top while it is closed. */
  peek?: string;
  isOpen?: boolean;
  /** For a screen that keeps its drawers itself, and fills only the open ones. */
  press?: Press;
  body: Drawable;
}

function drawer(one: Drawer): Markup {
  const { key, title, count, picture, figure, peek, isOpen, press, body } = one;
  return html`
    <details class="drawer" data-box="${key}"${isOpen && html` open`}>
      <summary ${press}>${picture}<span class="drawer-title"><b>${title}</b>${count !== undefined && html` <small>${count}</small>`}</span>
        <span class="drawer-figure">${figure}</span><span class="drawer-peek">${peek}</span></summary>
      <div class="drawer-body">${body}</div>
    </details>`;
}

/** A chest of drawers: closed, it reads as a table. */
export function drawers(all: readonly Drawer[]): Markup {
  return html`<div class="drawers">${all.map(drawer)}</div>`;
}

export interface FoldOut {
  key: string;
  title: string;
  /** At the right: "14 known". */
  note?: Drawable;
  isOpen?: boolean;
  body: Drawable;
}

/** Something that is rarely wanted: a small plate that opens in its place. */
export function foldOut({ key, title, note, isOpen, body }: FoldOut): Markup {
  return html`
    <details class="fold-out" data-box="${key}"${isOpen && html` open`}>
      <summary><span>${title}</span>${note !== undefined && html`<small>${note}</small>`}</summary>
      <div>${body}</div>
    </details>`;
}
