import sharp from "sharp";
import { numbersOf } from "../page/studio/catalogue/fits";
import type { Picture } from "../page/studio/catalogue/pictures";
import type { CutOut } from "../page/studio/text/cut-outs";
import { type Drawing, drawingOf } from "./drawings";

/** Where a cut-out lies in the full picture's own frame. */
type Place = Omit<CutOut, "file">;

// Many pictures are drawn at once: each needs only one thread.
sharp.concurrency(1);
// None is ever drawn twice.
sharp.cache(false);

/** How drawings are written. They are all drawn again when this changes. */
export const WRITTEN = {
  scene: { quality: 80, effort: 2 },
  other: { quality: 88, alphaQuality: 90, effort: 2 },
};

const hundredths = (value: number): number => Math.round(value * 100) / 100;

interface Raster {
  data: Buffer;
  info: { width: number; height: number };
}

/** The smallest box that holds everything painted. The library's own way draws it all again. */
function paintedBox({ data, info: { width, height } }: Raster) {
  const pixels = new Uint32Array(data.buffer, data.byteOffset, width * height);
  const isEmptyRow = (y: number): boolean =>
    pixels.subarray(y * width, (y + 1) * width).every((pixel) => pixel === 0);
  let top = 0;
  while (top < height && isEmptyRow(top)) top++;
  if (top === height) throw new Error("Nothing is painted on it.");
  let bottom = height - 1;
  while (isEmptyRow(bottom)) bottom--;
  let [left, right] = [width, -1];
  for (let y = top; y <= bottom; y++) {
    const row = y * width;
    for (let x = 0; x < left; x++) if (pixels[row + x]) left = x;
    for (let x = width - 1; x > right; x--) if (pixels[row + x]) right = x;
  }
  return { left, top, width: right - left + 1, height: bottom - top + 1 };
}

/**
 * Drawn where it is worn; only its box goes back through the picture's placement, so whatever
 * transform the catalogue has fits by itself.
 */
export async function cutOut(
  picture: Picture,
  { frame, svg }: Drawing = drawingOf(picture),
): Promise<{ data: Buffer; place: Place }> {
  const drawn = sharp(Buffer.from(svg));
  if (picture.shows === "scene") {
    const data = await drawn.webp(WRITTEN.scene).toBuffer();
    return { data, place: { x: 0, y: 0, w: picture.width, h: picture.height } };
  }
  const raster = await drawn.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const box = paintedBox(raster);
  const { width, height } = raster.info;
  const data = await sharp(raster.data, { raw: { width, height, channels: 4 } })
    .extract(box)
    .webp(WRITTEN.other)
    .toBuffer();
  const [x, y, sx, sy] = numbersOf(picture.transform);
  const { left, top, density } = frame;
  const place = {
    x: hundredths((left + box.left / density - x) / sx),
    y: hundredths((top + box.top / density - y) / sy),
    w: hundredths(box.width / density / sx),
    h: hundredths(box.height / density / sy),
  };
  return { data, place };
}
