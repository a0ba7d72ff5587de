/*
 * Measures one narration: noteText is called as text arrives and noteLine as each line is
 * scheduled. Both write into one shared record, whose later status is set by whoever runs the
 * narration.
 */
import { round } from "../../basics/numbers";

/** How quickly a narration came to the ear: the test report tells it. */
export interface Timing {
  mode: "replay" | "stream";
  status: "preparing" | "playing" | "finished" | "failed" | "stopped" | "system fallback";
  firstTextMs: number | null;
  firstScheduledAudioMs: number | null;
  chunksScheduled: number;
  maxAheadSeconds: number;
  maxUnderrunMs: number;
}

export function timing(mode: Timing["mode"]) {
  const begun = performance.now();
  const since = (): number => Math.round(performance.now() - begun);
  const record: Timing = {
    mode,
    status: "preparing",
    firstTextMs: mode === "replay" ? 0 : null,
    firstScheduledAudioMs: null,
    chunksScheduled: 0,
    maxAheadSeconds: 0,
    maxUnderrunMs: 0,
  };
  return {
    record,
    noteText(): void {
      record.firstTextMs ??= since();
    },
    /** A line begins at `start`, and could have begun at `due`. */
    noteLine(start: number, due: number, now: number): void {
      // Has to be read before the field is filled below.
      const isFirst = record.firstScheduledAudioMs === null;
      // The first line counts as punctual. After that, a line due at 2.0 but scheduled at 2.25 is
      // 250 ms late, and one still ahead counts 0.
      const late = isFirst ? 0 : Math.max(0, Math.round((now - due) * 1000));
      record.firstScheduledAudioMs ??= since();
      record.maxUnderrunMs = Math.max(record.maxUnderrunMs, late);
      record.maxAheadSeconds = Math.max(record.maxAheadSeconds, round(start - now));
      record.chunksScheduled++;
      record.status = "playing";
    },
  };
}
