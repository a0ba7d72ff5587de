import { changeEvent } from "../../basics/change-event";
import { isKeyOf, isRecord, type Loose, own } from "../../basics/data";
import { prefs } from "../../campaign/saves/preferences";
import { makeCustom } from "./design";
import { type DiceSet, THEMES } from "./themes";

const MOST_REMOTE = 8;

/** Sets of other players by their design, the oldest first: they are no choice of this player's. */
const remote = new Map<string, DiceSet>();

let isOwnBuilt = false;

const gone = changeEvent<[id: string]>();

/** Hears of each set whose painted faces no longer hold. */
export const onSetGone: (listener: (id: string) => void) => void = gone.onChange;

/** Gives the player's own set a new design. It stays the same record for the page's life. */
export function setCustom(design?: Loose): DiceSet {
  const target: DiceSet = THEMES.custom;
  // A field that the new design lacks must not stay from the old one.
  for (const field of Object.keys(target)) Reflect.deleteProperty(target, field);
  Object.assign(target, makeCustom(design ?? {}));
  isOwnBuilt ||= !!design;
  gone.changed("custom");
  return target;
}

setCustom();

/** The set by its id; Dragon's Hoard when there is none. */
export function setOf(id: string): DiceSet {
  const guest = remote.get(id);
  if (guest) return guest;
  if (id === "custom" && !isOwnBuilt) setCustom(prefs.get().diceCustom ?? {});
  return own<DiceSet>(THEMES, id) ?? THEMES.hoard;
}

function keyOf(design: Loose): string {
  let hash = 7;
  for (const character of JSON.stringify(design)) {
    hash = (Math.imul(hash, 31) + character.charCodeAt(0)) | 0;
  }
  return `remote-${hash.toString(36)}`;
}

function remember(design: Loose): string {
  const key = keyOf(design);
  if (remote.has(key)) return key;
  remote.set(key, makeCustom(design));
  const [oldest] = remote.keys();
  if (remote.size > MOST_REMOTE && oldest) {
    remote.delete(oldest);
    gone.changed(oldest);
  }
  return key;
}

/** The id of the set that somebody's dice style asks for, or nothing. */
export function themeFor(style: unknown): string | undefined {
  if (!isRecord(style)) return undefined;
  const { theme, custom } = style;
  if (theme === "custom") return isRecord(custom) ? remember(custom) : undefined;
  return typeof theme === "string" && isKeyOf(THEMES, theme) ? theme : undefined;
}
