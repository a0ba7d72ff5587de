import { definitions } from "../page/art/drawing/definitions";
import { dragonHead } from "../page/art/drawing/dragon";
import { ears, horns } from "../page/art/drawing/ears-and-horns";
import { head } from "../page/art/drawing/head";
import { type Sitter, sitterOf } from "../page/art/drawing/sitter";
import type { Look } from "../page/art/look/look";
import { html, type Markup } from "../page/basics/markup";
import { inPicture, type Landmarks, landmarksOf } from "../page/studio/catalogue/landmarks";
import { FIRST_BODY } from "../page/studio/catalogue/pictures";

/** The light behind everybody: what is worn goes with any skin, so it has one colour. */
export const LANTERN = "#f3bd7c";

/** The ids of the faces' own paints, in a picture that holds nobody else. */
const PREFIX = "f";

/** Shown only where an old look names it: the first body once more, from closer. */
const BUST = "human_m";
const bust = (): Landmarks => ({
  ...landmarksOf(FIRST_BODY),
  id: BUST,
  mouth: [512, 320],
  unit: 5.6,
});

export const modelOf = (id: string): Landmarks => (id === BUST ? bust() : landmarksOf(id));

/** The body as the painters of the drawn faces see it: its own face, no hair, nothing worn. */
export function sitterFor(body: Landmarks, more: Partial<Look> = {}): Sitter {
  const look: Look = {
    sex: body.sex === "feminine" ? "female" : "male",
    face: body.face,
    age: "adult",
    skin: body.skin,
    eyes: body.eyes,
    eyeShape: "almond",
    brows: body.brows ?? "natural",
    nose: body.nose ?? "straight",
    mouth: body.lips ?? "neutral",
    hair: "bald",
    hairColor: "#4a3226",
    beard: "none",
    outfit: "#7a5a3a",
    outfitStyle: "tunic",
    pattern: "none",
    head: "none",
    mark: "none",
    horns: body.horns ?? "none",
    ears: "auto",
    bg: "plain",
    gear: [],
    ...more,
  };
  return { ...sitterOf(look, body.ancestry, PREFIX, false), rim: LANTERN };
}

export const paintsFor = (sitter: Sitter): Markup => definitions(sitter, PREFIX);

export const headOf = (sitter: Sitter): Markup =>
  sitter.species === "Dragonborn"
    ? dragonHead(sitter)
    : html`${ears(sitter)}${head(sitter, "")}${horns(sitter)}`;

/** What is painted in the faces' own units, on the body's full picture. */
export function inPlace(body: Landmarks, painting: Markup): Markup {
  const [x, y] = inPicture(body, 0, 0).map((value) => value.toFixed(3));
  return html`<g transform="translate(${x} ${y}) scale(${body.unit.toFixed(4)})" stroke-linecap="round" stroke-linejoin="round">${painting}</g>`;
}
