/*
 * Turns what a venture has earned and owes since it was last settled into entries in its books.
 * settle takes the net from owed, stops before any booking if a shared-books owner can't cover it,
 * and otherwise posts wages, daily lines and waiting entries. closeBooks has to come last, because
 * it drops the arrears and moves paidThrough, from which the amounts are worked out. settleAll
 * takes the same path for each running venture.
 */
import { num, round } from "../../../basics/numbers";
import { counted } from "../../../basics/texts";
import { signed } from "../../../campaign/figures/skills";
import type { HeroView, Venture } from "../../../campaign/record";
import { exceeds } from "../booking";
import { post } from "./books";
import { treasury } from "./logs";
import { isUnsettled, lineAmount, lineDays, memberDays, owed } from "./owed";
import { ownerFunds } from "./owner";
import { list } from "./records";

export interface Settled {
  days: number;
  lines: string[];
  /** Nothing was paid: the one line says why. */
  deferred?: true;
}

/** Pays the wages, the daily lines and what waited; nothing when there is nothing to settle. */
export function settle(state: HeroView, venture: Venture): Settled | undefined {
  if (!isUnsettled(state, venture)) return undefined;
  const { days, net } = owed(state, venture);
  // Checked before the first post, so a deferred settlement leaves arrears and waiting entries as
  // they were.
  const obstacle = obstacleTo(state, venture, net);
  if (obstacle) return { days, deferred: true, lines: [obstacle] };
  const lines = [
    ...payWages(state, venture),
    ...runLines(state, venture),
    ...bookWaiting(state, venture),
  ];
  closeBooks(state, venture);
  // Shared books have no treasury of their own to fall short. Otherwise a treasury of −5 is told
  // as a debt of 5.
  const debt = venture.books === "shared" ? 0 : -treasury(venture);
  if (debt > 0) lines.push(`treasury short by ${debt} gp (a debt)`);
  return { days, lines };
}

function obstacleTo(state: HeroView, venture: Venture, net: number): string | undefined {
  if (venture.books !== "shared") return undefined;
  const funds = ownerFunds(state, venture);
  if (funds === undefined) {
    return "Not settled: choose a current owner; all unpaid entries are retained.";
  }
  // Money going out makes net negative: a net of −12 against funds of 10 asks for 2 gp more.
  if (!exceeds(-net, funds)) return undefined;
  const missing = round(-net - funds);
  return `Not settled: add ${missing} gp to the owner’s stored purse. Unpaid entries are retained.`;
}

function payWages(state: HeroView, venture: Venture): string[] {
  const { wages } = owed(state, venture);
  if (!wages) return [];
  // Members without days or a wage give an empty array, which flatMap drops. If no one is left,
  // the wages come from arrears alone.
  const earned = venture.staff.flatMap((member) => {
    const days = memberDays(state, venture, member);
    return days && num(member.wage) > 0 ? `${member.name} ${days}d` : [];
  });
  const desc = `Wages (${earned.join(", ") || "arrears"})`;
  post(state, venture, { desc, change: -wages, category: "Wages" });
  return [`−${wages} gp wages`];
}

function runLines(state: HeroView, venture: Venture): string[] {
  return venture.daily.flatMap((line) => {
    const change = lineAmount(state, venture, line);
    if (!change) return [];
    const days = lineDays(state, venture, line);
    post(state, venture, {
      desc: `${line.name}, ${days ? counted(days, "day") : "arrears"}`,
      change,
      category: change >= 0 ? "Income" : "Upkeep",
    });
    return `${signed(change)} gp ${line.name.toLowerCase()}`;
  });
}

function bookWaiting(state: HeroView, venture: Venture): string[] {
  // The splice empties the venture's own list, so a waiting entry is not booked again next time.
  const waiting = venture.moduleAccruals.splice(0);
  return waiting.map((entry) => {
    post(state, venture, { ...entry, desc: `Previously unpaid: ${entry.desc}` });
    return `${signed(entry.change)} gp previously unpaid`;
  });
}

function closeBooks({ meta }: HeroView, venture: Venture): void {
  // Ended daily lines are kept until here so that their last amount could still be booked.
  for (const one of [...venture.staff, ...venture.daily]) delete one.arrears;
  venture.daily = venture.daily.filter(({ ended }) => !ended);
  // Never lowered: after a clock set back, the same days would be paid twice.
  venture.paidThrough = Math.max(num(venture.paidThrough), num(meta.day));
}

/** Settles every venture that runs; gives a line for each that had something to tell. */
export function settleAll(state: HeroView): string[] {
  // A venture without an active field counts as running.
  return list(state)
    .filter(({ active }) => active !== false)
    .flatMap((venture) => {
      const lines = settle(state, venture)?.lines ?? [];
      return lines.length ? `${venture.name}: ${lines.join(", ")}` : [];
    });
}
