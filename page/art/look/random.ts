/*
 * Rolls a look by taking the defaults for a randomly named hero and replacing many of their fields
 * with random values. Choices from option tables are limited to the era, and species rules still
 * hold for skin, beard and scaled heads. Each call rolls anew.
 */
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { EYES, fantasyFor, HAIR_COLORS, OUTFIT, SKIN } from "./colors";
import { defaults } from "./defaults";
import { type Era, eraOf } from "./eras";
import { type Look, textsOf } from "./look";
import { type OptionKey, order } from "./options";

/**
 * `Math.random()` stays below 1, so the index stays inside the list; an empty list gives
 * undefined.
 */
const any = <Value>(list: readonly Value[]): Value =>
  list[Math.floor(Math.random() * list.length)]!;

const happens = (chance: number): boolean => Math.random() < chance;

/** A surprising look that still fits the hero's species, class and era. */
export function random(hero: PortraitSubject, era: Era = eraOf(hero)): Look {
  const { species } = textsOf(hero);
  // The random name varies what isn't rolled below, such as the outfit style when no class is
  // known.
  const look = defaults({ ...hero, name: String(Math.random()) }, era);
  const one = (key: OptionKey): string => any(order(key, era).mine);
  // Outside the modern era no pattern is left without "none", so patterns are asked for only when
  // `isCamouflaged` holds.
  const worn = (key: OptionKey): string => any(order(key, era).mine.filter((v) => v !== "none"));
  const palette = fantasyFor(species);
  const piece = worn("gear");
  const sex = any(["male", "female"]);
  const isBeardless = sex === "female" || /Elf|Dragonborn/.test(species);
  const isCamouflaged = era === "modern" && (look.outfitStyle === "fatigues" || happens(0.3));
  return {
    ...look,
    sex,
    face: one("face"),
    eyeShape: one("eyeShape"),
    brows: one("brows"),
    nose: one("nose"),
    mouth: one("mouth"),
    hair: species.includes("Dragonborn") ? "bald" : one("hair"),
    beard: isBeardless ? "none" : one("beard"),
    skin: any(palette.length ? palette : SKIN),
    hairColor: any(HAIR_COLORS),
    eyes: any(EYES),
    outfit: any(OUTFIT),
    head: happens(0.35) ? one("head") : "none",
    mark: happens(0.3) ? one("mark") : "none",
    bg: one("bg"),
    gear: happens(0.6) && !look.gear.includes(piece) ? [...look.gear, piece] : look.gear,
    pattern: isCamouflaged ? worn("pattern") : look.pattern,
    age: any(["young", "adult", "adult", "weathered", "elder"]),
  };
}
