/*
 * Draws the row of colour themes and stores the one pressed, with a colour field beside them while
 * the player's own colour is in use. Theme and own accent are separate preferences, so the accent
 * is kept while another theme is chosen. During the picking of a colour only the skin is
 * refreshed, and the redraw waits until it is done.
 */
import { isKeyOf } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { prefs } from "../../campaign/saves/preferences";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { THEMES } from "../../kit/themes";
import { TW } from "../../tw";
import { setting } from "./controls";

const FIRST_ACCENT = "#3fa7a0";
const NO_ACCENT = "#888888";
const NOTE =
  "Changes the colour of buttons, highlights, lines and glows across the whole app, on this device.";

function chosen(): keyof typeof THEMES {
  // A stored theme that THEMES doesn't know counts as ember, so a button is still marked.
  const { theme } = prefs.get();
  return isKeyOf(THEMES, theme) ? theme : "ember";
}

function picker(): Markup {
  const { themeAccent = "" } = prefs.get();
  // A colour field takes only a # with six hex digits; a short "#3fa" falls back to ember's
  // accent.
  const accent = /^#[0-9a-f]{6}$/i.test(themeAccent) ? themeAccent : THEMES.ember.accent;
  return html`
    <label class="theme own-colour" title="Pick any colour">
      <input type="color" value="${accent}" data-field="accent"> Your colour
    </label>`;
}

/** Chooses the colour theme of the whole app. */
export function appTheme(): Markup {
  const current = chosen();
  const { themeAccent = NO_ACCENT } = prefs.get();
  const themes = html`
    <div class="themes" role="group" aria-label="App theme">
      ${Object.entries(THEMES).map(
        ([key, { label, accent, note }]) => html`
          <button type="button" class="theme" data-act="theme" data-key="${key}" title="${note}"
            aria-pressed="${String(key === current)}"><i style="background:${accent || themeAccent}"></i>${label}</button>`,
      )}
      ${current === "custom" && picker()}
    </div>`;
  return setting("App theme", themes, NOTE);
}

export const themeClicks: ClickTable = {
  theme({ key: theme }) {
    const { themeAccent } = prefs.get();
    // The first time, the theme must bring an accent along; later the player's stored one is left
    // alone.
    const isFirst = theme === "custom" && !themeAccent;
    prefs.set(isFirst ? { theme, themeAccent: FIRST_ACCENT } : { theme });
    // The redraw brings the page's colours along.
    TW.render?.();
  },
};

export const themeFields: { typing: FieldTable; done: FieldTable } = {
  typing: {
    accent(value) {
      prefs.set({ themeAccent: String(value) });
      // A redraw here could replace the colour field while its picker is open.
      TW.skin?.theme();
    },
  },
  done: { accent: () => TW.render?.() },
};
