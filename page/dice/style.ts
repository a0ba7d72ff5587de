import type { Loose } from "../basics/data";
import type { DiceStyle } from "../campaign/figures/rolls";
import { prefs } from "../campaign/saves/preferences";

declare module "../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The player's own design of dice. */
    diceCustom?: Loose;
  }
}

/** Another player's dice for the next roll, which the host makes for them. */
export interface NextStyle {
  style: DiceStyle;
  /** Milliseconds since 1970: a roll that never came must not lend its dice to a later one. */
  until: number;
}

export const borrowed: { next: NextStyle | null } = { next: null };

export function myStyle(): DiceStyle {
  const { diceTheme: theme, diceFont: font, diceCustom: custom = {} } = prefs.get();
  return theme === "custom" ? { theme, font, custom } : { theme, font };
}

/** The dice of a roll that brings none of its own. */
export function takeStyle(): DiceStyle {
  const { next } = borrowed;
  borrowed.next = null;
  return next && Date.now() < next.until ? next.style : myStyle();
}
