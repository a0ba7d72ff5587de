/*
 * Draws the small phone pictures of the guide as SVG. Little helpers give the signs, words, bars
 * and menus; SCREENS puts them together once, at load, and phone() sets one of them into the frame
 * of a phone. All share the coordinates of that frame, whose screen runs from 9 to 111 across and
 * from 9 to 191 down. What is drawn later lies on top, so the page comes first and the ring last.
 */
import { html, type Markup } from "../../basics/markup";

/* A phone in a space of 120 by 200, with the part of the browser that a step is about. */

const ring = (x: number, y: number, radius = 11): Markup =>
  html`<circle class="tap-ring" cx="${x}" cy="${y}" r="${radius}"/>`;

/**
 * The look is a class name, not an attribute of the text; several can be given, as in "lit
 * middle".
 */
const words = (x: number, y: number, text: string, look = "start"): Markup =>
  html`<text x="${x}" y="${y}" class="${look}">${text}</text>`;

const sketchedPage = html`
  ${words(60, 58, "Lanternfall", "title")}
  <path class="bars" d="M24 78h72M24 92h72M24 106h46"/>`;

/**
 * The path is drawn around 0,0 and moved, so that a ring with the same x and y encloses it.
 */
const share = (x: number, y: number): Markup =>
  html`<path class="sign" transform="translate(${x} ${y})" d="M-2.500-1.500H-5V6.500H5V-1.500H2.500M0 3V-7M-3-4 0-7 3-4"/>`;

const dots = (x: number, y: number): Markup =>
  html`<path class="dots" d="M${x} ${y - 4.5}v.01M${x} ${y}v.01M${x} ${y + 4.5}v.01"/>`;

const lines = (x: number, y: number): Markup =>
  html`<path class="sign" d="M${x - 5} ${y - 4}h10M${x - 5} ${y}h10M${x - 5} ${y + 4}h10"/>`;

/**
 * Covers 9 to 34 down, and TOOLBAR below 165 to 191. Signs at 21 and 178 therefore stand in the
 * middle of their bar.
 */
const ADDRESS = html`<path class="chrome" d="M9 9h102v25H9z"/><rect class="box" x="15" y="15" width="74" height="13" rx="6.500"/>`;
const TOOLBAR = html`<path class="chrome" d="M9 165h102v26H9z"/>`;

interface Menu {
  x: number;
  y: number;
  width: number;
  rows: readonly string[];
  /** The row to tap. */
  tap: number;
  hasPlus?: boolean;
}

/**
 * Each row takes 20 units after a margin of 6. In a sheet at y 116 the row with index 1 starts at
 * 142 and its text stands on 154; three rows make a box 72 high that ends at 188, just inside the
 * screen. A fourth would run out of it.
 */
function menu({ x, y, width, rows, tap, hasPlus }: Menu): Markup {
  const row = (text: string, index: number): Markup => {
    const top = y + 6 + index * 20;
    const isTapped = index === tap;
    return html`
      ${isTapped && html`<rect class="tap-row" x="${x + 3}" y="${top}" width="${width - 6}" height="18" rx="4"/>`}
      ${words(x + 8, top + 12, text, isTapped ? "lit" : "row")}
      ${isTapped && hasPlus && html`<path class="sign" d="M${x + width - 15} ${top + 9}h8m-4-4v8"/>`}`;
  };
  return html`<rect class="menu" x="${x}" y="${y}" width="${width}" height="${12 + rows.length * 20}" rx="7"/>${rows.map(row)}`;
}

const appIcon = html`
  <rect class="app" x="42" y="76" width="36" height="36" rx="8"/>
  ${words(60, 102, "L", "initial")}${words(60, 126, "Lanternfall", "middle")}`;

/**
 * An empty word on the left leaves only "Add", for browsers whose dialog is drawn without
 * "Cancel".
 */
const topBar = (left: string): Markup => html`
  <path class="chrome" d="M9 9h102v27H9z"/>
  ${left && words(15, 26, left, "row")}${words(95, 26, "Add", "lit middle")}${ring(95, 23, 13)}`;

/**
 * The tapped row is fixed at index 1, so the row that a step is about must be given second.
 */
const sheet = (...rows: string[]): Markup =>
  html`${sketchedPage}${menu({ x: 10, y: 116, width: 100, rows, tap: 1, hasPlus: true })}`;

/** What the phone shows at each step. */
export const SCREENS = {
  shareBelow: html`${sketchedPage}${TOOLBAR}${share(60, 178)}${ring(60, 178)}`,
  shareAbove: html`${sketchedPage}${ADDRESS}${share(100, 21)}${ring(100, 21)}`,
  safariSheet: sheet("Copy", "Add to Home Screen", "Add Bookmark"),
  chromeSheet: sheet("Copy", "Add to Home Screen", "Find on Page"),
  cancelOrAdd: html`${topBar("Cancel")}${appIcon}`,
  add: html`${topBar("")}${appIcon}`,
  dots: html`${sketchedPage}${ADDRESS}${dots(100, 21)}${ring(100, 21)}`,
  androidMenu: html`${sketchedPage}${ADDRESS}${menu({ x: 14, y: 32, width: 96, rows: ["New tab", "Add to Home screen", "Settings"], tap: 1 })}`,
  install: html`${sketchedPage}<rect class="menu" x="16" y="76" width="88" height="56" rx="8"/>${words(25, 95, "Install app?", "row")}${words(84, 119, "Install", "lit middle")}${ring(84, 116, 15)}`,
  linesBelow: html`${sketchedPage}${TOOLBAR}${lines(98, 178)}${ring(98, 178)}`,
  addPage: html`${sketchedPage}${TOOLBAR}${menu({ x: 30, y: 112, width: 80, rows: ["Add page to", "Settings"], tap: 0 })}`,
  homeScreen: html`${sketchedPage}${TOOLBAR}${menu({ x: 30, y: 112, width: 80, rows: ["Bookmarks", "Home screen"], tap: 1 })}`,
} as const;

/**
 * The caption is the picture's only text for a screen reader, as the role "img" hides the words
 * drawn inside.
 */
export function phone(screen: keyof typeof SCREENS, caption: string): Markup {
  return html`
    <svg class="phone-picture" viewBox="0 0 120 200" role="img" aria-label="${caption}">
      <rect class="body" x="2" y="2" width="116" height="196" rx="16"/>
      <rect class="screen" x="9" y="9" width="102" height="182" rx="9"/>
      ${SCREENS[screen]}
    </svg>`;
}
