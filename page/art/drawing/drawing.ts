import { html, Markup } from "../../basics/markup";
import { hashOf } from "../../basics/seeds";
import type { Look } from "../look/look";
import { backdrop } from "./backdrop";
import { neck, rim } from "./body";
import { clothes } from "./clothes";
import { definitions } from "./definitions";
import { dragonHead } from "./dragon";
import { ears, horns } from "./ears-and-horns";
import { gearOnBody } from "./gear-on-body";
import { gearOnHead } from "./gear-on-head";
import { frontHair, hairOver } from "./hair";
import { hairBehind, hairBeside, locks } from "./hair-behind";
import { head } from "./head";
import { headwear, hoodLining } from "./headwear";
import { type Sitter, sitterOf } from "./sitter";

/** At this width and below the face comes closer, and nothing fine is drawn. */
const SMALL = 72;

const TALL_HAIR = ["mohawk", "bun", "topknot", "wild"];
const TALL_HEADS = ["tophat", "bicorne", "crested", "cowboy", "boonie", "bones"];

/** The part of the drawing that is seen. */
function frameOf({ look, species, hairStyle, isSmall }: Sitter): string {
  if (!isSmall) return "0 0 120 120";
  const isTall =
    species.includes("Dragonborn") ||
    ["straight", "curved"].includes(look.horns) ||
    TALL_HAIR.includes(hairStyle) ||
    TALL_HEADS.includes(look.head);
  const side = 120 / (isTall ? 1.12 : 1.28);
  const [left, top] = [60 - side / 2, (isTall ? 53 : 56) - side / 2];
  return [left, top, side, side].map((value) => value.toFixed(1)).join(" ");
}

/** Head, ears and hair of everybody but the Dragonborn. */
function face(sitter: Sitter): Markup {
  const hair = frontHair(sitter);
  // Long hair has the lantern's light on the mass behind the head.
  const isFlowing = ["long", "locks"].includes(sitter.hairStyle);
  return html`
    ${hair && !isFlowing && rim(hair, sitter.rim)}
    ${ears(sitter)}
    ${head(sitter, hair)}
    ${sitter.hairStyle === "locks" && sitter.look.head !== "hood" && locks(sitter)}
    ${hairOver(sitter, hair)}`;
}

/** The drawn look, from the wall behind the hero to the glasses before their eyes. */
export function drawing(look: Look, name: string, species: string, size: number): Markup {
  const prefix = `p${hashOf(JSON.stringify(look) + name + species) % 1_000_000}`;
  const sitter = sitterOf(look, species, prefix, size <= SMALL);
  const isDragon = species.includes("Dragonborn");
  const picture = html`<svg class="pt-svg" viewBox="${frameOf(sitter)}" width="${size}" height="${size}" stroke-linecap="round" stroke-linejoin="round" role="img" aria-label="${name} portrait">
    ${definitions(sitter, prefix)}
    ${backdrop(sitter)}
    ${hairBehind(sitter)}
    ${look.head === "hood" && hoodLining(sitter)}
    ${clothes(sitter)}
    ${neck(sitter)}
    ${hairBeside(sitter)}
    ${gearOnBody(sitter)}
    ${isDragon ? dragonHead(sitter) : face(sitter)}
    ${horns(sitter)}
    ${headwear(sitter)}
    ${gearOnHead(sitter)}
  </svg>`;
  // The page would keep every blank between two shapes as a text of its own.
  return new Markup(picture.text.replace(/>\s+</g, "><"));
}
