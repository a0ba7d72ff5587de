import { Vector3 } from "three";
import { onTable, type View } from "./view";

/** Where dice may lie: left of the tray, and on upright windows above the typing box. */
const LYING = { left: -0.62, right: 0.34, foot: -0.36, top: 0.62 };
const UPRIGHT = { left: -0.88, right: 0.88, foot: -0.34, top: 0.7 };
const UPRIGHT_BELOW = 0.8;

const NEAREST = 0.86;
const STEP_BACK = 1.03;
/** Between two dice whose corners point at each other. */
const GAP = 0.4;
const MOST_SPARE = 1.06;
/** Dice that lie in straight rows look laid. */
const SCATTER = 0.2;

export interface Places {
  view: View;
  /** One for each die, in reading order. */
  places: Vector3[];
  /** The middle of all, and what they take up. */
  centre: Vector3;
  width: number;
  depth: number;
}

export const isUpright = (aspect: number): boolean => aspect < UPRIGHT_BELOW;

function area(view: View) {
  const { left, right, foot, top } = isUpright(view.aspect) ? UPRIGHT : LYING;
  // The foot of the picture is nearer to the viewer, and so shows less of the table.
  const [west, south] = onTable(left, foot, view)
    .toArray()
    .filter((_, index) => index !== 1);
  const [east] = onTable(right, foot, view).toArray();
  const north = onTable(0, top, view).z;
  return { west: west!, east: east!, north, width: east! - west!, depth: south! - north };
}

/** The fewest columns that fit and don't make a tower of the dice; 0 when none do. */
function columnsFor(
  count: number,
  cell: number,
  { width, depth }: ReturnType<typeof area>,
): number {
  for (let columns = 1; columns <= count; columns++) {
    const rows = Math.ceil(count / columns);
    const isTower = columns < 0.75 * rows * Math.min(1, width / depth);
    if (!isTower && columns * cell <= width && rows * cell <= depth) return columns;
  }
  return 0;
}

/** A place for each of so many dice; the viewer steps back until there is room for all. */
export function placesFor(
  count: number,
  size: number,
  aspect: number,
  random: () => number = Math.random,
): Places {
  const cell = size + GAP;
  const view = { aspect, distance: NEAREST };
  let columns = columnsFor(count, cell, area(view));
  while (!columns) {
    view.distance *= STEP_BACK;
    columns = columnsFor(count, cell, area(view));
  }
  const room = area(view);
  const rows = Math.ceil(count / columns);
  const across = Math.min(cell * MOST_SPARE, room.width / columns);
  const down = Math.min(cell * MOST_SPARE, room.depth / rows);
  const centre = new Vector3(room.west + room.width / 2, 0, room.north + room.depth / 2);
  const scatter = (): number => (2 * random() - 1) * SCATTER;
  const places = Array.from({ length: count }, (_, index) => {
    const row = Math.floor(index / columns);
    const inRow = Math.min(columns, count - row * columns);
    const x = ((index % columns) - (inRow - 1) / 2) * across + scatter();
    const z = (row - (rows - 1) / 2) * down + scatter();
    return centre.clone().add(new Vector3(x, 0, z));
  });
  return { view, places, centre, width: columns * across, depth: rows * down };
}
