import { clamp } from "../../basics/numbers";
import type { LevelRow } from "../record";

/** How far XP has come in a level table. */
export interface LevelProgress<Row extends LevelRow> {
  /** The next level's row, or null at the end of the table. */
  readonly next: Row | null;
  readonly toNext: number;
  /** From 0 to 1 through the current level. */
  readonly pct: number;
}

/** The last row that the XP reaches; the first one when it reaches none. */
export function rowAt<Row extends LevelRow>(rows: readonly Row[], xp: number): Row | undefined {
  return rows.findLast((row) => row.xp <= xp) ?? rows[0];
}

export function progress<Row extends LevelRow>(
  rows: readonly Row[],
  { level, xp: from }: LevelRow,
  xp: number,
): LevelProgress<Row> {
  const next = rows.find((row) => row.level === level + 1);
  if (!next) return { next: null, toNext: 0, pct: 1 };
  const part = next.xp > from ? (xp - from) / (next.xp - from) : 1;
  return { next, toNext: next.xp - xp, pct: clamp(part, 0, 1) };
}
