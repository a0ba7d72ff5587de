/*
 * Checks the camera's arithmetic without drawing anything: the bounds of the mat, the framing of a
 * fight, the way from a point of the picture back to a square, and the limits of zooming. Most of
 * it goes through one helper, which frames the squares and puts a camera there, as the table needs
 * it.
 */
import { expect, test } from "vitest";
import type { Square } from "../../../rules/combat/squares";
import { boundsOf, FIRST_VIEW, LOOKS, zoomed } from "../view";
import { framed, makeCamera, place, sees, sightOf, squareAt } from "./camera";

const at = (x: number, y: number): Square => ({ x, y });
/**
 * Forty squares from x −60 to 57, zigzagging between y 0 and −12.
 */
const line = Array.from({ length: 40 }, (_, index) => at(3 * index - 60, -2 * (index % 7)));

function look(squares: Square[], aspect = 1.78, view = FIRST_VIEW) {
  const seen = framed(view, boundsOf(squares), squares, aspect);
  const camera = makeCamera();
  // The aspect has to be set before the camera is placed, because placing it uses the aspect for
  // the offset of the picture.
  camera.aspect = aspect;
  place(camera, seen);
  return { seen, camera };
}

test("the mat reaches past everybody, and is never a mere strip", () => {
  // A single column is widened to 7 on each side, while the 6 squares of depth get 4 more at both
  // ends.
  expect(boundsOf([at(0, 0), at(0, -6)])).toEqual({ x0: -7, x1: 7, y0: -10, y1: 4 });
  expect(boundsOf([at(-10, 0), at(10, 0)])).toEqual({ x0: -14, x1: 14, y0: -6, y1: 6 });
  expect(boundsOf([])).toEqual({ x0: -7, x1: 7, y0: -9, y1: 4 });
});

test("a small fight is looked at from its middle", () => {
  const { seen } = look([at(0, 0), at(0, -6)]);
  expect(seen).toMatchObject({ cx: 0, cz: -3, yaw: FIRST_VIEW.yaw, tilt: FIRST_VIEW.tilt });
  // The mat spans 14 from x0 to x1, and 1.15 × 14 = 16.1, just above the least distance of 16. One
  // step further back would already make it 17.1.
  expect(seen.dist).toBeCloseTo(16.1);
  expect(look([at(-10, 0), at(10, 0)]).seen.dist).toBeCloseTo(32.2);
});

test.each([
  ["two far apart", [at(0, 0), at(0, -40)], 1.78],
  ["on a phone", [at(-4, 0), at(5, -8)], 1.1],
  ["forty", line, 1.78],
  ["the farthest that there are", [at(-120, -120), at(120, 120)], 1.1],
])("everybody is in the picture: %s", (_name, squares, aspect) => {
  for (const view of [FIRST_VIEW, LOOKS.top(FIRST_VIEW), { ...FIRST_VIEW, tilt: 0.45 }]) {
    const { camera } = look(squares, aspect, view);
    expect(squares.filter((one) => !sees(camera, one))).toEqual([]);
  }
});

test("a point of the picture is the square that is seen there; the sky is none", () => {
  const { camera } = look(line);
  for (const square of [at(0, 0), at(-33, -8), at(57, -2)]) {
    // The clone only serves as a vector to project; its own position is overwritten.
    const { x, y } = camera.position.clone().set(square.x, 0, square.y).project(camera);
    expect(squareAt(sightOf(camera, x, y))).toEqual(square);
  }
  place(camera, { ...FIRST_VIEW, tilt: 0.1 });
  expect(squareAt(sightOf(camera, 0, 0.9))).toBeUndefined();
});

test("steps of the camera end at its limits, and never leap", () => {
  const far = { ...FIRST_VIEW, dist: 40 };
  // 40 × 1.12 = 44.8, and the next step would be 50.2, so it stops at 48 and stays there.
  const out = [1, 2, 3].reduce((view) => zoomed(view, 1.12), far);
  expect(out.dist).toBe(48);
  expect(LOOKS.in({ ...far, dist: 9 }).dist).toBe(8);
  // Framing may put the camera beyond 48; a step outward then leaves it where it is instead of
  // pulling it in.
  expect(LOOKS.out({ ...far, dist: 90 }).dist).toBe(90);
});
