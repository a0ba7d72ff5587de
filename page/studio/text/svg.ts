/*
 * Puts a look together as one SVG picture. The stored value is normalized, the items are resolved
 * as this body wears them, and then the scene and the layers are drawn from back to front. The
 * drawing functions share a sheet: they return the visible markup and push the clips, masks and
 * shadows it refers to onto the sheet's definitions. The definitions may therefore be written out
 * only after the content has been made.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { clamp } from "../../basics/numbers";
import { catalogue } from "../catalogue";
import type { Body, Color, Item, Placement, Scene } from "../catalogue/types";
import { color } from "../look/colors";
import { normalize, type StudioLook } from "../look/look";
import { cutFor } from "./cut-outs";
import { FOLDER, mask, whole } from "./shapes";
import { outfitBodyMask, outfitNeckSkin, skinColor, skinLayer, skinSource } from "./skin";

type Layer = "body" | "clothing" | "hair" | "beard" | "head" | "accessories";

/** One picture being put together. */
interface Sheet {
  look: StudioLook;
  body: Body;
  /** Begins every id, so that several pictures on a page never share one. */
  prefix: string;
  /**
   * Still grows while the layers are drawn; the functions push to this very array, so it must not
   * be replaced by a copy.
   */
  defs: Markup[];
  outfit: Item;
  head: Item;
  /** Hides the clothes painted on the body, where the outfit takes their place. */
  bare?: string;
}

/**
 * Counts the pictures since the page was loaded, and gives each its prefix.
 */
let drawn = 0;

/** An item as the body wears it. */
const wornOn = (body: Body, layer: Exclude<Layer, "body">, id: string): Item => ({
  ...catalogue[layer][id]!,
  ...body.layers[layer]?.[id],
});

const wearsHelmet = ({ look, head }: Sheet): boolean =>
  look.head === "helm" || Boolean(head.coversHair);

/**
 * Takes the colour out first, so that the slopes act on a plain grey: 0.6 with a slope of 0.5 and
 * a lift of 0.1 becomes 0.4. Without rgb there is no filter, and filterOf then names none either.
 */
function tint(id: string, { rgb, lift }: Pick<Color, "rgb" | "lift">): Markup {
  if (!rgb) return nothing;
  const functions = rgb.map(
    (slope, at) =>
      html`<feFunc${["R", "G", "B"][at]!} type="linear" slope="${slope}" intercept="${lift ?? 0}"/>`,
  );
  return html`<filter id="${id}" color-interpolation-filters="sRGB"><feColorMatrix type="saturate" values="0"/><feComponentTransfer>${functions}</feComponentTransfer></filter>`;
}

/** The hair's own place, or as it falls from under a helmet; nothing when the helmet hides it. */
function hairRecord(sheet: Sheet, record: Placement): Placement | undefined {
  // Under a helmet, hair drawn for that helmet goes before a cut at its rim. With neither,
  // undefined makes layerOf leave the hair out.
  if (!wearsHelmet(sheet)) return record;
  const { hairLayers, hairClip } = sheet.head;
  const fitted = hairLayers?.[sheet.look.hair];
  if (fitted) return { ...record, ...fitted };
  return hairClip ? { ...record, clipOut: hairClip } : undefined;
}

/**
 * The dark painting comes first, because the recoloured copy is made from the same file. A painted
 * complexion is used just where nothing is recoloured; otherwise the body's own picture lies
 * beneath.
 */
function bodyRecord({ look, body }: Sheet): Placement {
  const painted = skinColor(look) ? undefined : body.complexions?.[look.skin];
  return { file: (skinSource(look) ?? painted ?? body).file };
}

/**
 * Expects a head with a shadow. Each call adds a definition, so it may run once per sheet, or the
 * id would appear twice.
 */
function shadowFilter({ prefix, defs, head }: Sheet): string {
  const { dx, dy, blur, opacity } = head.shadow!;
  const id = `${prefix}-helmet-shadow`;
  defs.push(
    html`<filter id="${id}" x="-10%" y="-10%" width="120%" height="120%" color-interpolation-filters="sRGB"><feDropShadow dx="${dx}" dy="${dy}" stdDeviation="${blur}" flood-color="#000" flood-opacity="${opacity}"/></filter>`,
  );
  return id;
}

/**
 * The hair and beard ids must match those that picture gives its tints.
 */
function filterOf(sheet: Sheet, layer: Layer): string | undefined {
  const { look, prefix, head } = sheet;
  if (layer === "hair" || layer === "beard") {
    return color(look, layer).rgb && `${prefix}${layer}`;
  }
  return layer === "head" && head.shadow ? shadowFilter(sheet) : undefined;
}

/**
 * The path is added to a rectangle over the full space. Under the even-odd rule, what the path
 * encloses counts twice and drops out, while everything round it stays.
 */
function clipped({ defs }: Sheet, id: string, path: string, picture: Markup): Markup {
  defs.push(
    html`<clipPath id="${id}"><path clip-rule="evenodd" d="M0 0H1024V1536H0Z ${path}"/></clipPath>`,
  );
  return html`<g clip-path="url(#${id})">${picture}</g>`;
}

/** Only inside the body's outline, or only so above a height. */
function insideBody({ defs, body }: Sheet, id: string, above: unknown, picture: Markup): Markup {
  // The white rectangle opens the mask below the given height. With 650 it covers the remaining
  // 886 units, so only what lies above 650 is held to the outline; without a number the whole
  // picture is.
  const below =
    typeof above === "number" &&
    html`<rect x="0" y="${above}" width="1024" height="${1536 - above}" fill="#fff"/>`;
  defs.push(mask(id, "alpha", html`${whole("body-mask", body.file)}${below}`));
  return html`<g mask="url(#${id})">${picture}</g>`;
}

function image(layer: Layer, item: string, record: Placement, filter?: string): Markup {
  // The clip is merely noted on the image here; clipped carries it out on a group outside, so the
  // image's own transform doesn't move the cut.
  const { file, width = 1024, height = 1536, transform, clipOut } = record;
  return html`<image data-layer="${layer}" data-item="${item}"${
    clipOut && html` data-clip-out="${clipOut}"`
  } href="${FOLDER}${file}" width="${width}" height="${height}"${
    filter && html` filter="url(#${filter})"`
  }${transform && html` transform="${transform}"`}/>`;
}

/** Puts one layer of the look on the sheet; without a picture, nothing. */
function layerOf(sheet: Sheet, layer: Layer, item: string, worn: Placement): Markup {
  const { look, body, prefix } = sheet;
  const record = layer === "hair" ? hairRecord(sheet, worn) : worn;
  // Leaves before filterOf runs, so that a head without a picture adds no shadow to the
  // definitions.
  if (!record?.file) return nothing;
  const id = `${prefix}-${layer}-${item}`;
  let picture = image(layer, item, record, filterOf(sheet, layer));
  if (record.clipOut) picture = clipped(sheet, `${id}-clip`, record.clipOut, picture);
  // The skin joins the body before the bare mask goes round both; otherwise recoloured skin would
  // show where the outfit hides the body.
  if (layer === "body") {
    picture = html`${picture}${skinLayer(look, prefix)}`;
    if (sheet.bare) picture = html`<g mask="url(#${sheet.bare})">${picture}</g>`;
  }
  // Another painting may differ in outline from the body's own picture, so it is held to that one.
  // The height is tested by its type, because 0 is a valid height.
  const isRepainted = layer === "body" && record.file !== body.file && skinSource(look);
  const above = record.bodySilhouetteAbove;
  return isRepainted || record.bodySilhouette || typeof above === "number"
    ? insideBody(sheet, `${id}-body-silhouette`, above, picture)
    : picture;
}

/** The scene covers the whole view, from its middle. */
function backdrop({ look, body }: Sheet): Markup {
  const {
    file,
    width = 1024,
    height = 1536,
  }: Partial<Scene> = catalogue.background[look.background] ?? {};
  if (!file) return nothing;
  const [left, top, across, down] = body.crop.split(" ").map(Number) as [
    number,
    number,
    number,
    number,
  ];
  // The larger ratio covers the view and the excess is split evenly. A scene of 1024 by 1536 in a
  // view of 512 by 512 is scaled by 0.5 to 512 by 768, and starts 128 above the top edge.
  const scale = Math.max(across / width, down / height);
  const [w, h] = [width * scale, height * scale];
  return html`<image data-layer="background" data-item="${look.background}" x="${left + (across - w) / 2}" y="${top + (down - h) / 2}" width="${w}" height="${h}" preserveAspectRatio="xMidYMid slice" href="${FOLDER}${cutFor(file)?.file ?? file}"/>`;
}

function layers(sheet: Sheet): Markup {
  const { look, body, prefix, outfit, head } = sheet;
  const extras = look.accessories.map((id) => [id, wornOn(body, "accessories", id)] as const);
  // Accessories keep the look's order within each of the two groups, under the hair and over the
  // head.
  const put = (isOver: boolean): Markup[] =>
    extras
      .filter(([, record]) => Boolean(record.overHead) === isOver)
      .map(([id, record]) => layerOf(sheet, "accessories", id, record));
  return html`${layerOf(sheet, "body", look.body, bodyRecord(sheet))}${outfitNeckSkin(look, prefix, outfit)}${layerOf(sheet, "clothing", look.clothing, outfit)}${put(false)}${layerOf(sheet, "hair", look.hair, wornOn(body, "hair", look.hair))}${layerOf(sheet, "beard", look.beard, wornOn(body, "beard", look.beard))}${layerOf(sheet, "head", look.head, head)}${put(true)}`;
}

const [SMALLEST, USUAL, LARGEST] = [16, 96, 1600];

/** The layered picture of a look, from the full-size pictures; nothing for what is no look. */
export function picture(stored: unknown, size?: unknown): Markup {
  const look = normalize(stored);
  if (!look) return nothing;
  // Text such as "96", NaN and infinity get the usual size rather than being converted; finite
  // numbers are held within the bounds.
  const pixels =
    typeof size === "number" && Number.isFinite(size) ? clamp(size, SMALLEST, LARGEST) : USUAL;
  const body = catalogue.body[look.body]!;
  const prefix = `appearance${++drawn}`;
  const outfit = wornOn(body, "clothing", look.clothing);
  const head = wornOn(body, "head", look.head);
  // False or undefined when the outfit leaves the painted clothes alone or the body has no skin
  // mask; the sheet then has no bare at all.
  const bare = outfit.replacesOutfit && outfitBodyMask(look.body, prefix, outfit);
  const defs = [
    tint(`${prefix}hair`, color(look, "hair")),
    tint(`${prefix}beard`, color(look, "beard")),
    bare ? bare.definition : nothing,
  ];
  const sheet: Sheet = { look, body, prefix, defs, outfit, head, ...(bare && { bare: bare.id }) };
  // Must come before the definitions are written below: drawing is what adds the clips, masks and
  // shadows to them.
  const content = html`${backdrop(sheet)}${layers(sheet)}`;
  return html`<svg xmlns="http://www.w3.org/2000/svg" class="pt-svg appearance-model" role="img" aria-label="Realistic character appearance" width="${pixels}" height="${pixels}" viewBox="${body.crop}"><defs>${defs}</defs>${content}</svg>`;
}
