/*
 * Checks how a device's settings are read, changed and shared with other windows, against a store
 * in memory that a test can make fail. `device` loads the modules anew after each reset and hands
 * out the store, the toast and a view of the stored text. The tests then change settings through
 * `prefs` and compare its record with what reached the store.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { PREFERENCES_KEY } from "./keys";
import { DEFAULTS } from "./preference-defaults";

/**
 * Only the type comes in here: a plain import would load the module before a test has its store
 * ready.
 */
type Module = typeof import("./preferences");

/** A device that starts with this stored text. */
async function device(text?: string) {
  // `stored` reads this same map, so it shows what was really written, and null while there is
  // nothing.
  const texts = new Map(text === undefined ? [] : [[PREFERENCES_KEY, text]]);
  const { prefs, appearance }: Module = await import("./preferences");
  const storage = await import("./storage");
  const { TW } = await import("../../tw");
  const store = storage.memoryStore(texts);
  storage.useStore(store);
  const toast = vi.fn();
  TW.ui = { toast } as unknown as typeof TW.ui;
  const stored = (): unknown => JSON.parse(texts.get(PREFERENCES_KEY) ?? "null");
  return { prefs, appearance, store, stored, toast };
}

// The record, the loaded flag and the unsaved changes live at module level, so without this they
// would leak into the next test.
beforeEach(() => {
  vi.resetModules();
});
afterEach(() => {
  vi.unstubAllGlobals();
});

// Text that doesn't parse or is no record gives plain defaults. Otherwise a value is dropped when
// its `typeof` differs from the default's: null is an "object" where `diceVolume` is a number. A
// key without a default, such as `coopName`, has nothing to be compared with and stays.
test.each([
  { stored: undefined, changed: {} },
  { stored: "{broken", changed: {} },
  { stored: "[1]", changed: {} },
  { stored: '{"music":true,"coopName":"Ada"}', changed: { music: true, coopName: "Ada" } },
  { stored: '{"diceVolume":null,"ai":"fast","voiceRate":1.2}', changed: { voiceRate: 1.2 } },
  {
    stored: '{"ai":{"history":20,"autoRoll":"yes"}}',
    changed: { ai: { ...DEFAULTS.ai, history: 20 } },
  },
])("$stored reads with the defaults of all else", async ({ stored, changed }) => {
  const { prefs } = await device(stored);
  expect(prefs.get()).toEqual({ ...DEFAULTS, ...changed });
  expect(prefs.get()).toBe(prefs.get());
});

test("`set` merges the Game Master's part, saves, shows and tells, in this order", async () => {
  const { prefs, stored } = await device('{"diceCustom":{"ink":"red","base":"blue"}}');
  const steps: unknown[] = [];
  // Reading the store at the moment of showing proves that the write came first.
  prefs.shown = ({ classes }) => steps.push(classes["mode-imagination"], stored());
  prefs.onChange((preferences) => steps.push(preferences));
  const patch = { mode: "imagination", diceCustom: { ink: "gold" }, ai: { history: 6 } } as const;
  const after = prefs.set(patch);
  // Only `ai` is merged key by key; `diceCustom` is replaced whole, so its stored `base` is gone.
  const expected = { ...DEFAULTS, ...patch, ai: { ...DEFAULTS.ai, history: 6 } };
  expect(after).toBe(prefs.get());
  expect(steps).toEqual([true, expected, expected]);
  // The record has its own copy of `ai`, so a change must not reach the shared defaults.
  expect(prefs.DEFAULTS.ai.history).toBe(14);
});

test("a failed write keeps the change for this visit", async () => {
  const { prefs, store, toast, stored } = await device();
  const { setItem } = store;
  store.setItem = () => {
    throw new Error("full");
  };
  prefs.set({ music: true });
  expect(toast).toHaveBeenCalledWith("Could not save settings", "bad");
  store.setItem = setItem;
  // Even an empty patch writes, and carries along the `music` that the failed write left unsaved.
  prefs.set({});
  expect(stored()).toMatchObject({ music: true });
});

test("settings that can't be read for a while are not written over", async () => {
  const { prefs, store, stored } = await device('{"diceTheme":"bone"}');
  const { getItem } = store;
  store.getItem = () => {
    throw new Error("busy");
  };
  expect(prefs.get()).toEqual(DEFAULTS);
  prefs.set({ music: true });
  // With reading broken, `set` stops before its write, since writing defaults would cost the
  // player the stored `diceTheme`.
  expect(stored()).toEqual({ diceTheme: "bone" });
  expect(prefs.set({ sfx: false })).toMatchObject({ music: true, sfx: false });
  store.getItem = getItem;
  // The first set that can read again takes up "bone" from the store and lays all unsaved changes
  // over it.
  expect(prefs.set({ embers: false })).toMatchObject({ diceTheme: "bone", embers: false });
  expect(stored()).toMatchObject({ diceTheme: "bone", embers: false });
});

test("what another window has changed since stays changed", async () => {
  const { prefs, store, stored } = await device();
  prefs.set({ sfx: false, ai: { history: 6 } });
  const theirs = { music: true, sfx: true, coopName: "Ada", ai: { history: 6, autoRoll: true } };
  store.setItem(PREFERENCES_KEY, JSON.stringify(theirs));
  // The first set was written, so `sfx` no longer counts as unsaved and the other window's true
  // wins; just `embers` and `style` are laid over its text.
  prefs.set({ embers: false, ai: { style: "grim" } });
  const both = { ...theirs, embers: false, ai: { ...theirs.ai, style: "grim" } };
  expect(stored()).toMatchObject(both);
  const told = vi.fn();
  prefs.onChange(told);
  store.setItem(PREFERENCES_KEY, JSON.stringify({ ...both, music: false }));
  prefs.follow();
  expect([prefs.get().music, told.mock.calls.length]).toEqual([false, 1]);
});

// Named widths are looked up as own keys, so "constructor" finds nothing inherited. Numbers count
// from 900 up and are rounded: 1200.6 gives 1201, while 899 falls back to the normal width.
test.each([
  [undefined, "1680px"],
  ["wide", "2200px"],
  ["full", "100%"],
  ["1000", "1000px"],
  [1200.6, "1201px"],
  [899, "1680px"],
  ["constructor", "1680px"],
])("page width %s gives a frame of %s", async (pageWidth, frameWidth) => {
  const { appearance } = await device();
  expect(appearance({ ...DEFAULTS, pageWidth }).frameWidth).toBe(frameWidth);
});

// For undefined nothing is stubbed, and the answer has to be false without `matchMedia`.
test.each([true, false, undefined])("reduced motion: the system says %s", async (matches) => {
  const { reducedMotion }: Module = await import("./preferences");
  if (matches !== undefined) vi.stubGlobal("matchMedia", () => ({ matches }));
  expect(reducedMotion()).toBe(matches ?? false);
});
