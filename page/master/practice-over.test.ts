/*
 * Tests what changes once a real Game Master takes over from the practice replies, and what the
 * requests to it contain. The first test simulates a server that gains a Game Master during play;
 * the others look at the text sent for a summary and at warnings carried into the next request.
 * Each test starts with a new game for one hero.
 */
import { beforeEach, expect, test } from "vitest";
import { answerWith, play, replyWith } from "../../tests/fixtures/game-master";
import { core } from "../rules/core";
import { TW } from "../tw";
import { gm } from ".";

/**
 * Shared with the cloud methods that are replaced below, which read and set it; hence the reset
 * before each test.
 */
let hasMaster = false;

beforeEach(() => {
  play("Posy");
  hasMaster = false;
});

/** A server that was started without a Game Master, and once more with one. */
async function restarted(...replies: Parameters<typeof answerWith>) {
  const chat = await answerWith(...replies);
  Object.assign(TW.cloud!, {
    hasMaster: () => hasMaster,
    // The Game Master appears only when health is asked after a request has been made or the story
    // has more than one turn, so the first move still meets a server without one.
    health: async () => {
      hasMaster = chat.requests.length > 0 || core.get().saga.turns.length > 1;
    },
  });
  return chat;
}

test("the real Game Master answers as soon as the server has one, and goes on with no canned tale", async () => {
  // One prepared answer is enough for two moves, because the first gets a practice reply.
  const chat = await restarted({ pieces: ["The inn is full."] });
  expect(await gm.send("I look around.")).toMatchObject({ practice: true });
  const turn = await gm.send("I ask for a room.");
  expect([turn?.text, turn?.practice]).toEqual(["The inn is full.", undefined]);
  // Leaves out the first message and expects a single one after it: neither the practice reply nor
  // the move that led to it may be sent.
  const [, ...messages] = chat.requests[0]!.body.messages as { content: string }[];
  expect(messages.map(({ content }) => content)).toEqual(["I ask for a room."]);
});

test("who keeps the story reads it without receipts, orders and canned replies", async () => {
  hasMaster = true;
  const chat = await answerWith({ pieces: ['{"remember": []}'] }, { pieces: ["They met."] });
  const moment = { at: 1, day: 1, time: "8:00 a.m." };
  core.commit("Story", ({ saga }) => {
    // Thirty replies with a receipt each, of which only the first is a practice one, so "Rain 0"
    // must be missing from the summary's text.
    const told = Array.from({ length: 30 }, (_, place) => ({
      ...moment,
      id: `G${place}`,
      role: "gm" as const,
      text: `Rain ${place}.`,
      changes: ["+5 gp"],
      practice: place === 0,
    }));
    const start = { ...moment, id: "S", role: "player" as const, system: true };
    saga.turns.push({ ...start, text: "[START] Open the campaign" }, ...told);
  });
  await gm.summarize();
  expect(chat.requests).toHaveLength(2);
  for (const { body } of chat.requests) {
    const read = JSON.stringify(body.messages);
    // The line break appears as a backslash and an n because the messages were turned into JSON.
    // The two replies must follow directly, with no receipt between them.
    expect(read).toContain("GM: Rain 1.\\nGM: Rain 2.");
    expect(read).not.toMatch(/APP RESULT|\[START\]|Rain 0/);
  }
  expect(core.get().saga.summarizedUpTo).toBe(17);
});

test("what the app didn't understand reaches the Game Master with its next request", async () => {
  hasMaster = true;
  // Names an item that the hero doesn't have, so applying the first reply leaves a warning.
  const update = { move: [{ itemId: "EQ-9", to: "Hidden" }] };
  const chat = await answerWith({ pieces: [replyWith(update)] }, { pieces: ["Sun."] });
  await gm.send("I hide it.");
  await gm.send("I go.");
  expect(JSON.stringify(chat.requests[1]!.body.messages)).toContain(
    "warnings: Cannot move unknown item EQ-9",
  );
});
