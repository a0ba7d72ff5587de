/*
 * Takes campaigns through export, reading and restore against a disk held in memory, which the
 * tests also open directly to delete or damage saved texts. Long stories are first split by
 * chapters.archive, so a full backup needs two steps: core.exportAll writes the saves, and
 * chapters.fillBackup puts the archived turns back. A new disk followed by core.load plays the
 * part of another, empty device. Core, TW and the disk are shared by the tests, so they are set up
 * anew before each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { storyTurns } from "../../../tests/fixtures/story";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { chapters } from "../chapters";
import type { CampaignState } from "../record";
import { saving } from "../saves/status";
import type { FileCampaign } from "./restore";
import { wholeSave } from "./story";

let disk: Disk;

/**
 * The campaign begun last is the current one, so tell and core.get work on it. Its id comes from
 * the name: "Quest" becomes "quest".
 */
const begin = (name: string): string =>
  core.addCampaign(core.blankState({ name, preset: "standard", hero: { name: "Mara" } }));

/**
 * Replaces the whole story and marks all of it as summarized.
 */
function tell(count: number): void {
  core.commit("Play", ({ saga }) => {
    saga.turns = storyTurns(count);
    saga.summarizedUpTo = count;
  });
}

const backup = async () => chapters.fillBackup(await core.exportAll());
/**
 * For input that must be readable: readBackup gives null for what is no backup, so tests of that
 * case call it directly.
 */
const read = async (value: unknown): Promise<FileCampaign[]> => (await core.readBackup(value))!;
const names = () => core.library().campaigns.map(({ name }) => name);

// Only Date is faked, so real timers still run while a test awaits something. The disk must be in
// place before core.load, which reads from it. The returned function is run by Vitest after each
// test.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime("2026-11-04T12:00:00Z");
  TW.cloud = undefined as never;
  disk = insertDisk();
  core.load();
  return () => vi.useRealTimers();
});

test("years of story fit in one file and come back from it on an empty device", async () => {
  begin("Ashfall");
  begin("Quest");
  tell(2600);
  // Archives until nothing is left to move: of 2600 turns, 2000 go into chapters and 600 stay in
  // the save.
  while (await chapters.archive());
  expect(core.get().saga.turns).toHaveLength(600);
  const { json, count, skipped, torn } = await backup();
  expect([count, skipped, torn]).toEqual([2, [], []]);
  const file = JSON.parse(json) as { campaigns: CampaignState[] };
  // Filling in the chapters must keep the indentation of one blank.
  expect(json).toBe(JSON.stringify(file, null, 1));
  expect(file).toMatchObject({ kind: "talewright-backup", active: "quest" });
  expect(file.campaigns[1]!.saga).toMatchObject({ turns: storyTurns(2600), summarizedUpTo: 2600 });

  // On the device that wrote the file both campaigns are recognised as the same, so restoring adds
  // none.
  const here = await read(file);
  expect(here.map(({ same }) => same)).toEqual([true, true]);
  expect(await core.restoreBackup(here)).toEqual([]);

  disk = insertDisk();
  core.load();
  const added = await core.restoreBackup(await read(JSON.parse(json)));
  expect(added.map(({ name }) => name)).toEqual(["Ashfall", "Quest"]);
  expect(names()).toEqual(["Ashfall", "Quest"]);
  core.switchCampaign("quest");
  expect(core.get().saga.turns).toEqual(storyTurns(2600));
});

test("a restore only adds: under a name and ids of its own", async () => {
  begin("Quest");
  const { json } = await backup();
  const { uid } = core.get().campaign;
  // Moves the current campaign on from the backup, so that the file no longer holds the same state
  // and a restore has something to add.
  core.commit("Play on", ({ meta }) => {
    meta.day = 9;
  });
  for (const id of ["quest-restored", "quest-restored-2"]) {
    const [added] = await core.restoreBackup(await read(JSON.parse(json)));
    expect(added).toEqual({ id, name: "Quest (restored)" });
  }
  // The campaign being played keeps its day and its uid; the restored copy gets another uid.
  expect([core.get().meta.day, core.get().campaign.uid]).toEqual([9, uid]);
  expect(JSON.parse(core.campaignJSON("quest-restored")!).campaign.uid).not.toBe(uid);
});

test("only untouched starters and unreadable saves are left out, and the latter are named", async () => {
  // A change made in the starter that core.load creates on an empty disk is enough to get it
  // exported.
  core.commit("Play", ({ meta }) => {
    meta.headline = "Begun in the starter";
  });
  const played = core.get().campaign.name;
  begin("Broken");
  begin("Quest");
  // Valid JSON, but no campaign: it must land in skipped and not in the file.
  disk.texts.set(core.campaignKey("broken"), '{"meta":{}}');
  const { json, count, skipped } = await core.exportAll();
  const file = JSON.parse(json) as { campaigns: CampaignState[] };
  expect(file.campaigns.map(({ campaign }) => campaign.name)).toEqual([played, "Quest"]);
  expect([count, skipped]).toEqual([2, ["Broken"]]);

  insertDisk();
  core.load();
  expect((await core.exportAll()).count).toBe(0);
});

test("a friend's campaign on screen never gets into the file", async () => {
  begin("Quest");
  core.enterRemote(core.blankState({ name: "The friend's" }));
  const { json } = await core.exportAll();
  // Left before the expectations, so that a failing one doesn't keep the friend's campaign on
  // screen.
  core.leaveRemote();
  expect(json).toContain('"name": "Quest"');
  expect(json).not.toContain("The friend's");
});

test("chapters that are missing here come from the account, and what stays missing is named", async () => {
  begin("Quest");
  tell(1500);
  while (await chapters.archive());
  const [one, two] = core.get().saga.archive!.list.map(({ name }) => chapters.key("quest", name));
  const text = disk.texts.get(one!)!;
  disk.texts.delete(one!);
  disk.texts.delete(two!);
  // The account brings back the first chapter only; the second stays missing.
  const fetchChapters = vi.fn(async () => void disk.texts.set(one!, text));
  TW.cloud = { fetchChapters } as never;
  const { json, torn } = await backup();
  expect([fetchChapters.mock.calls, torn]).toEqual([[["quest"]], ["Quest"]]);
  // The fetched chapter has 500 turns, a single turn stands in for the missing one, and 500 never
  // left the save.
  expect(JSON.parse(json).campaigns[0].saga.turns).toHaveLength(500 + 1 + 500);
});

test("a damaged chapter is named, and what can be read of it is in the file", async () => {
  begin("Quest");
  tell(1700);
  while (await chapters.archive());
  const [one, two] = core.get().saga.archive!.list.map(({ name }) => chapters.key("quest", name));
  disk.texts.set(one!, 'js1:{"turns":[null,1]}');
  disk.texts.set(two!, `js1:${JSON.stringify({ turns: [null, ...storyTurns(1000).slice(501)] })}`);
  const { json, torn } = await backup();
  expect(torn).toEqual(["Quest"]);
  expect(JSON.parse(json).campaigns[0].saga.turns).toHaveLength(1 + 499 + 700);
});

test("a restore point that leaves the device takes its oldest story along, or says what it lacks", async () => {
  begin("Quest");
  tell(1700);
  while (await chapters.archive());
  // The text of the restore point is taken while both chapters are still on the disk, so wholeSave
  // can first complete it.
  const point = disk.texts.get(core.snapshot("Before the gate")!.key)!;
  const whole = await wholeSave(JSON.parse(point));
  expect(whole.missing).toBe(0);
  expect(JSON.parse(whole.text).saga.turns).toEqual(storyTurns(1700));

  // The bare point, restored where nobody has its chapters: no sync must look for them for ever.
  disk = insertDisk();
  core.load();
  expect((await wholeSave(JSON.parse(point))).missing).toBe(2);
  const [added] = await core.restoreBackup(await read(JSON.parse(point)));
  expect(added).toMatchObject({ name: "Quest", lacks: true });
  core.switchCampaign(added!.id);
  // The restored save no longer lists an archive; each of the two lost chapters is one turn before
  // the 700 that the point held itself.
  expect([core.get().saga.archive, core.get().saga.turns.length]).toEqual([undefined, 2 + 700]);
});

test("what is no campaign is shown with its problems and never added", async () => {
  expect(await core.readBackup([])).toBeNull();
  expect(await core.readBackup({ kind: "talewright-backup" })).toBeNull();
  // A bad entry doesn't void the list: each comes back with its problems, and restoreBackup passes
  // over it.
  const found = await read({ kind: "talewright-backup", campaigns: [null, 3, { meta: {} }] });
  expect(found.map(({ name, problems }) => [name, problems.length > 0])).toEqual([
    ["Unreadable entry", true],
    ["Unreadable entry", true],
    ["Campaign", true],
  ]);
  expect(await core.restoreBackup(found)).toEqual([]);
  // A single save outside a backup is accepted as well.
  expect(await read(core.blankState({ name: "A save" }))).toMatchObject([{ problems: [] }]);
});

test("long work can be stopped between two campaigns", async () => {
  begin("Ashfall");
  begin("Quest");
  const stopping = new AbortController();
  // The callback hears the name, the place and the total before a campaign is written. It aborts
  // at the last one, so the signal has to be heeded after that call too.
  const told = vi.fn((name: string) => name === "Quest" && stopping.abort());
  await expect(core.exportAll({ signal: stopping.signal, told })).rejects.toThrow();
  expect(told.mock.calls).toEqual([
    ["Ashfall", 0, 2],
    ["Quest", 1, 2],
  ]);
});

test("an unreadable save behind a fresh campaign is told, too", async () => {
  begin("Quest");
  // This isn't JSON, so loading puts a fresh campaign on screen and pauses saving; the export must
  // still name the lost one.
  disk.texts.set(core.campaignKey("quest"), "{");
  core.load();
  expect(saving.paused).toBe(true);
  expect((await core.exportAll()).skipped).toEqual(["Quest"]);
});
