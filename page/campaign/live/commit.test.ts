/*
 * Runs labelled steps through `core` on a fresh disk and a fake clock, then checks the state, the
 * undo list, the listeners and the stored text. Every test starts from a newly loaded starter
 * campaign with 15 gold, which the expected sums count down from. Loading empties the undo list
 * but leaves the version alone, so later tests compare versions instead of expecting a fixed
 * number.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import type { CampaignState } from "../record";
import { openCopy, sharedText } from "./open";

let disk: Disk;
let reasons: string[] = [];

// Added once for all tests; it looks up `reasons` at each call, so the new array from `beforeEach`
// is the one that gets filled.
core.onChange((reason) => reasons.push(reason));

beforeEach(() => {
  vi.useFakeTimers();
  disk = insertDisk();
  core.load();
  // Emptied after loading, so that only what the test itself does is counted.
  reasons = [];
});
afterEach(() => {
  // A write that still waits is done on this test's disk, before the real clock returns.
  core.flushSave();
  vi.useRealTimers();
  delete TW.ui;
  delete TW.gm;
});

const spend = (gold: number): void => {
  core.commit(`Spent ${gold}`, (state) => {
    state.meta.openingGold -= gold;
  });
};
const stored = (): string => disk.texts.get("talewright.campaign.my-first-campaign.v1") ?? "";

test("a step can be taken back, whole", () => {
  const before = JSON.stringify(core.get());
  spend(5);
  expect(core.get().meta.openingGold).toBe(10);
  expect([core.peekUndo(), core.undoDepth(), core.version()]).toEqual(["Spent 5", 1, 1]);
  expect(core.undo()).toBe("Spent 5");
  const after = core.clone(core.get());
  // Undo writes at once and stamps the time, so the stamp is evened out on a copy before the whole
  // texts are compared.
  after.meta.savedAt = JSON.parse(before).meta.savedAt;
  expect(JSON.stringify(after)).toBe(before);
  expect(reasons).toEqual(["commit", "undo"]);
  expect(core.undo()).toBeNull();
});

test("a mutator that throws leaves no trace but in the trail", () => {
  const before = JSON.stringify(core.get());
  const version = core.version();
  const failing = (): unknown =>
    core.commit("Half a step", (state) => {
      // The damage comes before the throw, so only the text taken before the step can bring the
      // journal back.
      state.journal.length = 0;
      throw new Error("no");
    });
  expect(failing).toThrow("no");
  expect(JSON.stringify(core.get())).toBe(before);
  // Version, undo entry and event all come after the mutator in `commit`, so a throw reaches none
  // of them; the trail is written before it.
  expect([core.version(), core.undoDepth(), reasons]).toEqual([version, 0, []]);
  expect(TW.trail?.[0]?.label).toBe("Half a step");
});

test("a step that can't be written is refused whole, and the next one is saved", () => {
  const before = JSON.stringify(core.get());
  // The mutator itself succeeds here. Making the step's text is what throws, and that still
  // happens inside the part that puts the old state back.
  const circular = (): unknown =>
    core.commit("A row that holds its campaign", (state) => Object.assign(state.meta, { state }));
  expect(circular).toThrow("circular");
  expect([JSON.stringify(core.get()), core.undoDepth()]).toEqual([before, 0]);
  spend(1);
  expect(core.save).not.toThrow();
  expect(JSON.parse(stored()).meta.openingGold).toBe(14);
});

test("steps beyond the newest 25 are given up, and a folded one goes back with the one before", () => {
  // 26 steps bring the gold from 15 to -11, and the entry of the first one is dropped.
  for (let step = 0; step < 26; step++) spend(1);
  expect(core.undoDepth()).toBe(25);
  const note = (state: CampaignState): void => {
    state.meta.headline = "x";
  };
  // Without an entry of its own, the note goes when the 26th spend is undone: the gold returns to
  // -10 and the headline is empty again.
  core.commit("Note", note, { noUndo: true });
  core.undo();
  expect([core.get().meta.headline, core.get().meta.openingGold]).toEqual(["", 15 - 25]);
});

test("a burst is written once, a moment after its first step, and at once when the page hides", () => {
  disk.writes = [];
  const count = (): number => disk.writes.filter((key) => key.includes(".campaign.")).length;
  spend(1);
  vi.advanceTimersByTime(100);
  spend(1);
  spend(1);
  expect(count()).toBe(0);
  // This is 250 ms after the first step but only 150 after the last: a wait that began anew with
  // each step would not have written yet.
  vi.advanceTimersByTime(150);
  expect(count()).toBe(1);
  expect(JSON.parse(stored()).meta.openingGold).toBe(12);
  spend(1);
  core.flushSave();
  // The second call finds nothing waiting and adds no write.
  core.flushSave();
  expect(count()).toBe(2);
});

test("the text that save, undo and restore point share is the state's own", () => {
  const check = (): void => {
    const shared = sharedText();
    // No kept text is fine, since the next reader makes one; a kept text that differs from the
    // state is not.
    if (shared !== null) expect(shared).toBe(JSON.stringify(core.get()));
  };
  spend(1);
  check();
  core.flushSave();
  check();
  // A roll changes the state outside `commit`, so `saveSoon` has to drop the kept text. Otherwise
  // the next step would take a text without the roll as its way back.
  core.get().rolls.unshift({ label: "d20", expr: "1d20", total: 3, at: 0 });
  core.saveSoon("roll");
  check();
  spend(1);
  core.undo();
  expect(core.get().rolls).toHaveLength(1);
});

test("a step inside a step goes back to where the outer one had come", () => {
  core.commit("Outer", (state) => {
    openCopy();
    state.meta.headline = "half way";
    const failing = (): unknown =>
      core.commit("Inner", () => {
        throw new Error("no");
      });
    // The inner failure puts a newly parsed object in place of the open state, so the check reads
    // through `core.get()` and not through the outer `state`.
    expect(failing).toThrow("no");
    expect(core.get().meta.headline).toBe("half way");
  });
});

test("figures of the open campaign are made once, and never taken from before a change", () => {
  const first = core.derive();
  expect(core.derive()).toBe(first);
  core.commit("Look inside", (state) => {
    // Two values within one step show that nothing is remembered while a mutator is at work.
    state.meta.openingGold = 99;
    expect(core.derive(state).gold).toBe(99);
    state.meta.openingGold = 98;
    expect(core.derive().gold).toBe(98);
  });
  expect(core.derive().gold).toBe(98);
});

test("a refused write is told and the campaign stays in memory until one succeeds", () => {
  const toast = vi.fn();
  TW.ui = { toast } as unknown as typeof TW.ui;
  disk.full = true;
  spend(1);
  vi.advanceTimersByTime(250);
  expect(core.saveStatus).toMatchObject({ ok: false, at: null });
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining("Could not save"), "bad");
  // Only the campaign list fails now, and the status must still report an error.
  disk.full = (key) => key.includes("library");
  core.save();
  expect(core.saveStatus.error).toContain("The campaign list could not be saved");
  disk.full = false;
  core.save();
  expect(core.saveStatus.ok).toBe(true);
  expect(JSON.parse(stored()).meta.openingGold).toBe(14);
});

test("a listener that throws doesn't keep the change from the others", () => {
  const reported = vi.spyOn(console, "error").mockImplementation(() => {});
  // The listener stays registered after this test, so the flag is what quiets it.
  let failing = true;
  core.onChange(() => {
    if (failing) throw new Error("broken listener");
  });
  const heard = vi.fn();
  core.onChange(heard);
  spend(1);
  failing = false;
  expect(heard).toHaveBeenCalledWith("commit");
  expect(reported).toHaveBeenCalled();
});

test("nothing is undone while the Game Master answers", () => {
  spend(1);
  TW.gm = { busy: true } as unknown as typeof TW.gm;
  // The busy check comes before the entry is taken off the list, so the depth stays 1.
  expect(core.undo()).toBeNull();
  expect(core.undoDepth()).toBe(1);
});
