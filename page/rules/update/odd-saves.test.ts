/*
 * Damages a fully played save in two random places, for 120 seeds, and loads it. A load may refuse
 * the damage, but whatever it accepts must survive an update, a save, a second load and the
 * figures of each hero.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { type Random, seededRandom } from "../../../tests/fixtures/random";
import { clone, type Loose } from "../../basics/data";
import { derive } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import { core } from "../core";
import { list } from "../heroes/list";
import { openParty, wholeBlock } from "./samples";
import "../gear";
import "../levels";
import "../spells";
import "../survival";
import "../../master";

/**
 * Turning this object into text throws a TypeError, as neither method can be called. It survives
 * JSON, so it reaches the load intact.
 */
const NO_TEXT = { toString: 1, valueOf: null };
const ODD = [
  NO_TEXT,
  7,
  -3,
  0.5,
  1e308,
  "",
  " ",
  "x",
  "12",
  "Ash",
  null,
  true,
  [],
  {},
  [null],
  [{}],
];

let disk: Disk;
beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  disk = insertDisk();
  core.load();
});

/** Loses, doubles or replaces a value somewhere: each part of the save is as likely as the next. */
function mutate(random: Random, holder: Loose, path = ""): string {
  const keys = Object.keys(holder);
  if (!keys.length) return path;
  const key = random.pick(keys);
  const value = holder[key];
  const here = `${path}.${key}`;
  const isHolder = typeof value === "object" && value !== null;
  // Mostly goes deeper, so that the damage seldom replaces a whole branch near the root.
  if (isHolder && random() < 0.85) return mutate(random, value as Loose, here);
  // A list doubles an entry half of the time. A deleted list entry leaves a hole, which JSON
  // writes as null.
  if (Array.isArray(holder) && random() < 0.5) holder.push(clone(value));
  else if (random() < 0.2) delete holder[key];
  else holder[key] = clone(random.pick<unknown>(ODD));
  return here;
}

/** A campaign in which everything has happened that an update can tell. */
function played(): Loose {
  const state = openParty();
  core.commitUpdate(core.previewUpdate(wholeBlock(state)).next);
  core.commit("Set up", ({ campaign, saga }) => {
    campaign.setting = { town: "Zizuziru", era: "Old", world: "Wide" };
    saga.turns.push({ id: "T1", role: "gm", text: "Welcome.", at: 1, day: 1, time: "8:00 a.m." });
  });
  return clone(get()) as unknown as Loose;
}

const fault = (): string | undefined => core.loadError?.message;

test("what a load lets in can be played, saved and loaded again", () => {
  const save = played();
  const key = core.campaignKey(core.library().active);
  const faults: string[] = [];
  let loaded = 0;
  for (let seed = 1; seed <= 120; seed++) {
    const random = seededRandom(seed);
    const odd = clone(save);
    const where = [mutate(random, odd), mutate(random, odd)];
    disk.texts.set(key, JSON.stringify(odd));
    core.load();
    // Refusing a damaged save is a right answer, so this seed is done.
    if (fault()) continue;
    loaded++;
    try {
      const block = { gold: [{ desc: "Found", change: 1 }], updateId: `GM-odd-${seed}` };
      core.commitUpdate(core.previewUpdate(block).next);
      // Writes the played campaign out first, so that the next load reads it and not the damaged
      // text.
      core.flushSave();
      core.load();
      expect(fault()).toBeUndefined();
      core.brief?.();
      for (const { view } of list(get())) derive(view);
    } catch (error) {
      const { stack = "", message } = error as Error;
      // Collected instead of thrown: one run shows every failing seed with the paths that were
      // damaged.
      faults.push(`seed ${seed} (${where}): ${message} ${stack.split("\n").slice(1, 4).join("")}`);
    }
  }
  expect(faults).toEqual([]);
  // Without this, a load that refused nearly everything would pass with hardly anything tested.
  expect(loaded).toBeGreaterThan(80);
});
