/*
 * Sends moves to the practice replies and takes each text apart into narration and update, as a
 * reader of real replies has to. The journal is shared with the open campaign's state, so a test
 * can add to it between two replies.
 */
import { beforeEach, expect, test } from "vitest";
import { setState } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import type { Clock } from "./clock";
import { demo } from "./practice";

/**
 * Waiting ends at once, so streaming takes no real time.
 */
const clock: Clock = { now: () => 0, wait: () => Promise.resolve() };

let journal: { k: string }[];

beforeEach(() => {
  journal = [];
  const meta = { day: 3, time: "8:00 a.m.", location: "", situation: "The gate is shut." };
  setState({ meta, journal } as unknown as CampaignState);
});

/** The reply to a move: its narration, and the update as the engine will read it. */
async function reply(move: string, onText?: (piece: string) => void) {
  const messages = [
    { role: "assistant" as const, content: "[START]" },
    { role: "user" as const, content: move },
  ];
  const { text, usage } = await demo({ system: "", messages, maxTokens: 900 }, onText, clock);
  // A text that does not end in a one-line update block leaves the block empty, and JSON.parse
  // then fails the test.
  const [, narration = "", block = ""] =
    /^(.*)\n\n```tolve-update\n([^\n]*)\n```$/s.exec(text) ?? [];
  return { text, usage, narration, update: JSON.parse(block) };
}

test.each([
  [
    "[START] Begin.",
    "It is Day 3, 8:00 a.m. at the road.\n\nWhere things stand: The gate is shut.",
  ],
  ["I check the camp.", "You take a slow look around the road."],
  ["How interesting!", "You settle down for one quiet hour."],
  ["[ROLL RESULTS] Investigation 4: failure", "You search carefully, but find nothing"],
  ["I sing.", "The practice Game Master nods along."],
])("%s", async (move, beginning) => {
  const { narration, update } = await reply(move);
  expect(narration.startsWith(beginning), narration).toBe(true);
  // Looking around asks for a roll and offers no options, so either list will do.
  expect(update.options ?? update.rolls).not.toHaveLength(0);
});

test("each place pays its three coins once", async () => {
  const first = await reply("[ROLL RESULTS] Investigation: natural 20");
  expect(first.update.gold).toMatchObject([{ change: 3, purse: "carried" }]);
  // Nothing applies the update here, so the test writes the find into the journal itself.
  journal.push(...first.update.journal);
  const second = await reply("[ROLL RESULTS] Investigation 17: SUCCESS");
  expect(second.narration).toContain("already searched");
  expect(second.update).not.toHaveProperty("gold");
});

test("a reply streams like a real one and costs nothing", async () => {
  const pieces: string[] = [];
  const { text, usage } = await reply("I sing.", (piece) => pieces.push(piece));
  expect(pieces.join("")).toBe(text);
  // The last piece may be shorter, hence the rounding up.
  expect(pieces).toHaveLength(Math.ceil(text.length / 9));
  expect(usage).toEqual({ in: 0, out: 0 });
});
