/*
 * Plays campaigns through `core` from start-up to deletion, restore points and visits to a
 * friend's table, and checks both the state in memory and the texts on a fake disk. Before each
 * test the clock is frozen, a fresh disk goes in and `core.load()` rebuilds the library from it,
 * so no campaign carries over. Tests then break the disk through `unreadable`, `full` or by
 * changing `disk.texts`, act, and often mend it and load again. Saves and the wizard that wait on
 * a timer run when a test advances the clock.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import type { CampaignState } from "../record";

/**
 * Tests that need other contents assign a second disk here, so `keysWith` and the faults reach the
 * one in use.
 */
let disk: Disk;
const toast = vi.fn();
/**
 * Spelled out instead of taken from `campaignKey`: a changed key format would leave existing saves
 * unfound, and fails here.
 */
const KEY = (id: string): string => `talewright.campaign.${id}.v1`;
const ids = (): string[] => core.library().campaigns.map((entry) => entry.id);
const named = (name: string): CampaignState => core.blankState({ name });
/**
 * The library's key and the old single save's key don't contain this part, so a fault built on it
 * leaves both usable.
 */
const isCampaign = (key: string): boolean => key.includes(".campaign.");
/**
 * Goes through a commit, so it also leaves an undo step labelled "Play".
 */
const playTo = (day: number): void => {
  core.commit("Play", ({ meta }) => {
    meta.day = day;
  });
};
const keysWith = (part: string): string[] => disk.keys().filter((key) => key.includes(part));

// The clock and the disk must be in place before `load`, which stamps the starter's creation time
// and looks for stored campaigns.
beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime("2026-12-01T12:00:00Z");
  disk = insertDisk();
  TW.ui = { toast } as unknown as typeof TW.ui;
  core.load();
});
// `toast` is shared by all tests here, so its recorded calls would otherwise count in the next
// one.
afterEach(() => {
  vi.useRealTimers();
  toast.mockReset();
  delete TW.ui;
});

describe("start", () => {
  test("a fresh install opens a starter and writes it", () => {
    // With no library, no campaign key and no old save, `loadLibrary` reaches its last branch, the
    // one that sets `firstRun`.
    expect(core.firstRun).toBe(true);
    expect(core.library().campaigns).toMatchObject([
      { id: "my-first-campaign", name: "My first campaign", placeholder: true },
    ]);
    expect(disk.texts.has(KEY("my-first-campaign"))).toBe(true);
  });

  test("the old single save becomes the first campaign, once", () => {
    // `JSON.stringify` drops a key whose value is undefined, so this text has no campaign record
    // at all.
    const old = JSON.stringify({ ...core.get(), campaign: undefined });
    disk = insertDisk(new Map([["talewright.save.v1", old]]));
    core.load();
    expect(core.get().campaign).toMatchObject({ id: "iron-wumple", name: "The Iron Wumple" });
    // The state had one journal entry and now has two. Were the old save copied again at the next
    // load, it would be one again.
    core.commit("Played", (state) => void state.journal.push(state.journal[0]!));
    core.flushSave();
    core.load();
    expect(core.get().journal).toHaveLength(2);
    expect(disk.texts.get("talewright.save.v1")).toBe(old);
  });

  // The first fault stops reading the old key, the second stops writing its copy. `adoptOldSave`
  // counts the save as found in both cases, so no starter takes its place.
  test.each([
    ["read", { unreadable: (key: string) => key.includes(".save.") }],
    ["copied", { full: isCampaign }],
  ])("an old single save that can't be %s at first is adopted later", (_, fault) => {
    // Day 40 can't be mistaken for a blank campaign, which starts on day 1.
    playTo(40);
    disk = insertDisk(new Map([["talewright.save.v1", JSON.stringify(core.get())]]));
    Object.assign(disk, fault);
    core.load();
    // Saving while the fault lasts must not put anything in the way of the old save, which the
    // next load still has to find.
    core.save();
    Object.assign(disk, { unreadable: false, full: false });
    core.load();
    expect(core.get().meta.day).toBe(40);
    core.save();
    expect(JSON.parse(disk.texts.get(KEY("iron-wumple"))!).meta.day).toBe(40);
  });

  // The damage sits in functions because the table is built before `disk` is assigned. Only text
  // that gives no library is parked: "{half" is, a missing text has nothing to park, and the third
  // parses but loses both rows, null and the empty id, so it counts as listing no campaign.
  test.each([
    ["doesn't parse", () => disk.texts.set("talewright.library.v1", "{half"), true],
    ["is gone", () => disk.texts.delete("talewright.library.v1"), false],
    [
      "lost an entry",
      () => disk.texts.set("talewright.library.v1", '{"active":"x","campaigns":[null,{"id":""}]}'),
      false,
    ],
  ])("a library that %s is rebuilt from the campaigns", (_, damage, parked) => {
    // Adding it also discards the untouched starter, so one campaign key is left to rebuild from.
    core.addCampaign(named("Deep roads"));
    damage();
    core.load();
    expect(ids()).toEqual(["deep-roads"]);
    expect(core.libraryRecovered).toEqual(["Deep roads"]);
    expect(keysWith("library.v1.unreadable.")).toHaveLength(parked ? 1 : 0);
  });

  test("a library that can't be read is not written over until the player goes on", () => {
    core.addCampaign(named("Deep roads"));
    const before = disk.texts.get("talewright.library.v1");
    // `loadLibrary` pauses writing the library when reading it throws, and finds the campaign by
    // its key instead.
    disk.unreadable = (key) => key.includes("library");
    core.load();
    // A readable disk alone doesn't end the pause, so the save that follows must still leave the
    // library's text alone.
    disk.unreadable = false;
    core.save();
    expect(core.get().campaign.name).toBe("Deep roads");
    expect(disk.texts.get("talewright.library.v1")).toBe(before);
    core.resumeSaving();
    // The rebuilt entry is marked `recovered`, so the text written now differs from the earlier
    // one.
    expect(disk.texts.get("talewright.library.v1")).not.toBe(before);
  });

  test("only the open campaign is read", () => {
    core.addCampaign(named("One"));
    core.addCampaign(named("Two"));
    // Spied on after both were added, so that only the reads of `load` count. Both are listed, so
    // neither has to be read for a `foundEntry`.
    const read = vi.spyOn(disk, "getItem");
    core.load();
    expect(read).not.toHaveBeenCalledWith(KEY("one"));
  });
});

describe("a save that can't be used", () => {
  // The three rows fail at different steps: reading the text, parsing it, and making a state of
  // what was parsed.
  test.each([
    ["can't be read", () => Object.assign(disk, { unreadable: isCampaign }), /EBUSY/],
    ["doesn't parse", () => void disk.texts.set(KEY("my-first-campaign"), "{half"), /JSON/],
    [
      "has no hero",
      () => void disk.texts.set(KEY("my-first-campaign"), "{}"),
      /character is missing/,
    ],
  ])("that %s stays untouched while the player plays on", (_, damage, message) => {
    damage();
    // Taken from `disk.texts` directly, which works even while the disk refuses to read.
    const stored = disk.texts.get(KEY("my-first-campaign"));
    core.load();
    expect(core.loadError?.message).toMatch(message);
    playTo(2);
    core.flushSave();
    expect(core.saveStatus.error).toContain("Saving paused");
    expect(disk.texts.get(KEY("my-first-campaign"))).toBe(stored);
    // Going on is the player's choice, and only then may day 2 replace the unusable save.
    core.resumeSaving();
    expect(core.saveStatus.ok).toBe(true);
    expect(JSON.parse(disk.texts.get(KEY("my-first-campaign"))!).meta.day).toBe(2);
  });

  test("is copied once, however often it is met", () => {
    disk.texts.set(KEY("my-first-campaign"), "{half");
    for (let start = 0; start < 3; start++) {
      // The clock moves between starts, so a copy kept under a new time would show up as a second
      // key.
      vi.advanceTimersByTime(1000);
      core.load();
      expect(disk.texts.get(core.loadError?.backupKey ?? "")).toBe("{half");
    }
    expect(keysWith(".unreadable.")).toHaveLength(1);
  });
});

describe("campaigns side by side", () => {
  test("ids come from names and never repeat", () => {
    const names = ["Ash & Iron", "Ash & Iron", "竜", "A very long name of thirty letters"];
    // The second name is taken and gets "-2", the third leaves nothing for a slug and falls back
    // to "campaign", and the last is cut to 24 characters.
    expect(names.map((name) => core.addCampaign(named(name)))).toEqual([
      "ash-iron",
      "ash-iron-2",
      "campaign",
      "a-very-long-name-of-thir",
    ]);
    expect(ids()).not.toContain("my-first-campaign");
  });

  test("a starter that was changed in any way stays as a campaign of its own", () => {
    core.commit("Named", ({ character }) => {
      character.goal = "Find the lamp";
    });
    // Switching writes the changed starter first. `tidyPlaceholders` then finds it played, keeps
    // it and removes its flag, so it is no longer up for discarding.
    core.addCampaign(named("Other"));
    expect(ids()).toEqual(["my-first-campaign", "other"]);
    expect(core.library().campaigns[0]).not.toHaveProperty("placeholder");
  });

  test("switching writes the campaign being left, and stays when that fails", () => {
    core.addCampaign(named("One"));
    core.addCampaign(named("Two"));
    // Not yet written when the disk fills up, so `switchCampaign` has to persist it, fails, and
    // returns before `active` changes.
    playTo(9);
    disk.full = true;
    core.switchCampaign("one");
    expect(core.library().active).toBe("two");
    expect(toast).toHaveBeenLastCalledWith(expect.stringContaining("so it stays open"), "bad", {
      ms: 8000,
    });
    disk.full = false;
    core.switchCampaign("one");
    core.switchCampaign("two");
    // Day 9 was written on leaving "two" and read on return; undo steps don't survive a switch.
    expect([core.get().meta.day, core.canUndo()]).toEqual([9, false]);
  });

  test("renaming writes or leaves the old name; moving keeps to the list", () => {
    core.addCampaign(named("One"));
    core.addCampaign(named("Two"));
    expect(core.renameCampaign("one", "  Uno ")).toBe(true);
    expect(core.renameCampaign("one", "   ")).toBe(false);
    expect(JSON.parse(core.campaignJSON("one")!).campaign.name).toBe("Uno");
    disk.full = true;
    // "two" is the open campaign: its name is changed in memory first and must be put back when
    // `persist` fails.
    expect(() => core.renameCampaign("two", "Due")).toThrow("Its name has not changed.");
    disk.full = false;
    expect(core.get().campaign.name).toBe("Two");
    playTo(4);
    core.renameCampaign("two", "Due");
    core.undo();
    // Undo takes back day 4 but not the name, because `keepName` carries a rename into the undo
    // steps.
    expect([core.get().campaign.name, core.get().meta.day]).toEqual(["Due", 1]);
    // Position -5 is clamped to 0, so "two" moves from 1 to 0. The second call finds it there
    // already and returns false.
    expect([core.moveCampaign("two", -5), core.moveCampaign("two", 0)]).toEqual([true, false]);
    expect(ids()).toEqual(["two", "one"]);
  });

  test("a new campaign never takes the place of a save that the list lost", () => {
    // The text needn't be a usable save: `newCampaignId` asks only whether something is stored
    // under the key.
    disk.texts.set(KEY("one"), "years of play");
    expect(core.addCampaign(named("One"))).toBe("one-2");
    expect(disk.texts.get(KEY("one"))).toBe("years of play");
  });

  test("a starter that can't be read just stays", () => {
    // `isUntouched` answers false when reading throws, so the starter is not discarded.
    disk.unreadable = (key) => key.includes("first-campaign");
    expect(core.addCampaign(named("One"))).toBe("one");
    expect(ids()).toEqual(["my-first-campaign", "one"]);
  });

  test("a save from before campaigns had names can be renamed and copied", () => {
    core.addCampaign(named("One"));
    core.addCampaign(named("Two"));
    const { campaign: _, ...old } = core.get();
    disk.texts.set(KEY("one"), JSON.stringify(old));
    expect(core.renameCampaign("one", "Uno")).toBe(true);
    expect(JSON.parse(disk.texts.get(KEY("one"))!).campaign.name).toBe("Uno");
    // The rename has just given the save a campaign record, so the old form is put back for the
    // copy.
    disk.texts.set(KEY("one"), JSON.stringify(old));
    core.duplicateCampaign("one");
    // `addCopy` migrates before it adds the suffix, so a save without a name gets the default one
    // first.
    expect(core.get().campaign.name).toBe("The Iron Wumple (copy)");
  });

  test("a copy is a campaign of its own", () => {
    core.addCampaign(named("One"));
    const { uid } = core.get().campaign;
    expect(core.duplicateCampaign("one")).toBe("one-copy");
    expect(core.get().campaign.name).toBe("One (copy)");
    expect(core.get().campaign.uid).not.toBe(uid);
  });
});

describe("deleting", () => {
  test("keeps the last state, and its restore points leave the name free", () => {
    core.addCampaign(named("One"));
    playTo(5);
    core.snapshot("Before: the gate");
    core.deleteCampaign("one");
    // The index of restore points is copied beside the state, under the same key with ".snaps"
    // added.
    const [copy] = keysWith("talewright.deleted.one.").filter((key) => !key.endsWith(".snaps"));
    // `keepCopy` takes the open campaign from memory, so play that may not have reached the disk
    // is in the copy.
    expect(JSON.parse(disk.texts.get(copy!)!).meta.day).toBe(5);
    expect(JSON.parse(disk.texts.get(`${copy}.snaps`)!)).toHaveLength(1);
    core.addCampaign(named("One"));
    expect(core.snapshots()).toEqual([]);
  });

  test("a campaign whose file can't be removed keeps its restore points", () => {
    core.snapshot("Before: the gate");
    // Removal comes after the recovery copy and before the index is discarded, so a failure here
    // leaves the restore points in place.
    disk.removeItem = () => {
      throw new Error("Could not delete the save file");
    };
    expect(() => core.deleteCampaign("my-first-campaign")).toThrow("It remains in the library.");
    expect(core.snapshots()).toHaveLength(1);
  });

  test("the last campaign gives way to a starter and the wizard", () => {
    const wizard = vi.fn();
    const campaigns = TW.campaigns;
    TW.campaigns = { ...campaigns, wizard } as typeof campaigns;
    core.deleteCampaign("my-first-campaign");
    // The new starter can't reuse the id just deleted, hence the "-2".
    expect(ids()).toEqual(["my-first-campaign-2"]);
    vi.advanceTimersByTime(300);
    expect(wizard).toHaveBeenCalledOnce();
    TW.campaigns = campaigns;
  });

  test("changes nothing when the copy can't be kept", () => {
    disk.full = true;
    // The copy is made first, so a full disk stops the deletion before anything is removed or
    // unlisted.
    expect(() => core.deleteCampaign("my-first-campaign")).toThrow("was not deleted");
    expect(ids()).toEqual(["my-first-campaign"]);
    expect(() => core.deleteCampaign("nobody")).toThrow("no longer in the library");
  });
});

describe("what the account brings", () => {
  test("a newer copy replaces a campaign, open or not, and an arrival opens on a fresh device", () => {
    const arrived = core.addCampaignQuiet(
      { ...named("From afar"), saga: core.get().saga },
      " (copy)",
    );
    // A quiet arrival is listed but not opened; the starter stays active until `openArrived`.
    expect([arrived, core.library().active]).toEqual(["from-afar-copy", "my-first-campaign"]);
    expect(core.openArrived(arrived)).toBe(true);
    expect(ids()).toEqual([arrived]);
    const newer = named("From afar");
    newer.meta.day = 7;
    core.writeCampaign(arrived, newer);
    // The state written came from another campaign, yet it takes the id it is stored under.
    expect([core.get().meta.day, core.get().campaign.id]).toEqual([7, arrived]);
    expect(core.cloudMeta(arrived, { rev: 3 })).toEqual({ rev: 3 });
    expect(core.cloudMeta(arrived)).toEqual({ rev: 3 });
    expect(() => core.writeCampaign("nobody", newer)).toThrow("No such campaign.");
  });
});

describe("restore points", () => {
  test("the newest eight stay; restoring one is a step that can be undone", () => {
    for (let day = 1; day <= 9; day++) {
      playTo(day);
      core.snapshot(`Day ${day}`);
    }
    const points = core.snapshots();
    expect(points.map((point) => point.label)).toEqual(
      [2, 3, 4, 5, 6, 7, 8, 9].map((day) => `Day ${day}`),
    );
    // The ninth point pushes out the first, and its own text goes too, not just its line in the
    // index.
    expect(keysWith(".snap.")).toHaveLength(8);
    core.restoreSnapshot(points[0]!.key);
    expect([core.get().meta.day, core.peekUndo()]).toEqual([2, "Restore: Day 2"]);
    core.undo();
    expect(core.get().meta.day).toBe(9);
  });

  test("one from before the campaign became another device's twin leaves it its own", () => {
    core.snapshot("Before");
    const id = core.library().active;
    // Cloned, because changing the open state itself would make the check below pass without
    // `writeCampaign`.
    const own = structuredClone(core.get());
    Object.assign(own.campaign, { uid: "C-own", name: "As played here" });
    core.writeCampaign(id, own);
    core.restoreSnapshot(core.snapshots()[0]!.key);
    expect(core.get().campaign).toMatchObject({ id, uid: "C-own", name: "As played here" });
  });

  test("none is restored under a reply that is being written", () => {
    playTo(1);
    core.snapshot("Before the move");
    playTo(2);
    TW.gm = { busy: true } as unknown as typeof TW.gm;
    const [point] = core.snapshots();
    expect(() => core.restoreSnapshot(point!.key)).toThrow("The Game Master is answering.");
    delete TW.gm;
    expect(core.get().meta.day).toBe(2);
  });

  test("old points make room for a new one, and come back when there is none even then", () => {
    for (const label of ["a", "b", "c"]) core.snapshot(label);
    let refusals = 1;
    // Refuses the first write of a point and allows the next, so giving up "a" makes room for "d".
    // The index ends in ".snaps" and doesn't use up the refusal.
    disk.full = (key) => key.includes(".snap.") && refusals-- > 0;
    core.snapshot("d");
    expect(core.snapshots().map((point) => point.label)).toEqual(["b", "c", "d"]);
    const kept = new Set(keysWith(".snap."));
    // Now no new point can be written, but the old ones can, which lets those removed to make room
    // be put back.
    disk.full = (key) => key.includes(".snap.") && !kept.has(key);
    expect(core.snapshot("e")).toBeNull();
    expect(core.snapshots().map((point) => point.label)).toEqual(["b", "c", "d"]);
    expect(new Set(keysWith(".snap."))).toEqual(kept);
  });
});

describe("at a friend's table", () => {
  test("the own campaign is safe, nothing is written, and it comes back", () => {
    playTo(3);
    core.enterRemote(named("Their story"));
    expect([core.isRemote(), core.get().campaign.name, core.canUndo()]).toEqual([
      true,
      "Their story",
      false,
    ]);
    // Copied, since the disk's own list would grow along and equal itself.
    const written = [...disk.writes];
    for (let step = 0; step < 10; step++) core.commit("Mine?", () => {});
    core.save();
    expect(core.snapshot("x")).toBeNull();
    core.switchCampaign("other");
    expect(disk.writes).toEqual(written);
    // Ten commits bring one notice. The refused switch has its own wording, which this filter
    // leaves out.
    expect(toast.mock.calls.filter(([text]) => text.includes("the host's app"))).toHaveLength(1);
    // During a visit `campaignJSON` reads the stored text, so day 3 must have been written before
    // the friend's campaign came on screen.
    expect(JSON.parse(core.campaignJSON("my-first-campaign")!).meta.day).toBe(3);
    core.leaveRemote();
    expect([core.isRemote(), core.get().meta.day]).toEqual([false, 3]);
  });

  test("what the disk refused before the visit is kept in memory", () => {
    disk.full = true;
    playTo(3);
    core.enterRemote(named("Their story"));
    core.leaveRemote();
    expect(core.get().meta.day).toBe(3);
    disk.full = false;
    // The disk has room again, and the write still waiting goes through once the clock moves on.
    vi.advanceTimersByTime(250);
    expect(JSON.parse(disk.texts.get(KEY("my-first-campaign"))!).meta.day).toBe(3);
  });

  test("a save that can be read again after the visit is not written over", () => {
    playTo(3);
    core.flushSave();
    disk.unreadable = isCampaign;
    // The save can't be read here, so what `core` holds before the visit is not the player's day
    // 3.
    core.load();
    core.enterRemote(named("Their story"));
    disk.unreadable = false;
    core.leaveRemote();
    // Gives a late save the time to run; it must not replace day 3 either.
    vi.advanceTimersByTime(250);
    expect(core.get().meta.day).toBe(3);
    expect(JSON.parse(disk.texts.get(KEY("my-first-campaign"))!).meta.day).toBe(3);
  });

  test("a campaign that can't be shown leaves the own one as it was", () => {
    playTo(3);
    // Parsed from text because only then is "__proto__" a key of its own; in an object literal it
    // would set the prototype.
    const broken = JSON.parse('{"story":{"__proto__":1}}') as CampaignState;
    expect(() => core.enterRemote(broken)).toThrow("Unsafe object key");
    // The "Play" step is still there, so the refused visit hasn't cleared the undo steps.
    expect([core.isRemote(), core.undo()]).toEqual([false, "Play"]);
  });
});

// An id assigned to 5 or "Quest" would land on a passing wrapper object, and one on an array is
// lost in JSON. `addCampaign` therefore puts an empty record there first.
test.each([5, "Quest", null, [], undefined])(
  "a file whose campaign record is %j gets an id",
  (campaign) => {
    const id = core.addCampaign({ ...named("Quest"), campaign } as unknown as CampaignState);
    expect(ids()).toContain(id);
    expect(core.get().campaign.id).toBe(id);
  },
);
