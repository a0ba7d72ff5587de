import { mkdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { RuntimeEvent, RuntimeRecord } from "../../page/campaign/neighbours/desktop/records";
import { withoutFolders } from "./without-folders";

/** What a writer tells of an event; an error stands for its message. */
export type Details = string | Error | Partial<Record<keyof typeof LENGTHS, unknown>>;

/** The details that are kept, in their order. */
const LENGTHS = { type: 100, reason: 240, exitCode: 100, name: 100 };
const KIND_LENGTH = 80;
const EVENTS_KEPT = 30;
const LONGEST_FILE = 100_000;

function stored(file: string): RuntimeRecord {
  try {
    if (statSync(file).size < LONGEST_FILE) {
      const { open, events } = JSON.parse(readFileSync(file, "utf8"));
      if (Array.isArray(events)) return { open: open === true, events: events.slice(-EVENTS_KEPT) };
    }
  } catch {
    // A log that can't be read begins anew.
  }
  return { open: false, events: [] };
}

const recordOf = (details: Details): Exclude<Details, string | Error> => {
  if (typeof details === "string") return { reason: details };
  return details instanceof Error ? { reason: details.message } : details;
};

/** The latest events of the program, kept across restarts: the next test report tells them. */
export function createRuntimeLog(file: string, privateFolders: readonly string[] = []) {
  const record = stored(file);

  function save(): void {
    try {
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(file, JSON.stringify(record));
    } catch {
      // The events go into the next save that succeeds.
    }
  }

  function note(kind: string, details: Details = {}): void {
    const told = recordOf(details);
    const event: RuntimeEvent = { at: new Date().toISOString(), kind: kind.slice(0, KIND_LENGTH) };
    for (const [name, length] of Object.entries(LENGTHS) as [keyof typeof LENGTHS, number][]) {
      const value = told[name] ?? null;
      if (value !== null) {
        event[name] = withoutFolders(String(value), privateFolders).slice(0, length);
      }
    }
    record.events = [...record.events, event].slice(-EVENTS_KEPT);
    save();
  }

  return {
    note,
    start(): void {
      if (record.open) note("previous-session-ended-without-clean-shutdown");
      record.open = true;
      note("session-start");
    },
    close(): void {
      record.open = false;
      note("session-closed");
    },
    read: (): RuntimeRecord => structuredClone(record),
  };
}

export type RuntimeLog = ReturnType<typeof createRuntimeLog>;
