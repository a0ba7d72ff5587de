/*
 * Lets the player choose between two modes of presentation. One table holds the texts of both: its
 * keys are the values that the plates send and the preferences store, so drawing, checking and the
 * notice all follow from it.
 */
import { isKeyOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { pickPlates } from "../../kit/shared";
import { TW } from "../../tw";
import type { Section } from "./section";

const MODES = {
  visual: {
    title: "Visual mode",
    note: "Like an RPG: equipment paper-doll, portraits, scene art, 3D dice and effects up front.",
    notice: "Visual mode — full RPG visuals",
  },
  imagination: {
    title: "Imagination mode",
    note: "Like reading a book: the story comes first in a clean page layout, fewer pictures, your mind paints the scene.",
    notice: "Imagination mode — story first",
  },
};

export const playStyle: Section = {
  id: "play-style",
  title: "Play style",
  // Any stored mode other than "imagination" is shown as visual, so one plate is always marked.
  draw: () => html`
    ${pickPlates({
      label: "Play style",
      field: html`data-field="mode"`,
      plates: Object.entries(MODES).map(([value, { title, note }]) => ({ value, title, note })),
      chosen: [prefs.get().mode === "imagination" ? "imagination" : "visual"],
      width: "20rem",
    })}
    <p class="muted">Both modes use the same campaign, the same buttons and the same saves — switch any time.</p>`,
  done: {
    mode(value) {
      const mode = String(value);
      // The value comes from the page as plain data. One that isn't a key of the table is dropped
      // before it is stored, and the check also lets the notice be looked up by type.
      if (!isKeyOf(MODES, mode)) return;
      prefs.set({ mode });
      toast(MODES[mode].notice);
      TW.render?.();
    },
  },
};
