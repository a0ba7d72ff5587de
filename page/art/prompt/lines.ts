/*
 * Writes the prompt for a painted portrait from the facts of one hero. Small functions each word
 * one aspect, such as the hair or the clothing, and linesOf() puts them in order under their
 * labels. An aspect with nothing to tell returns an empty string, which falls out at the end.
 * Phrases come from the tables beside this one; a choice that a table doesn't know gets a general
 * wording in most places.
 */
import { own } from "../../basics/data";
import { CAMO } from "../drawing/camouflage";
import { SKIN } from "../look/colors";
import { OPTIONS, type OptionKey } from "../look/options";
import { GEAR, HEAD, OUTFIT, PATTERN } from "./clothes";
import { colorName } from "./colors";
import type { Facts } from "./facts";
import * as phrases from "./phrases";

/** The phrase of a look that may come from a newer version, or from a friend's. */
const phrase = (table: Readonly<Record<string, string>>, value: string, otherwise = ""): string =>
  own(table, value) ?? otherwise;

/**
 * The option's label in lower case; a value without an option is told as it stands.
 */
const word = (field: OptionKey, value = ""): string =>
  (own(OPTIONS[field], value)?.label ?? value).toLowerCase();

const isChosen = (value: string | undefined): boolean => !!value && value !== "none";

function subject({ look, species, isMan, role, weapon }: Facts): string {
  const age = phrase(phrases.AGE, look.age, "adult");
  // The first row that matches wins, so the table has to keep "Half-Orc" above "Orc". A species
  // without a row is named by its own word.
  const kind = phrases.SPECIES.find(([words]) => words.test(species))?.[1] ?? species.toLowerCase();
  const [sex, noun, pronoun, possessive] = isMan
    ? ["male", "man", "He", "his"]
    : ["female", "woman", "She", "her"];
  // An empty weapon makes this empty, and an empty role drops the whole sentence. "Fighter —
  // greatsword" ends as "He is a fighter and carries a greatsword, visible over his shoulder."
  const carries = weapon && ` and carries a ${weapon}, visible over ${possessive} shoulder`;
  const trade = role && ` ${pronoun} is a ${role}${carries}.`;
  const article = /^[aeiou]/i.test(age) ? "an" : "a";
  return `Subject: ${article} ${age} ${sex} ${kind}. ${pronoun} is clearly a ${noun}.${trade}`;
}

function skin({ look, isScaled, hasOwnSkin }: Facts): string {
  if (hasOwnSkin) return `${colorName(look.skin)} ${isScaled ? "scales" : "skin"}`;
  // The tone is found by position: the third colour of SKIN is the third word, "light". A colour
  // that isn't in SKIN has the index -1 and becomes "medium".
  return `${phrases.SKIN_TONES[SKIN.indexOf(look.skin)] ?? "medium"} skin`;
}

function face(facts: Facts): string {
  const { look } = facts;
  const ears = phrase(phrases.EARS, look.ears);
  const parts = [
    `${word("face", look.face)} face`,
    skin(facts),
    `${colorName(look.eyes)} eyes (${word("eyeShape", look.eyeShape)})`,
    `${word("brows", look.brows)} eyebrows`,
    `${word("nose", look.nose)} nose`,
    phrase(phrases.MOUTH, look.mouth, "a calm expression"),
  ];
  // Ears left on "auto" have an empty phrase, so their sentence is left out.
  return `Face: ${parts.join(", ")}.${ears && ` Ears: ${ears}.`}`;
}

/**
 * Read without a fallback once a head counts as covered, so each helmet in the list of
 * outfit-options needs its words here.
 */
const HELMETS: Readonly<Record<string, string>> = {
  helm: "a steel helmet",
  combat: "a combat helmet",
  crested: "a bronze crested helmet",
};

/**
 * The order of the cases matters: scales leave no hair at all, then come the things that hide it,
 * and only a bare or lightly covered head gets its hairstyle told.
 */
function hair({ look, isScaled, isCovered, isMan, hairColor }: Facts): string {
  const possessive = isMan ? "his" : "her";
  const isBald = look.hair === "bald";
  if (isScaled) return "no hair (a scaled head with small horn-like frills)";
  if (look.head === "balaclava") return "hidden under a black balaclava";
  if (isCovered) {
    const sides = isBald ? "" : `, with a little ${hairColor} hair showing at the sides`;
    return `${HELMETS[look.head]} that covers the whole top of ${possessive} head${sides}`;
  }
  if (look.head === "hood") {
    return `a hood up over ${possessive} head${isBald ? "" : `, ${hairColor} hair showing`}`;
  }
  const style = phrase(phrases.HAIR, look.hair, "short hair");
  return isBald ? style : `${style}, colour: ${hairColor}`;
}

function beard({ look, isScaled, isMan, hairColor }: Facts): string {
  if (isScaled) return "";
  // For a man the missing beard is said aloud; for a woman the empty text drops the line.
  if (!isChosen(look.beard)) return isMan ? "clean-shaven, no beard" : "";
  const style = phrase(phrases.BEARD, look.beard, word("beard", look.beard));
  return `${style}, colour: ${hairColor} (the beard is clearly visible and covers the jaw)`;
}

function clothing({ look, isCamouflaged }: Facts): string {
  const color = isCamouflaged
    ? `in ${phrase(PATTERN, look.pattern)}`
    : `main colour ${colorName(look.outfit)}`;
  return `${phrase(OUTFIT, look.outfitStyle, "adventuring clothes")}, ${color}`;
}

function headwear({ look, isCamouflaged }: Facts): string {
  const outfit = colorName(look.outfit);
  const uniform = "in the same camouflage as the uniform";
  const colors: Readonly<Record<string, string>> = {
    outfit,
    cloth: isCamouflaged ? colorName(CAMO[look.pattern]!.base) : outfit,
    hat: isCamouflaged ? uniform : `in ${outfit}`,
    cover: isCamouflaged ? `with a helmet cover ${uniform}` : "olive drab",
  };
  // Fills the first brace only, so a phrase may hold one, and its word must be a key of colors.
  // With a brown outfit and no camouflage, "a baseball cap {hat}" becomes "a baseball cap in
  // brown".
  return phrase(HEAD, look.head).replace(/\{(\w+)\}/, (_, name: string) => colors[name]!);
}

function gear({ look, gear: pieces }: Facts): string {
  // Night-vision goggles sit on a "helmet" mount with these three, and on a "head" mount with
  // other headwear or none.
  const mount = ["combat", "helm", "crested"].includes(look.head) ? "helmet" : "head";
  return pieces.map((piece) => phrase(GEAR, piece).replace("{mount}", mount)).join("; ");
}

function reminder({ look, isScaled, isMan, hairColor }: Facts): string {
  const noun = isMan ? "man" : "woman";
  // Stubble is told under facial hair but isn't repeated here as a beard.
  const isBearded = isMan && !isScaled && isChosen(look.beard) && look.beard !== "stubble";
  if (!isBearded) return `Reminder: a ${noun}.`;
  return `Reminder: a ${noun} with ${phrase(phrases.BEARD, look.beard, "a beard")} in ${hairColor}.`;
}

/**
 * An empty text stays empty, without its label, so that the filter in linesOf() can take it out.
 */
const line = (label: string, text: string): string => text && `${label}: ${text}.`;

/** The whole prompt, a line for each aspect of the look; an empty one is left out. */
export function linesOf(facts: Facts): string[] {
  const { look, era, isCovered, isMilitary } = facts;
  // The military wording replaces the style in the modern era alone; camouflage in an earlier era
  // keeps that era's style.
  const style = era === "modern" && isMilitary ? "modern military" : phrases.STYLE[era];
  const horns = isChosen(look.horns) && !isCovered ? word("horns", look.horns) : "";
  return [
    `Create ONE realistic portrait image of a single ${phrases.GENRE[era]} character. Follow every detail below exactly — do not change the character's sex, hair, facial hair, colours or gear.`,
    subject(facts),
    face(facts),
    line("Hair", hair(facts)),
    line("Facial hair", beard(facts)),
    line("Horns", horns && `${horns} dark horns growing from the forehead`),
    line("Clothing", clothing(facts)),
    line(isCovered ? "Headgear" : "Wearing", headwear(facts)),
    line("Gear", gear(facts)),
    line("Distinctive mark", phrase(phrases.MARK, look.mark)),
    `Background: ${phrase(phrases.BACKDROP, look.bg, "a dark backdrop")}, softly out of focus.`,
    "Framing: head and shoulders, looking slightly off-camera, soft rim light, realistic face and natural skin texture.",
    `Style: realistic high-fidelity ${style} video game concept art, modern AAA game look, cinematic volumetric lighting, painterly-photoreal. Square 1:1. No text, letters, logos, watermark or frame.`,
    reminder(facts),
  ].filter(Boolean);
}
