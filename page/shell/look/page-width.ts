/*
 * Keeps the player's page width and offers it in three ways: as controls for Settings, as edges to
 * drag, and on `TW` for other modules. Each way ends in `set`, which stores the width and redraws
 * the page. Full screen is handled by its own module and only gets its button here.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { isDesktop } from "../../campaign/release";
import { prefs } from "../../campaign/saves/preferences";
import { pageClick } from "../../kit/delegate";
import { choices } from "../../screens/settings/choices";
import { setting } from "../../screens/settings/controls";
import { TW } from "../../tw";
import { addEdges, LEAST_WIDTH } from "./edges";
import { fullScreen, isFull } from "./full-screen";

const CHOICES = { normal: "Normal", wide: "Wide", full: "Full width" };

/** "normal", "wide", "full", or the width in pixels that the player dragged the page to. */
function current(): string | number {
  const { pageWidth = "normal" } = prefs.get();
  if (pageWidth === "wide" || pageWidth === "full") return pageWidth;
  // A stored 1200 stays 1200; 850 lies below the least width of 900 and falls back to "normal".
  return num(pageWidth) >= LEAST_WIDTH ? round(pageWidth, 0) : "normal";
}

function set(pageWidth: string | number): void {
  prefs.set({ pageWidth });
  TW.render?.();
}

const WIDTH_NOTE =
  "Use more of a big screen. You can also drag either edge of the page wider or narrower; double-click an edge for Normal.";
const FULL_NOTE = `Fills the whole monitor and hides the Windows taskbar. Press F11 or Esc to leave it${
  isDesktop ? "; the app remembers it next time" : ""
}.`;

/** The controls of Settings; they work wherever they stand. */
function settings(): Markup {
  const width = current();
  const widths = Object.entries(CHOICES).map(([key, label]) => ({
    label,
    hook: html`data-page-width="${key}"`,
    on: key === width,
  }));
  // A dragged width matches none of the three choices, so none is lit and this text shows the
  // number instead.
  const own = typeof width === "number" && html`<span class="muted">Your own: ${width} px</span>`;
  const screen = html`
    <button type="button" class="btn small" data-full-screen>${isFull() ? "Leave full screen" : "Full screen"}</button>`;
  return html`
    ${setting("Page width", html`<div class="row">${own}${choices("Page width", widths)}</div>`, WIDTH_NOTE)}
    ${setting("Full screen", screen, FULL_NOTE)}`;
}

const pageWidth = { settings, set, isFull, fullScreen };

declare module "../../tw" {
  interface Modules {
    pageWidth: typeof pageWidth;
  }
}

TW.pageWidth = pageWidth;
pageClick("data-page-width", set);
// Wrapped, because `pageClick` hands over the attribute's value, which `fullScreen` would take for
// `on` instead of switching to the other state.
pageClick("data-full-screen", () => fullScreen());
addEdges(set);
