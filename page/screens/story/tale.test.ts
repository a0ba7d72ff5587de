/*
 * Checks where `pagesOf` starts a new page, with each page written as the ids of its turns.
 */
import { expect, test } from "vitest";
import type { Turn } from "../../campaign/record";
import { pagesOf } from "./tale";

/**
 * More than the 700 letters after which a roll starts a new page.
 */
const LONG = "x".repeat(800);

/**
 * Ids are positions, so "12" is one page with the second and third turns.
 */
const pages = (...told: [role: Turn["role"], text?: string][]): string[] =>
  pagesOf(told.map(([role, text = "."], id) => ({ id: String(id), role, text }) as Turn)).map(
    (page) => page.map(({ id }) => id).join(""),
  );

test("a page begins with a move, and with dice where the page before is full", () => {
  expect(pages()).toEqual([]);
  expect(pages(["gm"], ["player"], ["gm"], ["player"])).toEqual(["0", "12", "3"]);
  expect(pages(["gm"], ["player"], ["player"], ["gm"])).toEqual(["0", "123"]);
  expect(pages(["player"], ["gm"], ["roll"], ["gm"])).toEqual(["0123"]);
  // The note stays on a full page, since only a move or a roll can start another.
  expect(pages(["player"], ["gm", LONG], ["roll"], ["gm", LONG], ["note"])).toEqual(["01", "234"]);
});
