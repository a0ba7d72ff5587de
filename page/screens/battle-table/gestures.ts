import type { Square } from "../../rules/combat/squares";
import { turned, type View, zoomed } from "./view";

/** A point of the page, in its pixels. */
export interface Point {
  x: number;
  y: number;
}

/** What the table does for the hand on it. */
export interface Grip {
  view(): View;
  look(view: View): void;
  /** Who stands at this point of the page, and which square lies there. */
  whoAt(point: Point): string | undefined;
  squareAt(point: Point): Square | undefined;
  /** Holds a miniature over a square. */
  carry(id: string, to: Square): void;
  /** It is put down there for good. */
  settle(id: string, to: Square): void;
  /** Nobody holds it any more, and it hasn't moved. */
  release(): void;
  click(id: string | undefined): void;
}

interface Drag {
  id: string | undefined;
  from: Point;
  view: View;
  hasMoved: boolean;
  target?: Square;
}

interface Pinch {
  apart: number;
  view: View;
}

const STILL_PIXELS = 5;

const between = (one: Point, other: Point): number => Math.hypot(one.x - other.x, one.y - other.y);

/** One hand on the table: a miniature is moved, the table is turned, two fingers come closer. */
export function hand(grip: Grip) {
  const down = new Map<number, Point>();
  let drag: Drag | undefined;
  let pinch: Pinch | undefined;
  const apart = (): number => {
    const [one, other] = [...down.values()];
    return Math.max(1, between(one!, other!));
  };

  function press(pointer: number, from: Point): void {
    down.set(pointer, from);
    pinch = undefined;
    if (down.size === 1) {
      drag = { id: grip.whoAt(from), from, view: grip.view(), hasMoved: false };
      return;
    }
    // A second finger means the table, not the miniature under the first.
    if (drag?.hasMoved && drag.id) grip.release();
    drag = undefined;
    if (down.size === 2) pinch = { apart: apart(), view: grip.view() };
  }

  function move(pointer: number, to: Point): void {
    if (!down.has(pointer)) return;
    down.set(pointer, to);
    if (pinch) grip.look(zoomed(pinch.view, pinch.apart / apart()));
    if (!drag) return;
    drag.hasMoved ||= between(drag.from, to) >= STILL_PIXELS;
    if (!drag.hasMoved) return;
    if (!drag.id) {
      grip.look(turned(drag.view, to.x - drag.from.x, to.y - drag.from.y));
      return;
    }
    const square = grip.squareAt(to);
    if (!square) return;
    drag.target = square;
    grip.carry(drag.id, square);
  }

  function lift(pointer: number): void {
    if (!down.delete(pointer)) return;
    if (down.size < 2) pinch = undefined;
    if (down.size || !drag) return;
    const { id, hasMoved, target } = drag;
    drag = undefined;
    if (!hasMoved) grip.click(id);
    else if (id && target) grip.settle(id, target);
  }

  return { press, move, lift };
}
