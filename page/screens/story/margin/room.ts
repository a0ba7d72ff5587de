import { prefs } from "../../../campaign/saves/preferences";

declare module "../../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The story takes the whole width, without the cards beside it. */
    storyWide?: boolean;
  }
}

const narrow = matchMedia("(max-width: 1100px)");
const roomy = matchMedia("(min-width: 1500px)");

/** Whether the cards stand beside the story; else the scene is a line over it. */
export function hasMargin(): boolean {
  const { storyWide, mode } = prefs.get();
  return !storyWide && mode !== "imagination" && !narrow.matches;
}

/** In a wide window the cards begin opened. */
export const isRoomy = (): boolean => roomy.matches;

/** Calls back when the window gains or loses its margin. */
export function onRoom(listener: () => void): void {
  narrow.addEventListener("change", listener);
  roomy.addEventListener("change", listener);
}
