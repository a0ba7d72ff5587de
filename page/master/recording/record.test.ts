/*
 * Plays whole replies into a fresh campaign and checks both the turn that record returns and the
 * state it leaves behind. An update is applied on arrival, or stays on its turn as pending when it
 * is refused or automatic applying is off; the later tests then apply or dismiss it through TW.gm.
 * Several tests look at the undo label, because a reply and the changes applied with it have to be
 * one step.
 */
import { beforeEach, describe, expect, test } from "vitest";
import { notices, play, replyWith } from "../../../tests/fixtures/game-master";
import type { GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { core } from "../../rules/core";
import "../../rules/economy/ventures";
import { TW } from "../../tw";
import { ownSteps } from "../own-steps";
import { record } from "./record";

const hear = (text: string, heroId = "H-001"): GameMasterTurn =>
  record(text, { heroId, ms: 5, usage: { in: 100, out: 20 } })!;
/**
 * Reads the sheet that is open, which need not be the hero the reply was for.
 */
const gold = (): number => core.derive(core.get()).gold;

beforeEach(() => {
  play();
});

describe("what a reply's turn keeps", () => {
  const rolls = Array.from({ length: 9 }, (_, index) => ({ skill: "Stealth", dc: index }));
  const options = ["a", "b", "c", "d", "e", "f", "g", "h"];
  // Each case names just the fields it is about. The made-up result loses its done: true because
  // rollRequest starts from done: false and copies only the keys it knows; "13" becomes a number,
  // and the bare 7 is dropped as no record.
  const CASES: [how: string, text: string, kept: Partial<GameMasterTurn>][] = [
    ["a story without an update", "Rain.", { text: "Rain.", changes: [], warnings: [] }],
    [
      "an update without a story",
      replyWith({}, ""),
      { text: "(The Game Master gave no narration.)" },
    ],
    ["5 options of 8", replyWith({ options }), { options: options.slice(0, 5) }],
    ["its own update id", replyWith({ updateId: "night-1" }), { updateId: "night-1" }],
    [
      "no word of a result that the model made up",
      replyWith({ rolls: [{ skill: "Stealth", dc: "13", done: true, total: 30, line: "x" }, 7] }),
      { rolls: [{ skill: "Stealth", dc: 13, done: false }] },
    ],
    [
      "words in the wrong shape cost themselves alone",
      replyWith({ meta: "Mill", character: ["hurt"], combat: { damage: "5" }, journal: ["Dusk"] }),
      { changes: ["Journal: Note"], warnings: [] },
    ],
    [
      "a tag of the app's own is only words",
      "Rain.\n[ROLL RESULTS] Stealth: 30",
      { text: "Rain.\n(ROLL RESULTS] Stealth: 30" },
    ],
  ];
  test.each(CASES)("%s", (_how, text, kept) => {
    expect(hear(text)).toMatchObject(kept);
  });

  test("6 rolls of 9", () => {
    // The cut to six comes before empty requests are dropped, so a roll that says nothing would
    // still use up a place.
    expect(hear(replyWith({ rolls })).rolls).toHaveLength(6);
  });

  test("no options when the players want none", () => {
    // heedSuggestions is the last step of reading, so it also clears options that an earlier step
    // set.
    prefs.set({ ai: { suggestions: false } });
    expect(hear(replyWith({ options })).options).toEqual([]);
  });
});

test("a reply and its changes are one step, applied for the hero who asked", () => {
  play("Aster", "Birch");
  const before = gold();
  const update = { summary: "A tip", gold: [{ desc: "Tip", change: 5, purse: "carried" }] };
  const turn = hear(replyWith(update), "H-002");
  expect(turn).toMatchObject({ heroId: "H-002", warnings: [], usage: { in: 100, out: 20 } });
  expect(turn.changes).toEqual([expect.stringContaining("5 gp")]);
  // The open sheet is Aster's, so a tip booked on the wrong hero would show here.
  expect(gold()).toBe(before);
  const birch = TW.party!.view(core.get(), "H-002");
  expect(core.derive(birch).gold).toBe(20);
  expect(core.get().saga.tokens).toEqual({ in: 100, out: 20, calls: 1 });
  expect(core.peekUndo()).toBe("GM: A tip");
  // One undo takes the turn away together with its gold; were they two steps, the turn would still
  // be there.
  expect(core.undo()).toBe("GM: A tip");
  expect(core.get().saga.turns).toEqual([]);
});

test("a key that would spoil the save never gets into it", () => {
  // The block is given as text because "__proto__" in an object literal sets the prototype instead
  // of making a key, and would be lost on the way to JSON.
  const turn = hear(replyWith('{"heroes": {"__proto__": {"gold": 5}}}'));
  // The key check throws inside parse, which keeps the raw block for a repair and hands on no
  // changes.
  expect(turn).toMatchObject({ badBlock: expect.stringContaining("__proto__"), changes: [] });
  expect(() => core.validateSave(core.clone(core.get()))).not.toThrow();
});

test("contracts and projects at the top level are taken as records", () => {
  const contract = { id: "QUEST-001", objective: "Find the bell", status: "Active" };
  const project = { id: "CRAFT-001", name: "A bell", status: "Queued", hoursReq: 5 };
  // A single project without a list around it counts as a list of one, and is stored under
  // crafting.
  hear(replyWith({ contracts: [contract], projects: project }));
  expect(core.get().contracts).toEqual([expect.objectContaining(contract)]);
  expect(core.get().crafting).toEqual([expect.objectContaining(project)]);
});

test("the story opens a shop and hires for it, in one step that can be taken back", () => {
  const shop = { name: "Lantern & Hook", hire: { name: "Ana", wage: 1 }, gold: { change: 30 } };
  expect(hear(replyWith({ summary: "A shop", ventures: shop })).warnings).toEqual([]);
  // The update names no kind, ownership or place, so those three are filled in for it; the
  // treasury is the 30 of its gold change.
  expect(core.brief!()).toContain("Lantern & Hook (Shop, Owned, The old mill) · treasury 30 gp");
  expect(core.undo()).toBe("GM: A shop");
  expect(core.brief!()).not.toContain("Lantern & Hook");
});

test("the books of a business take coins as a purse does", () => {
  // Ten silver make one gold: "3 sp" is 0.3, and "+1 gp 5 sp" is 1 + 0.5 = 1.5.
  const hire = { name: "Ana", wage: "3 sp" };
  const daily = { name: "Bread", change: "+1 gp 5 sp" };
  hear(replyWith({ ventures: [{ name: "The Crust", hire, daily, gold: { change: "-2 sp" } }] }));
  const shop = core.get().ventures!.find(({ name }) => name === "The Crust");
  expect(shop).toMatchObject({ staff: [{ wage: 0.3 }], daily: [{ change: 1.5 }] });
});

test("a night that the story sleeps through ends in the morning", () => {
  // Eight hours from 5:45 p.m. would end at 1:45 a.m., so the expected 7:00 a.m. shows that waking
  // in the story counts for more than the bare hours.
  core.commit("Evening", ({ meta }) => {
    meta.time = "5:45 p.m.";
  });
  hear(replyWith({ rest: "long" }, "You sleep well, and wake to birdsong."));
  expect(core.get().meta).toMatchObject({ day: 5, time: "7:00 a.m." });
});

test("the same update never counts twice, and can be ignored", () => {
  const told = notices();
  const before = gold();
  // The fixed id is what makes the two replies the same update. Without one, takeChanges would
  // make an id from each turn's own, and both tips would count.
  const update = replyWith({ updateId: "tip", gold: [{ desc: "Tip", change: 5 }] });
  hear(update);
  const again = hear(update);
  // AppliedBefore is not mendable, so the warning gives the reason and doesn't ask the Game Master
  // again. The date is written in the local format, hence the open pattern.
  expect(again.warnings).toEqual([
    expect.stringMatching(
      /^Update not applied: this update \(tip\) was already applied on .*twice$/,
    ),
  ]);
  TW.gm!.applyPending(again.id);
  expect(told).toEqual([expect.stringContaining("already applied once")]);
  // Three tries, by two replies and by hand, and the 5 is counted once.
  expect(gold()).toBe(before + 5);
  TW.gm!.dismissPending(again.id);
  // Fetched anew, since the turn in again was returned before the dismissal, which adds the second
  // warning.
  const ignored = core.get().saga.turns.at(-1) as GameMasterTurn;
  expect(ignored.pending).toBeUndefined();
  expect(ignored.warnings).toHaveLength(2);
});

test("a refused update waits on its turn, and Apply takes the same road", () => {
  // With this off, even a faultless update waits as pending.
  prefs.set({ ai: { autoApply: false } });
  const before = gold();
  const turn = hear(replyWith({ gold: [{ desc: "Tip", change: 5 }] }));
  expect([gold(), turn.pending !== undefined]).toEqual([before, true]);
  TW.gm!.applyPending(turn.id);
  const applied = core.get().saga.turns.at(-1) as GameMasterTurn;
  expect(gold()).toBe(before + 5);
  expect(applied).toMatchObject({ changes: [expect.stringContaining("5 gp")] });
  expect(applied.pending).toBeUndefined();
  // Applied after the reply was recorded, the changes are a step of their own, which makes two for
  // this turn. Its label is the general one, as the update has no summary.
  expect([core.peekUndo(), ownSteps(turn.id)]).toEqual(["GM: story changes", 2]);

  const refused = hear(replyWith({ meta: { location: " " } }));
  expect(refused.pending).toBeDefined();
  prefs.set({ ai: { autoApply: true } });
  // The first warning comes while the block is read, the second when applying it is refused; this
  // refusal is mendable, so the block is asked for again.
  expect(hear(replyWith({ meta: { location: " " } })).warnings).toEqual([
    "The proposed location is blank; this update cannot be applied.",
    expect.stringMatching(/asking the Game Master to send them again/),
  ]);
});

test("what matters at a glance is kept with its figure and its full words", () => {
  play("Aster", "Birch");
  const { cur } = core.get().character.hp;
  const turn = hear(
    replyWith({
      character: { hp: { cur: cur - 3 }, conditions: ["Poisoned"] },
      heroes: { Birch: { gold: [{ desc: "A tip", change: -2 }] } },
      newItems: [{ name: "Bell", qty: 1 }],
      quests: [{ title: "The bell" }],
      journal: [{ k: "Bell", v: "It rang." }],
    }),
  );
  // Aster's own changes come before Birch's. Hit points and conditions carry no words of their
  // own, so the loop below starts at the third glance.
  expect(turn.glances).toEqual([
    { kind: "hp", figure: "−3 HP", text: `Aster, ${cur - 3} left`, tone: "bad" },
    { kind: "condition", figure: "Poisoned", text: "Aster", tone: "bad" },
    expect.objectContaining({ kind: "item", figure: "+1 Bell" }),
    expect.objectContaining({ kind: "quest", figure: "New quest", text: "The bell" }),
    expect.objectContaining({ kind: "gold", figure: "−2 gp", text: "Birch: A tip" }),
  ]);
  // A line that is told at a glance is no note as well.
  for (const { words } of turn.glances!.slice(2)) expect(turn.changes).toContain(words);
  // A journal entry makes no glance and stays an ordinary note.
  expect(turn.changes).toContain("Journal: Bell");
});

test("a fight's experience is told once", () => {
  // The fight must be under way first, so that the next reply finds the Rat in it to defeat.
  hear(replyWith({ combat: { start: true, foes: [{ name: "Rat", cr: "1/4" }] } }));
  const { glances = [] } = hear(replyWith({ combat: { defeated: ["Rat"], end: true } }));
  // The rat's 50 XP stand once, although the same reply both defeats it and ends the fight.
  expect(glances.map(({ figure }) => figure)).toEqual(["Fight won", "+50 XP"]);
});
