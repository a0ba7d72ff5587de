/*
 * Draws the background setting and carries out what the player picks there. The preference bg
 * holds the choice, either a key of KINDS or "art:" with a scene's name, while bgImage holds the
 * uploaded picture on its own, so the picture is still there after a change to another kind. The
 * handlers write the preferences and then ask for a redraw, which works out the pressed button,
 * the selected scene and the hint afresh.
 */
import { html, type Markup } from "../../basics/markup";
import { PREFERENCES_KEY } from "../../campaign/saves/keys";
import { prefs } from "../../campaign/saves/preferences";
import { store } from "../../campaign/saves/storage";
import { art } from "../../kit/art";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import { choices } from "./choices";
import { setting, slider } from "./controls";

const KINDS = {
  forge: "The forge",
  scene: "Follow the story",
  plain: "Plain",
  custom: "My picture",
};

const darken = slider({ key: "bgDim", label: "Darken it", most: 0.8, live: true });

/** Why the chosen background may look like another one. */
function hint(): string {
  const { bg, bgImage } = prefs.get();
  if (bg === "scene") {
    const paintings = art("scenes").length ? " (uses the bundled scene paintings)" : "";
    return `Changes with where the party is and the time of day${paintings}.`;
  }
  return bg === "custom" && !bgImage ? "Upload a picture to use it." : "";
}

function scenePicker(scenes: readonly string[]): Markup {
  const { bg } = prefs.get();
  // With a plain kind such as "forge" no scene matches, and the select rests on its empty option.
  // Hyphens are only hidden in the label: "old-mill" reads "old mill", but the value keeps the
  // hyphen.
  return html`
    <select aria-label="A scene as the background" data-field="scene">
      <option value="">…or a scene</option>
      ${scenes.map((name) => html`<option value="${name}"${bg === `art:${name}` && html` selected`}>${name.replaceAll("-", " ")}</option>`)}
    </select>`;
}

/** Chooses what lies behind every screen. */
export function appBackground(): Markup {
  const { bg, bgImage } = prefs.get();
  const scenes = art("scenes");
  // A scene such as "art:old-mill" equals none of these keys, so no kind is pressed while one is
  // in use.
  const kinds = Object.entries(KINDS).map(([kind, label]) => ({
    label,
    hook: html`data-act="background" data-kind="${kind}"`,
    on: kind === bg,
  }));
  const control = html`
    <div class="row">
      ${choices("App background", kinds)}
      ${scenes.length > 0 && scenePicker(scenes)}
      <button type="button" class="btn small" data-act="uploadPicture">Upload a picture</button>
      ${bgImage && html`<button type="button" class="btn ghost small" data-act="removePicture">Remove my picture</button>`}
    </div>`;
  return html`${setting("App background", control, hint())}${darken()}`;
}

function isStored(): boolean {
  try {
    // Compares the stored text with the text of the preferences in memory: if the new values did
    // not reach the store, the two differ. A store that throws counts as not stored.
    return store.getItem(PREFERENCES_KEY) === JSON.stringify(prefs.get());
  } catch {
    return false;
  }
}

async function upload(): Promise<void> {
  const picture = await TW.pickImage?.(1920, 1080, 0.82);
  if (!picture) return;
  // Read before the change, since these are the values to go back to.
  const { bg, bgImage } = prefs.get();
  prefs.set({ bg: "custom", bgImage: picture });
  if (isStored()) {
    toast("Background set", "good");
  } else {
    // Left in, it would keep every other setting from being stored as well.
    prefs.set({ bg, bgImage });
    toast("Couldn't save that picture", "bad");
  }
  TW.render?.();
}

export const backgroundClicks: ClickTable = {
  background({ kind = "forge" }) {
    // With no picture yet, the press asks for one, and bg stays as it was until a picture has been
    // picked.
    if (kind === "custom" && !prefs.get().bgImage) return upload();
    prefs.set({ bg: kind });
    TW.render?.();
  },
  uploadPicture: upload,
  removePicture() {
    const { bg } = prefs.get();
    // Only a player who is using the picture is moved to the forge; with "plain" chosen, it stays
    // "plain".
    prefs.set({ bgImage: "", bg: bg === "custom" ? "forge" : bg });
    TW.render?.();
  },
};

export const backgroundFields: FieldTable = {
  scene(name) {
    // The empty option leads back to the forge.
    prefs.set({ bg: name ? `art:${name}` : "forge" });
    TW.render?.();
  },
};
