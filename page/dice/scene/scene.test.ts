/*
 * Checks that dice come to rest showing what was rolled, without drawing anything. A roll becomes
 * wanted dice, their throw is planned, and each path is asked for a late pose. The label on top is
 * then worked out from the turned geometry itself, not from the plan's own idea of it.
 */
import { Quaternion, Vector3 } from "three";
import { expect, it } from "vitest";
import { planThrow } from "../flight/plan";
import { KINDS, type Kind } from "../solids/kinds";
import { spec } from "../solids/numbering";
import { atlasOf, geometryOf } from "./atlas";
import { toShow } from "./shown";

/** What stands on top of the drawn shape: the highest face leads to its cell in the picture. */
function onTop(kind: Kind, turn: Quaternion): string {
  const die = spec(kind);
  const { position, normal, uv } = geometryOf(kind).attributes;
  // A four-sided die lies with a corner up, so its points are compared; the others show a face,
  // found by its normal.
  const heights = (kind === 4 ? position : normal)!;
  let top = 0;
  let highest = Number.NEGATIVE_INFINITY;
  for (let index = 0; index < heights.count; index++) {
    const { y } = new Vector3().fromBufferAttribute(heights, index).applyQuaternion(turn);
    // The margin keeps rounding noise from passing the lead between vertices of equal height.
    if (y > highest + 0.0001) [highest, top] = [y, index];
  }
  if (kind === 4) {
    const corner = new Vector3().fromBufferAttribute(position!, top);
    return die.labels[die.corners.findIndex((one) => one.distanceTo(corner) < 0.001)]!;
  }
  const { columns, rows } = atlasOf(die);
  // Three vertices in a row make a triangle: top 7 gives first 6, so 6, 7 and 8 are averaged.
  const first = top - (top % 3);
  const middle = (axis: "getX" | "getY"): number =>
    (uv![axis](first) + uv![axis](first + 1) + uv![axis](first + 2)) / 3;
  // Rows count from above while v grows upwards. With 4 columns and 3 rows, a middle of 0.6 and
  // 0.7 gives column 2, row 0, cell 2.
  const cell =
    Math.floor(middle("getX") * columns) + columns * Math.floor((1 - middle("getY")) * rows);
  return die.labels[die.faceLabel[cell]!]!;
}

/** What the table shows once the dice of a roll lie. */
function shown(sides: number, value: number): string[] {
  const wanted = toShow([{ sides, value }]);
  const { flights } = planThrow(wanted, 1.6);
  return flights.map(({ path }, index) => {
    const turn = new Quaternion();
    path.pose(9, new Vector3(), turn);
    return onTop(wanted[index]!.kind, turn);
  });
}

it.each([4, 6, 8, 10, 12, 20])("a d%i lands on the number that was rolled", (sides) => {
  for (let value = 1; value <= sides; value++) expect(shown(sides, value)).toEqual([`${value}`]);
});

it("a d100 lands as tens and units", () => {
  for (let value = 1; value <= 100; value++) {
    // 7 becomes "07" and expects "00" and "7"; 100 wraps to "00" and expects "00" and "0".
    const digits = `${value % 100}`.padStart(2, "0");
    expect(shown(100, value)).toEqual([`${digits[0]}0`, digits[1]]);
  }
});

it("shows fourteen dice at most, and none that have no shape", () => {
  const many = (count: number, sides: number) =>
    toShow(Array.from({ length: count }, () => ({ sides, value: 1 }))).length;
  expect([many(20, 6), many(7, 100), many(3, 3)]).toEqual([14, 14, 0]);
  expect(KINDS.size).toBe(8);
});
