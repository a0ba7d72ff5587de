/*
 * Runs the drawing job again and again on one temporary folder and counts what it draws. Each step
 * starts from the files the step before left, so their order matters.
 */
import { mkdtempSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, it, vi } from "vitest";
import { catalogue } from "../page/studio/catalogue";
import { picturesOf } from "../page/studio/catalogue/pictures";
import { drawAll } from "./draw-all";
import { readCuts, TABLES } from "./tables";

const folder = mkdtempSync(join(tmpdir(), "drawings-"));
afterAll(() => rmSync(folder, { recursive: true }));
vi.spyOn(console, "log").mockImplementation(() => {});

it("draws what is missing, and nothing twice", async () => {
  const [first, second] = picturesOf(catalogue).filter(
    ({ item }) => item === "amulet" || item === "nvg",
  );
  const pictures = [first!, second!];
  expect(await drawAll(folder, pictures)).toBe(2);
  expect(await drawAll(folder, pictures)).toBe(0);

  const cuts = readCuts(folder);
  rmSync(join(folder, cuts[first!.file]!.file));
  expect(await drawAll(folder, pictures)).toBe(1);
  // The name comes from a hash of the content, so the same picture returns under the same entry.
  expect(readCuts(folder)).toEqual(cuts);

  // Placed anew by the catalogue: drawn anew, and the old drawing goes.
  const moved = { ...first!, transform: "translate(10 20) scale(.5)" };
  expect(await drawAll(folder, [moved, second!])).toBe(1);
  // Two current drawings and the table file.
  expect(readdirSync(folder)).toHaveLength(3);

  // The first picture is back at its old placement and due anyway; the second is drawn too because
  // the table no longer lists it.
  writeFileSync(join(folder, TABLES), "globalThis.TW_APP");
  expect(await drawAll(folder, pictures)).toBe(2);
});
