/*
 * Plays turns into a campaign and checks when old ones are folded into the summary, how far the
 * mark moves and when a finished summary must be thrown away. Each round makes two requests, first
 * for the world memory and then for the summary, so the prepared answers stand in that order. Some
 * tests change the story while the second answer is still pending.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { answerWith, play } from "../../tests/fixtures/game-master";
import type { Turn } from "../campaign/record";
import { prefs } from "../campaign/saves/preferences";
import { core } from "../rules/core";
import { gm } from ".";
import { maybeSummarize } from "./summary";

/**
 * Runs on across the tests, so no two turns share an id.
 */
let told = 0;

function tell(turns: number, text = "Rain falls."): void {
  // One commit for all the turns, so a single undo takes back a whole call.
  core.commit("Played", ({ saga, meta: { day, time } }) => {
    for (let turn = 0; turn < turns; turn++) {
      told += 1;
      saga.turns.push({ id: `T${told}`, role: "gm", text, at: 0, day, time } satisfies Turn);
    }
  });
}
const upTo = (): number => core.get().saga.summarizedUpTo;
const memory = { pieces: ['{"remember": [{"place": "Mill", "facts": ["The wheel is broken"]}]}'] };
const summary = { pieces: ["They came to ", "the mill.\n```tolve-update\n{}\n```"] };

beforeEach(() => {
  play();
});

test("ten turns that left the window are remembered and folded into the summary", async () => {
  const chat = await answerWith(memory, summary);
  // The latest 14 turns stay in the window: 23 leave only 9 to fold, one short of the ten needed,
  // and 24 leave 10.
  tell(23);
  await maybeSummarize();
  expect(chat.requests).toHaveLength(0);
  tell(1);
  // The second call finds the campaign already in flight and returns, so there are two requests
  // and not four.
  await Promise.all([maybeSummarize(), maybeSummarize()]);
  expect(chat.requests).toHaveLength(2);
  expect([upTo(), gm.memory(core.get())]).toEqual([10, "They came to the mill."]);
  expect(core.get().story.contacts).toMatchObject([{ name: "Mill" }]);
  expect(core.get().saga.tokens.calls).toBe(2);
  tell(9);
  await maybeSummarize();
  expect(chat.requests).toHaveLength(2);
});

test("a summary that fails waits six turns of the whole story, also when a chapter leaves the save", async () => {
  const chat = await answerWith({ status: 403 }, { status: 403 }, memory, summary);
  tell(24);
  await maybeSummarize();
  expect([upTo(), chat.requests.length]).toEqual([0, 2]);
  // The failure at 24 turns set the next try to 30. At 29 enough turns are waiting, but it is too
  // early.
  tell(5);
  await maybeSummarize();
  expect(chat.requests).toHaveLength(2);
  core.commit("Chapter", ({ saga }) => {
    // The 4 archived turns still count, so one more turn makes 30. The save then holds 26, and 26
    // less 14 gives the mark of 12.
    saga.archive = { count: 4, list: [] };
    saga.turns.splice(0, 4);
  });
  tell(1);
  await maybeSummarize();
  expect(upTo()).toBe(12);
});

test("a summary that forgot half of the last one is written once more", async () => {
  const chat = await answerWith(memory, { pieces: ["They met."] }, summary);
  core.commit("Summarised", ({ saga }) => {
    // About 500 characters, above the 400 from which a shrunken summary is suspect. The second try
    // is short as well, but there is no third, and the longer of the two is kept.
    saga.summary = "Old Bessa keeps the inn. ".repeat(20);
  });
  tell(40);
  await maybeSummarize();
  expect([chat.requests.length, core.get().saga.summary]).toEqual([3, "They came to the mill."]);
});

test("a long backlog is read in pieces; only what was read counts", async () => {
  await answerWith(memory, summary, memory, summary);
  tell(100, "x".repeat(2000));
  await maybeSummarize();
  // A piece closes once it reaches 14,000 characters, which the seventh turn of 2000 brings about,
  // though 86 turns are waiting.
  expect(upTo()).toBe(7);
  await maybeSummarize();
  expect(upTo()).toBe(14);
});

test("a summary of turns that were undone meanwhile is dropped", async () => {
  const chat = await answerWith(memory, { ...summary, pause: 20 });
  tell(16);
  tell(14);
  const done = maybeSummarize();
  await vi.waitFor(() => expect(chat.requests).toHaveLength(2), { interval: 2 });
  core.undo();
  // The first undo leaves the 16 turns that were being summarised; only the second takes them
  // away.
  core.undo();
  await done;
  expect([upTo(), core.get().saga.summary]).toEqual([0, ""]);
});

test("a summary whose turns moved into a chapter meanwhile is dropped", async () => {
  const chat = await answerWith(memory, { ...summary, pause: 20 });
  tell(60, "x".repeat(2000));
  core.commit("Summarised", ({ saga }) => {
    saga.summarizedUpTo = 20;
  });
  const done = maybeSummarize();
  await vi.waitFor(() => expect(chat.requests).toHaveLength(2), { interval: 2 });
  core.commit("Chapter", ({ saga }) => {
    saga.archive = { count: 20, list: [] };
    saga.turns.splice(0, 20);
    // The same turns now stand at the start, so the piece's text is unchanged and only its
    // starting point, 0 and no longer 20, shows that the old mark would be wrong.
    saga.summarizedUpTo = 0;
  });
  await done;
  expect([upTo(), core.get().saga.summary]).toEqual([0, ""]);
});

test("the whole story is read for the world memory", async () => {
  const chat = await answerWith(memory, { pieces: ["Nothing new."] });
  tell(12, "x".repeat(999));
  const progress: number[][] = [];
  expect(await gm.buildMemory((...step) => progress.push(step))).toBeGreaterThan(0);
  expect(progress).toEqual([
    [0, 2],
    [1, 2],
    [2, 2],
  ]);
  // What the first piece taught is sent along with the second.
  expect(JSON.stringify(chat.requests[1]?.body)).toContain("The wheel is broken");
  prefs.set({ ai: { provider: "demo" } });
  await expect(gm.buildMemory()).rejects.toThrow("the Practice GM cannot read the story");
});
