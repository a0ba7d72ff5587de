import { isKeyOf } from "../../basics/data";
import { prefs } from "../../campaign/preferences";
import { palette, THEMES, type ThemeKey, themeShift } from "../../kit/themes";
import { TW } from "../../tw";
import { applyBackground } from "./background";

declare module "../../campaign/preference-defaults" {
  interface Preferences {
    /** A key of `THEMES`. */
    theme?: string;
    /** The accent of the player's own theme: "#" and six hexadecimal digits. */
    themeAccent?: string;
  }
}

let applied = "";

/** Brings the page's colours in line with the chosen theme, and says which one it is. */
function theme(): ThemeKey {
  const { theme: chosen, themeAccent = "" } = prefs.get();
  const key = isKeyOf(THEMES, chosen) ? chosen : "ember";
  const accent = THEMES[key].accent || themeAccent;
  if (applied === `${key} ${accent}`) return key;
  applied = `${key} ${accent}`;
  const { dataset, style } = document.documentElement;
  dataset.theme = key;
  // The style sheet's own colours are the ember theme.
  const isOwn = key === "ember";
  for (const [name, colour] of Object.entries(palette(accent))) {
    style.setProperty(name, isOwn ? "" : colour);
  }
  style.setProperty("--theme-shift", `${isOwn ? 0 : themeShift(accent)}deg`);
  return key;
}

/** Called with every redraw of the page. */
function page(): void {
  theme();
  applyBackground();
}

const skin = { THEMES, palette, theme, page };

declare module "../../tw" {
  interface Modules {
    skin: typeof skin;
  }
}

TW.skin = skin;
