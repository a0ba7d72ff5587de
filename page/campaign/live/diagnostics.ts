/*
 * Collects in memory what a test report needs: the latest action labels, timings of saves and
 * renders, and long browser tasks. `commit` calls `track` before its mutator runs, so failed steps
 * are in the trail too. The trail has its newest entry first, the long tasks their newest last.
 */
import { TW } from "../../tw";

export interface TrailEntry {
  at: number;
  label: string;
  /** The screen it happened on. */
  view: string;
}

export interface Counter {
  n: number;
  total: number;
  max: number;
  last: number;
}

export interface Performance {
  save: Counter;
  render: Counter;
  saveKB: number;
  longTasks: [at: number, milliseconds: number][];
}

declare module "../../tw" {
  interface Modules {
    /** The newest actions first, for the test report. */
    trail: TrailEntry[];
  }
}

const TRAIL_LENGTH = 40;
const LABEL_LENGTH = 140;
const LONG_TASKS = 200;

const counter = (): Counter => ({ n: 0, total: 0, max: 0, last: 0 });

export const perf: Performance = {
  save: counter(),
  render: counter(),
  saveKB: 0,
  longTasks: [],
};

export function perfNote(kind: "save" | "render", milliseconds: number): void {
  const timing = perf[kind];
  timing.n += 1;
  timing.total += milliseconds;
  timing.max = Math.max(timing.max, milliseconds);
  timing.last = milliseconds;
}

/** Keeps the main-thread tasks that the browser reports as long; elsewhere the list stays empty. */
export function watchLongTasks(): void {
  if (typeof PerformanceObserver === "undefined") return;
  if (!PerformanceObserver.supportedEntryTypes?.includes("longtask")) return;
  new PerformanceObserver((list) => {
    for (const task of list.getEntries()) {
      perf.longTasks.push([Date.now(), Math.round(task.duration)]);
    }
    // Drops the oldest beyond 200: with 203 entries three go, and a negative count removes none.
    perf.longTasks.splice(0, perf.longTasks.length - LONG_TASKS);
  }).observe({ entryTypes: ["longtask"] });
}

TW.trail = [];

export function track(label: unknown): void {
  // There may be no `location` outside a browser. An address such as "#/story" gives "story"; one
  // with nothing after its first two characters gives "home".
  const address = (globalThis as { location?: { hash?: string } }).location?.hash;
  const entry: TrailEntry = {
    at: Date.now(),
    label: String(label).slice(0, LABEL_LENGTH),
    view: address?.slice(2) || "home",
  };
  TW.trail = [entry, ...(TW.trail ?? [])].slice(0, TRAIL_LENGTH);
}
