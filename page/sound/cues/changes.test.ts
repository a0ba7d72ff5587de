/*
 * Checks which sounds a change in a campaign makes, and when, by comparing two snapshots. The
 * first table passes an empty log and looks at names only; the second changes nothing but the log
 * and looks at the blows and their delays.
 */
import { expect, test } from "vitest";
import { cuesOf, type Snapshot } from "./changes";

const CALM: Snapshot = {
  camp: "a",
  hero: "H-001",
  hp: 10,
  gold: 5,
  level: 2,
  fight: false,
  log: "",
};
const FIGHT = { ...CALM, fight: true };

// The rounding row gains 0.0001 gold, below the 0.001 that has to be exceeded for coins.
test.each([
  ["a fight that begins with a wound", CALM, { fight: true, hp: 7 }, ["horn", "hurt"]],
  ["a fight that is won", FIGHT, { fight: false }, ["victory"]],
  ["a fight that is lost", FIGHT, { fight: false, hp: 0 }, ["hurt"]],
  ["a level, with its hit points", CALM, { level: 3, hp: 17 }, ["levelup"]],
  ["a healing draught", CALM, { hp: 12 }, ["heal"]],
  ["gold found", CALM, { gold: 5.01 }, ["coins"]],
  // Most changes are silent.
  ["nothing at all", CALM, {}, []],
  ["gold spent", CALM, { gold: 2 }, []],
  ["a cent that is no more than a rounding", CALM, { gold: 5.000_1 }, []],
  ["a level taken back", CALM, { level: 1 }, []],
  ["another campaign", CALM, { camp: "b", gold: 900, hp: 40, fight: true, log: "1|x" }, []],
  ["another hero at the keyboard", FIGHT, { hero: "H-002", gold: 900, hp: 2, level: 9 }, []],
] as const)("%s", (_name, before, change, names) => {
  const cues = cuesOf(before, { ...before, ...change }, []);
  expect(cues.map(([name]) => name)).toEqual(names);
});

const line = (text: string, what = "Longsword") => ({ r: 1, text, act: { what, hit: true } });
/**
 * Newest first, as the fight's log is kept.
 */
const LOG = ["f", "e", "d", "c", "b", "a"].map((text) => line(text));

// With d seen last, f and e are new; they play in reverse, at 350 and 350 + 650 ms. A line that
// isn't found gives index -1, which is raised to 0, so nothing plays.
test.each([
  ["two new ones, the oldest first", "1|d", [350, 1000]],
  ["the newest four of many", "", [350, 1000, 1650, 2300]],
  ["nothing new", "1|f", []],
  ["an undo took the old one away", "1|z", []],
])("of the fight's log: %s", (_name, log, times) => {
  const cues = cuesOf({ ...FIGHT, log }, { ...FIGHT, log: "1|f" }, LOG);
  expect(cues).toEqual(times.map((after) => ["blade:hit", after]));
});
