/*
 * Builds the owners' statistics in one answer. Accounts are read in groups of 50 by id; replies
 * and play time are summed for the same range of ids and merged into one `Player` per account,
 * with a pause after each group. Nearly all figures are then worked out in memory from that list,
 * while devices, models and reports have queries of their own. Days are whole numbers, and a week
 * means today and the six days before it.
 */
import { setImmediate as pause } from "node:timers/promises";
import { isOwner, mustOwn } from "../accounts";
import { DAY, dayOf } from "../answers";
import type { Database } from "../database";
import type { Routes } from "../services";

/** Everybody's Game Master waits while the database counts: so it counts a few accounts at a time. */
const AT_ONCE = 50;
const MINUTES_NOW = 15;
const SIGNUP_DAYS = 14;
const TOP = 10;
const LATEST_REPORTS = 20;

/**
 * Replies and their cost for today, the last 7 days, the last 30 days and all time. The names must
 * match the columns that `answersOf` selects.
 */
interface Sums {
  repliesToday: number;
  repliesWeek: number;
  repliesMonth: number;
  replies: number;
  costToday: number;
  costWeek: number;
  costMonth: number;
  cost: number;
  /** When the last one came. */
  last: number;
}

/** Time with the game on screen, in minutes, and the messages sent in it. */
interface Played {
  minutes: number;
  minutesToday: number;
  minutesWeek: number;
  minutesMonth: number;
  guestMinutes: number;
  said: number;
  heard: number;
}

/**
 * One account with everything known of it. `joined` and `lastSeen` are times in milliseconds, and
 * `bytes` is the packed size of its campaigns.
 */
interface Player extends Sums, Played {
  id: string;
  username: string;
  email: string;
  joined: number;
  lastSeen: number;
  campaigns: number;
  bytes: number;
  devices: string[];
}

/**
 * `name` ends the column names: "Week" gives `repliesWeek` and `costWeek`, as `Sums` expects. Both
 * arguments go into the SQL text itself, so they must come from the code and not from a request.
 */
const sumsSince = (day: number, name: string): string =>
  `SUM(CASE WHEN day >= ${day} THEN replies ELSE 0 END) AS replies${name},
   SUM(CASE WHEN day >= ${day} THEN cost ELSE 0 END) AS cost${name}`;

/**
 * Stands in for an account without answers, for which the grouped query gives no row at all.
 */
const NO_SUMS: Sums = {
  repliesToday: 0,
  repliesWeek: 0,
  repliesMonth: 0,
  replies: 0,
  costToday: 0,
  costWeek: 0,
  costMonth: 0,
  cost: 0,
  last: 0,
};

/**
 * Sums the answers of the accounts from `from` to `to`, both included, and returns them by
 * account. With today as 20000, the week starts at day 19994 and the month at 19971, which makes 7
 * and 30 days.
 */
function answersOf(database: Database, today: number, from: string, to: string) {
  const rows = database.rows<Sums & { account: string }>(
    `SELECT account, SUM(replies) AS replies, SUM(cost) AS cost, MAX(last) AS last,
       ${sumsSince(today, "Today")}, ${sumsSince(today - 6, "Week")}, ${sumsSince(today - 29, "Month")}
     FROM answers WHERE account BETWEEN ? AND ? GROUP BY account`,
    from,
    to,
  );
  return new Map(rows.map(({ account, ...sums }) => [account, sums]));
}

const NOT_PLAYED: Played = {
  minutes: 0,
  minutesToday: 0,
  minutesWeek: 0,
  minutesMonth: 0,
  guestMinutes: 0,
  said: 0,
  heard: 0,
};

/**
 * Does for play time what `answersOf` does for replies, over the same days. The newest time is
 * called `heard`, because under the name `last` it would overwrite the one from `Sums` when both
 * are spread into a player.
 */
function playedBy(database: Database, today: number, from: string, to: string) {
  const since = (day: number, name: string): string =>
    `SUM(CASE WHEN day >= ${day} THEN minutes ELSE 0 END) AS minutes${name}`;
  const rows = database.rows<Played & { account: string }>(
    `SELECT account, SUM(minutes) AS minutes, SUM(visiting) AS guestMinutes, SUM(said) AS said,
       MAX(last) AS heard, ${since(today, "Today")}, ${since(today - 6, "Week")},
       ${since(today - 29, "Month")}
     FROM playtime WHERE account BETWEEN ? AND ? GROUP BY account`,
    from,
    to,
  );
  return new Map(rows.map(({ account, ...played }) => [account, played]));
}

/**
 * MAX and SUM over no rows give null, hence the nullable fields; COUNT gives 0 and the list of
 * devices is then an empty JSON array.
 */
interface AccountRow {
  id: string;
  username: string;
  email: string;
  joined: number;
  used: number | null;
  saved: number | null;
  campaigns: number;
  bytes: number | null;
  devices: string;
}

/**
 * Goes on after an id instead of skipping a number of rows, so accounts that come or go between
 * two groups do not shift the others. `bytes` measures the one revision that each campaign's `rev`
 * names, and deleted campaigns count in neither `bytes` nor `campaigns`.
 */
const accountsAfter = (database: Database, id: string): AccountRow[] =>
  database.rows<AccountRow>(
    `SELECT id, username, email, created AS joined,
       (SELECT MAX(used) FROM tokens WHERE account = accounts.id) AS used,
       (SELECT json_group_array(DISTINCT device) FROM tokens WHERE account = accounts.id) AS devices,
       (SELECT MAX(saved) FROM campaigns WHERE account = accounts.id) AS saved,
       (SELECT COUNT(*) FROM campaigns WHERE account = accounts.id AND deleted = 0) AS campaigns,
       (SELECT SUM(LENGTH(packed)) FROM campaigns JOIN revisions USING (account, uid, rev)
        WHERE campaigns.account = accounts.id AND deleted = 0) AS bytes
     FROM accounts WHERE id > ? ORDER BY id LIMIT ${AT_ONCE}`,
    id,
  );

/** Every account with its sums, a few at a time. */
async function playersOf(database: Database, today: number): Promise<Player[]> {
  const players: Player[] = [];
  // With 120 accounts the groups hold 50, 50 and 20, and a fourth, empty one ends the loop.
  // Players are added in the order of the rows, so the last one has the highest id so far.
  for (let last = ""; ; last = players.at(-1)!.id) {
    const rows = accountsAfter(database, last);
    if (!rows.length) return players;
    // The rows are sorted by id, so the first and the last one enclose the whole group for both
    // sums.
    const group = [rows[0]!.id, rows.at(-1)!.id] as const;
    const answers = answersOf(database, today, ...group);
    const times = playedBy(database, today, ...group);
    for (const { used, saved, bytes, devices, ...row } of rows) {
      const sums = answers.get(row.id) ?? NO_SUMS;
      const played = times.get(row.id) ?? NOT_PLAYED;
      // `lastSeen` is the newest of four times: a token's use, a save, a reply and a heartbeat.
      // Whichever is missing counts as 0.
      players.push({
        ...row,
        ...sums,
        ...played,
        lastSeen: Math.max(used ?? 0, saved ?? 0, sums.last, played.heard),
        bytes: bytes ?? 0,
        devices: JSON.parse(devices) as string[],
      });
    }
    // The queries above hold up the whole process while they run; this gives waiting requests
    // their turn. Groups are therefore read at slightly different moments.
    await pause();
  }
}

const total = <Row>(rows: readonly Row[], figure: (row: Row) => number): number =>
  rows.reduce((sum, row) => sum + figure(row), 0);

/**
 * Counts new accounts for each of the last 14 days, the oldest first. With today as 20000, place 0
 * is day 19987 and place 13 is today.
 */
function signups(players: readonly Player[], today: number) {
  const first = today - SIGNUP_DAYS + 1;
  const counts = Array.from({ length: SIGNUP_DAYS }, () => 0);
  for (const { joined } of players) {
    const place = dayOf(joined) - first;
    // `in` asks whether the array has that index, so accounts that joined before the first day,
    // with a negative place, are passed over.
    if (place in counts) counts[place]!++;
  }
  // Days without a signup stay in the list with 0. The first ten characters of the ISO time are
  // the date in UTC.
  return counts.map((n, index) => {
    return { day: new Date((first + index) * DAY).toISOString().slice(0, 10), n };
  });
}

/** How the game is doing, for its owners. */
export const statisticsRoutes: Routes = (app, { settings, database, tokens }) => {
  // The totals cover all reports, the list just the newest 20. A report without an importance gets
  // no such field instead of null.
  const reports = () => ({
    ...database.row<object>(
      "SELECT COUNT(*) AS total, COALESCE(SUM(unread), 0) AS unread FROM reports",
    ),
    latest: database
      .rows<{ unread: number; importance: number | null }>(
        `SELECT id, name, unread, summary, at, kind, importance, version FROM reports
         ORDER BY id DESC LIMIT ${LATEST_REPORTS}`,
      )
      .map(({ unread, importance, ...row }) => ({
        ...row,
        unread: !!unread,
        ...(importance && { importance }),
      })),
  });

  // Takes a time in milliseconds, unlike `models` below, which takes a day's number.
  const devices = (since: number) =>
    database.rows(
      "SELECT device, COUNT(*) AS n FROM tokens WHERE used >= ? GROUP BY device ORDER BY n DESC",
      since,
    );

  const models = (since: number) =>
    database.rows(
      `SELECT model, SUM(replies) AS replies FROM answers WHERE day >= ?
       GROUP BY model ORDER BY replies DESC`,
      since,
    );

  app.get("/api/creator/stats", async (request) => {
    mustOwn(tokens.need(request), settings);
    const now = Date.now();
    const today = dayOf(now);
    const gm = { models: models(today - 6) };
    await pause();
    const players = await playersOf(database, today);
    // These sums belong to nobody in `players`. Through `paid` they count in the replies and costs
    // of the Game Master, but in no count of players.
    const gone = answersOf(database, today, "", "").get("") ?? NO_SUMS;
    const paid: Sums[] = [...players, gone];
    // Compares times, so its callers multiply a day by `DAY`; `newSince` compares the days
    // themselves.
    const seenSince = (time: number) => players.filter(({ lastSeen }) => lastSeen >= time).length;
    const newSince = (day: number) => players.filter(({ joined }) => dayOf(joined) >= day).length;

    // Gives the minutes of all players together, and how many of them have any.
    const minutesOf = (minutes: (player: Player) => number) => ({
      m: total(players, minutes),
      players: players.filter((player) => minutes(player) > 0).length,
    });
    // `toSorted` returns a new array, the newest accounts first, and leaves `players` in the order
    // of ids. Fields not named in the result, such as `id`, cost and `bytes`, stay out of the
    // answer.
    const roster = players
      .toSorted((one, other) => other.joined - one.joined)
      .map(({ username, email, joined, lastSeen, replies, campaigns, devices, ...player }) => ({
        username,
        email,
        joined,
        lastSeen,
        replies,
        campaigns,
        devices,
        minutes: player.minutes,
        minutesWeek: player.minutesWeek,
        guestMinutes: player.guestMinutes,
        said: player.said,
        badge: isOwner(email, settings) ? "creator" : "",
      }));
    // `top` sorts the array that `filter` has just made, so `roster` keeps its own order; replies
    // decide between equal minutes. `mb` is rounded to whole millions of bytes: 2,400,000 shows as
    // 2 and 400,000 as 0.
    return request.json({
      at: now,
      players: {
        total: players.length,
        playingNow: seenSince(now - MINUTES_NOW * 60_000),
        activeToday: seenSince(today * DAY),
        activeWeek: seenSince((today - 6) * DAY),
        activeMonth: seenSince((today - 29) * DAY),
        newToday: newSince(today),
        newWeek: newSince(today - 6),
        newMonth: newSince(today - 29),
      },
      gm: {
        today: {
          replies: total(paid, ({ repliesToday }) => repliesToday),
          cost: total(paid, ({ costToday }) => costToday),
          players: players.filter(({ repliesToday }) => repliesToday > 0).length,
        },
        week: {
          replies: total(paid, ({ repliesWeek }) => repliesWeek),
          cost: total(paid, ({ costWeek }) => costWeek),
        },
        month: {
          replies: total(paid, ({ repliesMonth }) => repliesMonth),
          cost: total(paid, ({ costMonth }) => costMonth),
        },
        all: {
          replies: total(paid, ({ replies }) => replies),
          cost: total(paid, ({ cost }) => cost),
        },
        ...gm,
      },
      playTime: {
        today: minutesOf(({ minutesToday }) => minutesToday),
        week: minutesOf(({ minutesWeek }) => minutesWeek),
        month: minutesOf(({ minutesMonth }) => minutesMonth),
        all: minutesOf(({ minutes }) => minutes),
      },
      top: roster
        .filter(({ minutes, replies }) => minutes + replies > 0)
        .sort((one, other) => other.minutes - one.minutes || other.replies - one.replies)
        .slice(0, TOP),
      signups: signups(players, today),
      devices: devices((today - 29) * DAY),
      saves: {
        campaigns: total(players, ({ campaigns }) => campaigns),
        players: players.filter(({ campaigns }) => campaigns > 0).length,
        mb: Math.round(total(players, ({ bytes }) => bytes) / 1e6),
      },
      reports: reports(),
      roster,
    });
  });
};
