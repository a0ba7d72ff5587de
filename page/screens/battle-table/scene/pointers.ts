/*
 * Turns pointer and wheel events on the canvas into changes of the table. Pointer events go to
 * `hand`, which asks back through its grip who or which square lies under a point. The grip's
 * other callbacks write to `on` and wake the painter, while settled moves and clicks go on to
 * `answers`.
 */
import type { Raycaster } from "three";
import { type Grip, hand, type Point } from "../gestures";
import { zoomed } from "../view";
import { place, sightOf, squareAt } from "./camera";
import type { Table } from "./stage";

/** What the table tells of the player's hand. */
export type Answers = Pick<Grip, "settle" | "click">;

const WHEEL = 1.12;
const LIFT = 0.15;
/** A finger covers more than it points at. */
const FINGER_PIXELS = 12;
const AROUND = [
  [0, 0],
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

/**
 * Aims from the goal, not from the view still gliding there; `paint` places the shared camera anew
 * before it draws. Pixels become -1 to 1, with up positive: in a canvas 800 wide, 200 from the
 * left gives -0.5.
 */
function sight({ canvas, camera, goal }: Table, { x, y }: Point): Raycaster {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  place(camera, goal);
  return sightOf(camera, (2 * (x - left)) / width - 1, 1 - (2 * (y - top)) / height);
}

/**
 * The point itself is tried first, then four points `reach` away from it; a reach of 0 tries the
 * point alone.
 */
function whoAt(on: Table, { x, y }: Point, reach: number): string | undefined {
  const parts = [...on.minis.values()].flatMap(({ base, card }) => [base, card]);
  for (const [right, down] of reach ? AROUND : AROUND.slice(0, 1)) {
    const point = { x: x + reach * right, y: y + reach * down };
    const [nearest] = sight(on, point).intersectObjects(parts, false);
    if (nearest) return String(nearest.object.userData.id);
  }
  return undefined;
}

/** The player's hand on the table: mouse, pen and fingers alike. */
export function handle(on: Table, answers: Answers): void {
  const { canvas } = on;
  let reach = 0;
  const look: Grip["look"] = (view) => {
    on.goal = view;
    on.view = view;
    on.isChosen = true;
    on.wake();
  };
  const letGo = (): void => {
    on.held = undefined;
    // Makes `stand` set the miniature's target back to its fighter's square, which it skips while
    // the miniature is held.
    on.isStale = true;
    on.wake();
  };
  const { press, move, lift } = hand({
    look,
    view: () => on.goal,
    whoAt: (point) => whoAt(on, point, reach),
    squareAt: (point) => squareAt(sight(on, point)),
    carry(id, { x, y }) {
      on.held = id;
      const mini = on.minis.get(id);
      mini?.at.set(x, LIFT, y);
      on.wake();
    },
    release: letGo,
    settle(id, to) {
      letGo();
      answers.settle(id, to);
    },
    click: answers.click,
  });
  canvas.addEventListener("pointerdown", (event) => {
    // The menu that other buttons open would swallow the release.
    if (event.button) return;
    reach = event.pointerType === "touch" ? FINGER_PIXELS : 0;
    try {
      canvas.setPointerCapture(event.pointerId);
    } catch {
      // It has left already: it is followed while it is over the canvas.
    }
    press(event.pointerId, event);
  });
  canvas.addEventListener("pointermove", (event) => move(event.pointerId, event));
  for (const end of ["pointerup", "pointercancel"] as const) {
    canvas.addEventListener(end, ({ pointerId }) => lift(pointerId));
  }
  canvas.addEventListener(
    "wheel",
    (event) => {
      // Works only because the listener isn't passive; otherwise the page could scroll along.
      event.preventDefault();
      look(zoomed(on.goal, event.deltaY > 0 ? WHEEL : 1 / WHEEL));
    },
    { passive: false },
  );
}
