import { seedOf } from "../../basics/seeds";
import { uiArt } from "../../kit/art";
import type { MapPage, Road } from "../../rules/map/page";
import type { Point } from "../../rules/map/space";
import type { Order } from "./picture";
import { picture } from "./pictures";

/** A picture to be made, or a painted one to be fetched; the same name stands for the same one. */
type PictureOrder = readonly [name: string, order: () => Order | Promise<Blob>];

/** Where a place lies in the mist, the clearing around it is smaller. */
const CLEARING = { unexplored: 120, seen: 210 };

/** Points along the roads, on the land's own sheet. */
function alongRoads(roads: readonly Road[]): Point[] {
  return roads.flatMap(({ from, bend, to }) => {
    const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 16);
    return Array.from({ length: steps }, (_, step) => {
      const part = step / steps;
      const between = (one: number, middle: number, other: number): number =>
        (one * (1 - part) ** 2 + 2 * middle * part * (1 - part) + other * part ** 2) / 2;
      return { x: between(from.x, bend.x, to.x), y: between(from.y, bend.y, to.y) };
    });
  });
}

/** The picture of the land: its name holds all that it is made from. */
function landOrder({ key, ground, positions, lots, roads }: MapPage): PictureOrder {
  const points = [...positions.values()];
  const at = points.map(({ x, y }) => `${Math.trunc(x)},${Math.trunc(y)}`).join(";");
  const places = points.map(({ x, y }) => ({ x: x / 2, y: y / 2 }));
  // In a cave the passages are part of the rock.
  const passages = ground === "cave" ? alongRoads(roads) : [];
  const name = `${key}|${ground}|${at}|${passages.length}`;
  return [name, () => ({ land: { key, ground, places, passages }, lots })];
}

/** A region has the painted map of its climate where the program comes with one. */
function paintingOf({ open, ground }: MapPage): PictureOrder | undefined {
  const address = open ? "" : uiArt(`map-${ground}`);
  return address ? [address, async () => (await fetch(address)).blob()] : undefined;
}

/** One painting serves many regions: each sees it turned over in its own way. */
function turnOf({ key }: MapPage): string {
  const turn = seedOf(key) % 4;
  return `${turn % 2 ? -1 : 1} ${turn > 1 ? -1 : 1}`;
}

function mistOrder({ region, places, positions }: MapPage): PictureOrder {
  const clearings = places.map(({ id, mapStatus }) => {
    const radius = mapStatus === "unexplored" ? CLEARING.unexplored : CLEARING.seen;
    const { x, y } = positions.get(id)!;
    return { x: Math.round(x), y: Math.round(y), radius };
  });
  const seed = seedOf(region) % 97;
  return [`mist ${JSON.stringify([seed, clearings])}`, () => ({ mist: { seed, clearings } })];
}

/** The pictures of a page, each on its canvas; inside a place there is no mist. */
export function showLand(sheet: HTMLElement, page: MapPage, isSamePage: boolean): void {
  const land = sheet.querySelector<HTMLCanvasElement>("#map-land")!;
  const mist = sheet.querySelector<HTMLCanvasElement>("#map-mist")!;
  const painting = paintingOf(page);
  land.style.scale = painting ? turnOf(page) : "";
  void show(land, painting ?? landOrder(page), isSamePage);
  void show(mist, page.open ? undefined : mistOrder(page), isSamePage);
}

/** What each canvas shows or waits for. */
const shown = new WeakMap<Element, string>();

/** The map stands at once; its land fills in when it is made. */
async function show(
  canvas: HTMLCanvasElement,
  order: PictureOrder | undefined,
  isSamePage: boolean,
): Promise<void> {
  const name = order?.[0] ?? "";
  if (shown.get(canvas) === name) return;
  shown.set(canvas, name);
  // The land of another page would lie under the wrong places.
  if (!isSamePage) canvas.style.opacity = "0";
  const made = order && (await picture(...order));
  if (!made) return;
  const bitmap = await createImageBitmap(made);
  // Another page was opened, or a place was found, while the land was made.
  if (shown.get(canvas) !== name) return;
  canvas.getContext("bitmaprenderer")?.transferFromImageBitmap(bitmap);
  canvas.style.opacity = "1";
}
