/*
 * Plays whole moves through `gm` against scripted replies and checks what is left in the story,
 * the campaign and the live state. `answerWith` lines up the replies in the order of the requests,
 * so a test that expects a repair or a second move has to supply one for each. A reply can come in
 * pieces, pause, fall silent, be cut off or fail with a status, which gives the tests time to act
 * while it is under way. The campaign and `live` are shared by the tests, so both are set up anew
 * before each one.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { answerWith, notices, play, replyWith } from "../../tests/fixtures/game-master";
import { open } from "../campaign/live/open";
import type { Turn } from "../campaign/record";
import { prefs } from "../campaign/saves/preferences";
import { store } from "../campaign/saves/storage";
import { fighter, fightOf } from "../rules/combat/samples";
import { core } from "../rules/core";
import { blankState } from "../rules/creation/blank-state";
import { activeId } from "../rules/heroes/model";
import { TW } from "../tw";
import { gm } from ".";
import { live, show } from "./live";

/**
 * Read afresh at each call, because a switch of campaign or an undo changes what the story is.
 */
const turns = (): Turn[] => core.get().saga.turns;
/**
 * Drops ids, times and other fields, so that a comparison covers just who spoke, what was said and
 * in which order.
 */
const told = (): [role: string, text: string][] => turns().map(({ role, text }) => [role, text]);
/**
 * The promise of `send` covers its own reply, not the one for moves that waited meanwhile, so a
 * test with a queue has to wait for this as well.
 */
const idle = (): Promise<void> => vi.waitFor(() => expect(gm.busy).toBe(false));

// Some tests end with `busy` still true or with moves waiting. Without this reset the next `send`
// would put its move in the queue instead of asking for a reply.
beforeEach(() => {
  play();
  show({ busy: false, failure: null, queue: [] });
});

test("a move becomes a turn of the Game Master's, word by word, and its changes are one step", async () => {
  const text = replyWith({ journal: [{ k: "Dusk" }], options: ["Wait"] });
  // Cuts the reply into pieces of at most seven characters. The `s` flag lets the dot match line
  // breaks too; without it those around the update block would be lost.
  const chat = await answerWith({
    pieces: text.match(/.{1,7}/gs)!,
    usage: { prompt_tokens: 9, completion_tokens: 3 },
  });
  const seen: string[] = [];
  gm.onChange(() => seen.push(gm.stream));
  // The bracketed roll is taken out along with the outer spaces, so a player can't pass off typed
  // words as a result of the app's dice.
  const turn = await gm.send("  I listen. [roll: 20] ");
  expect(told()).toEqual([
    ["player", "I listen."],
    ["gm", "The lantern flickers."],
  ]);
  expect(turn).toEqual(turns().at(-1));
  expect(turn).toMatchObject({ options: ["Wait"], changes: ["Journal: Dusk"], heroId: "H-001" });
  expect(turn?.firstMs).toBeLessThanOrEqual(turn?.ms ?? 0);
  // The stream carries the raw reply with its update block, while the recorded turn has the
  // narration alone.
  expect(seen).toContain(text);
  expect([gm.busy, gm.stream, gm.error]).toEqual([false, "", null]);
  expect(chat.requests[0]?.body.messages).toContainEqual({ role: "user", content: "I listen." });
});

test("a move is on the disk before its answer begins", async () => {
  await answerWith({ pieces: ["The lantern flickers."] });
  const written: unknown[] = [];
  // Looks at the storage at each change that comes with streamed text. The first look must already
  // find the move, so a page closed in the middle of a reply doesn't lose what the player typed.
  gm.onChange(() => gm.stream && written.push(store.getItem(open.key)));
  await gm.send("I listen.");
  expect(written[0]).toContain("I listen.");
});

describe("words that were not taken stay with the player", () => {
  const CASES: [why: string, before: () => void, text: string, error: string | null][] = [
    ["no word of their own", () => {}, " [ Start ] [rolls: 20]", null],
    [
      "signed out",
      () => {},
      "I go.",
      "Sign in to your Lanternfall account (Settings → Account) and the Game Master is ready: nothing else to set up.",
    ],
    [
      "the hero is away",
      () => {
        play("Aster", "Birch").party!.heroes[0]!.away = true;
      },
      "I go.",
      "Aster is away from the table. Select a player who is here.",
    ],
  ];
  test.each(CASES)("%s", async (_why, before, text, error) => {
    await answerWith();
    // Nobody is signed in for any of the cases. That the first one still gives no error shows that
    // empty words are dropped before anything else is checked.
    TW.cloud!.signedIn = () => false;
    before();
    // `undefined`, as against a promise of null, tells the caller that the move wasn't taken and
    // that the words must stay in the input.
    expect(gm.send(text)).toBeUndefined();
    expect([gm.error, turns().length]).toEqual([error, 0]);
  });

  test("a full waiting line", () => {
    const notes = notices();
    // With `busy` set by hand no reply ever ends, so the moves pile up: twelve are taken and the
    // thirteenth is refused with a notice. The twelve are identical, which shows that equal moves
    // aren't merged in the queue.
    show({ busy: true });
    for (let move = 1; move <= 12; move++) expect(gm.send("x".repeat(700))).toBeDefined();
    expect(gm.send("One more")).toBeUndefined();
    expect(notes).toEqual([expect.stringContaining("already waiting")]);
    expect(gm.queue.map(({ text }) => text.length)).toEqual(Array(12).fill(700));
  });
});

test("the same words after a failure only ask again; lines made elsewhere go before a move", async () => {
  await answerWith({ status: 403, error: "No." }, { status: 403, error: "No." }, { status: 403 });
  await gm.send("I go.");
  expect(gm.error).toBe("No.");
  // The last turn is the same hero's move with the same text, so `post` adds nothing and the
  // request goes out again.
  await gm.send("I go.");
  // Two lines wait outside the story. The next `send` joins them into one roll turn, which is then
  // the last turn, so the same words count as a new move: three turns in all.
  core.commit("Roll", ({ saga }) => {
    saga.queued = ["Stealth: 12", "Luck: 3"];
  });
  await gm.send("I go.");
  expect(told()).toEqual([
    ["player", "I go."],
    ["roll", "[ROLLS MADE IN THE APP] Stealth: 12 · Luck: 3"],
    ["player", "I go."],
  ]);
});

test("moves typed meanwhile go in together, answered as their first hero", async () => {
  play("Aster", "Birch");
  // The pause keeps the first reply open long enough for both further moves to reach the queue.
  await answerWith({ pieces: ["One."], pause: 20 }, { pieces: ["Two."] });
  const first = gm.send("I wait.");
  gm.queueUp("I sing.", "H-002", "Bea");
  gm.send("I dance.");
  await first;
  // Two turns from the first exchange, then two waiting moves and the single reply to both.
  await vi.waitFor(() => expect(turns()).toHaveLength(5));
  await idle();
  expect(turns().slice(2)).toMatchObject([
    { text: "I sing.", heroId: "H-002", heroName: "Birch", player: "Bea" },
    { text: "I dance.", heroId: "H-001", heroName: "Aster", player: "" },
    { text: "Two.", heroId: "H-002" },
  ]);
  // The reply belongs to Birch, whose move waited first, yet the keyboard stays with Aster.
  expect([activeId(core.get()), gm.queue]).toEqual(["H-001", []]);
});

test("the keyboard passes on when the players take turns, but not while a roll is owed", async () => {
  play("Aster", "Birch").party!.takeTurns = true;
  const handoffs: unknown[] = [];
  // The handoff is set only while the change is being announced and is gone once `send` is done,
  // so it has to be caught in a listener.
  core.onChange(() => gm.voiceHandoff && handoffs.push(gm.voiceHandoff));
  const roll = replyWith({ rolls: [{ skill: "Stealth" }] });
  await answerWith({ pieces: [roll] }, { pieces: ["Rain."] });
  await gm.send("I sneak.");
  // The first reply asks for a Stealth roll, which Aster still has to make. Only the second reply,
  // which asks for nothing, lets the keyboard go on to Birch.
  expect(activeId(core.get())).toBe("H-001");
  await gm.send("I run.");
  expect(activeId(core.get())).toBe("H-002");
  expect(handoffs).toEqual([{ campaign: core.get().campaign.id, from: "H-001", to: "H-002" }]);
  expect(gm.voiceHandoff).toBeUndefined();
});

test("in a fight the keyboard goes to the hero whose turn has come", async () => {
  const state = play("Aster", "Birch", "Cedar");
  state.party!.takeTurns = true;
  // Initiative runs 9, 8, 7, 1: Aster, Cedar, Birch, Wolf. It differs from the party's order on
  // purpose, so that a handoff by party order would fail at the first step.
  fightOf(
    state,
    fighter("Aster", { id: "pc", pc: true, init: 9 }),
    fighter("Cedar", { id: "hero-H-003", hero: "H-003", init: 8 }),
    fighter("Birch", { id: "hero-H-002", hero: "H-002", init: 7 }),
    fighter("Wolf", { init: 1 }),
  );
  const next = { pieces: [replyWith({ combat: { next: 1 } })] };
  await answerWith(next, next, { pieces: ["The wolf waits."] });
  // The first two replies each move the fight on by one, to Cedar and then to Birch. The third
  // doesn't, and the keyboard still leaves Birch for Cedar.
  for (const playing of ["H-003", "H-002", "H-003"]) {
    await gm.send("I strike.");
    expect(activeId(core.get())).toBe(playing);
  }
});

test("a hero whose death is still to be resolved keeps the keyboard", async () => {
  const state = play("Aster", "Birch");
  state.party!.takeTurns = true;
  // No hit points and three failed death saves mean that the hero is dying for good. Taking turns
  // would otherwise pass the keyboard to Birch after this reply.
  state.character.hp.cur = 0;
  state.character.deathSaves.fail = 3;
  await answerWith();
  await gm.send("I close my eyes.");
  expect(activeId(core.get())).toBe("H-001");
});

test("a reply's rolls are made by themselves when the player wants that", async () => {
  prefs.set({ ai: { autoRoll: true } });
  const rollAll = vi.spyOn(gm, "rollAll").mockResolvedValue(undefined);
  await answerWith({ pieces: [replyWith({ rolls: [{ skill: "Stealth" }] })] });
  // Only the timeouts are faked, so promises run as usual and the reply can still be awaited.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const turn = await gm.send("I sneak.");
  // The dice wait 600 ms after the reply: nothing at 599, and one call with the id of the turn a
  // millisecond later.
  vi.advanceTimersByTime(599);
  expect(rollAll).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(rollAll.mock.calls).toEqual([[turn?.id]]);
  vi.useRealTimers();
  rollAll.mockRestore();
});

describe("a reply that doesn't end", () => {
  const story = "The road winds up into the hills, and the rain begins to fall.";

  test("stopped by the player, it leaves nothing", async () => {
    // "silence" leaves the reply open after its last piece, so only `abort` can end it. The text
    // had arrived in full, but only the player's move remains.
    await answerWith({ pieces: [story], end: "silence" });
    const answer = gm.send("I go.");
    await vi.waitFor(() => expect(gm.stream).toBe(story));
    gm.abort();
    expect(await answer).toBeNull();
    expect([gm.error, turns().length]).toEqual(["Stopped.", 1]);
  });

  test("stopped by the browser, it is no fault of the app's", async () => {
    await answerWith();
    // This is the error that `fetch` gives when a request is aborted. Here nobody called
    // `gm.abort`, and the player is told the same as if somebody had.
    const stop = new DOMException("The user aborted a request.", "AbortError");
    const send = vi.spyOn(globalThis, "fetch").mockRejectedValue(stop);
    await gm.send("I go.");
    send.mockRestore();
    expect(gm.error).toBe("Stopped.");
  });

  test("cut off, its story stays and its changes don't count", async () => {
    const text = replyWith({ journal: [{ k: "Dusk" }] }, story);
    // The update block arrived whole before the cut, and even so its journal entry isn't applied:
    // changes count only when the reply came to its proper end.
    await answerWith({ pieces: [text], end: "cut" });
    await gm.send("I go.");
    expect(gm.error).toMatch(/network/);
    expect(turns().at(-1)).toMatchObject({ text: story, partial: true, changes: [] });
    expect(core.get().journal).toEqual([]);
  });

  test("cut off with the page that is being left, nothing of it is kept", async () => {
    await answerWith({ pieces: [story], end: "cut" });
    gm.leavePage();
    await gm.send("I go.");
    // A negative time lies before the page was loaded. Calling `leavePage` again with it puts the
    // moment of leaving far in the past, so that later tests with a cut reply aren't taken for a
    // page being left.
    const now = vi.spyOn(performance, "now").mockReturnValue(-60_000);
    gm.leavePage();
    now.mockRestore();
    expect(turns()).toHaveLength(1);
    expect(gm.owesAnswer()).toBe(true);
  });

  test("the player learns that it takes long", async () => {
    await answerWith({ end: "silence" });
    // The clock has to be faked before `send`, or the ten-second timer of the hint would be a real
    // one.
    vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
    const answer = gm.send("I go.");
    vi.advanceTimersByTime(9999);
    expect(gm.slowHint).toBe(false);
    vi.advanceTimersByTime(1);
    expect(gm.slowHint).toBe(true);
    vi.useRealTimers();
    gm.abort();
    await answer;
    expect(gm.slowHint).toBe(false);
  });
});

test("a reply for the campaign that was left changes nothing, and waits there as Try again", async () => {
  const notes = notices();
  await answerWith({ pieces: ["Rain ", "falls."], pause: 30 });
  const home = core.get().campaign.id;
  const answer = gm.send("I go.");
  gm.send("I run.");
  const other = core.addCampaign(blankState({ name: "Elsewhere" }));
  core.switchCampaign(other);
  expect([gm.queue, gm.busy]).toEqual([[], true]);
  expect(await answer).toBeNull();
  expect([gm.stream, gm.error, turns().length]).toEqual(["", null, 0]);
  expect(notes.at(-1)).toMatch(/^A Game Master reply for the campaign you left/);
  core.switchCampaign(home);
  expect([gm.error, told()]).toEqual([expect.stringMatching(/Try again/), [["player", "I go."]]]);
});

describe("a garbled update is asked for again", () => {
  // The closing bracket and brace are missing, so the block can't be parsed and a second request
  // asks for it again.
  const garbled = { pieces: [replyWith('{"gold": [{"desc": "Tip", "change": 5}')] };
  const gold = (): number => core.derive(core.get()).gold;

  test("repaired, it takes the road of every reply and can be undone", async () => {
    const block = { gold: [{ desc: "Tip", change: 5 }], options: ["Thank him"] };
    const chat = await answerWith(garbled, { pieces: [replyWith(block, "")] });
    const turn = await gm.send("I bow.");
    expect(chat.requests).toHaveLength(2);
    expect(turn).toMatchObject({ changes: [expect.stringContaining("5 gp")], warnings: [] });
    expect(turn).toMatchObject({ options: ["Thank him"] });
    expect(turn?.badBlock).toBeUndefined();
    // The gold goes from 15 to 20 once, while both the reply and its repair count as calls.
    expect([gold(), core.get().saga.tokens.calls]).toEqual([20, 2]);
    core.undo();
    expect(gold()).toBe(15);
    // Undo takes back the gold but not the turn, which holds the change as pending, so it can be
    // applied again.
    expect(turns().at(-1)).toMatchObject({ warnings: [], pending: { gold: block.gold } });
    gm.applyPending(turn!.id);
    expect(gold()).toBe(20);
  });

  test("what was applied before waits on the turn", async () => {
    // The repaired block has the `updateId` of the first reply, which already brought the gold
    // from 15 to 20. It is kept as pending with a warning, where adding it again would give 25.
    const tip = replyWith({ updateId: "tip", gold: [{ desc: "Tip", change: 5 }] });
    await answerWith({ pieces: [tip] }, garbled, { pieces: [tip] });
    await gm.send("I bow.");
    const turn = await gm.send("I bow again.");
    expect(gold()).toBe(20);
    expect(turn).toMatchObject({
      pending: { gold: [{ change: 5 }] },
      warnings: [expect.stringContaining("already applied")],
    });
  });

  // A repair can fail in two ways: an answer without a block, and a refused request. Both leave
  // the narration in place, the gold at 15 and nothing marked as still to be repaired.
  test.each([{ pieces: ["Sorry, I can't."] }, { status: 403, error: "No." }])(
    "a repair that fails is told: %o",
    async (reply) => {
      await answerWith(garbled, reply);
      const turn = await gm.send("I bow.");
      expect(turn?.warnings).toEqual([expect.stringContaining("could not be repaired")]);
      expect([turn?.badBlock, gold()]).toEqual([undefined, 15]);
    },
  );
});

test("a page that closed too early leaves nothing waiting for ever", async () => {
  await answerWith({ pieces: [replyWith('{"gold": [')] }, { end: "silence" });
  void gm.send("I go.");
  // The reply is recorded before its repair is done, and the repair hangs. The copy taken here is
  // what storage would hold if the page closed now.
  await vi.waitFor(() => expect(turns()).toHaveLength(2));
  const saved = core.clone(core.get());
  gm.abort();
  await idle();
  const reopened = gm.cleanSaved(saved).saga.turns[1];
  expect(reopened).toMatchObject({ warnings: [expect.stringContaining("did not change")] });
  expect(reopened).not.toHaveProperty("badBlock");

  // Without the reply the player's move is last again. The error then follows from the story
  // itself, not from a request that failed.
  core.commit("Undone", ({ saga }) => saga.turns.pop());
  expect(gm.error).toMatch(/has not answered yet/);
});

test("begin opens the tale, or goes on with it", async () => {
  await answerWith();
  // The story has no turns, so it is opened rather than continued; with more than three journal
  // entries the text would begin with "Resume". The reply takes index 1, which puts the next
  // system turn at 2.
  await gm.begin();
  expect(turns()[0]).toMatchObject({
    system: true,
    text: "[START] Open the campaign: set the scene at The old mill on Day 4, 9:15 a.m.. Remind me briefly of what matters right now, then hand the moment to me with options.",
  });
  await gm.begin();
  expect(turns()[2]).toMatchObject({ system: true, text: "[CONTINUE] Continue the scene." });
});

describe("rewriting the newest reply", () => {
  const tip = { pieces: [replyWith({ gold: [{ desc: "Tip", change: 5 }] })] };

  test("takes back all that is the reply's own, and asks again", async () => {
    // With automatic changes off, the gold comes in by a later step of its own. The rewrite has to
    // take back that step as well as the reply: 15, 20 and 15 again.
    prefs.set({ ai: { autoApply: false } });
    await answerWith(tip, { pieces: ["Another story."] });
    const turn = await gm.send("I bow.");
    gm.applyPending(turn!.id);
    await gm.rewrite();
    expect(told()).toEqual([
      ["player", "I bow."],
      ["gm", "Another story."],
    ]);
    expect(core.derive(core.get()).gold).toBe(15);
  });

  test("refuses when the player did something since", async () => {
    const notes = notices();
    await answerWith(tip);
    await gm.send("I bow.");
    // A change made after the reply would be lost if the state from before the reply came back, so
    // the rewrite is refused.
    core.commit("Bought rope", ({ meta }) => {
      meta.situation = "With rope";
    });
    expect(gm.rewrite()).toBeUndefined();
    expect(notes.at(-1)).toBe("Only the newest reply can be rewritten");
    expect([turns().length, core.get().meta.situation]).toEqual([2, "With rope"]);
  });
});

test("at a friend's table the host's app does it all", () => {
  const say = vi.fn();
  const act = vi.fn();
  // As a guest, `gm` only passes words and actions on to the host. The `finally` removes this
  // again, or the tests that follow would be guests too.
  TW.coop = { role: "guest", guests: new Map(), say, act, roll: vi.fn() };
  try {
    gm.send(" I go. ");
    gm.begin();
    gm.retry();
    gm.applyPending("T1");
    gm.remoteStream(1, "Rain", undefined);
  } finally {
    delete TW.coop;
  }
  expect(say.mock.calls).toEqual([["I go."], ["(I wait and see what happens next.)"]]);
  expect(act.mock.calls).toEqual([
    ["retry", undefined],
    ["apply-pending", { turnId: "T1" }],
  ]);
  // `busy` and the stream come from `remoteStream` alone. No turn is added here, since the story
  // is kept by the host.
  expect([live.busy, gm.stream, gm.error, turns().length]).toEqual([true, "Rain", null, 0]);
});
