import { num, round } from "../../../basics/numbers";
import type { CrewMember, DailyLine, HeroView, Venture } from "../../../campaign/record";

/* What has run up since a venture was last settled: computed, never stored. */

export const paid = ({ staff }: Venture): CrewMember[] =>
  staff.filter(({ status }) => status !== "Departed");

const sumOf = (amounts: readonly number[]): number =>
  round(amounts.reduce((sum, amount) => sum + amount, 0));

export const wagesPerDay = (venture: Venture): number =>
  sumOf(paid(venture).map(({ wage }) => num(wage)));

export const dailyNet = (venture: Venture): number =>
  sumOf([...venture.daily.map(({ change }) => num(change)), -wagesPerDay(venture)]);

/** The members of each team, in the order in which the teams first appear. */
export function teams(staff: readonly CrewMember[]): Map<string, CrewMember[]> {
  const named = new Map<string, CrewMember[]>();
  for (const member of staff) {
    if (!member.team) continue;
    named.set(member.team, [...(named.get(member.team) ?? []), member]);
  }
  return named;
}

/** Whole days of unsettled pay. */
export function memberDays({ meta }: HeroView, venture: Venture, member: CrewMember): number {
  const paidThrough = num(venture.paidThrough);
  const start = Math.max(paidThrough, member.hired ?? paidThrough, member.wageFrom ?? 0);
  const last = member.status === "Departed" ? Math.min(meta.day, member.left ?? start) : meta.day;
  return Math.max(0, last - start);
}

export function lineDays({ meta }: HeroView, { paidThrough }: Venture, line: DailyLine): number {
  return Math.max(0, meta.day - Math.max(num(paidThrough), line.from ?? 0));
}

export const lineAmount = (state: HeroView, venture: Venture, line: DailyLine): number =>
  round(lineDays(state, venture, line) * num(line.change) + num(line.arrears));

export interface Owed {
  days: number;
  wages: number;
  /** Of entries that could not be booked. */
  pending: number;
  net: number;
}

export function owed(state: HeroView, venture: Venture): Owed {
  const { staff, daily, moduleAccruals, paidThrough } = venture;
  const wages = sumOf(
    staff.map(
      (member) => memberDays(state, venture, member) * num(member.wage) + num(member.arrears),
    ),
  );
  const lines = sumOf(daily.map((line) => lineAmount(state, venture, line)));
  const pending = sumOf(moduleAccruals.map(({ change }) => num(change)));
  // Where nobody works and nothing comes in, no day leaves anything to settle.
  const hasBooks = [staff, daily, moduleAccruals].some(({ length }) => length > 0);
  return {
    days: hasBooks ? Math.max(0, state.meta.day - num(paidThrough)) : 0,
    wages,
    pending,
    net: round(lines - wages + pending),
  };
}

/** Whether a settling would do anything. */
export function isUnsettled(state: HeroView, venture: Venture): boolean {
  const { staff, daily, moduleAccruals } = venture;
  const arrears = [...staff, ...daily].some((one) => num(one.arrears) !== 0);
  return owed(state, venture).days > 0 || arrears || moduleAccruals.length > 0;
}
