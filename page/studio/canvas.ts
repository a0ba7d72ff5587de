import { toBase64 } from "../basics/gzip";
import { type Markup, raw } from "../basics/markup";
import { clamp } from "../basics/numbers";
import { TW } from "../tw";
import { normalize } from "./look/look";
import { svg } from "./text";
import { inlined } from "./text/inlined";

/** Each drawing by its address, as the page last fetched it; a failed one is asked for again. */
const drawings = new Map<string, Promise<string>>();

/** A page opened from a file can't read its neighbours: the desktop hands them out. */
const addressOf = (path: string): string =>
  location.protocol === "file:"
    ? path.replace(/^art\/appearance\//, "twasset://appearance/")
    : path;

async function fetched(path: string): Promise<string> {
  const answer = await fetch(addressOf(path));
  if (!answer.ok) throw new Error("Appearance image could not be loaded.");
  const type = answer.headers.get("Content-Type") ?? `image/${path.split(".").at(-1)}`;
  return `data:${type};base64,${toBase64(await answer.arrayBuffer())}`;
}

function drawing(path: string): Promise<string> {
  const known = drawings.get(path) ?? fetched(path);
  drawings.set(path, known);
  known.catch(() => drawings.delete(path));
  return known;
}

/** Pictures with their drawings in them, and those whose drawings are on their way. */
const enclosed = new WeakMap<Markup, Markup>();
const coming = new WeakSet<Markup>();

/**
 * The picture as a file of its own shows it, which may ask for nothing outside itself. Nothing
 * until its drawings have come: then the page is drawn anew.
 */
export function enclose(picture: Markup): Markup | undefined {
  const known = enclosed.get(picture);
  if (known || coming.has(picture)) return known;
  coming.add(picture);
  inlined(picture.text, drawing)
    .then((text) => {
      enclosed.set(picture, raw(text));
      TW.render?.();
    })
    // The next redraw asks again.
    .catch(() => coming.delete(picture));
  return undefined;
}

const [SMALLEST, USUAL, LARGEST] = [16, 512, 1024];

export function canvasSize(size: unknown): number {
  const isSize = typeof size === "number" && Number.isFinite(size);
  return isSize ? clamp(Math.round(size), SMALLEST, LARGEST) : USUAL;
}

/** The look exactly as the studio shows it, masks and colours included, on a square canvas. */
export async function toCanvas(stored: unknown, size?: unknown): Promise<HTMLCanvasElement> {
  const look = normalize(stored);
  if (!look) throw new Error("Unknown character appearance.");
  const pixels = canvasSize(size);
  const text = await inlined(svg(look, pixels).text, drawing);
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(text)}`;
  await picture.decode();
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: pixels, height: pixels });
  const brush = canvas.getContext("2d");
  if (!brush) throw new Error("Character canvas is unavailable.");
  brush.drawImage(picture, 0, 0, pixels, pixels);
  return canvas;
}
