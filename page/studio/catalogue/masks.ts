import { box } from "./fits";
import { inPicture, type Landmarks } from "./landmarks";
import type { Ellipse, SkinMask } from "./types";

const tenth = (value: number): number => Math.round(value * 10) / 10;

/** The rims of both eyes take the skin's new colour, the eyes inside them keep their own. */
function eyesOf(body: Landmarks): Pick<SkinMask, "eyeRims" | "exclude"> {
  const around = (rx: number, ry: number): Ellipse[] =>
    [51, 69].map((at) => {
      const [x, y] = inPicture(body, at, 50.8);
      return [tenth(x), tenth(y), tenth(rx * body.unit), tenth(ry * body.unit)];
    });
  return { eyeRims: around(7.4, 3.9), exclude: around(5.9, 2.5) };
}

export function skinMask(body: Landmarks, file: string): SkinMask {
  return { file, reference: body.skin, ...eyesOf(body), preserveGrey: true };
}

/** Both ears, from the cheek outward. */
export function earsOf(body: Landmarks): string[] {
  const at = (left: number, right: number): string => {
    const [x0, y0] = inPicture(body, left, 50);
    const [x1, y1] = inPicture(body, right, 66);
    return box(tenth(x0), tenth(y0), tenth(x1), tenth(y1));
  };
  return [at(30, 42), at(78, 90)];
}

/**
 * The lips keep a quarter of their colour. Their ellipse is wider than the mouth that is drawn, so
 * the skin about it is given back: all of a box but the mouth, which runs the other way round.
 */
export function aroundMouth(body: Landmarks): string {
  const at = (x: number, y: number): string => inPicture(body, x, y).map(tenth).join(" ");
  const mouth = `M${at(53.2, 70.4)}Q${at(60, 78.6)} ${at(66.8, 70.4)}Q${at(60, 68.2)} ${at(53.2, 70.4)}Z`;
  return `M${at(51, 67.6)}L${at(69, 67.6)}L${at(69, 75.4)}L${at(51, 75.4)}Z${mouth}`;
}
