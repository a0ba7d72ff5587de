/*
 * Turns what an update says about time into the minutes by which the campaign clock moves. `clock`
 * first checks the saved moment, then has `readClock` gather the update's values and refuse
 * contradictions between its parts. Elapsed time or a stated moment gives the result, and if both
 * are told they must agree. Failures throw a `Refusal`, and the state is only read here.
 */
import { isRecord, type Loose } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { parseTime } from "../../campaign/figures/clock";
import type { HeroView } from "../../campaign/record";

const DAY = 1440;
const YEAR = 365 * DAY;

/** The moment an update speaks of: what its "time" says comes before what its "meta" says. */
interface Said {
  elapsed: unknown;
  day: unknown;
  time: unknown;
}

function elapsedIn({ time, advanceMinutes }: Loose): unknown {
  const said = isRecord(time) ? time : {};
  return said.advanceMinutes ?? said.advance ?? advanceMinutes;
}

/** Whether an update tells the time that passed, and not only the moment it is by then. */
export const saysElapsed = (update: Loose): boolean => elapsedIn(update) != null;

function readClock(update: Loose): Said {
  const time = isRecord(update.time) ? update.time : {};
  const meta = isRecord(update.meta) ? update.meta : {};
  const both = (one: unknown, other: unknown): boolean => one != null && other != null;
  const elapsed = elapsedIn(update);
  // Written as a negation so that text that isn't a number is refused too: every comparison with
  // NaN is false.
  if (elapsed != null && !(Number(elapsed) >= 0 && Number(elapsed) <= YEAR)) {
    throw new Refusal("Invalid elapsed game time.");
  }
  if (both(time.day, meta.day) && Number(time.day) !== Number(meta.day)) {
    throw new Refusal("Conflicting day values.");
  }
  // Compared as parsed, so "8:00 p.m." and "20:00" agree. Two unreadable times agree as null here
  // and are refused later by `clock`.
  if (both(time.time, meta.time) && parseTime(time.time) !== parseTime(meta.time)) {
    throw new Refusal("Conflicting clock values.");
  }
  return { elapsed, day: time.day ?? meta.day, time: time.time ?? meta.time };
}

/** The minutes by which an update moves the campaign clock: forward, and by a year at most. */
export function clock({ meta }: HeroView, update: Loose): { minutes: number } {
  const savedMinute = parseTime(meta.time);
  if (savedMinute === null || !Number.isFinite(Number(meta.day))) {
    throw new Refusal("Correct the saved campaign clock before applying a GM update.");
  }
  const said = readClock(update);
  // A part left untold is taken from the saved clock. A time alone therefore means the same day,
  // and an earlier hour without a new day counts as moving backwards.
  const day = Number(said.day ?? meta.day);
  const minute = parseTime(said.time ?? meta.time);
  if (!Number.isInteger(day) || day < 1 || minute === null) {
    throw new Refusal("Invalid campaign day or clock.");
  }
  const now = meta.day * DAY + savedMinute;
  const elapsed = Math.round(Number(said.elapsed ?? 0));
  const end = now + elapsed;
  const stated = said.day != null || said.time != null;
  if (stated && said.elapsed != null) {
    // Day 2, 8:00 a.m. is minute 3360. After 60 minutes it is 3420, which is day 2 and minute 540,
    // so 9:00 a.m. agrees and 9:30 a.m. doesn't.
    const sameDay = said.day == null || Math.floor(end / DAY) === day;
    const sameTime = said.time == null || end % DAY === minute;
    if (!sameDay || !sameTime) {
      throw new Refusal("Elapsed time disagrees with the stated day or clock.");
    }
  }
  // From day 3, 9:00 p.m. (5580) to day 4, 6:00 a.m. (6120) is 540 minutes. This difference has
  // had no limit yet, unlike elapsed time, hence the check below.
  const minutes = stated && said.elapsed == null ? day * DAY + minute - now : elapsed;
  if (minutes < 0 || minutes > YEAR) {
    throw new Refusal("The GM clock cannot move backwards or jump more than a year.");
  }
  return { minutes };
}
