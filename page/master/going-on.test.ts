import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { insertDice } from "../../tests/fixtures/dice";
import { answerWith, notices, play, replyWith } from "../../tests/fixtures/game-master";
import { open } from "../campaign/live/open";
import type { Coop } from "../campaign/neighbours";
import type { GameMasterTurn, RollRequest, Turn } from "../campaign/record";
import { flushSave } from "../campaign/saves/saves";
import { store } from "../campaign/saves/storage";
import { valid } from "../dice/expression";
import { newItem } from "../rules/actions/items";
import { core } from "../rules/core";
import "../rules/gear";
import { activeId } from "../rules/heroes/model";
import { switchTo } from "../rules/party/keyboard";
import { TW } from "../tw";
import { gm } from ".";
import { show } from "./live";

/* Whatever a model, a dead line or a reload does: the tale goes on, and no word is lost. */

const turns = (): Turn[] => core.get().saga.turns;
const newest = (): GameMasterTurn => turns().at(-1) as GameMasterTurn;
const told = (): string[] => turns().map(({ text }) => text);
const gold = (): number => core.derive(core.get()).gold;
const idle = (): Promise<void> => vi.waitFor(() => expect(gm.busy).toBe(false));
const dice = insertDice();
TW.dice!.valid = (expression) => valid(String(expression));

async function roll(turnId: string): Promise<void> {
  const rolled = gm.roll(turnId, 0);
  await dice.land();
  await rolled;
}
const tip = { gold: [{ desc: "Tip", change: 5 }] };

beforeEach(() => {
  play();
  show({ busy: false, failure: null, queue: [], owesAnswer: "" });
});

describe("a roll that nobody can make never holds the table up", () => {
  test.each<[why: string, roll: Partial<RollRequest>]>([
    ["no dice", { label: "Luck", expr: "1d20 + LUCK" }],
    ["no hero", { skill: "Stealth", hero: "Nobody" }],
    ["a hero who is away", { skill: "Stealth", hero: "Birch" }],
    ["no such weapon", { attack: "Moonblade" }],
    ["a weapon that lies elsewhere", { attack: "Longbow" }],
    ["no arrow for the bow", { attack: "Shortbow" }],
  ])("%s", async (_why, roll) => {
    const state = play("Aster", "Birch");
    state.party!.heroes[1]!.away = true;
    const bow = { qty: 1, props: "1d6 piercing · ammunition" };
    newItem(state, { ...bow, name: "Longbow", location: "Stored: the inn" });
    newItem(state, { ...bow, name: "Shortbow", location: "Carried" });
    const attack = { name: "Longbow", bonus: 4, damage: "1d8+2", type: "piercing" };
    state.character.attacks.push(attack);
    await answerWith({ pieces: [replyWith({ rolls: [roll] })], pause: 20 }, { pieces: ["On."] });
    const first = gm.send("I try.");
    gm.send("Then I run.");
    await first;
    await vi.waitFor(() => expect(told().at(-1)).toBe("On."));
    expect([gm.queue, gm.openRequest()]).toEqual([[], null]);
  });

  test.each(["You", "Player", "the hero", "Stranger"])(
    "alone, “%s” is the one hero",
    async (hero) => {
      await answerWith({ pieces: [replyWith({ rolls: [{ skill: "Stealth", hero }] })] });
      const turn = await gm.send("I hide.");
      expect(gm.openRequest()?.id).toBe(turn!.id);
    },
  );

  test("a typed move goes past an owed roll, and takes along what waited for it", async () => {
    const rolls = replyWith({ rolls: [{ skill: "Stealth" }] });
    const chat = await answerWith({ pieces: [rolls], pause: 20 }, { pieces: ["On."] });
    const first = gm.send("I hide.");
    gm.send("I hum.");
    await first;
    await new Promise((done) => setTimeout(done, 5));
    expect(gm.queue).toHaveLength(1);
    await gm.send("No, I run.");
    expect(told().slice(2)).toEqual(["I hum.", "No, I run.", "On."]);
    expect(chat.requests).toHaveLength(2);
  });
});

test("dice that fall while the Game Master writes are answered after it", async () => {
  const rolls = replyWith({ rolls: [{ skill: "Stealth" }] });
  await answerWith(
    { pieces: [rolls] },
    { pieces: ["You run."], pause: 40 },
    { pieces: ["Unseen."] },
  );
  const turn = await gm.send("I hide.");
  const running = gm.send("I run.");
  await roll(turn!.id);
  expect(core.get().saga.queued).toHaveLength(1);
  await running;
  await vi.waitFor(() => expect(told().at(-1)).toBe("Unseen."));
  expect(told().slice(2)).toEqual([
    "I run.",
    "You run.",
    expect.stringMatching(/^\[ROLL RESULTS\] Stealth/),
    "Unseen.",
  ]);
});

test("an undone answer to a roll is owed again; a roll that was only noted owes none", async () => {
  await answerWith(
    { pieces: [replyWith({ rolls: [{ skill: "Stealth" }] })] },
    { pieces: ["Unseen."] },
  );
  const turn = await gm.send("I hide.");
  await roll(turn!.id);
  await idle();
  core.undo();
  expect([gm.error, gm.owesAnswer()]).toEqual([expect.stringContaining("Try again"), true]);
  await gm.retry();
  const noted = gm.manualRoll({ label: "Luck", expr: "1d6" }, false);
  await dice.land();
  await noted;
  expect([turns().at(-1)!.role, gm.error]).toEqual(["roll", null]);
});

describe("a reply that is written again", () => {
  test.each([
    ["fails", { status: 403, error: "No." }],
    [
      "is cut off",
      {
        pieces: ["The road winds up into the hills, and rain begins to fall. "],
        end: "cut" as const,
      },
    ],
  ])("stays with all that it gave when the new one %s", async (_how, reply) => {
    await answerWith({ pieces: [replyWith(tip)] }, reply, { pieces: ["Another story."] });
    await gm.send("I bow.");
    await gm.rewrite();
    expect([told(), gold()]).toEqual([["I bow.", "The lantern flickers."], 20]);
    await gm.retry();
    expect([told(), gold()]).toEqual([["I bow.", "Another story."], 15]);
  });

  test("is not asked for while nobody can answer", async () => {
    const chat = await answerWith({ pieces: [replyWith(tip)] });
    await gm.send("I bow.");
    TW.cloud!.signedIn = () => false;
    await gm.rewrite();
    expect([chat.requests.length, gold(), gm.error]).toEqual([
      1,
      20,
      expect.stringContaining("Sign in"),
    ]);
    TW.cloud!.signedIn = () => true;
    expect(gm.error).toBeNull();
  });

  test("goes without its step too, when it changed nothing", async () => {
    const chat = await answerWith({ pieces: ["Rain."] }, { pieces: ["Sun."] });
    await gm.send("I look up.");
    flushSave();
    core.load();
    await gm.rewrite();
    expect(told()).toEqual(["I look up.", "Sun."]);
    expect(JSON.stringify(chat.requests[1]!.body)).not.toContain("Rain.");
  });

  test("stays when the player did something meanwhile", async () => {
    await answerWith({ pieces: [replyWith(tip)] }, { pieces: ["Another story."], pause: 20 });
    await gm.send("I bow.");
    const rewritten = gm.rewrite();
    core.commit("Bought rope", ({ meta }) => {
      meta.situation = "With rope";
    });
    await rewritten;
    expect([told().at(-1), gm.error]).toEqual([
      "The lantern flickers.",
      expect.stringContaining("old reply stays"),
    ]);
  });
});

test("after a cut-off reply the last word of the request is the player's side's", async () => {
  const half = "Halfway over the river the ferryman stops rowing and listens.";
  const chat = await answerWith({ pieces: [half], end: "cut" }, { pieces: ["He rows on."] });
  await gm.send("I wait.");
  show({ failure: null });
  expect(gm.error).toMatch(/cut off.*Try again/);
  await gm.retry();
  const { messages } = chat.requests[1]!.body as { messages: { role: string }[] };
  expect(messages.at(-1)).toMatchObject({ role: "user" });
  expect(told().slice(1)).toEqual([half, "He rows on."]);
});

describe("changes that the app refuses", () => {
  const refused = { pieces: [replyWith({ gold: "ten" })] };

  test("are asked for once more, with the reason", async () => {
    const chat = await answerWith(refused, { pieces: [replyWith(tip, "")] });
    const turn = await gm.send("I bow.");
    expect(JSON.stringify(chat.requests[1]!.body)).toContain("gold.change must be");
    expect(turn).toMatchObject({
      changes: ["+5 gp — Tip"],
      warnings: [],
      text: "The lantern flickers.",
    });
    expect([gold(), turn!.refused]).toEqual([20, undefined]);
  });

  test.each([refused, { status: 403 }, { pieces: ["Sorry."] }])(
    "can only be ignored after %o",
    async (answer) => {
      await answerWith(refused, answer);
      const turn = await gm.send("I bow.");
      expect(turn!.warnings).toEqual([expect.stringContaining("your sheet did not change")]);
      expect([turn!.refused, turn!.pending]).toEqual([expect.any(String), { gold: ["ten"] }]);
      gm.dismissPending(turn!.id);
      expect([newest().refused, newest().pending]).toEqual([undefined, undefined]);
    },
  );

  test("Apply has them sent again, too", async () => {
    const notes = notices();
    core.commit("Waiting", ({ saga, meta: { day, time } }) => {
      const pending = { gold: [{ desc: "Tip", change: "ten!" }] };
      saga.turns.push({ id: "T9", role: "gm", text: "Rain.", at: 1, day, time, pending });
    });
    await answerWith({ pieces: [replyWith(tip, "")] });
    gm.applyPending("T9");
    expect(notes.at(-1)).toContain("send them again");
    await vi.waitFor(() => expect(gold()).toBe(20));
    expect(newest()).toMatchObject({ warnings: [], changes: ["+5 gp — Tip"] });
  });
});

test("waiting moves go out after the keyboard was handed on", async () => {
  play("Aster", "Birch").party!.takeTurns = true;
  await answerWith({ pieces: ["Rain."], pause: 20 }, { pieces: ["Sun."] });
  const first = gm.send("I sing.");
  gm.queueUp("I dance.");
  const playing: string[] = [];
  core.onChange(() => playing.push(`${activeId(core.get())} ${turns().length}`));
  await first;
  await vi.waitFor(() => expect(told()).toContain("I dance."));
  expect(playing).toContain("H-002 2");
  await idle();
});

test("at a table of friends the turn goes round, and every keyboard stays with its player", async () => {
  play("Aster", "Birch").party!.takeTurns = true;
  TW.coop = { role: "host", guests: new Map([["link", { heroId: "H-002" }]]) } as unknown as Coop;
  onTestFinished(() => {
    delete TW.coop;
  });
  await answerWith({ pieces: ["Rain."] }, { pieces: ["Sun."] });
  await gm.send("I sing.");
  const asSeen = () => [activeId(core.get()), gm.whoseTurn()];
  expect(asSeen()).toMatchObject(["H-001", { kind: "turn", heroes: [{ id: "H-002" }] }]);
  // The friend's line borrows the keyboard, as it does at the host's.
  core.commit("Lend", (state) => switchTo(state, "H-002"));
  const answer = gm.send("I dance.");
  core.commit("Back", (state) => switchTo(state, "H-001"));
  await answer;
  expect(asSeen()).toMatchObject(["H-001", { kind: "turn", heroes: [{ id: "H-001" }] }]);
});

test("a model that only thinks gets room to speak; one whose token has ended signs out", async () => {
  const thinking = { choices: [{ delta: { reasoning_content: "Hm." }, finish_reason: "length" }] };
  const send = vi.spyOn(globalThis, "fetch");
  send.mockResolvedValueOnce(new Response(`data: ${JSON.stringify(thinking)}\n\n`));
  const chat = await answerWith({ pieces: ["Rain."] }, { status: 401 });
  await gm.send("I wait.");
  expect(told().at(-1)).toBe("Rain.");
  expect(chat.requests[0]!.body.max_tokens).toBe(4900);
  await gm.send("I go.");
  expect(TW.cloud!.refused).toHaveBeenCalledExactlyOnceWith("token");
  send.mockRestore();
});

test("a move that finds no server has it looked for, so that the next one is answered", async () => {
  await answerWith({ pieces: ["Rain."] });
  const cloud = TW.cloud!;
  const { server } = cloud;
  cloud.server = () => "";
  cloud.probe = async () => {
    cloud.server = server;
  };
  expect(gm.send("I wait.")).toBeUndefined();
  await vi.waitFor(() => expect(gm.error).toBeNull());
  await gm.send("I wait.");
  expect(told().at(-1)).toBe("Rain.");
});

test("a finished reply is shown before the campaign is written", async () => {
  await answerWith({ pieces: [replyWith(tip)] });
  await gm.send("I bow.");
  expect(store.getItem(open.key)).not.toContain("The lantern flickers.");
  flushSave();
  expect(store.getItem(open.key)).toContain("The lantern flickers.");
});
