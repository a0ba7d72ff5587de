/*
 * Plays the campaign against a fixture disk that can refuse writes, and checks the save status,
 * what listeners hear and which restore points are given up. Fake timers drive the batched save,
 * and a store that finishes later is imitated by calling `noteWriting` and `writeEnded` by hand.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { isSaving, writeEnded } from "./saves";
import { noteWriting, onStatus } from "./status";

let disk: Disk;
const reasons: string[] = [];
const points = (): string[] => core.snapshots().map(({ label }) => label);
const play = (): void => {
  core.commit("Play", ({ meta }) => {
    meta.day = 9;
  });
};
const full = new DOMException("No room", "QuotaExceededError");

// Registered once for all tests, so the array is emptied before each test, not replaced.
core.onChange((reason) => reasons.push(reason));

beforeEach(() => {
  // Must come before the first change, or the batch would wait on a real timer.
  vi.useFakeTimers();
  disk = insertDisk();
  core.load();
  core.save();
  reasons.length = 0;
});
afterEach(() => vi.useRealTimers());

test("listeners hear that saving failed, and that it works again", () => {
  disk.full = true;
  play();
  vi.advanceTimersByTime(250);
  // "save" is heard because the status flipped; a batch that leaves it as it was emits nothing.
  expect([reasons, core.saveStatus.ok]).toEqual([["commit", "save"], false]);
  disk.full = false;
  play();
  vi.advanceTimersByTime(250);
  expect([reasons, core.saveStatus.ok]).toEqual([["commit", "save", "commit", "save"], true]);
});

test("a save without room gives up the oldest restore points, but none in vain", () => {
  for (const label of ["a", "b", "c"]) core.snapshot(label);
  const { length } = disk.keys();
  const isCampaign = (key: string): boolean => key === core.campaignKey("my-first-campaign");
  // The campaign fits only once two keys are gone, so "a" and "b" go and "c" stays.
  disk.full = (key) => isCampaign(key) && disk.keys().length > length - 2;
  play();
  core.flushSave();
  expect([core.saveStatus.ok, points()]).toEqual([true, ["c"]]);
  // Now no sacrifice helps: "c" is given up, the write still fails, and "c" is put back.
  disk.full = isCampaign;
  play();
  core.flushSave();
  expect([core.saveStatus.ok, points()]).toEqual([false, ["c"]]);
});

describe("a store that writes later", () => {
  const KEY = core.campaignKey("my-first-campaign");

  test("is done when the disk has all, and speaks up when that takes long", () => {
    const told = vi.fn();
    onStatus(told);
    const { at } = core.saveStatus;
    noteWriting(KEY);
    play();
    vi.advanceTimersByTime(300);
    // The batch has run, but the write noted above is still open, so the time of the last save
    // must not move yet.
    expect([isSaving(), core.saveStatus.ok, core.saveStatus.at]).toEqual([true, true, at]);
    vi.advanceTimersByTime(4000);
    expect([core.saveStatus.ok, reasons.at(-1)]).toEqual([false, "save"]);
    expect(core.saveStatus.error).toContain("Keep this window open");
    writeEnded(KEY, true);
    expect([isSaving(), core.saveStatus.ok, core.saveStatus.at !== at]).toEqual([
      false,
      true,
      true,
    ]);
  });

  test("gives up as many old restore points as a save without room is long", () => {
    for (const label of ["begun", "a", "b", "c"]) core.snapshot(label);
    // The campaign was short in those days.
    disk.texts.set(core.snapshots()[0]!.key, "{}");
    const written = disk.writes.length;
    // The target is 80% of the save's length. "begun" frees just 2 characters, so "a" has to go
    // too, and a new save is scheduled.
    writeEnded(KEY, false, full);
    vi.advanceTimersByTime(250);
    expect([points(), disk.writes.slice(written)]).toEqual([
      ["b", "c"],
      expect.arrayContaining([KEY]),
    ]);
    // Room was already made for this save, so a second failure gives up nothing more.
    writeEnded(KEY, false, full);
    expect(points()).toEqual(["b", "c"]);
    // A successful end clears that module-level mark, which would otherwise outlast the test.
    writeEnded(KEY, true);
  });
});
