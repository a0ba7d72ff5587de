import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { Preferences } from "../../campaign/saves/preference-defaults";
import { type PreferencesPatch, prefs } from "../../campaign/saves/preferences";
import type { ClickTable, FieldTable, Given } from "../../kit/delegate";
import { TW } from "../../tw";
import { choices } from "./choices";

/**
 * Controls that hold one preference each. A page says which preference, what it is called and
 * what may be chosen, and gets what draws the control; all of them share the handlers below.
 */

type Patch = Omit<PreferencesPatch, "ai">;
/** The preferences whose value is of this kind. */
type KeyOf<Kind> = {
  [Key in keyof Patch]-?: NonNullable<Patch[Key]> extends Kind ? Key : never;
}[keyof Patch];

interface Control<Key extends keyof Preferences> {
  key: Key;
  label: string;
  note?: string;
  /** What must happen once the new value is stored. */
  effect?(): unknown;
}

interface Tick extends Control<KeyOf<boolean>> {
  /** What the device can't do can't be ticked. */
  isOff?(): boolean;
}

interface Slider extends Control<KeyOf<number>> {
  least?: number;
  most: number;
  /** Stored with every step, for what can be seen or heard at once; else when it is let go. */
  live?: boolean;
}

interface Choice<Key extends keyof Patch> extends Control<Key> {
  options: readonly (readonly [value: Patch[Key] & string, label: string])[];
}

interface Handler {
  /** What the given value changes. */
  patch(value: Given): Patch;
  effect?(): unknown;
}

const handlers = new Map<string, Handler>();

/** Preferences are changed with a record, and a computed key would forget the value's type. */
function one<Key extends keyof Patch>(key: Key, value: Patch[Key]): Patch {
  const patch: Patch = {};
  patch[key] = value;
  return patch;
}

const words = (label: string, note = ""): Markup =>
  html`<span><b>${label}</b>${note && html`<small>${note}</small>`}</span>`;

/** A line of Settings: what it is called, what it does, and its control. */
export function setting(label: string, control: Markup, note?: string): Markup {
  return html`<div class="setting">${words(label, note)}${control}</div>`;
}

/** The box alone, for a page that places the words itself. */
export function tickBox({ key, isOff, effect }: Omit<Tick, "label" | "note">): () => Markup {
  handlers.set(key, { patch: (value) => one(key, value === true), effect });
  return () => html`
    <input type="checkbox" data-field="pref" data-pref="${key}"${prefs.get()[key] && html` checked`}${isOff?.() && html` disabled`}>`;
}

export function tick(control: Tick): () => Markup {
  const box = tickBox(control);
  return () => html`<label class="setting">${words(control.label, control.note)}${box()}</label>`;
}

/** The slider alone; only a screen reader says its name. */
export function range({ key, label, least = 0, most, live, effect }: Slider): () => Markup {
  handlers.set(key, { patch: (value) => one(key, Number(value)), effect });
  return () => html`
    <input type="range" min="${least}" max="${most}" step="0.05" value="${prefs.get()[key]}"
      aria-label="${label}" aria-valuetext="${Math.round(num(prefs.get()[key]) * 100)} %" data-field="${live ? "live" : "pref"}" data-pref="${key}">`;
}

export function slider(control: Slider): () => Markup {
  const input = range(control);
  return () => setting(control.label, input(), control.note);
}

export function choice<Key extends keyof Patch>(control: Choice<Key>): () => Markup {
  const { key, label, options, note, effect } = control;
  const patch = (value: Given): Patch => {
    const taken = options.find(([option]) => option === value);
    return taken ? one(key, taken[0]) : {};
  };
  handlers.set(key, { patch, effect });
  return () =>
    setting(
      label,
      choices(
        label,
        options.map(([value, name]) => ({
          label: name,
          hook: html`data-act="choose" data-pref="${key}" data-value="${value}"`,
          on: prefs.get()[key] === value,
        })),
      ),
      note,
    );
}

function set(key: string | undefined, value: Given): void {
  const handler = handlers.get(key ?? "");
  if (!handler) return;
  prefs.set(handler.patch(value));
  handler.effect?.();
}

export const preferenceFields: { typing: FieldTable; done: FieldTable } = {
  typing: { live: (value, { pref }) => set(pref, value) },
  done: { pref: (value, { pref }) => set(pref, value) },
};

export const preferenceClicks: ClickTable = {
  choose({ pref, value = "" }) {
    set(pref, value);
    TW.render?.();
  },
};
