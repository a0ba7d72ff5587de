/*
 * Plays random acts on the real `core` and on a simple model side by side, and compares the two
 * after every act. The model knows only which marks each campaign holds, which campaign is open
 * and what undo should bring back. The disk is a fixture that can be full, and time moves only
 * when an act moves it. At the end everything is saved and read back from the store.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { sharedText } from "../../page/campaign/live/open";
import type { CampaignState } from "../../page/campaign/record";
import { core } from "../../page/rules/core";
import { insertDisk } from "../fixtures/disk";
import { seededRandom } from "../fixtures/random";

const STEPS = 600;

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** What the campaigns should hold: a plain list of marks each, with the steps back. */
interface Model {
  marks: Map<string, string[]>;
  open: string;
  /**
   * Earlier lists of the open campaign alone, the newest last.
   */
  back: string[][];
}

const marksOf = (state: CampaignState): string[] => state.craftRules;

test("steps, undos, switches and refused writes never lose what was played", () => {
  // Setting SEED to the number in a failure's message plays the same acts again; unset or 0 draws
  // a new one.
  const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  const random = seededRandom(seed);
  const disk = insertDisk();
  core.load();
  const ids = ["One", "Two", "Three"].map((name) => core.addCampaign(core.blankState({ name })));
  const model: Model = { marks: new Map(ids.map((id) => [id, []])), open: ids[2]!, back: [] };
  const current = (): string[] => model.marks.get(model.open)!;

  const acts: Record<string, () => void> = {
    step() {
      const mark = `m${random.below(1e6)}`;
      core.commit("Mark", (state) => void marksOf(state).push(mark));
      // The old list itself can be kept, since a step makes a new list and never changes one in
      // place.
      model.back.push(current());
      // After a 26th step the oldest is dropped, so at most 25 undos have an effect.
      model.back = model.back.slice(-25);
      model.marks.set(model.open, [...current(), mark]);
    },
    failedStep() {
      const failing = (state: CampaignState): void => {
        // Spoils the state before throwing, so the comparison after the act shows whether any of
        // it stayed.
        marksOf(state).length = 0;
        throw new Error("refused");
      };
      expect(() => core.commit("Fail", failing)).toThrow("refused");
    },
    undo() {
      core.undo();
      const before = model.back.pop();
      if (before) model.marks.set(model.open, before);
    },
    switch() {
      const id = random.pick(ids);
      // What the disk has already can be left while it is full.
      const stored = disk.texts.get(core.campaignKey(model.open));
      // Has to be read before the switch, which changes what `core.get()` returns.
      const isWritten = stored === JSON.stringify(core.get());
      core.switchCampaign(id);
      if ((disk.full && !isWritten) || id === model.open) return;
      model.open = id;
      model.back = [];
    },
    wait: () => void vi.advanceTimersByTime(random.below(400)),
    fullDisk: () => void Object.assign(disk, { full: random() < 0.5 }),
    restart() {
      // Room is made first, so that the saves before `load` can succeed; the steps back don't
      // outlive it.
      disk.full = false;
      core.flushSave();
      core.save();
      core.load();
      model.back = [];
    },
  };
  const names = ["step", "step", "step", "undo", "failedStep", "switch", "wait", "fullDisk"];

  for (let count = 0; count < STEPS; count++) {
    const name = random() < 0.02 ? "restart" : random.pick(names);
    acts[name]!();
    const where = `seed ${seed}, step ${count} (${name})`;
    expect(core.library().active, where).toBe(model.open);
    expect(marksOf(core.get()), where).toEqual(current());
    if (sharedText() !== null) expect(sharedText(), where).toBe(JSON.stringify(core.get()));
  }
  acts.restart!();
  for (const id of ids) {
    const stored = JSON.parse(core.campaignJSON(id)!) as CampaignState;
    expect(marksOf(stored), `seed ${seed}, ${id}`).toEqual(model.marks.get(id));
  }
});
