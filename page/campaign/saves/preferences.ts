import { changeEvent } from "../../basics/change-event";
import { isRecord, own, parsed } from "../../basics/data";
import { num } from "../../basics/numbers";
import { TW } from "../../tw";
import { PREFERENCES_KEY } from "./keys";
import { DEFAULTS, type GameMasterPreferences, type Preferences } from "./preference-defaults";
import { readAgain, store } from "./storage";

export type PreferencesPatch = Partial<Omit<Preferences, "ai">> & {
  ai?: Partial<GameMasterPreferences>;
};

/** What the page shows of the preferences. */
export interface Appearance {
  /** The body's classes, and whether it carries them. */
  classes: Record<string, boolean>;
  /** The stylesheet's `--frame-w`. */
  frameWidth: string;
}

const FRAME_WIDTHS: Record<string, string> = { wide: "2200px", full: "100%" };
const NORMAL_WIDTH = "1680px";
const LEAST_WIDTH = 900;

export function appearance({ mode, textSize, pageWidth }: Preferences): Appearance {
  const imagination = mode === "imagination";
  const pixels = num(pageWidth);
  return {
    classes: {
      "mode-imagination": imagination,
      "mode-visual": !imagination,
      "text-s": textSize === "s",
      "text-l": textSize === "l",
      "text-xl": textSize === "xl",
    },
    frameWidth:
      own(FRAME_WIDTHS, String(pageWidth)) ??
      (pixels >= LEAST_WIDTH ? `${Math.round(pixels)}px` : NORMAL_WIDTH),
  };
}

/** The defaults with the stored values over them; a value of another kind costs its key alone. */
function over<T extends object>(defaults: T, stored: unknown): T {
  if (!isRecord(stored)) return { ...defaults };
  const kinds = new Map(Object.entries(defaults).map(([key, value]) => [key, typeof value]));
  const fitting = Object.entries(stored).filter(
    ([key, value]) => !kinds.has(key) || kinds.get(key) === typeof value,
  );
  return { ...defaults, ...Object.fromEntries(fitting) };
}

const event = changeEvent();
const record: Preferences = { ...DEFAULTS, ai: { ...DEFAULTS.ai } };
/** Until the stored settings could be read, nothing is written over them. */
let isLoaded = false;
/** What was changed here and could not be written yet. */
let unsaved: PreferencesPatch = {};

function change(patch: PreferencesPatch): void {
  Object.assign(record, patch, { ai: { ...record.ai, ...patch.ai } });
}

function load(): boolean {
  let text: string | null;
  try {
    text = readAgain(PREFERENCES_KEY);
  } catch {
    return false;
  }
  // A damaged text is no reason not to play: the defaults serve.
  const loaded = over(DEFAULTS, parsed(text));
  Object.assign(record, loaded, { ai: over(DEFAULTS.ai, loaded.ai) });
  change(unsaved);
  return true;
}

function get(): Preferences {
  isLoaded ||= load();
  return record;
}

function apply(): void {
  prefs.shown?.(appearance(get()));
}

function set(patch: PreferencesPatch): Preferences {
  unsaved = { ...unsaved, ...patch, ai: { ...unsaved.ai, ...patch.ai } };
  change(patch);
  try {
    // Another window may have changed others since: only what was changed here is written.
    isLoaded = load();
    if (!isLoaded) throw new Error("The stored settings could not be read.");
    store.setItem(PREFERENCES_KEY, JSON.stringify(record));
    unsaved = {};
  } catch {
    TW.ui?.toast("Could not save settings", "bad");
  }
  apply();
  event.changed();
  return record;
}

/** Another window has changed the stored settings. */
function follow(): void {
  isLoaded = load();
  apply();
  event.changed();
}

/** The settings of this device, which hold for every campaign. */
export const prefs = {
  DEFAULTS,
  /** Always the same record, changed in place by `set`. */
  get,
  set,
  follow,
  onChange(listener: (preferences: Preferences) => void): void {
    event.onChange(() => listener(get()));
  },
  apply,
  /** Set by the shell: puts the appearance on the page. */
  shown: undefined as ((appearance: Appearance) => void) | undefined,
};

/** True when the operating system asks for less movement. */
export function reducedMotion(): boolean {
  const scope = globalThis as { matchMedia?: (query: string) => { matches: boolean } };
  return scope.matchMedia?.("(prefers-reduced-motion: reduce)").matches ?? false;
}

declare module "../../tw" {
  interface Modules {
    prefs: typeof prefs;
    reducedMotion: typeof reducedMotion;
  }
}

TW.prefs = prefs;
TW.reducedMotion = reducedMotion;
