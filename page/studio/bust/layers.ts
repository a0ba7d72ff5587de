import { draw } from "../../kit/draw";
import { of, type StudioLook } from "../look/look";
import { svg } from "../text";

export interface Channel {
  type: string;
  slope: number;
  intercept: number;
  values: number[];
}

/** What a filter does to a picture's colours: first to grey, then channel by channel. */
export interface Effect {
  grey: boolean;
  channels: (Channel | undefined)[];
}

interface Place {
  x: number;
  y: number;
  w: number;
  h: number;
}

export type Shape =
  | ({ kind: "image"; src: string; effect?: Effect } & Place)
  | ({ kind: "rect"; fill: string } & Place)
  | { kind: "path"; d: string; fill: string }
  | { kind: "ellipse"; cx: number; cy: number; rx: number; ry: number; fill: string };

export interface Mask {
  id: string;
  alpha: boolean;
  shapes: Shape[];
}

/** One picture of a studio look, with all that happens to it. */
export interface BustLayer extends Place {
  layer: string;
  src: string;
  transform: string;
  clipOut: string;
  effect?: Effect;
  masks: Mask[];
}

export type Bust = BustLayer[] & { view: number[]; look: StudioLook };

const text = (element: Element, name: string): string => element.getAttribute(name) ?? "";
const number = (element: Element, name: string, unset = 0): number =>
  element.hasAttribute(name) ? Number(text(element, name)) : unset;

const placeOf = (element: Element): Place => ({
  x: number(element, "x"),
  y: number(element, "y"),
  w: number(element, "width", 1024),
  h: number(element, "height", 1536),
});

/** What "url(#id)" names. */
function named(root: Element, element: Element, attribute: string): Element | null {
  const [, id] = /^url\(#([\w-]+)\)$/.exec(text(element, attribute)) ?? [];
  return id ? root.querySelector(`[id="${id}"]`) : null;
}

function channelOf(filter: Element, name: string): Channel | undefined {
  const found = filter.querySelector(`feFunc${name}`);
  return found
    ? {
        type: text(found, "type"),
        slope: number(found, "slope", 1),
        intercept: number(found, "intercept"),
        values: text(found, "tableValues").split(/\s+/).filter(Boolean).map(Number),
      }
    : undefined;
}

function effectOf(root: Element, element: Element): Effect | undefined {
  const filter = named(root, element, "filter");
  if (!filter) return undefined;
  const grey = filter.querySelector('feColorMatrix[type="saturate"][values="0"]') !== null;
  return { grey, channels: ["R", "G", "B"].map((name) => channelOf(filter, name)) };
}

const SHAPES: Readonly<Record<string, (root: Element, element: Element) => Shape>> = {
  image: (root, one) => {
    const effect = effectOf(root, one);
    return { kind: "image", src: text(one, "href"), ...placeOf(one), ...(effect && { effect }) };
  },
  rect: (_, one) => ({ kind: "rect", ...placeOf(one), fill: text(one, "fill") || "#000" }),
  path: (_, one) => ({ kind: "path", d: text(one, "d"), fill: text(one, "fill") || "#000" }),
  ellipse: (_, one) => ({
    kind: "ellipse",
    cx: number(one, "cx"),
    cy: number(one, "cy"),
    rx: number(one, "rx"),
    ry: number(one, "ry"),
    fill: text(one, "fill") || "#000",
  }),
};

/** The masks of all that encloses a picture, the innermost first. */
function masksOf(root: Element, picture: Element): Mask[] {
  const masks: Mask[] = [];
  for (let one = picture.parentElement; one && one !== root; one = one.parentElement) {
    const mask = named(root, one, "mask");
    if (!mask) continue;
    const shapes = [...mask.children].flatMap(
      (child) => SHAPES[child.localName]?.(root, child) ?? [],
    );
    masks.push({ id: mask.id, alpha: /mask-type:\s*alpha/.test(text(mask, "style")), shapes });
  }
  return masks;
}

function layerOf(root: Element, picture: Element): BustLayer {
  const effect = effectOf(root, picture);
  return {
    layer: text(picture, "data-layer"),
    src: text(picture, "href"),
    ...placeOf(picture),
    transform: text(picture, "transform"),
    clipOut: text(picture, "data-clip-out"),
    ...(effect && { effect }),
    masks: masksOf(root, picture),
  };
}

const SIZE = 512;

/** The pictures that a hero's studio look is made of, in their order; nothing without a look. */
export function layers(hero: { portrait?: unknown }): Bust | undefined {
  const look = of(hero);
  if (!look) return undefined;
  // Only the kit turns text into elements.
  const holder = document.createElement("div");
  const shelf = document.createElement("div");
  shelf.append(holder);
  draw(holder, svg(look, SIZE));
  const root = holder.querySelector("svg");
  if (!root) return undefined;
  const pictures = [...root.querySelectorAll("image")].filter((one) => !one.closest("defs"));
  const view = text(root, "viewBox")
    .split(/[\s,]+/)
    .map(Number);
  return Object.assign(
    pictures.map((one) => layerOf(root, one)),
    { view, look },
  );
}
