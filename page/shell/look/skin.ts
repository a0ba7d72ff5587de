import { isKeyOf, own } from "../../basics/data";
import { prefs } from "../../campaign/saves/preferences";
import { uiArt } from "../../kit/art";
import { palette, THEMES, type ThemeKey, themeShift } from "../../kit/themes";
import { TW } from "../../tw";
import { applyBackground } from "./background";
import { applyPainted } from "./painted";

declare module "../../campaign/saves/preference-defaults" {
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

/** Screens whose painted backdrop has another name than their own. */
const ALIAS: Readonly<Record<string, string>> = {
  home: "hub",
  ledger: "gold",
  creator: "settings",
};

let isPainted = false;

/** Called with every redraw of the page; gives the key of the screen's backdrop, if it has one. */
function page(screen: string): string {
  theme();
  if (!isPainted) applyPainted();
  isPainted = true;
  const key = `bg-${own(ALIAS, screen) ?? screen}`;
  skin.current = uiArt(key);
  document.body.classList.toggle("has-page-bg", skin.current !== "");
  applyBackground();
  return skin.current && key;
}

export const skin = {
  THEMES,
  palette,
  theme,
  page,
  apply: applyPainted,
  /** The address of the screen's painted backdrop; empty when it has none. */
  current: "",
};

declare module "../../tw" {
  interface Modules {
    skin: typeof skin;
  }
}

TW.skin = skin;
