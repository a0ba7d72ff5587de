import sharp from "sharp";
import { catalogue } from "../page/studio/catalogue";
import { type Picture, picturesOf } from "../page/studio/catalogue/pictures";
import type { StudioLook } from "../page/studio/look/look";
import { svg } from "../page/studio/text";
import { inlined } from "../page/studio/text/inlined";
import { picture } from "../page/studio/text/svg";
import { cutOut } from "./cut-out";
import type { Cuts } from "./tables";

const PICTURES = new Map(picturesOf(catalogue).map((one) => [one.file, one]));

const cuts: Cuts = {};
const contents = new Map<string, string>();

/** Draws one picture, once; tests need only those of the few bodies that they look at. */
async function bring(one: Picture): Promise<void> {
  if (cuts[one.file]) return;
  const { data, place } = await cutOut(one);
  const file = one.file.replace(/\.png$/, "-cut.webp");
  const png = await sharp(data).png({ compressionLevel: 1 }).toBuffer();
  contents.set(`art/appearance/${file}`, `data:image/png;base64,${png.toString("base64")}`);
  cuts[one.file] = { file, ...place };
}

/** One look as the page shows it, pixel by pixel. */
export class Photo {
  readonly size: number;
  readonly pixels: Buffer;
  /** Left, top and width of what is seen, on the full picture. */
  readonly view: readonly number[];

  constructor(size: number, pixels: Buffer, view: readonly number[]) {
    this.size = size;
    this.pixels = pixels;
    this.view = view;
  }

  /** Red, green, blue and opacity at a place of the full picture. */
  at(x: number, y: number): readonly [number, number, number, number] {
    const [left = 0, top = 0, width = 1] = this.view;
    const [column, row] = [(x - left) / width, (y - top) / width].map((part) =>
      Math.floor(part * this.size),
    ) as [number, number];
    const start = 4 * (row * this.size + column);
    const [red = 0, green = 0, blue = 0, opacity = 0] = this.pixels.subarray(start, start + 4);
    return [red, green, blue, opacity];
  }

  /** The share of pixels that look different. */
  differsFrom({ pixels }: Photo): number {
    let count = 0;
    for (let start = 0; start < pixels.length; start += 4) {
      const parts = [0, 1, 2, 3].map((at) => this.pixels[start + at]! - pixels[start + at]!);
      if (parts.some((part) => Math.abs(part) > 24)) count++;
    }
    return count / (this.size * this.size);
  }
}

export async function photograph(look: Partial<StudioLook>, size = 160): Promise<Photo> {
  const whole = { version: 1, ...look };
  const names = picture(whole).text.matchAll(/href="art\/appearance\/([^"]+)"/g);
  const needed = Array.from(names, ([, name = ""]) => PICTURES.get(name));
  await Promise.all(needed.map((one) => one && bring(one)));
  globalThis.TW_APPEARANCE_CUTS = cuts;
  const text = await inlined(svg(whole, size).text, async (address) => contents.get(address)!);
  const drawn = sharp(Buffer.from(text), { unlimited: true }).ensureAlpha().raw();
  const view = catalogue.body[look.body!]!.crop.split(" ").map(Number);
  return new Photo(size, await drawn.toBuffer(), view);
}
