/*
 * Checks that old turns leave the save for stored chapters without any of the story being lost. A
 * test fills the open campaign's story through a commit, then either lets the delayed archiver run
 * on fake time or calls it by hand, and compares the save's figures and the story read back. The
 * tests share one disk variable and the global campaign state, both set up anew before each test.
 * Several tests tamper with the disk between the filling and the archiving, so the order of those
 * steps matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { storyTurns } from "../../../tests/fixtures/story";
import { core } from "../../rules/core";
import { TW } from "../../tw";
import { emit } from "../live/events";
import { chapters } from ".";

let disk: Disk;

/**
 * By default the summary holds the whole story, so only the number of turns decides whether a
 * chapter is due. The commit also starts the archiver's timer, which stands still until a test
 * moves the clock.
 */
function tell(count: number, summarizedUpTo = count): void {
  core.commit("Play", ({ saga }) => {
    saga.turns = storyTurns(count);
    saga.summarizedUpTo = summarizedUpTo;
  });
}

const saga = () => core.get().saga;
/**
 * Turns left in the save, the summary's boundary among them, and turns moved out; sealing one
 * chapter turns 1000, 1000, 0 into 500, 500, 500.
 */
const figures = () => [saga().turns.length, saga().summarizedUpTo, saga().archive?.count ?? 0];
const keyOf = (name: string) => chapters.key(core.get().campaign.id, name);

beforeEach(() => {
  // Only timeouts are faked: promises and the rest of the asynchronous work still run for real.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  vi.spyOn(console, "warn").mockImplementation(() => {});
  disk = insertDisk();
  // A busy flag left by an earlier test would keep chapters from being made.
  delete TW.gm;
  core.load();
  core.addCampaign(core.blankState({ name: "Quest", preset: "standard" }));
  return () => vi.useRealTimers();
});

test("a burst moves every 500 turns that the summary holds, and the whole story stays readable", async () => {
  tell(2600, 2000);
  // Copied first, because moving turns out splices the story's array in place.
  const all = structuredClone(saga().turns);
  await vi.advanceTimersByTimeAsync(4000);
  // The timer only starts the work, so the result is polled for. Four rounds take 2600 turns to
  // 600 and the boundary from 2000 to 0, where neither condition for another chapter holds.
  await vi.waitFor(() => expect(figures()).toEqual([600, 0, 2000]));
  expect(core.turnCount(core.get())).toBe(2600);
  expect(saga().archive!.list[1]).toEqual({
    name: "T501-dx",
    turns: 500,
    first: "T501-dx",
    last: "T1000-rs",
    from: 500,
    fromDay: 6,
    toDay: 11,
  });
  expect(await chapters.fullTurns(core.get())).toEqual(all);
  expect((await chapters.whole(core.get())).saga).toMatchObject({
    turns: all,
    summarizedUpTo: 2000,
  });
});

test("a window that only follows another one makes no chapters", async () => {
  tell(1000);
  // The first reason cancels the timer that the filling started; the second must not start it
  // again.
  for (const reason of ["replace", "library"]) emit(reason);
  await vi.advanceTimersByTimeAsync(4000);
  // False if one was being made by now.
  expect(await chapters.archive()).toBe(true);
});

// Each row fails just one condition: 999 is one short of the 1000 turns needed, 499 one short of a
// summarized chapter, and the last row meets both limits exactly.
test.each([
  ["too few turns", 999, 999, false],
  ["turns that no summary holds", 1000, 499, false],
  ["a reply on its way", 1000, 500, true],
])("%s stay in the save", async (_name, count, upTo, busy) => {
  tell(count, upTo);
  TW.gm = { busy } as typeof TW.gm;
  expect(await chapters.archive()).toBe(false);
  expect(figures()).toEqual([count, upTo, 0]);
});

test("what is played while a chapter is written is never cut off", async () => {
  tell(1000);
  const sealing = chapters.archive();
  // The archiver has already copied the first 500 turns when its call returns, so this changes the
  // last of them behind its back. The comparison after sealing then refuses the cut.
  core.commit("Correct", ({ saga: { turns } }) => {
    turns[499]!.text = "Corrected";
  });
  expect(await sealing).toBe(false);
  expect(figures()).toEqual([1000, 1000, 0]);
  // The first attempt left its chapter stored under the plain name with the old text, so this one
  // has to take a name with a suffix.
  expect(await chapters.archive()).toBe(true);
  const last = (await chapters.fullTurns(core.get()))[499];
  expect(last?.text).toBe("Corrected");
});

test.each([
  ["a full disk", () => Object.assign(disk, { full: (key: string) => key.includes(".ch.") })],
  [
    "a disk that keeps something else",
    () => {
      const { setItem } = disk;
      disk.setItem = (key, text) => setItem(key, key.includes(".ch.") ? text.slice(0, -40) : text);
    },
  ],
])("with %s the story stays in the save", async (_name, fail) => {
  // The story is filled before the disk fails, and only chapter keys are affected.
  tell(1000);
  fail();
  expect(await chapters.archive()).toBe(false);
  expect(figures()).toEqual([1000, 1000, 0]);
});

test.each([
  ["a text that nobody can read", "gz1:####"],
  ["a chapter that no index lists", 'js1:{"turns":[{"id":"T1-1","text":"Undone long ago"}]}'],
])("%s under the name doesn't end the making of chapters", async (_name, text) => {
  disk.texts.set(keyOf("T1-1"), text);
  tell(1000);
  expect(await chapters.archive()).toBe(true);
  expect(figures()).toEqual([500, 500, 500]);
  expect((await chapters.fullTurns(core.get()))[0]).toEqual(storyTurns(1)[0]);
});

test("a missing chapter leaves a sign in its place, and the summary's boundary where it was", async () => {
  tell(1600);
  await chapters.archive();
  await chapters.archive();
  // The lost chapter's turns no longer count, so a boundary left at 1600 would point past the end
  // of the story.
  disk.texts.delete(keyOf("T1-1"));
  const { turns, summarizedUpTo } = (await chapters.whole(core.get())).saga;
  expect(turns[0]?.text).toBe("(Chapter of 500 turns from Day 1–6 is not on this device yet.)");
  expect(turns[summarizedUpTo - 1]?.id).toBe(saga().turns.at(-1)?.id);
});

test("a copy of a campaign has its whole story, also when the first one is gone", async () => {
  tell(1000);
  await chapters.archive();
  const { id } = core.get().campaign;
  const copy = core.duplicateCampaign(core.duplicateCampaign(id)!)!;
  // Chapters are carried one copy after the other, so once the second copy has its chapter, the
  // first is done too.
  await vi.waitFor(() => expect(disk.texts.has(chapters.key(copy, "T1-1"))).toBe(true));
  for (const key of disk.texts.keys())
    if (key.startsWith(chapters.key(id, ""))) disk.texts.delete(key);
  expect(await chapters.fullTurns(core.get())).toEqual(storyTurns(1000));
});

test("a stored chapter is read in both forms, and nothing else is taken for one", async () => {
  const record = { v: 1, campaign: "C-1", name: "T1", from: 0, turns: storyTurns(2) } as const;
  expect(await chapters.decode(await chapters.encode(record))).toEqual(record);
  expect(await chapters.decode(`js1:${JSON.stringify(record)}`)).toEqual(record);
  await expect(chapters.decode("{}")).rejects.toThrow("Not a story chapter");
  expect([{ id: "T1/2 é-x" }, {}, { id: "x".repeat(60) }].map(chapters.nameFor)).toEqual([
    "T12-x",
    "T",
    "x".repeat(40),
  ]);
});

test("a turn without words costs itself, not the chapter", async () => {
  // Null and absent text must both read as an empty string, with the good turn beside them
  // unharmed.
  const turns = [{ id: "T1", role: "gm", text: null }, { id: "T2", role: "gm" }, ...storyTurns(1)];
  await chapters.writeRaw(keyOf("T1"), `js1:${JSON.stringify({ v: 1, turns })}`);
  const read = await chapters.read(core.get().campaign.id, "T1");
  expect(read?.turns.map(({ text }) => text)).toEqual(["", "", storyTurns(1)[0]!.text]);
});
