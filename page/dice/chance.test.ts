import { expect, test } from "vitest";
import { rnd } from "./chance";

const RANGE = 2 ** 32;

test("numbers beyond the last whole round of faces are drawn again", () => {
  const drawn = [RANGE - 1, 4_294_967_280, 4_294_967_279];
  expect(rnd(20, () => drawn.shift()!)).toBe(20);
  expect(drawn).toEqual([]);
  expect([0, 5, RANGE - 1].map((number) => rnd(4, () => number))).toEqual([1, 2, 4]);
});

test("every face comes up, and no other", () => {
  const faces = new Set(Array.from({ length: 2000 }, () => rnd(20)));
  expect([...faces].sort((one, other) => one - other)).toEqual(
    Array.from({ length: 20 }, (_, index) => index + 1),
  );
});
