/*
 * Paints a bust on a canvas of 512 by 512 pixels. By default the whole look is drawn in one go by
 * toCanvas; if that rejects, or layers are asked for, a Painting builds the bust from its single
 * pictures instead. Each layer is recoloured if it has an effect, placed and cut by its masks on a
 * sheet of its own, then laid over the layers before it. Sheets and masks share one view, so they
 * match pixel for pixel.
 */
import { clamp } from "../../basics/numbers";
import { report } from "../../basics/report";
import { toCanvas } from "../canvas";
import type { Bust, BustLayer, Channel, Effect, Mask } from "./layers";

const SIZE = 512;
const GREY = [0.2126, 0.7152, 0.0722] as const;

type Brush = CanvasRenderingContext2D;
type Source = HTMLImageElement | HTMLCanvasElement;

export interface Transform {
  tx: number;
  ty: number;
  sx: number;
  sy: number;
}

const NUMBER = "(-?\\d*\\.?\\d+(?:e-?\\d+)?)";
const pairOf = (word: string): RegExp => new RegExp(`${word}\\(\\s*${NUMBER}(?:[\\s,]+${NUMBER})?`);
const [MOVED, SCALED] = [pairOf("translate"), pairOf("scale")];

/** "translate(x y) scale(sx sy)" as numbers; what is missing moves and scales nothing. */
export function parseTransform(text: string): Transform {
  const [, tx = 0, ty = 0] = MOVED.exec(text) ?? [];
  const [, sx = 1, sy = sx] = SCALED.exec(text) ?? [];
  return { tx: Number(tx), ty: Number(ty), sx: Number(sx), sy: Number(sy) };
}

/** What becomes of one channel's value, both from 0 to 1. */
export function changed(value: number, channel: Channel | undefined): number {
  const { type, slope, intercept, values } = channel ?? {
    type: "",
    slope: 1,
    intercept: 0,
    values: [],
  };
  if (type === "linear") return value * slope + intercept;
  if (!values.length) return value;
  // A value of 1 would point past the end: with two values floor(1 * 2) is 2, which the limit
  // brings back to 1.
  if (type === "discrete")
    return values[Math.min(values.length - 1, Math.floor(value * values.length))]!;
  if (type !== "table") return value;
  // Straight lines between evenly spread values: for [0, 1, 0] and 0.25, at is 0.5 and from is 0,
  // which gives 0 + (1 - 0) * 0.5 = 0.5. The last value has no next and stands in for it.
  const at = value * (values.length - 1);
  const from = Math.min(values.length - 1, Math.floor(at));
  const [here, next] = [values[from]!, values[from + 1] ?? values[from]!];
  return here + (next - here) * (at - from);
}

function newCanvas(width = SIZE, height = SIZE): HTMLCanvasElement {
  return Object.assign(document.createElement("canvas"), { width, height });
}

const greyOf = (pixels: Uint8ClampedArray, at: number): number =>
  GREY.reduce((sum, share, channel) => sum + share * pixels[at + channel]!, 0);

function onPixels(
  canvas: HTMLCanvasElement,
  work: (pixels: Uint8ClampedArray, at: number) => void,
): void {
  const brush = canvas.getContext("2d")!;
  const image = brush.getImageData(0, 0, canvas.width, canvas.height);
  for (let at = 0; at < image.data.length; at += 4) if (image.data[at + 3]) work(image.data, at);
  brush.putImageData(image, 0, 0);
}

function withEffect(picture: HTMLImageElement, { grey, channels }: Effect): Source {
  const canvas = newCanvas(picture.naturalWidth, picture.naturalHeight);
  canvas.getContext("2d")!.drawImage(picture, 0, 0);
  onPixels(canvas, (pixels, at) => {
    // Taken before the loop, which writes into the same bytes: worked out inside it, the second
    // channel's grey would already contain the changed red.
    const even = grey ? greyOf(pixels, at) : 0;
    channels.forEach((channel, place) => {
      const value = (grey ? even : pixels[at + place]!) / 255;
      pixels[at + place] = clamp(changed(value, channel) * 255, 0, 255);
    });
  });
  return canvas;
}

/**
 * A picture that fails to load gives undefined instead of rejecting, so its layer or mask shape is
 * left out and the rest is still painted.
 */
async function loaded(src: string): Promise<HTMLImageElement | undefined> {
  const picture = new Image();
  picture.src =
    location.protocol === "file:"
      ? src.replace(/^art\/appearance\//, "twasset://appearance/")
      : src;
  return picture.decode().then(
    () => picture,
    () => undefined,
  );
}

/** One bust in the making: each of its pictures is loaded once, each mask painted once. */
class Painting {
  readonly canvas = newCanvas();
  private readonly pictures = new Map<string, Promise<HTMLImageElement | undefined>>();
  private readonly masks = new Map<string, Promise<HTMLCanvasElement>>();

  private readonly view: readonly number[];

  constructor(view: readonly number[]) {
    this.view = view;
  }

  private async pictureOf(src: string, effect?: Effect): Promise<Source | undefined> {
    const loading = this.pictures.get(src) ?? loaded(src);
    // The promise is stored before it is awaited, so a second request meanwhile joins the same
    // load. Effects are applied afterwards to a copy, which leaves the stored picture usable with
    // another effect or none.
    this.pictures.set(src, loading);
    const picture = await loading;
    return picture && effect ? withEffect(picture, effect) : picture;
  }

  /** A canvas on which the view fills the whole. */
  private sheet(): [HTMLCanvasElement, Brush] {
    const canvas = newCanvas();
    const brush = canvas.getContext("2d")!;
    const [x = 0, y = 0, width = 1024, height = 1536] = this.view;
    // With the view [256, 64, 256, 256] the scale is 2, so (256, 64) lands on (0, 0) and (512,
    // 320) on (512, 512).
    brush.scale(SIZE / width, SIZE / height);
    brush.translate(-x, -y);
    return [canvas, brush];
  }

  private async paintMask({ alpha, shapes }: Mask): Promise<HTMLCanvasElement> {
    const [canvas, brush] = this.sheet();
    for (const shape of shapes) {
      if (shape.kind === "image") {
        const picture = await this.pictureOf(shape.src, shape.effect);
        if (picture) brush.drawImage(picture, shape.x, shape.y, shape.w, shape.h);
        continue;
      }
      brush.fillStyle = shape.fill;
      if (shape.kind === "path") brush.fill(new Path2D(shape.d));
      else if (shape.kind === "rect") brush.fillRect(shape.x, shape.y, shape.w, shape.h);
      else {
        brush.beginPath();
        brush.ellipse(shape.cx, shape.cy, shape.rx, shape.ry, 0, 0, 2 * Math.PI);
        brush.fill();
      }
    }
    if (!alpha) {
      onPixels(canvas, (pixels, at) => {
        // Brightness becomes opacity: an opaque pixel of grey 51 ends with alpha 51, white stays
        // as it is and black vanishes.
        pixels[at + 3] = (pixels[at + 3]! * greyOf(pixels, at)) / 255;
      });
    }
    return canvas;
  }

  async add({ src, x, y, w, h, transform, clipOut, effect, masks }: BustLayer): Promise<void> {
    const picture = await this.pictureOf(src, effect);
    if (!picture) return;
    const [canvas, brush] = this.sheet();
    // By the even-odd rule a point inside both the outer box and clipOut counts as outside, so
    // that area stays empty. The clip comes before the layer's transform because its path is in
    // the full picture's units.
    if (clipOut) brush.clip(new Path2D(`M0 0H1024V1536H0Z ${clipOut}`), "evenodd");
    const { tx, ty, sx, sy } = parseTransform(transform);
    brush.translate(tx, ty);
    brush.scale(sx, sy);
    brush.drawImage(picture, x, y, w, h);
    // Masks are finished canvases in pixels; under the sheet's transform they would be scaled and
    // moved a second time.
    brush.resetTransform();
    brush.globalCompositeOperation = "destination-in";
    for (const mask of masks) {
      const painting = this.masks.get(mask.id) ?? this.paintMask(mask);
      this.masks.set(mask.id, painting);
      brush.drawImage(await painting, 0, 0);
    }
    this.canvas.getContext("2d")!.drawImage(canvas, 0, 0);
  }
}

/** The bust from its single pictures; as far as it got where something fails. */
async function layered(bust: Bust): Promise<HTMLCanvasElement> {
  const painting = new Painting(bust.view);
  if (!painting.canvas.getContext("2d")) return painting.canvas;
  try {
    // One after another, since a later layer covers an earlier one; started together, they could
    // land in the order of their loading.
    for (const layer of bust) await painting.add(layer);
  } catch (error) {
    report(error);
  }
  return painting.canvas;
}

export const bustCanvas = (bust: Bust, isLayered = false): Promise<HTMLCanvasElement> =>
  isLayered ? layered(bust) : toCanvas(bust.look, SIZE).catch(() => layered(bust));

/** Hands the finished bust over, once. */
export function studioCanvas(
  bust: Bust,
  done: (canvas: HTMLCanvasElement) => unknown,
  isLayered = false,
): void {
  void bustCanvas(bust, isLayered).then(done).catch(report);
}
