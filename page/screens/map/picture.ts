import type { Draw } from "../../basics/seeds";
import { COLUMNS, FINE, type Land, ROWS } from "../../rules/map/ground";
import { housesOf, treesOf } from "../../rules/map/houses";
import type { Lot } from "../../rules/map/lots";
import { MIST_COLUMNS, MIST_ROWS, type Mist, mistOf } from "../../rules/map/mist";
import { paintedLand } from "../../rules/map/relief";
import { type Footprint, ROAD, type StreetPlan, townGeo } from "../../rules/map/town";

/** What a picture is made from; plain data, so that a worker can make it. */
export type Order = { land: Land; lots: readonly Lot[] } | { mist: Mist };

type Surface = OffscreenCanvasRenderingContext2D;
type Pixels = Uint8ClampedArray<ArrayBuffer>;

const QUALITY = 0.86;

function surfaceOf(pixels: Pixels, width: number, height: number): Surface {
  // All of it is read back at once, which a graphics card is slow at.
  const options = { willReadFrequently: true };
  const surface = new OffscreenCanvas(width, height).getContext("2d", options)!;
  surface.putImageData(new ImageData(pixels, width, height), 0, 0);
  return surface;
}

/** Fails where the device offers no drawing surface: the map then shows without its land. */
export function pictureOf(order: Order): Promise<Blob> {
  if ("mist" in order) {
    const { canvas } = surfaceOf(mistOf(order.mist), MIST_COLUMNS, MIST_ROWS);
    return canvas.convertToBlob();
  }
  const { land, lots } = order;
  const { pixels, draw } = paintedLand(land);
  const surface = surfaceOf(pixels, COLUMNS, ROWS);
  if (land.ground === "town") {
    surface.scale(FINE, FINE);
    paintTown(surface, townGeo(land.key), lots, draw);
  }
  return surface.canvas.convertToBlob({ type: "image/jpeg", quality: QUALITY });
}

const rgb = (color: readonly number[]): string => `rgb(${color.map(Math.round).join(" ")})`;

function paintTown(surface: Surface, plan: StreetPlan, lots: readonly Lot[], draw: Draw): void {
  paintStreets(surface, plan);
  const houses = housesOf(plan, lots, draw);
  for (const lot of lots) paintRoof(surface, lot, [150, 112, 78], true);
  for (const house of houses) paintRoof(surface, house, house.color);
  for (const { x, y, radius, color } of treesOf(plan, [...lots, ...houses], draw)) {
    disc(surface, x + 1.5, y + 1.5, radius, "rgb(0 0 0 / 30%)");
    disc(surface, x, y, radius, rgb(color));
    disc(surface, x - radius / 4, y - radius / 4, radius * 0.55, "rgb(255 244 200 / 9%)");
  }
}

function paintStreets(surface: Surface, { streets, centre, square }: StreetPlan): void {
  surface.lineCap = "round";
  surface.lineJoin = "round";
  for (const [width, color] of [
    [2 * ROAD + 2, "rgb(30 24 16 / 35%)"],
    [2 * ROAD, "rgb(150 134 104 / 55%)"],
    [6, "rgb(190 176 146 / 35%)"],
  ] as const) {
    surface.lineWidth = width;
    surface.strokeStyle = color;
    for (const pointAt of streets) {
      surface.beginPath();
      for (let along = -420; along <= 420; along += 6) {
        const { x, y } = pointAt(along);
        surface.lineTo(x, y);
      }
      surface.stroke();
    }
  }
  surface.beginPath();
  surface.ellipse(centre.x, centre.y, square.x, square.y, 0, 0, 2 * Math.PI);
  surface.fillStyle = "rgb(176 160 128 / 60%)";
  surface.fill();
  disc(surface, centre.x, centre.y, 5.5, "rgb(60 52 42 / 80%)");
  disc(surface, centre.x, centre.y, 4, "rgb(70 90 100 / 90%)");
}

function disc(surface: Surface, x: number, y: number, radius: number, color: string): void {
  surface.beginPath();
  surface.arc(x, y, radius, 0, 2 * Math.PI);
  surface.fillStyle = color;
  surface.fill();
}

/** A roof from above: its shadow, the half in the light, the ridge, and a chimney for a landmark. */
function paintRoof(
  surface: Surface,
  { x, y, w, h, angle }: Footprint,
  color: readonly number[],
  isLandmark = false,
): void {
  const box = (left: number, top: number, width: number, height: number, fill: string): void => {
    surface.fillStyle = fill;
    surface.fillRect(left, top, width, height);
  };
  surface.save();
  surface.translate(x, y);
  surface.rotate(angle);
  box(2 - w / 2, 2.5 - h / 2, w, h, "rgb(0 0 0 / 38%)");
  box(-w / 2, -h / 2, w, h, rgb(color));
  box(-w / 2, -h / 2, w, h / 2, "rgb(255 255 255 / 15%)");
  surface.strokeStyle = "rgb(0 0 0 / 45%)";
  surface.lineWidth = isLandmark ? 1.2 : 0.8;
  surface.beginPath();
  surface.moveTo(-w / 2, 0);
  surface.lineTo(w / 2, 0);
  if (isLandmark) surface.rect(-w / 2, -h / 2, w, h);
  surface.stroke();
  if (isLandmark) box(w / 2 - 6, 2 - h / 2, 3, 3, "rgb(24 16 12 / 90%)");
  surface.restore();
}
