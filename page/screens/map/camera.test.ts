/*
 * Checks the camera's arithmetic on two frames: its limits, the fixed point while zooming, and the
 * view a page opens with. The land is 1600 by 1000 units, so zoom 1 means half a pixel for a unit
 * on the desktop and 0.45 on the phone.
 */
import { expect, test } from "vitest";
import { type Camera, fitting, held, onScreen, opening, toWorld, zoomed } from "./camera";

const DESKTOP = { width: 800, height: 500 };
const PHONE = { width: 360, height: 450 };
const middle: Camera = { x: 800, y: 500, z: 1 };

test("what is seen never goes past the land, and a phone reaches all of it", () => {
  expect(held({ x: 0, y: 0, z: 0.2 }, DESKTOP)).toEqual(middle);
  // Zoom 9 is cut to 5, at which 320 by 200 units are seen; half of that is the nearest the middle
  // may come to a corner.
  expect(held({ x: 0, y: 0, z: 9 }, DESKTOP)).toEqual({ x: 160, y: 100, z: 5 });
  for (const [x, edge] of [
    [0, 0],
    [1600, PHONE.width],
  ] as const) {
    // The phone sees 800 units across, so the middle stops at 400 and 1200, and the land's edge
    // meets the frame's.
    const camera = held({ ...middle, x }, PHONE);
    expect(onScreen({ x, y: 500 }, camera, PHONE).x).toBeCloseTo(edge);
  }
});

test("the place under the pointer stays there while the player comes nearer", () => {
  const pointer = { x: 300, y: 200 };
  const camera = zoomed(middle, 1.18, DESKTOP);
  const nearer = zoomed(camera, 1.18, DESKTOP, pointer);
  expect(nearer.z).toBeCloseTo(1.18 ** 2);
  const before = toWorld(pointer, camera, DESKTOP);
  expect(onScreen(before, nearer, DESKTOP)).toEqual({
    x: expect.closeTo(300),
    y: expect.closeTo(200),
  });
});

test("a page opens on all its places, or on the party where they don't fit", () => {
  const one = new Map([["a", { x: 800, y: 500 }]]);
  // A single place would allow a zoom of 3.33; the limits cut it to 2.2 outside and 1.25 inside.
  expect(fitting(one, DESKTOP, false)).toEqual({ x: 800, y: 500, z: 2.2 });
  expect(fitting(one, DESKTOP, true).z).toBe(1.25);
  expect(fitting(new Map(), DESKTOP, true)).toEqual(middle);
  const wide = new Map([
    ["a", { x: 200, y: 500 }],
    ["b", { x: 1400, y: 500 }],
  ]);
  const party = wide.get("b")!;
  expect(opening(wide, DESKTOP, false, party).x).toBe(800);
  // The two places lie 1200 units apart, too far for the phone. The view turns to the party at
  // 1400, is held at 1200, and shows it at pixel 270.
  const { x } = onScreen(party, opening(wide, PHONE, false, party), PHONE);
  expect(x).toBeGreaterThan(0);
  expect(x).toBeLessThan(PHONE.width);
});
