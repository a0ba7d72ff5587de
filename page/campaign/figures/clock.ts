import { asText } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import type { HeroView } from "../record";
import { isDead } from "./conditions";
import { journal } from "./journal";

const HOUR = 60;
const DAY = 24 * HOUR;
const YEAR = 365 * DAY;
const LONG_REST = 8 * HOUR;
const HOLDINGS_ROWS = 60;

/** The minute of the day that a clock text such as "8:00 a.m." or "20:15" names, or null. */
export function parseTime(text: unknown): number | null {
  const read = /^(\d{1,2}):(\d{2})\s*([ap]?)\.?m?\.?$/i.exec(asText(text ?? "").trim());
  if (!read) return null;
  const hour = Number(read[1]);
  const minute = Number(read[2]);
  const half = read[3]!.toLowerCase();
  if (minute > 59) return null;
  if (!half) return hour > 23 ? null : hour * HOUR + minute;
  if (hour < 1 || hour > 12) return null;
  return ((hour % 12) + (half === "p" ? 12 : 0)) * HOUR + minute;
}

/** Clock text for a count of minutes; what lies outside one day wraps around. */
export function fmtTime(minutes: number): string {
  const minute = ((Math.round(num(minutes)) % DAY) + DAY) % DAY;
  const hour = Math.floor(minute / HOUR);
  const rest = String(minute % HOUR).padStart(2, "0");
  return `${hour % 12 || 12}:${rest} ${hour < 12 ? "a.m." : "p.m."}`;
}

export function fmtDuration(minutes: number): string {
  const total = Math.round(num(minutes));
  if (total < 0) return `-${fmtDuration(-total)}`;
  const hours = Math.floor(total / HOUR);
  const rest = total % HOUR;
  if (!hours) return `${rest} min`;
  return rest ? `${hours} hr ${rest} min` : `${hours} hr`;
}

/**
 * Moves the campaign clock and lives through every midnight it passes; gives their lines.
 * A parked hero's view has a clock of its own: move the campaign's.
 */
export function advance(state: HeroView, minutes: number): string[] {
  const { meta } = state;
  if (!Number.isFinite(minutes) || Math.abs(minutes) > YEAR) {
    throw new Refusal("Advance at most one game year per step.");
  }
  const now = parseTime(meta.time);
  if (now === null || !Number.isSafeInteger(meta.day) || meta.day < 1) {
    throw new Refusal("Correct the campaign day and clock first.");
  }
  const step = Math.round(minutes);
  if ((meta.day - 1) * DAY + now + step < 0) {
    throw new Refusal("The campaign clock cannot go before Day 1.");
  }
  TW.survival?.advance(state, step);
  const lines: string[] = [];
  let minute = now + step;
  for (; minute >= DAY; minute -= DAY) {
    lines.push(...midnight(state));
    meta.day += 1;
  }
  for (; minute < 0; minute += DAY) meta.day -= 1;
  meta.time = fmtTime(minute);
  return lines;
}

/** Runs the day that ends for holdings and guild; the journal keeps what it brought. */
function midnight(state: HeroView): string[] {
  const { holdings, guild, meta } = state;
  if (!TW.dayTick || !(holdings || guild)) return [];
  const { day } = meta;
  const lines = TW.dayTick(state);
  const text = lines.join(" · ") || "A quiet day.";
  if (Array.isArray(holdings?.log)) {
    holdings.log.unshift({ day, text });
    holdings.log.splice(HOLDINGS_ROWS);
  }
  journal(state, `Day ${day} ends`, text);
  return lines;
}

/** The campaign minute at which a rest that begins now ends. */
export function restEnd(state: HeroView, minutes: number = LONG_REST): number {
  return state.meta.day * DAY + (parseTime(state.meta.time) ?? 0) + minutes;
}

/** Why a long rest may not be taken, as a sentence for the player, or null. */
export function restIssue(
  state: HeroView,
  minutes: number = LONG_REST,
  end: number = restEnd(state, minutes),
): string | null {
  const { character, campaign, settings } = state;
  if (!(minutes >= 0 && minutes <= YEAR) || !Number.isFinite(end)) {
    return "Invalid rest duration.";
  }
  if (isDead(state)) return "A dead hero cannot recover by resting.";
  if (campaign.format !== "standard" || settings.relaxedRests === true) return null;
  if (num(character.hp.cur) < 1) {
    return `${character.name} must regain at least 1 HP before beginning a long rest.`;
  }
  const { lastLongRestEnd } = character;
  if (typeof lastLongRestEnd === "number" && end - lastLongRestEnd < DAY) {
    return `${character.name} cannot benefit from another long rest yet. Its completion must be at least 24 game hours after the previous one. Use Relaxed resting only for an agreed house rule.`;
  }
  return null;
}
