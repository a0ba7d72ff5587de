/*
 * Holds the log to what must be true across its entries, not just within one: an unbroken row of
 * version numbers, dates and releases that don't rise, and notes that don't repeat.
 */
import { expect, it } from "vitest";
import { version as packageVersion } from "../../../package.json";
import { RELEASE, VERSION } from "../release";
import { WHATS_NEW_LOG } from ".";

const patches = WHATS_NEW_LOG.map(({ version }) => Number(version.split(".")[2]));
/**
 * The first value has none before it: comparing with undefined gives false, so it passes. Equal
 * neighbours pass too.
 */
const neverRise = (values: readonly number[]) =>
  values.every((value, index) => !(value > values[index - 1]!));

it("begins with the running version, and has an entry for every one before it", () => {
  expect(VERSION).toBe(packageVersion);
  expect(WHATS_NEW_LOG[0]).toMatchObject({ version: VERSION, release: RELEASE });
  // With 83 first, the third entry must be 81, so a gap, a repeat or a swap fails here.
  expect(patches).toEqual(patches.map((_, index) => patches[0]! - index));
  expect(WHATS_NEW_LOG.at(-1)?.version).toBe("2.6.33");
});

it("goes back in time", () => {
  expect(neverRise(WHATS_NEW_LOG.map(({ date }) => Date.parse(`${date} 2026`)))).toBe(true);
  const releases = WHATS_NEW_LOG.flatMap(
    ({ release }) => release?.match(/^Alpha (0\.\d\d)$/)?.[1] ?? [],
  );
  expect(neverRise(releases.map(Number))).toBe(true);
});

it("tells something of every version, each thing once and in a few sentences", () => {
  const counts = WHATS_NEW_LOG.map(({ notes }) => notes.length);
  expect([Math.min(...counts), Math.max(...counts)]).toEqual([1, 17]);
  const notes = WHATS_NEW_LOG.flatMap((entry) => entry.notes);
  expect(new Set(notes).size).toBe(notes.length);
  expect(notes.filter(({ length }) => length < 35 || length > 530)).toEqual([]);
});
