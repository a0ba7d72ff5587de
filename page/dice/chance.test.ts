/*
 * Tests the die with chosen numbers at the edge of its range, then with real chance.
 */
import { expect, test } from "vitest";
import { rnd } from "./chance";

const RANGE = 2 ** 32;

test("numbers beyond the last whole round of faces are drawn again", () => {
  // 2^32 leaves 16 when divided by 20, so 4,294,967,280 is the first number refused; 4,294,967,279
  // leaves 19 and gives 20.
  const drawn = [RANGE - 1, 4_294_967_280, 4_294_967_279];
  expect(rnd(20, () => drawn.shift()!)).toBe(20);
  expect(drawn).toEqual([]);
  // 4 divides 2^32, so even the largest number counts.
  expect([0, 5, RANGE - 1].map((number) => rnd(4, () => number))).toEqual([1, 2, 4]);
});

test("every face comes up, and no other", () => {
  const faces = new Set(Array.from({ length: 2000 }, () => rnd(20)));
  expect([...faces].sort((one, other) => one - other)).toEqual(
    Array.from({ length: 20 }, (_, index) => index + 1),
  );
});

test("the secure die is fair", () => {
  const throws = 100_000;
  const counts = Array<number>(20).fill(0);
  for (let count = 0; count < throws; count++) counts[rnd(20) - 1]!++;
  const fair = throws / 20;
  const chiSquare = counts.reduce((sum, count) => sum + (count - fair) ** 2 / fair, 0);
  // With 19 degrees of freedom, a fair die goes beyond this once in a million runs.
  expect(chiSquare).toBeLessThan(63.68);
});
