import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { eventId } from "../../campaign/figures/ids";
import type { HeroView } from "../../campaign/record";

/**
 * What every log row begins with: the id and the day given, else the next id and today. The
 * moment tells which of one day came first, for the logs know no time of day.
 */
export function stamp(
  s: HeroView,
  kind: "GOLD" | "MAT" | "XP",
  id: unknown,
  day: unknown,
): { id: string; day: number; at: number } {
  return { id: textOf(id) || eventId(s, kind), day: num(day) || num(s.meta.day), at: Date.now() };
}
