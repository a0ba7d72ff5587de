import { own } from "../page/basics/data";
import { html, type Markup } from "../page/basics/markup";
import type { Landmarks } from "../page/studio/catalogue/landmarks";
import { FIRST_BODY, type Picture } from "../page/studio/catalogue/pictures";
import { paintBody, paintNeck, paintSkinMask } from "./body";
import { chain } from "./garments/chain";
import { amulet, hat } from "./garments/headgear";
import { leather } from "./garments/leather";
import { carrier, fatigues, optic, rifle } from "./garments/modern";
import { plate } from "./garments/plate";
import { robe } from "./garments/robe";
import { cloak, fur, tunic } from "./garments/travelling";
import { beard, helmetHair, longHair, shortHair } from "./hair";
import { scene } from "./scenes";
import { inPlace, modelOf } from "./sitter";

type Painter = (body: Landmarks) => Markup;

/** One painter a garment, for all bodies, by the names of layer and item. */
const WORN: Readonly<Record<string, Painter>> = {
  "clothing plate": plate,
  "clothing leather": leather,
  "clothing robe": robe,
  "clothing chain": chain,
  "clothing tunic": tunic,
  "clothing cloak": cloak,
  "clothing fur": fur,
  "clothing fatigues": fatigues,
  "hair short": shortHair,
  "hair long": longHair,
  "beard short": beard,
  "head helm": hat("helm"),
  "head combat": hat("combat"),
  "head circlet": hat("circlet"),
  "head crown": hat("crown"),
  "accessories amulet": amulet,
  "accessories carrier": carrier,
  "accessories ar15": rifle,
  "accessories nvg": optic,
};

/** The part of a picture that is drawn, and how many pixels one of its units gets. */
export interface Frame {
  left: number;
  top: number;
  width: number;
  height: number;
  density: number;
}

/** As far as any view of a body reaches; heads rise above the full picture. */
const PEOPLE: Frame = { left: 150, top: -130, width: 724, height: 758, density: 1.25 };
/** A scene is 120 units of the drawn portraits wide, and as much higher as it is cut off. */
const SCENE: Frame = { left: 0, top: -30, width: 120, height: 180, density: 512 / 120 };

function person({ shows, body = FIRST_BODY, layer, item, skin }: Picture): Markup {
  const model = modelOf(body);
  const paint: Readonly<Record<string, () => Markup | undefined>> = {
    body: () => paintBody(model, skin),
    "skin-mask": () => paintSkinMask(model),
    "neck-skin": () => paintNeck(model),
    "helmet-hair": () => helmetHair(model),
    worn: () => own(WORN, `${layer} ${item}`)?.(model),
  };
  const painting = paint[shows]?.();
  if (!painting) throw new Error(`Nobody paints ${layer} "${item}".`);
  return inPlace(model, painting);
}

export interface Drawing {
  frame: Frame;
  svg: string;
}

/** The picture where it is worn, as a drawing that only has to be cut out. */
export function drawingOf(picture: Picture): Drawing {
  const isScene = picture.shows === "scene";
  const frame = isScene ? SCENE : PEOPLE;
  const { left, top, width, height, density } = frame;
  const painting = isScene ? scene(picture.item ?? "plain") : person(picture);
  const size = [width, height].map((units) => Math.round(units * density));
  const svg = html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="${left} ${top} ${width} ${height}" width="${size[0]}" height="${size[1]}">${painting}</svg>`;
  return { frame, svg: svg.text.replace(/>\s+</g, "><") };
}
