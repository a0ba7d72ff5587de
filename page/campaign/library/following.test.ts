/*
 * Exercises what this window does when another one writes to the same storage. A test puts the
 * other window's text straight into the fixture disk's `texts`, then calls `textChanged` or
 * `copyKept` by hand to report it. Each test begins with the campaigns Old and Quest, in that
 * order, with Quest open. The library and `saving` are module state, so the set-up has to renew
 * them before each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { writeUnsaved } from "../saves/saves";
import { saving } from "../saves/status";
import { noteTold } from "../saves/untold";
import { copyKept, leaveDeleted, textChanged } from "./following";

let disk: Disk;
const LIBRARY = "talewright.library.v1";
/**
 * The key holds the campaign's id and then milliseconds: 1767225600000 is read back as the
 * 2026-01-01T00:00:00.000Z expected below.
 */
const COPY = "talewright.synced-over.quest.1767225600000.C-1";
const KEY = core.campaignKey;

const playTo = (day: number): void => {
  core.commit("Play", ({ meta }) => {
    meta.day = day;
  });
};

/** Another window plays this campaign on. */
function elsewhere(id: string, day: number): void {
  // Builds on the stored text, so a step of this window that is still only in memory is missing
  // from it; tests that play first flush.
  const state = JSON.parse(disk.texts.get(KEY(id))!);
  state.meta.day = day;
  disk.texts.set(KEY(id), JSON.stringify(state));
  textChanged(KEY(id));
}

beforeEach(() => {
  // With the clock held, a delayed save can't run by itself between two steps of a test.
  vi.useFakeTimers();
  disk = insertDisk();
  TW.ui = { toast: vi.fn() } as unknown as typeof TW.ui;
  core.load();
  for (const name of ["Old", "Quest"]) core.addCampaign(core.blankState({ name }));
  saving.copies = [];
});
afterEach(() => {
  vi.useRealTimers();
  delete TW.ui;
});

describe("another window's text", () => {
  test("takes the open campaign's place and can't be undone; another campaign's doesn't", () => {
    playTo(2);
    core.flushSave();
    // Old isn't open, so `textChanged` does nothing with it: its day 40 is seen only once the
    // switch below reads the stored text.
    elsewhere("old", 40);
    expect([core.get().meta.day, core.canUndo()]).toEqual([2, true]);
    elsewhere("quest", 77);
    expect([core.get().meta.day, core.canUndo()]).toEqual([77, false]);
    core.switchCampaign("old");
    expect(core.get().meta.day).toBe(40);
  });

  test("that can't be read leaves the good campaign on screen, and is kept", () => {
    playTo(2);
    core.flushSave();
    // Text that isn't JSON, JSON without a campaign, and a `character` with an own `__proto__`
    // key, which `JSON.parse` does create.
    for (const text of ["{torn", "{}", '{"character":{"__proto__":1}}']) {
      disk.texts.set(KEY("quest"), text);
      textChanged(KEY("quest"));
      expect([core.get().meta.day, core.saveStatus.ok, core.loadError]).toEqual([2, true, null]);
      expect(JSON.parse(disk.texts.get(KEY("quest"))!).meta.day).toBe(2);
      expect([...disk.texts.values()]).toContain(text);
    }
  });

  test("waits while a friend's campaign is on screen", () => {
    core.enterRemote(core.blankState({ name: "Theirs" }));
    elsewhere("quest", 77);
    expect(core.get().campaign.name).toBe("Theirs");
    // `textChanged` skipped the write during the visit, so day 77 has to come from storage on the
    // way back.
    core.leaveRemote();
    expect(core.get().meta.day).toBe(77);
  });
});

describe("the list of campaigns", () => {
  test("holds what both windows changed in it", () => {
    const theirs = structuredClone(core.library());
    theirs.campaigns[0]!.name = "Very old";
    theirs.campaigns.push({ id: "new", name: "New" });
    core.cloudMeta("old", { rev: 3 });
    disk.texts.set(LIBRARY, JSON.stringify({ ...theirs, active: "new" }));
    textChanged(LIBRARY);
    // Each window keeps its own open campaign: the stored `active` of "new" isn't taken over.
    expect(core.library().active).toBe("quest");
    expect(core.library().campaigns).toMatchObject([
      { id: "old", name: "Very old" },
      { id: "quest" },
      { id: "new" },
    ]);
  });

  test("no longer names the open campaign: another one opens", () => {
    const theirs = structuredClone(core.library());
    theirs.campaigns.pop();
    disk.texts.delete(KEY("quest"));
    disk.texts.set(LIBRARY, JSON.stringify(theirs));
    textChanged(KEY("quest"));
    // `leaveDeleted` returns early as long as the list still names the open campaign, so the list
    // has to be followed first.
    textChanged(LIBRARY);
    leaveDeleted();
    expect(core.get().campaign.name).toBe("Old");
    expect(disk.texts.has(KEY("quest"))).toBe(false);
  });
});

describe("a copy", () => {
  test("of the same campaign is told once, and opens as one of its own", () => {
    playTo(5);
    disk.texts.set(COPY, JSON.stringify(core.get()));
    copyKept(COPY, KEY("quest"));
    copyKept(COPY, KEY("quest"));
    expect(saving.copies).toEqual([COPY]);
    expect(core.keptCopies()).toEqual([
      {
        key: COPY,
        why: "replaced",
        id: "quest",
        name: "Quest",
        day: 5,
        hero: core.get().character.name,
        at: "2026-01-01T00:00:00.000Z",
      },
    ]);
    playTo(6);
    expect(core.openCopy(COPY)).toBe("quest-copy");
    expect([core.get().meta.day, core.get().campaign.name]).toEqual([5, "Quest (copy)"]);
    core.switchCampaign("quest");
    expect(core.get().meta.day).toBe(6);
  });

  test("is told again after a start, until the player has read of it", () => {
    disk.texts.set(COPY, JSON.stringify(core.get()));
    playTo(5);
    copyKept(COPY, KEY("quest"));
    const afterStart = (): readonly string[] => {
      saving.copies = [];
      core.load();
      return saving.copies;
    };
    expect(afterStart()).toEqual([COPY]);
    noteTold(COPY);
    expect(afterStart()).toEqual([]);
  });

  test("of a new campaign that got another one's id becomes a campaign at once", () => {
    const mine = core.blankState({ name: "Quest" });
    // Same name but another uid: `copyKept` takes it for a different campaign, and as "quest" is
    // taken the id becomes "quest-2".
    mine.campaign.uid = "C-mine";
    disk.texts.set(COPY, JSON.stringify(mine));
    copyKept(COPY, KEY("quest"));
    expect([core.library().active, saving.copies]).toEqual(["quest-2", []]);
  });

  test("that holds nothing of the player's is no news", () => {
    // With both gone an untouched starter is left open, and its text is what the copy holds.
    core.deleteCampaign("quest");
    core.deleteCampaign("old");
    disk.texts.set(COPY, JSON.stringify(core.get()));
    copyKept(COPY, KEY(core.library().active));
    expect([disk.texts.has(COPY), saving.copies]).toEqual([false, []]);
  });

  test("that is broken is refused", () => {
    disk.texts.set(COPY, "{}");
    expect(() => core.openCopy(COPY)).toThrow("can't be opened");
    expect(() => core.openCopy("talewright.deleted.quest.1")).toThrow("no longer stored");
  });
});

test("only a step that is in memory alone is written before another window's text is taken", () => {
  expect(writeUnsaved(KEY("quest"))).toBe(false);
  playTo(3);
  // There is an unsaved step now, but it belongs to Quest.
  expect(writeUnsaved(KEY("old"))).toBe(false);
  expect(writeUnsaved(KEY("quest"))).toBe(true);
  expect(JSON.parse(disk.texts.get(KEY("quest"))!).meta.day).toBe(3);
});
