import { mkdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import type { GraphicsState } from "../../page/campaign/neighbours/desktop/records";
import { atomicWrite } from "../saves/whole-file";

type Switch = Pick<GraphicsState, "disabled" | "reason">;

const CRASHES = new Set(["crashed", "oom", "abnormal-exit", "launch-failed", "integrity-failure"]);

function stored(file: string): Switch {
  try {
    const { disabled, reason } = JSON.parse(readFileSync(file, "utf8"));
    return {
      disabled: disabled === true,
      reason: reason === "graphics-crash" ? reason : "manual",
    };
  } catch {
    return { disabled: false, reason: "" };
  }
}

/** Turns hardware acceleration off from the next start: by the player, or after a crash. */
export function createGraphicsSafety(file: string) {
  let now = stored(file);
  const { disabled: activeDisabled } = now;

  const read = (): GraphicsState => ({
    ...now,
    activeDisabled,
    restartRequired: now.disabled !== activeDisabled,
  });

  /** Throws when it can't be written; the switch then stays as it was. */
  function set(disabled: boolean, reason: Switch["reason"] = "manual"): GraphicsState {
    const next: Switch = { disabled, reason };
    mkdirSync(dirname(file), { recursive: true });
    atomicWrite(file, JSON.stringify(next));
    now = next;
    return read();
  }

  return {
    read,
    set,
    /** Hears of every process that has gone. */
    record: ({ type, reason }: { type: string; reason: string }): GraphicsState =>
      type === "GPU" && CRASHES.has(reason) ? set(true, "graphics-crash") : read(),
  };
}
