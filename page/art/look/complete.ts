import { isKeyOf, isRecord, type Loose } from "../../basics/data";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { painted } from "../paintings/closest";
import { defaults } from "./defaults";
import { COLOR_FIELDS, type Look } from "./look";
import { OPTIONS, type OptionKey } from "./options";

const COLOR = /^#[0-9a-f]{6}$/i;

/**
 * A look comes from friends too: an address elsewhere would tell a stranger who looks at the
 * hero, and when.
 */
const OWN_PICTURE = /^(?:art\/portraits\/[\w-]+\.jpg$|data:image\/)/;

function isColor(value: unknown): boolean {
  return typeof value === "string" && COLOR.test(value);
}

function gearOf(value: unknown): string[] {
  if (!Array.isArray(value)) return [];
  return value.filter((piece) => piece !== "none" && isKeyOf(OPTIONS.gear, piece));
}

/** What the saved record may say; what it can't is left to the default. */
function readable(saved: Loose): Partial<Look> {
  const look: Loose = { ...saved };
  for (const key of Object.keys(OPTIONS) as OptionKey[]) {
    if (key !== "gear" && typeof look[key] !== "string") delete look[key];
  }
  for (const key of COLOR_FIELDS) {
    if (!isColor(look[key])) delete look[key];
  }
  if ("gear" in look) look.gear = gearOf(look.gear);
  // Whatever an unknown pattern was, the era's own isn't it.
  const isPattern = isKeyOf(OPTIONS.pattern, saved.pattern as string);
  if ("pattern" in saved && !isPattern) look.pattern = "none";
  if (typeof look.image !== "string" || !OWN_PICTURE.test(look.image)) delete look.image;
  return look;
}

/** What old saves kept in one field. */
const EXTRAS: Readonly<Record<string, "head" | "mark">> = {
  hood: "head",
  helm: "head",
  circlet: "head",
  eyepatch: "mark",
  scar: "mark",
  warpaint: "mark",
};

/** The hero's look, complete and clean: whatever draws or reads one asks here. */
export function of(hero: PortraitSubject): Look {
  const stored = isRecord(hero.portrait) ? hero.portrait : undefined;
  const saved = readable(stored ?? {});
  // Who chose their clothes keeps them in every era.
  const look: Look = {
    ...(saved.outfitStyle ? defaults(hero, "medieval") : defaults(hero)),
    ...saved,
  };
  if (!saved.sex && look.beard !== "none") look.sex = "male";
  const slot = isKeyOf(EXTRAS, saved.extra) ? EXTRAS[saved.extra] : undefined;
  if (slot && !saved[slot]) look[slot] = saved.extra!;
  if (look.paintedDefault) {
    delete look.image;
    delete look.paintedDefault;
  }
  if (look.image || look.drawn) return look;
  const image = painted({ ...hero, portrait: stored && { ...look } });
  return image ? { ...look, image, paintedDefault: true } : look;
}
