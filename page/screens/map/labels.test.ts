import { expect, test } from "vitest";
import { layout } from "../../rules/map/layout";
import { randomPlaces } from "../../rules/map/samples";
import { fitting, onScreen, zoomed } from "./camera";
import { type Mark, placeNames, wrap } from "./labels";

test.each([
  ["Mill", ["Mill"]],
  ["LOC-007 Saint Orrin’s Chapel", ["Saint Orrin’s Chapel"]],
  ["The old chapel of the ninth bell", ["The old chapel of the", "ninth bell"]],
  [
    "The house of the widow Sparrow beyond the second weir",
    ["The house of the widow", "Sparrow beyond…"],
  ],
  ["A".repeat(30), [`${"A".repeat(22)}…`]],
])("%j is written as %j", (name, lines) => {
  expect(wrap(name)).toEqual(lines);
});

test("names lie apart at every zoom, on a desktop and on a phone", () => {
  for (const frame of [
    { width: 810, height: 500 },
    { width: 352, height: 440 },
  ]) {
    for (const [count, zoom] of [
      [10, 1],
      [60, 1],
      [60, 3],
      [300, 2],
    ] as const) {
      const positions = layout(randomPlaces(count, count));
      const camera = zoomed(fitting(positions, frame, false), zoom, frame);
      const marks = [...positions.values()].map((point, index): Mark => {
        return {
          ...onScreen(point, camera, frame),
          width: 60 + ((index * 37) % 90),
          height: 16,
          isFirst: index < 2,
        };
      });
      const title = { left: 0, top: 0, right: 200, bottom: 50 };
      const boxes = placeNames(marks, [title], frame).flatMap(({ name, slide }, index) => {
        if (name === "hidden") return [];
        const { x, y, width, height } = marks[index]!;
        const top = name === "below" ? y + 20 : y - 22 - height;
        const left = x + slide - width / 2;
        const isOnSheet = x > 0 && y > 0 && x < frame.width && y < frame.height;
        expect(isOnSheet && (left < 0 || left + width > frame.width)).toBe(false);
        return [{ left, top, right: left + width, bottom: top + height }];
      });
      expect(boxes.length).toBeGreaterThan(0);
      for (const [index, one] of [title, ...boxes].entries()) {
        const meets = boxes
          .slice(index)
          .some(
            (other) =>
              one.left < other.right - 1 &&
              other.left < one.right - 1 &&
              one.top < other.bottom &&
              other.top < one.bottom,
          );
        expect(meets).toBe(false);
      }
    }
  }
});
