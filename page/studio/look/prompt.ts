/*
 * Turns a stored studio look into one paragraph for a portrait painter. The stored value first
 * passes through normalize, so the later lookups work with a complete look. Labels then come from
 * the catalogue, the eras of the worn pieces decide the style, and the style picks the materials.
 */
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { catalogue } from "../catalogue";
import type { Body, Item } from "../catalogue/types";
import { color } from "./colors";
import { normalize, type StudioLook } from "./look";
import { classOf } from "./start";

/**
 * The keys are the two strings that style can take in prompt, so a change to one must be made in
 * both.
 */
const MATERIALS = {
  fantasy: "cloth and worn steel",
  "modern military": "ripstop cloth, woven nylon and ballistic composite",
};

/**
 * The piece "helm" gets words about hair even without coversHair; other pieces only with it.
 */
function headgear({ head }: StudioLook, worn: Item): string {
  if (head !== "helm" && !worn.coversHair) return worn.label;
  const hair = worn.hairClip
    ? "hair falls from beneath the helmet rim"
    : "hair covered by the helmet";
  return `${worn.label}, ${hair}`;
}

/** The look in words, for a tool that paints portraits; nothing for what is no look. */
export function prompt(hero: PortraitSubject, stored: unknown): string {
  const look = normalize(stored);
  if (!look) return "";
  const { ancestry, sex, build, layers } = catalogue.body[look.body] as Body;
  const clothing = catalogue.clothing[look.clothing] as Item;
  // The body's own entry for this piece is spread last, so its fields win over the general record.
  const head = { ...(catalogue.head[look.head] as Item), ...layers.head?.[look.head] };
  const extras = look.accessories.map((id) => catalogue.accessories[id] as Item);
  // One modern piece is enough, even an accessory; the background has no say.
  const isModern = [clothing, head, ...extras].some(({ era }) => era === "modern");
  const style = isModern ? "modern military" : "fantasy";
  const skin = `${catalogue.skin[look.skin]?.label}${look.skin === "custom" ? ` ${look.skinColor}` : ""}`;
  const scene = look.background !== "none" && catalogue.background[look.background]?.label;
  const sentences = [
    `Photorealistic ${style} character portrait of ${hero.name || "an adventurer"}, ${classOf(hero) || "adventurer"}.`,
    `Adult ${ancestry}, ${sex}, ${build} build, neutral confident expression.`,
    `Skin: ${skin}.`,
    `Hair: ${catalogue.hair[look.hair]?.label}, ${color(look, "hair").label}.`,
    `Facial hair: ${catalogue.beard[look.beard]?.label}, ${color(look, "beard").label}.`,
    `Accessories: ${extras.map(({ label }) => label).join(", ") || "none"}.`,
    `Clothing: ${clothing.label}.`,
    `Headgear: ${headgear(look, head)}.`,
    `Physically realistic ${MATERIALS[style]}; soft warm left light and cool right rim.`,
    "No text or logos.",
    scene && `Background scene: ${scene}.`,
  ];
  // Without a scene the last entry is falsy and drops out here.
  return sentences.filter(Boolean).join(" ");
}
