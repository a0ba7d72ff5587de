import { asText } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { isFoe, square } from "../../campaign/figures/combatants";
import type { Combatant } from "../../campaign/record";

/** A place on the battle table: 5 ft each way. Foes line up towards negative `y`. */
export interface Square {
  x: number;
  y: number;
}

/** Where everybody of a fight stands, by id. */
export type Squares = Map<string, Square>;

const SQUARE_FEET = 5;
const USUAL_FEET = 30;
const WIDEST_RING = 7;
/** In one endless line, a horde's last goblin would stand far out of its bow's reach. */
const ABREAST = 10;
/** Only these eight of a ring are tried: straight ones first, then the corners. */
const AROUND = [
  [1, 0],
  [-1, 0],
  [0, -1],
  [0, 1],
  [1, -1],
  [-1, -1],
  [1, 1],
  [-1, 1],
] as const;

/** A step across a corner costs no more than a straight one. */
export function feetBetween(one: Square, other: Square): number {
  return SQUARE_FEET * Math.max(Math.abs(one.x - other.x), Math.abs(one.y - other.y));
}

const keyOf = ({ x, y }: Square): string => `${x} ${y}`;

function* tries(start: Square): Generator<Square> {
  yield start;
  for (let ring = 1; ring <= WIDEST_RING; ring++) {
    for (const [x, y] of AROUND) yield { x: start.x + ring * x, y: start.y + ring * y };
  }
}

/** The place itself or the nearest free one; in the thickest crowd two share a square. */
function freeNear(start: Square, taken: ReadonlySet<string>): Square {
  for (const one of tries(start)) if (!taken.has(keyOf(one))) return one;
  return start;
}

const nameOf = (value: unknown): string =>
  asText(value ?? "")
    .trim()
    .toLowerCase();

/** Gives everybody of the list a square; whoever comes first keeps one that several want. */
export function layout(list: readonly Combatant[]): Squares {
  const squares: Squares = new Map();
  const taken = new Set<string>();
  const place = ({ id }: Combatant, x: number, y: number): void => {
    // Old saves hold squares so far off that nobody could draw the ground between them.
    const found = freeNear({ x: square(x), y: square(y) }, taken);
    squares.set(id, found);
    taken.add(keyOf(found));
  };
  const unplaced = (): Combatant[] => list.filter(({ id }) => !squares.has(id));

  for (const one of list) {
    if (isNumeric(one.pos?.x) && isNumeric(one.pos?.y))
      place(one, num(one.pos?.x), num(one.pos?.y));
  }

  const party = unplaced().filter((one) => !isFoe(one) && !num(one.dist));
  party.forEach((one, index) => {
    place(one, 2 * index - (party.length - 1), 0);
  });

  const anchor = list.find(({ pc }) => pc) ?? list.find((one) => !isFoe(one));
  const middle = (anchor && squares.get(anchor.id)) ?? { x: 0, y: 0 };
  const others = unplaced();
  others.forEach((one, index) => {
    const wanted = nameOf(one.distFrom);
    const from = wanted && list.find(({ id, name }) => squares.has(id) && nameOf(name) === wanted);
    const { x, y } = (from && squares.get(from.id)) || middle;
    const steps = Math.max(1, Math.round((num(one.dist) || USUAL_FEET) / SQUARE_FEET));
    const rank = Math.floor(index / ABREAST);
    const beside = Math.min(ABREAST, others.length - rank * ABREAST);
    place(one, x + 2 * (index % ABREAST) - (beside - 1), y - steps - 2 * rank);
  });
  return squares;
}

/** Everybody stays where they stand, and one of them has moved: nobody follows along. */
export function moveTo(list: readonly Combatant[], id: string, to: Square): void {
  const squares = layout(list);
  squares.set(id, { x: square(to.x), y: square(to.y) });
  for (const one of list) {
    const { x, y } = squares.get(one.id)!;
    one.pos = { x: square(x), y: square(y) };
    delete one.dist;
    delete one.distFrom;
  }
}
