import { shelf } from "../campaign/library/library";
import { VERSION } from "../campaign/release";
import { prefs } from "../campaign/saves/preferences";
import { TW } from "../tw";

declare module "../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The minor version ("2.6") whose feature cards this device has seen. */
    seenVersion?: string;
    /** The version ("2.6.82") whose release notes this device has seen. */
    seenPatch?: string;
  }
}

export const MINOR = VERSION.split(".").slice(0, 2).join(".");
/** A new player never gets old news. */
export function markSeenIfNew(): void {
  if (shelf.firstRun) prefs.set({ seenVersion: MINOR, seenPatch: VERSION });
}

declare module "../tw" {
  interface Modules {
    markSeenIfNew(): void;
  }
}

TW.markSeenIfNew = markSeenIfNew;
