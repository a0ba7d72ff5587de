/*
 * Recolours painted skin in SVG. A look yields a target colour and the painting to start from;
 * from the two a table per channel is made, which becomes a filter on a picture. That picture is
 * laid over the body through a luminance mask, where white shows it and black hides it. Outfits
 * use the same masks and filters to decide which skin stays visible and to colour an open collar.
 * Ids start with the caller's prefix, and the finished tables are the one thing kept between
 * calls.
 */
import { own } from "../../basics/data";
import { html, type Markup, nothing } from "../../basics/markup";
import { catalogue } from "../catalogue";
import type { Complexion, Placement, SkinMask } from "../catalogue/types";
import { channels } from "../look/colors";
import { hexOf, SKIN_COLOR, type StudioLook } from "../look/look";
import { areas, ellipse, mask, whole } from "./shapes";

/**
 * Intervals, not entries: the table has 33 values, and SVG interpolates in a straight line between
 * neighbours.
 */
const STEPS = 32;
const DARKEST_SOURCE = 0.05;
const HIGHLIGHT = 0.45;

/**
 * Where every brightness of one channel goes when skin of one colour takes another. Darker skin
 * keeps the detail of its shadows, and lighter skin never turns white.
 */
export function transfer(source: number, target: number): string {
  // Both divisors are held at 0.05 or more, since a source of 0 or 1 would otherwise divide by
  // zero.
  const divisor = Math.max(DARKEST_SOURCE, source);
  const rest = Math.max(DARKEST_SOURCE, 1 - source);
  return Array.from({ length: STEPS + 1 }, (_, step) => {
    const value = step / STEPS;
    // Equal colours must give the plain diagonal; the highlight term below would bend it even
    // without a change of colour.
    if (Math.abs(source - target) < 0.0001) return value;
    // Lights of a skin that gets lighter run straight from the target up to 1. From 0.25 to 0.5, a
    // brightness of 0.5 becomes 0.5 + 0.5 × 0.25 / 0.75, about 0.667.
    if (target > source && value > source) {
      return target + ((1 - target) * (value - source)) / (1 - source);
    }
    // Up to the source this is 0, so shadows are merely scaled; above it the square lets the
    // highlight begin without a kink. From 0.5 to 0.25, full brightness becomes 0.5 + 0.75 × 0.45
    // = 0.8375.
    const light = Math.max(0, (value - source) / rest);
    return Math.min(1, (target * value) / divisor + light * light * (1 - target) * HIGHLIGHT);
  })
    .map((value) => value.toFixed(5))
    .join(" ");
}

/** While a colour is dragged, each of its steps is a colour: only the last ones are kept. */
const tones = new Map<string, Markup>();
const MOST_TONES = 100;

/**
 * The cached markup holds no id, so pictures with different prefixes can share it.
 */
function toneOf(from: string, to: string): Markup {
  const known = tones.get(`${from} ${to}`);
  if (known) return known;
  const target = channels(to);
  const functions = channels(from).map((source, at) => {
    const name = ["R", "G", "B"][at]!;
    return html`<feFunc${name} type="table" tableValues="${transfer(source, target[at]!)}"/>`;
  });
  // A full map is emptied as a whole; a pair that is needed again is simply computed again.
  if (tones.size >= MOST_TONES) tones.clear();
  const made = html`<feComponentTransfer>${functions}</feComponentTransfer>`;
  tones.set(`${from} ${to}`, made);
  return made;
}

const toneFilter = (id: string, from: string, to: string): Markup =>
  html`<filter id="${id}" color-interpolation-filters="sRGB">${toneOf(from, to)}</filter>`;

const maskOf = (body: string): SkinMask | undefined => own(catalogue.body, body)?.skinMask;

const DARK_SKINS = ["deep", "ebony", "obsidian"];
const DARK = 0.3;

/**
 * The weights add up to 1, so a grey counts as its own brightness, while pure blue weighs 0.07 and
 * is dark and pure green weighs 0.72 and is not. A custom colour that can't be read is judged as
 * SKIN_COLOR, the same fallback that skinColor uses.
 */
function isDark({ skin, skinColor }: StudioLook): boolean {
  if (skin !== "custom") return DARK_SKINS.includes(skin);
  const [red, green, blue] = channels(hexOf(skinColor) ?? SKIN_COLOR);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue < DARK;
}

/** The painting from which a dark skin is made, so that its shadows keep their detail. */
export function skinSource(look: StudioLook): Complexion | undefined {
  if (!isDark(look)) return undefined;
  const complexions = own(catalogue.body, look.body)?.complexions ?? {};
  // A skin without a painting of its own borrows the deep one. Without a reference colour a
  // painting can't start a table, so the body's own picture serves instead.
  const painted = own(complexions, look.skin) ?? complexions.deep;
  return painted?.reference ? painted : undefined;
}

/** The colour that the skin takes; nothing where it stays as it is painted. */
export function skinColor({ body, skin, skinColor }: StudioLook): string | undefined {
  // Undefined also tells bodyRecord that it may show a ready-painted complexion, as no recoloured
  // copy will cover it.
  if (!maskOf(body) || skin === "default") return undefined;
  const painted = own(catalogue.body[body]?.complexions ?? {}, skin)?.reference;
  if (painted) return painted;
  return skin === "custom" ? (hexOf(skinColor) ?? SKIN_COLOR) : own(catalogue.skin, skin)?.color;
}

/**
 * A discrete table of two values cuts at one half: darker becomes 0, the rest 1. It hardens the
 * edge of a mask picture whose greys carry no meaning.
 */
const WHITE_OR_BLACK = ["R", "G", "B"].map(
  (name) => html`<feFunc${name} type="discrete" tableValues="0 1"/>`,
);

/** The recoloured copy of the skin, which lies over the body's own. */
export function skinLayer(look: StudioLook, prefix: string): Markup {
  const target = skinColor(look);
  const record = own(catalogue.body, look.body);
  const skin = record?.skinMask;
  if (!target || !skin) return nothing;
  const source = skinSource(look);
  const threshold = !skin.preserveGrey && html` filter="url(#${prefix}-skin-white)"`;
  // Order decides here, as later shapes paint over earlier ones: eyes and excluded paths come last
  // so that they stay black. The lips' grey is about 0.75, so a quarter of the painted lips shines
  // through.
  const inside = html`${whole("skin-mask", skin.file, threshold)}${
    skin.lips && ellipse(skin.lips, "#bfbfbf", html` data-skin-region="lips"`)
  }${areas(skin.include, "#fff")}${skin.eyeRims?.map((rim) => ellipse(rim, "#fff"))}${skin.exclude?.map(
    (eye) => ellipse(eye, "#000"),
  )}${areas(skin.excludePaths, "#000")}`;
  const white = html`<filter id="${prefix}-skin-white" color-interpolation-filters="sRGB"><feComponentTransfer>${WHITE_OR_BLACK}</feComponentTransfer></filter>`;
  // The reference and the file in the copy below must come from the same painting, or the table
  // would start from a colour that the picture doesn't have.
  const tone = toneFilter(`${prefix}-skin-tone`, source?.reference ?? skin.reference, target);
  const copy = html`<image data-layer="skin" data-item="${look.skin}" href="art/appearance/${source?.file ?? record.file}" width="1024" height="1536" filter="url(#${prefix}-skin-tone)"/>`;
  return html`<defs>${tone}${white}${mask(`${prefix}-skin-mask`, "luminance", inside)}</defs><g mask="url(#${prefix}-skin-mask)">${copy}</g>`;
}

const BELOW_THE_EYES = 105;
const FACE_WITHOUT_EYES = 250;

/** What of the body still shows under an outfit that takes the place of its painted clothes. */
export function outfitBodyMask(
  body: string,
  prefix: string,
  { skinOcclusion }: Placement,
): { id: string; definition: Markup } | undefined {
  const skin = maskOf(body);
  if (!skin) return undefined;
  // The lower edge of each rim is its centre plus its vertical radius. With the lowest at 190 the
  // face reaches down to 295; without rims the fixed height stands in, as the maximum of an empty
  // list is minus infinity.
  const rims = (skin.eyeRims ?? []).map(([, y, , ry]) => y + ry);
  const bottom = rims.length ? Math.max(...rims) + BELOW_THE_EYES : FACE_WITHOUT_EYES;
  const id = `${prefix}-outfit-skin`;
  const face = html`<rect x="300" y="0" width="424" height="${bottom}" fill="#fff"/>`;
  const hidden = [...(skin.excludePaths ?? []), ...(skinOcclusion ?? [])];
  const inside = html`${whole("outfit-skin-mask", skin.file)}${face}${areas(skin.include, "#fff")}${areas(hidden, "#000")}`;
  return { id, definition: mask(id, "luminance", inside) };
}

const FEATHER = 24;

/** The skin that an open collar shows where the body's picture has a closed one. */
export function outfitNeckSkin(look: StudioLook, prefix: string, { neckSkin }: Placement): Markup {
  const skin = maskOf(look.body);
  if (!neckSkin?.file || !skin) return nothing;
  const [x, y, width, height] = neckSkin.bounds;
  // Fades the top edge in over 24 rows, from grey 11 to 255. Each row is a little taller than its
  // step of 1, so that no seam shows between them. The bounds must be taller than the fade,
  // because the white rest takes what remains.
  const bands = Array.from({ length: FEATHER }, (_, band) => {
    const grey = Math.round((255 * (band + 1)) / FEATHER);
    return html`<rect x="${x}" y="${y + band}" width="${width}" height="1.1" fill="rgb(${grey},${grey},${grey})"/>`;
  });
  const rest = html`<rect x="${x}" y="${y + FEATHER}" width="${width}" height="${height - FEATHER}" fill="#fff"/>`;
  const clip = mask(`${prefix}-uniform-neck-clip`, "luminance", html`${bands}${rest}`);
  const target = skinColor(look);
  const tone = target && toneFilter(`${prefix}-uniform-neck-tone`, skin.reference, target);
  const filter = target ? html` filter="url(#${prefix}-uniform-neck-tone)"` : nothing;
  return html`<defs>${clip}${tone}</defs><g mask="url(#${prefix}-uniform-neck-clip)">${whole("outfit-neck-skin", neckSkin.file, filter)}</g>`;
}
