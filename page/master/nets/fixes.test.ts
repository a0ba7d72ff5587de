/*
 * Checks what becomes of a Game Master's reply once it is recorded: which proposals, warnings,
 * options and rolls its turn carries, and what the sheet holds after the player answers them. A
 * reply goes through record, which leaves the proposals on the turn, and then through gm.fixBooks,
 * gm.fixItem or gm.fixCount, which settle them by turn id. Everything works on the one shared core
 * state, so it is set up anew before each test. Turn order matters throughout: a reply is judged
 * together with the player's move or the roll before it.
 */
import { beforeEach, describe, expect, test } from "vitest";
import { notices, play, replyWith } from "../../../tests/fixtures/game-master";
import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { core } from "../../rules/core";
import { activeId, view } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { gm } from "..";
import { record } from "../recording/record";

const moment = { at: 0, day: 1, time: "8:00 a.m." };

beforeEach(() => {
  const state = play("Posy", "Bram");
  // Order counts here: the torches become EQ-001 and items[0], the longsword EQ-002 and items[1],
  // and the tests below rely on these ids and places.
  core.actions.newItem(state, { name: "Torch", qty: 4, location: "Carried" });
  core.actions.newItem(state, { name: "Longsword", qty: 1, location: "Equipped" });
  state.character.equipped = { mainHand: state.items[1]!.id };
  notices();
});

/**
 * The player's move must be in the saga before the reply is recorded, because some checks, such as
 * the one on hidden items, read the move and not the story.
 */
function hear(text: string, move = "I look around."): GameMasterTurn {
  core.commit("Move", ({ saga }) => {
    saga.turns.push({ ...moment, id: `P${saga.turns.length}`, role: "player", text: move });
  });
  return record(text, { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;
}

/**
 * Looks the turn up again by its id, so that an assertion sees what a fix has left in the state
 * and not the object that record returned.
 */
const now = ({ id }: GameMasterTurn): GameMasterTurn =>
  core.get().saga.turns.find((turn) => turn.id === id) as GameMasterTurn;
const posy = (state: CampaignState = core.get()) => view(state, "H-001");
const torches = (): number => core.derive(posy()).items[0]!.onHand;

describe("coin", () => {
  const STORY = "You pay the smith 1,200 gp. Then you find 5 gold.";

  test("a proposal is booked once, for the hero whose reply it is", () => {
    const turn = hear(STORY);
    expect(turn.booksCheck).toMatchObject([{ amount: -1200 }, { amount: 5 }]);
    // Bram is active from here on, yet the coin below must land in Posy's ledger, since the reply
    // was hers.
    core.commit("Switch", (state) => TW.party!.switchTo(state, "H-002"));
    expect(activeId(core.get())).toBe("H-002");
    gm.fixBooks(turn.id, 0, false);
    // A click that comes late: the next proposal must not be booked in its place.
    gm.fixBooks(turn.id, 0, true);
    expect(now(turn).changes).toEqual([]);
    // The last argument replaces the amount that was found: 5.3 instead of 5 is booked as 5 gp 3
    // sp. Index 1 still means the second proposal although the first is settled.
    gm.fixBooks(turn.id, 1, true, 5.3);
    gm.fixBooks(turn.id, 1, true);
    expect(now(turn)).toMatchObject({ changes: ["+5 gp 3 sp"], booksCheck: [] });
    expect(posy().ledger.map(({ change, purse }) => [change, purse])).toEqual([[5.3, "carried"]]);
    expect(core.undo()).toBe("+5 gp 3 sp");
    expect(posy().ledger).toEqual([]);
  });

  test("what the update holds is not asked", () => {
    // One "gold" key silences the whole coin check, so the 5 gold that were found are not proposed
    // either, though the update holds only the payment.
    const turn = hear(replyWith({ gold: [{ desc: "Smith", change: -5 }] }, STORY));
    expect(turn.booksCheck).toBeUndefined();
  });
});

test("healing follows the rule of hit points", () => {
  const turn = hear("You drink deep and regain 7 hit points.");
  gm.fixBooks(turn.id, 0, true);
  // Posy starts at 9 hit points, so 7 more would make 16; they stop at 12, while the change still
  // names the full 7.
  expect(posy().character.hp.cur).toBe(12);
  expect(now(turn).changes).toEqual(["+7 HP"]);
});

test("temporary hit points go first", () => {
  core.commit("Shield", ({ character }) => {
    character.tempHp = 5;
  });
  // Six points that the update gives the rat as well: the app asks whose they are.
  const fight = { combat: { actions: [{ by: "Bram", what: "Swings", damage: 6 }] } };
  // The combat row has neither a name nor a target, so it doesn't count as moving Posy's hit
  // points and the blow is still proposed.
  const turn = hear(replyWith(fight, "The arrow hits you for 6 damage."));
  expect(turn.booksCheck).toMatchObject([{ kind: "damage", amount: 6 }]);
  gm.fixBooks(turn.id, 0, true);
  // Of the 6 points, 5 use up the temporary ones and 1 comes off the 9.
  expect(posy().character).toMatchObject({ tempHp: 0, hp: { cur: 8 } });
});

describe("items", () => {
  const part = (): [GameMasterTurn, string] => {
    const turn = hear("Nobody sees it.", "I hide my longsword under the bed.");
    expect(turn.itemCheck).toMatchObject([{ name: "Longsword" }]);
    return [turn, turn.itemCheck![0]!.itemId];
  };

  // A sword left behind loses its place in the hand but still counts as 1; only "gone" brings the
  // count to 0.
  test.each<[kind: string, changes: string[], hand: string | undefined, onHand: number]>([
    ["here", ["Longsword → Left at: The old mill"], undefined, 1],
    ["gone", ["−1 Longsword (gone)"], undefined, 0],
    ["keep", [], "EQ-002", 1],
  ])("%s", (kind, changes, hand, onHand) => {
    const [turn, itemId] = part();
    gm.fixItem(turn.id, itemId, kind);
    // A second answer finds the proposal settled and does nothing. The "keep" row shows it best:
    // otherwise the sword would now be lost.
    gm.fixItem(turn.id, itemId, "gone");
    expect(now(turn)).toMatchObject({ changes, itemCheck: [] });
    expect(posy().character.equipped.mainHand).toBe(hand);
    expect(core.derive(posy()).items[1]!.onHand).toBe(onHand);
  });

  test("a move that ends in a roll is settled by the reply after it, and asked about once", () => {
    const asked = hear("Make a Stealth check.", "I hide my longsword under the bed.");
    expect(asked).toMatchObject({ rolls: [{ skill: "Stealth", spotted: true }] });
    // Whether the hiding works hangs on the roll, so nothing is asked yet.
    expect(asked.itemCheck).toBeUndefined();
    core.commit("Roll", ({ saga }) => {
      saga.turns.push({ ...moment, id: "R1", role: "roll", text: "[ROLL RESULTS] Stealth: 15" });
    });
    // Unlike hear, this adds no player move, so both replies below look back at the same one and
    // only the first may ask.
    const next = () =>
      record("Nobody sees.", { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;
    expect(next().itemCheck).toHaveLength(1);
    expect(next().itemCheck).toBeUndefined();
  });
});

test("a count is compared with what the update leaves", () => {
  const used = { items: [{ itemId: "EQ-001", qty: -1, reason: "Burnt down" }] };
  // 4 torches less 1 leave 3, as the story says. The next reply burns another, so "three" then
  // stands against 2. Without a key that moves items, recount would compare nothing.
  expect(hear(replyWith(used, "Three torches remain.")).countCheck ?? []).toEqual([]);
  const turn = hear(replyWith(used, "Three torches remain."));
  expect(turn.countCheck).toMatchObject([{ said: 3, have: 2 }]);
  gm.fixCount(turn.id, "EQ-001", "set");
  gm.fixCount(turn.id, "EQ-001", "set");
  expect([torches(), now(turn).changes!.at(-1)]).toEqual([3, "+1 Torch (count corrected to 3)"]);
});

test("a change that is only claimed is told", () => {
  // Both replies use this same sentence, so only the newItems in the second decides whether the
  // claim is true.
  const claim = "I've added the rope to your inventory.";
  expect(hear(claim).warnings).toEqual([expect.stringContaining("nothing reached your sheet")]);
  expect(hear(replyWith({ newItems: [{ name: "Rope", qty: 1 }] }, claim)).warnings).toEqual([]);
});

// A label goes only when it fills its whole line. "Rain falls on two options:" also opens a list,
// but it belongs to the story and stays.
test.each([
  ["Rain falls.\n\nWhat do you do?", "Rain falls.\n\nWhat do you do?"],
  ["Rain falls.\n\n**Options:**", "Rain falls."],
  ["Rain falls.\n\n### Your choices", "Rain falls."],
  ["Rain falls on two options:", "Rain falls on two options:"],
])("choices leave the story and become buttons: %s", (asked, text) => {
  const turn = hear(`${asked}\n1. Open the door.\n2. Search the room.`);
  expect(turn).toMatchObject({ text, options: ["Open the door", "Search the room"] });
});

describe("in a fight", () => {
  const rolled = (roll: object): void =>
    core.commit("Fight", (state) => {
      const rat = { name: "Rat", hp: 9, maxHp: 9, ac: 12, init: 1, initBonus: 0, conditions: [] };
      state.combat.active = true;
      state.combat.list = [{ ...rat, id: "rat" }];
      const rolls = [{ done: true, attack: "Longsword", ...roll }];
      // Replaces all turns, so that the next reply directly follows a finished roll that was
      // already sent.
      state.saga.turns = [
        { ...moment, id: "T1", role: "gm", text: "Roll!", heroId: "H-001", rolls, rollsSent: true },
        { ...moment, id: "T2", role: "roll", text: "[ROLL RESULTS]" },
      ];
    });
  const answer = (text: string): GameMasterTurn =>
    record(text, { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;

  test("rolled damage that the reply forgot reaches the foe, and undo takes it back", () => {
    rolled({ damage: true, total: 7 });
    const turn = answer("The rat squeals.");
    // The reply holds no combat update, so the app takes the 7 from the rat's 9 itself, as a step
    // that undo can name and take back.
    expect(core.get().combat.list[0]!.hp).toBe(2);
    expect(turn.appDamage).toEqual({ name: "Rat", amount: 7, by: "Posy's Longsword" });
    expect(core.undo()).toBe("GM: App recorded Posy's Longsword damage to Rat");
    expect(core.get().combat.list[0]!.hp).toBe(9);
  });

  test("an attack that hit gets its damage roll", () => {
    // 14 beats the rat's armor class of 12.
    rolled({ total: 14, nat: 9 });
    const [roll] = answer("The rat squeals.").rolls!;
    expect(roll).toMatchObject({ label: "Longsword damage", damage: true, appAdded: true });
  });

  test("a shot is spent by the roll alone", () => {
    core.commit("Arrows", (state) => {
      core.actions.newItem(state, { name: "Arrows", qty: 9, location: "Carried" });
      const bow = { name: "Bow", bonus: 4, damage: "1d8", type: "piercing", ammo: "EQ-003" };
      state.character.attacks.push(bow);
    });
    // Both rows take one arrow and differ only in their reason. Beside a Bow roll one of them is
    // held back with a warning, 9 to 8; beside a Longsword roll both count, 8 to 6.
    const items = ["Fired at the rat", "Sold to the fletcher"].map((reason) => ({
      itemId: "EQ-003",
      qty: -1,
      reason,
    }));
    const arrows = () => core.derive(posy()).items[2]!.onHand;
    const turn = hear(replyWith({ rolls: [{ attack: "Bow" }], items }));
    expect(turn.warnings).toEqual([expect.stringContaining("Arrows not deducted by the GM")]);
    expect(arrows()).toBe(8);
    hear(replyWith({ rolls: [{ attack: "Longsword" }], items }));
    expect(arrows()).toBe(6);
  });
});
