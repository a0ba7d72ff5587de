/*
 * Checks which squares `layout` gives to fighters with and without a place of their own, how
 * distances are measured, and that `moveTo` fixes everybody where they stand. `fighter` uses the
 * name as id, so the expected squares are listed by name, and a case needs to list only those that
 * matter to it.
 */
import { expect, test } from "vitest";
import type { Combatant } from "../../campaign/record";
import { fighter } from "./samples";
import { feetBetween, layout, moveTo } from "./squares";

const pc = fighter("Ash", { pc: true });
const friend = fighter("Bryn", { hero: "H-002" });
const foe = (name: string, parts: Partial<Combatant> = {}) => fighter(name, parts);
const at = (x: number, y: number) => ({ pos: { x, y } });
/**
 * The cast lets a place of the wrong shape through, as a stored state might hold.
 */
const loose = (pos: unknown) => ({ pos }) as Partial<Combatant>;
/**
 * Seven rings of nine wanted squares, the centre being wanted anew in each. Every wanted square
 * ends up taken, so all 57 that `layout` tries for "Last" are full and it has to share the centre.
 */
const crowd = (x: number, y: number) =>
  [1, 2, 3, 4, 5, 6, 7].flatMap((ring) =>
    [-ring, 0, ring].flatMap((left) =>
      [-ring, 0, ring].map((up) => foe(`${ring}:${left}:${up}`, at(x + left, y + up))),
    ),
  );

test.each<[string, Combatant[], Record<string, [number, number]>]>([
  ["one against one", [pc, foe("Wolf")], { Ash: [0, 0], Wolf: [0, -6] }],
  [
    "foes line up before the hero at the keyboard",
    [friend, pc, foe("A"), foe("B"), foe("C")],
    { Bryn: [-1, 0], Ash: [1, 0], A: [-1, -6], B: [1, -6], C: [3, -6] },
  ],
  [
    "somebody's distance from somebody, however the name is written",
    [pc, friend, foe("Archer", { dist: 60, distFrom: " BRYN " })],
    { Archer: [1, -12] },
  ],
  ["from nobody who is there", [pc, foe("A", { distFrom: "Nobody" })], { A: [0, -6] }],
  [
    "from a foe who isn't placed yet, and from one who is",
    [pc, foe("A", { distFrom: "B" }), foe("B"), foe("C", { distFrom: "A", dist: 5 })],
    { A: [-2, -6], B: [0, -6], C: [0, -7] },
  ],
  [
    "a hero far off counts among those who line up",
    [pc, fighter("Bryn", { hero: "H-002", dist: 12 }), foe("A", { dist: 12.5 })],
    { Ash: [0, 0], Bryn: [-1, -2], A: [1, -3] },
  ],
  [
    "a horde stands in ranks",
    [pc, ..."ABCDEFGHIJKLM".split("").map((name) => foe(name))],
    { A: [-9, -6], J: [9, -6], K: [-2, -8], M: [2, -8] },
  ],
  ["no heroes at all", [foe("A"), foe("B", { dist: 3 })], { A: [-1, -6], B: [1, -1] }],
  [
    "the first keeps a square that several want",
    [foe("A", at(3, 3)), foe("B", at(3, 3)), foe("C", at(3, 3)), foe("D", at(3, 3))],
    { A: [3, 3], B: [4, 3], C: [2, 3], D: [3, 2] },
  ],
  ["no room for seven squares around", [...crowd(9, 9), foe("Last", at(9, 9))], { Last: [9, 9] }],
  ["half a square", [foe("A", at(2.5, -2.5))], { A: [3, -2] }],
  ["a save from far away", [foe("A", at(1e6, -4000))], { A: [120, -120] }],
  [
    "a place that can't be read",
    [pc, foe("A", loose({ x: "there", y: 2 })), foe("B", loose(null))],
    { A: [-1, -6], B: [1, -6] },
  ],
])("%s", (_name, list, expected) => {
  const squares = layout(list);
  expect(squares.size).toBe(list.length);
  // Adding 0 turns -0 into 0, which `toEqual` would otherwise tell apart.
  const found = Object.keys(expected).map((id) => [
    id,
    [squares.get(id)?.x, squares.get(id)?.y].map((value) => value! + 0),
  ]);
  expect(Object.fromEntries(found)).toEqual(expected);
});

test("a corner costs no more than a straight step", () => {
  // Three squares across and four down cost four steps of 5 ft, the larger of the two.
  expect(feetBetween({ x: 0, y: 0 }, { x: 3, y: -4 })).toBe(20);
  expect(feetBetween({ x: 2, y: 2 }, { x: 2, y: 2 })).toBe(0);
});

test("when one moves, all others stay where they were", () => {
  // Copied, because `moveTo` writes into the rows and `pc` is shared with the other cases.
  const list = [pc, foe("A", { dist: 60 }), foe("B", { distFrom: "A" })].map((one) => ({ ...one }));
  const before = layout(list);
  moveTo(list, "Ash", { x: 400, y: 2 });
  // Both foes were placed by distance, A from Ash and B from A; they keep their old squares though
  // Ash moves, and 400 is cut to 120.
  expect(list.map(({ pos }) => pos)).toEqual([{ x: 120, y: 2 }, before.get("A"), before.get("B")]);
  expect(list.some((one) => "dist" in one || "distFrom" in one)).toBe(false);
});
