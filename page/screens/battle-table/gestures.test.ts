/*
 * Checks how presses, moves and lifts of pointers become clicks, drags, turns and zooms. Every
 * test drives the real hand with a fake grip, which writes what it is asked to do into a list and
 * keeps the view in a variable. The list or the view is then compared with what the gesture should
 * lead to.
 */
import { expect, test } from "vitest";
import { type Grip, hand, type Point } from "./gestures";
import { FIRST_VIEW, type View } from "./view";

/** A hand on a table where a wolf stands left of 100; what it did is told in words. */
function table(first: Partial<View> = {}) {
  let view = { ...FIRST_VIEW, ...first };
  const told: string[] = [];
  // Missing parts drop out, so a click on the bare table is told as "click" alone.
  const say = (word: string) => (id: string | undefined, to?: Point) =>
    void told.push([word, id, to?.x, to?.y].filter((part) => part !== undefined).join(" "));
  const grip: Grip = {
    view: () => view,
    look: (next) => {
      view = next;
    },
    whoAt: ({ x }) => (x < 100 ? "wolf" : undefined),
    squareAt: ({ x, y }) => (y < 0 ? undefined : { x: Math.round(x / 10), y: Math.round(y / 10) }),
    carry: say("carry"),
    settle: say("settle"),
    click: say("click"),
    release: () => void told.push("release"),
  };
  return { ...hand(grip), told, view: () => view };
}

const at = (x: number, y = 50): Point => ({ x, y });

// The first point is the press, the others are moves. At 55, 5.5 rounds to square 6.
test.each([
  ["4 pixels are a click", [at(50), at(54)], ["click wolf"]],
  ["5 pixels are a move", [at(50), at(55)], ["carry wolf 6 5", "settle wolf 6 5"]],
  [
    "one that comes back, too",
    [at(50), at(90), at(50)],
    ["carry wolf 9 5", "carry wolf 5 5", "settle wolf 5 5"],
  ],
  ["above the horizon there is no square", [at(50), at(50, -90)], []],
  ["a click on the table", [at(150)], ["click"]],
])("%s", (_name, [from, ...way], expected) => {
  const { press, move, lift, told } = table();
  press(1, from!);
  for (const point of way) move(1, point);
  lift(1);
  expect(told).toEqual(expected);
});

test("a pull on the table turns it, and never tips it over", () => {
  const { press, move, lift, told, view } = table();
  press(1, at(150));
  move(1, at(250, 350));
  lift(1);
  expect(view().yaw).toBeCloseTo(FIRST_VIEW.yaw - 0.8);
  expect(view().tilt).toBe(1.45);
  expect(told).toEqual([]);
});

test("two fingers come closer, and whoever the first one held goes back", () => {
  const { press, move, lift, told, view } = table({ dist: 20 });
  press(1, at(50));
  move(1, at(60));
  press(2, at(160));
  move(2, at(260));
  // Fingers 100 apart are now 200 apart: 20 × 100 / 200 = 10. At 840 apart it would be about 2.4,
  // but 8 is the nearest.
  expect(view().dist).toBe(10);
  move(2, at(900));
  expect(view().dist).toBe(8);
  lift(2);
  // The second press ended the drag, so the finger that stays neither carries nor clicks.
  move(1, at(300));
  lift(1);
  expect(told).toEqual(["carry wolf 6 5", "release"]);
});
