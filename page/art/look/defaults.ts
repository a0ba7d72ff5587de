/*
 * Derives a complete look from a hero's name, species, class and era. A hash of name and species
 * is the seed, and the picks read it at different bit offsets, after fixed rules for some species.
 * Changing an offset, or the order or length of a picked list, redraws heroes who have no saved
 * look.
 */
import { hashOf } from "../../basics/seeds";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { EYES, fantasyFor, HAIR_COLORS, OUTFIT, SKIN } from "./colors";
import { CLASS_CLOTHES, classIn, eraClothes } from "./era-clothes";
import { type Era, eraOf } from "./eras";
import { type Look, textsOf } from "./look";
import { OPTIONS } from "./options";
import { CLASSIC_CLOTHES } from "./outfit-options";

type Pick = <Value>(list: readonly Value[], bits: number) => Value;

/** The hero's name and species choose from lists: always the same for the same hero. */
function picker(name: string, species: string): Pick {
  const seed = hashOf(`${name}|${species}`);
  // The unsigned shift keeps the index from going negative. With seed 1000, offset 3 and five
  // entries, 1000 >>> 3 is 125, and 125 % 5 is 0: the first entry. The list must not be empty.
  return (list, bits) => list[(seed >>> bits) % list.length]!;
}

const keys = (key: "face" | "eyeShape" | "brows" | "nose"): string[] => Object.keys(OPTIONS[key]);

function beardOf(species: string, pick: Pick): string {
  if (species.includes("Dwarf")) return "braided";
  if (/Elf|Dragonborn|Halfling/.test(species)) return "none";
  return pick(["none", "none", "stubble", "short", "goatee"], 13);
}

function faceOf(species: string, pick: Pick): string {
  if (/Dwarf|Half-Orc/.test(species)) return "square";
  return pick(species.includes("Elf") ? ["oval", "long", "heart"] : keys("face"), 2);
}

function noseOf(species: string, pick: Pick): string {
  if (species.includes("Half-Orc")) return "broad";
  return species.includes("Gnome") ? "long" : pick(keys("nose"), 6);
}

/**
 * Kept apart from the hair options, so that a style added there doesn't move these picks.
 */
const HAIR = [
  "short",
  "swept",
  "long",
  "ponytail",
  "braids",
  "curly",
  "bun",
  "undercut",
  "topknot",
];

/**
 * A saved beard other than "none" decides first. Otherwise the default beard does, picked here
 * from the same seed and offset as in `defaults`, so a bearded default is never female.
 */
export function defaultSex(hero: PortraitSubject): string {
  const { name, species } = textsOf(hero);
  const pick = picker(name, species);
  const saved = hero.portrait?.beard;
  const isBearded = (saved && saved !== "none") || beardOf(species, pick) !== "none";
  return isBearded ? "male" : pick(["male", "female"], 21);
}

/** The look of a hero for whom nobody has made one. */
export function defaults(hero: PortraitSubject, era: Era = eraOf(hero)): Look {
  const { name, species, className } = textsOf(hero);
  const pick = picker(name, species);
  const palette = fantasyFor(species);
  const ownClass = classIn(className);
  const isScaled = species.includes("Dragonborn");
  // The era's clothes are spread last and replace only the fields they name: a modern fighter's
  // "plate" becomes "fatigues", while a medieval one keeps it.
  const look: Look = {
    sex: defaultSex(hero),
    face: faceOf(species, pick),
    age: "adult",
    skin: pick(palette.length ? palette : SKIN, 1),
    eyes: /Tiefling|Dragonborn/.test(species) ? "#d9a441" : pick(EYES.slice(0, 8), 10),
    eyeShape: species.includes("Elf") ? "almond" : pick(keys("eyeShape"), 3),
    brows: pick(keys("brows"), 5),
    nose: noseOf(species, pick),
    mouth: pick(["neutral", "smile", "smirk", "stern"], 8),
    hair: isScaled ? "bald" : pick(HAIR, 4),
    hairColor: pick(HAIR_COLORS.slice(0, 10), 7),
    beard: beardOf(species, pick),
    outfit: pick(OUTFIT, 16),
    outfitStyle: ownClass ? CLASS_CLOTHES[ownClass]! : pick(CLASSIC_CLOTHES, 17),
    head: "none",
    mark: "none",
    horns: species.includes("Tiefling") ? "curved" : "none",
    ears: "auto",
    bg: "forge",
    pattern: "none",
    gear: [],
    ...eraClothes(era, className),
  };
  // This waits for the finished look, because the outfit may have come from the era.
  if (look.outfitStyle === "fatigues") {
    look.pattern = pick(["woodland", "marpatw", "multicam", "marpatd"], 9);
  }
  return look;
}
