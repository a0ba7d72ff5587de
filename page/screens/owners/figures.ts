/*
 * Turns the server's statistics into the dials at the top of the owners' screen. Three builders
 * each give a list of dials, and `figures` joins the lists in the order in which they are shown. A
 * builder with nothing to tell returns an empty list, and the others close up.
 */
import type { Markup } from "../../basics/markup";
import { counted } from "../../basics/texts";
import { type Dial, dials } from "../../kit/shared/dials";
import type { Statistics } from "./statistics";
import { cost, count, duration } from "./words";

/**
 * `counted` chooses between "player" and "players"; the digits at its start then give way to the
 * number as `count` writes it.
 */
const players = (number: number): string =>
  counted(number, "player").replace(/^\d+/, count(number));

function people({ players: of }: Statistics): Dial[] {
  // The size is set once for the whole group, in the `map` at the end, so a dial added here is
  // large as well.
  return [
    { label: "Players", figure: count(of.total) },
    { label: "Playing now", figure: count(of.playingNow), note: "active in the last 15 min" },
    {
      label: "Active",
      figure: count(of.activeToday),
      note: `today · ${count(of.activeWeek)} this week · ${count(of.activeMonth)} this month`,
    },
    {
      label: "New accounts",
      figure: count(of.newToday),
      note: `today · ${count(of.newWeek)} this week · ${count(of.newMonth)} this month`,
    },
  ].map((dial) => ({ ...dial, isLarge: true }));
}

function replies({ gm }: Statistics): Dial[] {
  // `more` is for today's dial alone, since only `today` comes with a number of players.
  const dial = (label: string, of: { replies: number; cost: number }, more = ""): Dial => ({
    label,
    figure: count(of.replies),
    note: `about ${cost(of.cost)}${more}`,
  });
  return [
    dial("GM replies today", gm.today, ` · ${players(gm.today.players)}`),
    dial("GM, last 7 days", gm.week),
    dial("GM, last 30 days", gm.month),
    dial("GM, all time", gm.all),
  ];
}

function hours({ playTime }: Statistics): Dial[] {
  // No dials at all rather than zeros, which would read as if nobody had played.
  if (!playTime) return [];
  const { today, week, month, all } = playTime;
  // The total over all time has no number of players, so its note is a fixed text.
  return [
    { label: "Time in app today", figure: duration(today.m), note: players(today.players) },
    { label: "Last 7 days", figure: duration(week.m), note: players(week.players) },
    { label: "Last 30 days", figure: duration(month.m), note: players(month.players) },
    { label: "All time", figure: duration(all.m), note: "counted since Alpha 0.33" },
  ];
}

/** People first and largest, then replies with their cost, then hours. */
export const figures = (of: Statistics): Markup =>
  dials([...people(of), ...replies(of), ...hours(of)]);
