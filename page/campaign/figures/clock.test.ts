/*
 * Follows the campaign clock from its text form up to the rules of a long rest. The tables for
 * reading and writing times call functions that keep no state; the tests of moving and resting
 * build a migrated save and look at what was changed in it or at the answer. The hooks on TW are
 * shared between tests, so each is set where it is needed and taken away afterwards.
 */
import { afterEach, expect, test, vi } from "vitest";
import { clone } from "../../basics/data";
import { TW } from "../../tw";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { CampaignState, Guild, HeroView, Holdings } from "../record";
import { advance, fmtDuration, fmtTime, parseTime, restEnd, restIssue } from "./clock";

const YEAR = 525_600;

afterEach(() => {
  // advance calls whatever hook it finds, so one left standing would run in the next test too.
  delete TW.dayTick;
  delete TW.survival;
});

const at = (day: number, time: string): CampaignState =>
  migrate(smallSave({ meta: { day, time } }));

// Twelve counts as hour 0 of its half: 12:30 am is 30, 12:05 P.M. is 12 * 60 + 5 = 725. With a
// half named the hour must be 1 to 12, without one 0 to 23.
test.each([
  ["8:00 a.m.", 480],
  ["12:30 am", 30],
  ["12:05 P.M.", 725],
  [" 8:00 pm ", 1200],
  ["20:15", 1215],
  ["7:5", null],
  ["24:00", null],
  ["13:00 p.m.", null],
  ["0:10 a.m.", null],
  ["8:60", null],
  ["noon", null],
  [undefined, null],
])("the time %o is minute %o of the day", (text, minute) => {
  expect(parseTime(text)).toBe(minute);
});

test.each([
  [0, "12:00 a.m."],
  [720, "12:00 p.m."],
  [1439, "11:59 p.m."],
  [1440, "12:00 a.m."],
  [-30, "11:30 p.m."],
])("minute %d is %s", (minutes, text) => {
  expect(fmtTime(minutes)).toBe(text);
});

// The sign is taken off before hours are split from minutes, or -90 would be floored to -2 hours.
test.each([
  [125, "2 hr 5 min"],
  [120, "2 hr"],
  [45, "45 min"],
  [0, "0 min"],
  [-60, "-1 hr"],
  [-90, "-1 hr 30 min"],
])("%d minutes last %s", (minutes, text) => {
  expect(fmtDuration(minutes)).toBe(text);
});

// In the second row 1380 + 3000 = 4380 minutes, which is three midnights and 60 left: day 7, 1:00
// a.m. In the third 60 - 120 = -60, so one day is given back and 1380 remains.
test.each([
  [1, "8:00 a.m.", 960, 2, "12:00 a.m."],
  [4, "11:00 p.m.", 3000, 7, "1:00 a.m."],
  [3, "1:00 a.m.", -120, 2, "11:00 p.m."],
  [1, "1:00 a.m.", -60, 1, "12:00 a.m."],
  [2, "1:00 a.m.", YEAR, 367, "1:00 a.m."],
])("day %d, %s, moved by %d minutes is day %d, %s", (day, time, minutes, then, clock) => {
  const state = at(day, time);
  expect(advance(state, minutes)).toEqual([]);
  expect(state.meta).toMatchObject({ day: then, time: clock });
});

test.each([
  [1, "1:00 a.m.", -61, "The campaign clock cannot go before Day 1."],
  [1, "1:00 a.m.", YEAR + 1, "Advance at most one game year per step."],
  [1, "1:00 a.m.", Number.NaN, "Advance at most one game year per step."],
  [1, "noon", 60, "Correct the campaign day and clock first."],
  [1.5, "1:00 a.m.", 60, "Correct the campaign day and clock first."],
])("day %d, %s can't be moved by %d minutes", (day, time, minutes, refusal) => {
  const state = at(1, "1:00 a.m.");
  // Set after migrate has run, so that advance meets exactly these values.
  Object.assign(state.meta, { day, time });
  const before = clone(state);
  const meters = vi.fn();
  TW.survival = { advance: meters } as never;
  expect(() => advance(state, minutes)).toThrow(refusal);
  // Every refusal must come before the first change, or a failed step would leave the clock or the
  // meters half moved.
  expect(state).toEqual(before);
  expect(meters).not.toHaveBeenCalled();
});

test("every midnight ends a day of the holdings, after the meters have fallen", () => {
  const state = at(4, "11:00 p.m.");
  // The log begins at its limit of 60 rows, so three new days must push three old rows off its
  // end.
  const log = Array.from({ length: 60 }, () => ({ day: 1, text: "" }));
  state.holdings = { log } as Holdings;
  const order: unknown[] = [];
  TW.survival = { advance: (_: HeroView, minutes: number) => order.push(minutes) } as never;
  TW.dayTick = ({ meta }) => {
    order.push(`day ${meta.day}`);
    return meta.day === 5 ? [] : ["+3 gp", `${meta.day} built`];
  };
  expect(advance(state, 3000)).toEqual(["+3 gp", "4 built", "+3 gp", "6 built"]);
  // The meters get all 3000 minutes in one call; each dayTick still sees the day that ends,
  // because the day is raised only after it.
  expect(order).toEqual([3000, "day 4", "day 5", "day 6"]);
  expect(state.holdings?.log).toHaveLength(60);
  expect(state.holdings?.log.slice(0, 3)).toEqual([
    { day: 6, text: "+3 gp · 6 built" },
    { day: 5, text: "A quiet day." },
    { day: 4, text: "+3 gp · 4 built" },
  ]);
  // The time is written after the last midnight, so all three entries bear the hour at which the
  // step began.
  expect(state.journal.map(({ k, day, time }) => [k, day, time])).toEqual([
    ["Day 4 ends", 4, "11:00 p.m."],
    ["Day 5 ends", 5, "11:00 p.m."],
    ["Day 6 ends", 6, "11:00 p.m."],
  ]);
});

test("a guild has days of its own, a campaign with neither has none", () => {
  const state = at(1, "8:00 a.m.");
  TW.dayTick = vi.fn(() => []);
  advance(state, 1440);
  expect(TW.dayTick).not.toHaveBeenCalled();
  // An empty guild is enough, as only its presence is asked for.
  state.guild = {} as Guild;
  advance(state, 1440);
  expect(TW.dayTick).toHaveBeenCalledOnce();
  expect(state.journal).toMatchObject([{ k: "Day 2 ends", v: "A quiet day." }]);
});

const resting = (change: (state: CampaignState) => void): string | null => {
  const state = at(3, "10:00 p.m.");
  state.campaign.format = "standard";
  change(state);
  return restIssue(state);
};
/**
 * Day 3, 10:00 p.m. plus eight hours: 3 * 1440 + 1320 + 480 = 6120, which is day 4 at 6:00 a.m.
 * Day 1 counts as a full 1440 here.
 */
const END = 4 * 1440 + 6 * 60;

// A gap of exactly 1440 minutes passes, 1439 does not. Death is asked about before the format, so
// a custom campaign lifts the other limits but not that one.
test.each<[string, (state: CampaignState) => void, RegExp | null]>([
  ["the first rest", () => {}, null],
  ["a day after the last", ({ character }) => (character.lastLongRestEnd = END - 1440), null],
  ["a minute too soon", ({ character }) => (character.lastLongRestEnd = END - 1439), /^Wumple can/],
  [
    "too soon under the house rule",
    ({ character, settings }) => {
      character.lastLongRestEnd = END;
      settings.relaxedRests = true;
    },
    null,
  ],
  [
    "too soon in a custom campaign",
    ({ character, campaign }) => {
      character.lastLongRestEnd = END;
      campaign.format = "custom";
    },
    null,
  ],
  ["at 0 HP", ({ character }) => (character.hp.cur = 0), /^Wumple must regain at least 1 HP/],
  [
    "when dead, in any campaign",
    ({ character, campaign }) => {
      character.conditions = ["Dead"];
      campaign.format = "custom";
    },
    /^A dead hero cannot/,
  ],
])("a long rest: %s", (_, change, issue) => {
  const found = resting(change);
  if (issue) expect(found).toMatch(issue);
  else expect(found).toBeNull();
});

test("a rest that lasts no time known is refused", () => {
  const state = at(3, "10:00 p.m.");
  expect(restEnd(state)).toBe(END);
  for (const minutes of [-1, YEAR + 1, Number.NaN]) {
    expect(restIssue(state, minutes)).toBe("Invalid rest duration.");
  }
  // An end handed in by the caller is checked as well, even when the duration is fine.
  expect(restIssue(state, 480, Number.NaN)).toBe("Invalid rest duration.");
});
