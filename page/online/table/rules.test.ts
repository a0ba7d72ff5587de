/*
 * Plays a host app and its guests against each other in one pretend room on a pretend clock, and
 * checks what a guest may change, see and be told. Before each test the party is Aster, Bram and
 * Cora (H-001 to H-003), and Bram already sits at the table. A test acts through a guest's or the
 * host's table, lets time pass so that messages and answers arrive, then compares notices,
 * campaign and active hero. The campaign and TW are global, so a test that sets TW.coop takes it
 * away again.
 */
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { insertDice } from "../../../tests/fixtures/dice";
import { HostApp, Player, Room, slowMaster, Time } from "../../../tests/fixtures/friends-table";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { seededRandom } from "../../../tests/fixtures/random";
import type { Loose } from "../../basics/data";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Coop } from "../../campaign/neighbours";
import type { GameMasterTurn } from "../../campaign/record";
import { gm } from "../../master";
import { show } from "../../master/live";
import "../../master/plan";
import "../../rules/gear-kits";
import { blank } from "../../rules/economy/ventures/records";
import { activeId, view } from "../../rules/heroes/model";
import "../../rules/travel";
import { TW } from "../../tw";

let time: Time;
let room: Room;
let host: HostApp;
let bram: Player;

/**
 * The changes are spread last, so they win over the defaults. A test that keeps the id can point
 * at the turn as T1, as the rolls below do.
 */
const ownTurn = (changes: Partial<GameMasterTurn>): GameMasterTurn => ({
  id: "T1",
  role: "gm",
  text: "Listen.",
  at: 0,
  day: 1,
  time: "8:00 a.m.",
  ...changes,
});

beforeEach(async () => {
  time = new Time();
  room = new Room(time, seededRandom(1));
  insertDice();
  play("Aster", "Bram", "Cora");
  show({ queue: [] });
  // The second hero, H-002, belongs to Bram's account before he joins. That is why he is seated
  // without the host's approval.
  get().party!.heroes[1]!.playerId = "account-Bram";
  host = new HostApp(room, time);
  host.open();
  bram = new Player("Bram", room, time);
  bram.join();
  await time.pass(2000);
  // Forgets what joining brought, so that a test can compare the whole list with the words it
  // expects.
  bram.notices.length = 0;
});

const seated = () =>
  [...host.table.table.guests.values()].map(({ name, heroId }) => [name, heroId]);

test("who holds the code can't speak for a guest or for the host", async () => {
  const [guest] = host.table.table.guests.values();
  // The sender's id is Bram's own and only the account differs, so nothing but the check of the
  // account can turn these messages away.
  const forged = { from: guest!.id, uid: "account-stranger" };
  for (const t of ["leave", "say", "ping"]) {
    host.table.heard({ ...forged, message: { t, text: "I give it all away." } });
  }
  expect(seated()).toEqual([["Bram", "H-002"]]);
  expect(get().saga.turns).toEqual([]);

  // The same check from the other side: once the host's true peer id with a strange account, once
  // a peer that is not the host at all. Neither may move Bram to H-003, end his table or show him
  // a notice.
  const { hostPeer } = bram.table.seat;
  const shown = bram.shown;
  for (const t of ["welcome", "bye", "brb", "make-hero"]) {
    const message = { t, heroId: "H-003", state: shown as unknown as Loose };
    bram.table.heard({ from: hostPeer!, uid: "account-stranger", message });
    bram.table.heard({ from: "another", uid: "account-stranger", message });
  }
  expect([bram.shown, bram.table.seat.hostLost, bram.notices]).toEqual([shown, false, []]);
});

// Each row holds a title, a deed and a part of the refusal. The deeds are functions because bram
// is set only in beforeEach, long after this table is built.
test.each<[string, () => void, string]>([
  ["another hero's roll", () => bram.table.roll("T1", 0), "That roll belongs to another hero."],
  ["a roll that was made", () => bram.table.roll("T1", 1), /already made/.source],
  ["another's changes", () => bram.table.act("apply-pending", { turnId: "T1" }), "another hero"],
  ["a second line at once", () => ["One.", "Two."].map(bram.table.say), "Slow down a moment"],
])("%s is refused with a word to that guest alone", async (_, ask, words) => {
  slowMaster(
    time,
    () => 60_000,
    () => "",
  );
  // The order matters to the rows above: index 0 is Cora's open roll, index 1 is Bram's own that
  // is already made.
  const rolls = [
    { hero: "Cora", skill: "Stealth", done: false },
    { hero: "Bram", skill: "Stealth", done: true },
  ];
  // The turn is Cora's (H-003), which makes its pending changes another's when Bram asks to apply
  // them.
  commit("A reply", ({ saga }) => saga.turns.push(ownTurn({ heroId: "H-003", rolls })));
  // Cora is here as the witness that a refusal goes to Bram alone. Her account gets its hero
  // before she joins, and her notices are emptied afterwards.
  const cora = new Player("Cora", room, time);
  get().party!.heroes[2]!.playerId = "account-Cora";
  cora.join();
  await time.pass(1000);
  cora.notices.length = 0;
  ask();
  await time.pass(1000);
  expect(bram.notices.join()).toMatch(words);
  expect(cora.notices).toEqual([]);
  expect(activeId(get())).toBe("H-001");
});

test("nobody's words take the dice from a friend who has yet to throw them", async () => {
  slowMaster(
    time,
    () => 60_000,
    () => "",
  );
  // Adds a turn with one open roll for that hero. The id carries the name, so T-Bram and T-Cora
  // can be told apart.
  const owe = (hero: string): void => {
    const rolls = [{ hero, skill: "Stealth", done: false }];
    commit("A reply", ({ saga }) => saga.turns.push(ownTurn({ id: `T-${hero}`, rolls })));
  };
  const waiting = () => gm.queue.map(({ by, text }) => [by, text]);
  TW.coop = { role: "host", guests: host.table.table.guests } as unknown as Coop;
  onTestFinished(() => {
    delete TW.coop;
  });
  // Cora has not joined, yet the roll she owes still makes Bram's line wait in the queue.
  owe("Cora");
  bram.table.say("I go in.");
  await time.pass(1000);
  expect(waiting()).toEqual([["Bram", "I go in."]]);
  // Empties the queue, so that the next comparison sees the host's line alone. An empty name there
  // means the host.
  show({ queue: [] });
  owe("Bram");
  await gm.send("Me first.");
  expect(waiting()).toEqual([["", "Me first."]]);
  expect(gm.openRequest()?.id).toBe("T-Bram");
});

test("a guest's own dice are thrown by the host, as that hero and no other", async () => {
  const thrown: unknown[] = [];
  TW.dice!.valid = (expression) => expression !== "rm -rf";
  TW.dice!.roll = (options) => {
    thrown.push([activeId(get()), options.label, options.expr, options.mode]);
    return null;
  };
  for (const details of [
    { label: "Cora: Perception", expr: "1d20+2", mode: "adv" },
    { label: "Odd", expr: "rm -rf" },
  ]) {
    bram.table.act("dice", details);
    await time.pass(1000);
  }
  // One throw, since the refused expression never gets this far. The hero is H-002 during the
  // throw and H-001 again after it. The colon of the label has become a space, so a guest's label
  // can't begin like a line of Cora's.
  expect(thrown).toEqual([["H-002", "Cora  Perception", "1d20+2", "adv"]]);
  expect(activeId(get())).toBe("H-001");
});

test("a guest changes their own hero, and nothing else of the campaign", async () => {
  bram.table.commit("Clock", (state) => {
    state.meta.time = "9:00 p.m.";
  });
  // A mixed change: the goal is taken and the day is dropped without a notice. The two refusals
  // below are for the clock and the till, and the till's goal is refused along with its venture.
  bram.table.commit("Goal", (state) => {
    state.character.goal = "Find the mill";
    state.meta.day = 90;
  });
  // Half of it would make gold of nothing.
  bram.table.commit("Out of the till", (state) => {
    state.character.goal = "Grow rich";
    state.ventures = [blank(state, { name: "The Anvil" })];
  });
  await time.pass(1000);
  const refused = "That's the host's to change. Your own hero's sheet, look and gear are yours.";
  expect(bram.notices).toEqual([refused, refused]);
  expect(view(get(), "H-002").character.goal).toBe("Find the mill");
  expect(get().meta.day).toBe(4);
});

test("a guest's gold and goods don't vanish into the host's businesses", async () => {
  const before = view(get(), "H-002").character.goal;
  // The change gives back words of success, but commit must give undefined, or the caller would
  // believe that the gold had moved.
  const paid = bram.table.commit("Fund", (state) => {
    state.character.goal = "Own a mill";
    state.contracts.push({ id: "COM-009", status: "Complete" } as never);
    return "5 gp moved";
  });
  await time.pass(1000);
  expect([paid, bram.notices.length]).toEqual([undefined, 1]);
  expect(view(get(), "H-002").character.goal).toBe(before);
});

test("the words of a reply reach the friends as they are written, its secret plan never", async () => {
  const secret = "The miller is the ghost";
  const plan = { threads: [{ title: "Mill", kind: "mystery", secret, next: secret, clues: [] }] };
  const reply = replyWith({ plan }, "The wheel turns.");
  // The reply grows by 7 characters a step (1, 8, 15 and so on), so it is also cut in the middle
  // of the plan, where a half-written block could slip through as story.
  for (let length = 1; length <= reply.length; length += 7) {
    gm.remoteStream(true, reply.slice(0, length), "");
    host.table.updates.master();
    await time.pass(300);
  }
  expect([bram.isBusy, bram.stream]).toEqual([true, "The wheel turns."]);
  const cora = new Player("Cora", room, time);
  get().party!.heroes[2]!.playerId = "account-Cora";
  cora.join();
  host.table.updates.master();
  await time.pass(1000);
  expect(cora.isBusy).toBe(true);
  // Their own Game Master isn't the host's.
  cora.table.leave();
  expect(cora.isBusy).toBe(false);
  // Now the secret also lies in the campaign itself: in the plan, in the turn's bad block and in
  // its pending changes. The copy for the guests has to leave out all three.
  commit("Reply", (state) => {
    state.gmPlan = { ...state.gmPlan!, ...(plan as object) };
    state.saga.turns.push(ownTurn({ badBlock: secret, pending: { plan } }));
  });
  gm.remoteStream(false, "", "");
  host.table.updates.master();
  await time.pass(1000);
  // Proves that the new copy did arrive; without it the next line could pass because nothing was
  // sent. That line searches what was told in the room, so a secret that travelled unseen would
  // count too.
  expect(bram.shown?.saga.turns).toHaveLength(1);
  expect(room.told.join()).not.toContain("miller");
});

test("who asks waits as long as the host needs to look up; behind a wrong code nobody answers", async () => {
  host.isLookingAway = true;
  const ivo = new Player("Ivo", room, time);
  ivo.join();
  // Far longer than the 70,000 after which Una gives up below: a request that has reached the host
  // is not dropped for want of an answer.
  await time.pass(200_000);
  const [asker] = host.table.table.pending;
  expect([asker?.name, ivo.notices]).toEqual(["Ivo", []]);
  host.table.deny(asker!.id);
  await time.pass(1000);
  expect(ivo.notices).toEqual(["The host did not let you in."]);
  // Another seed gives another room, as a wrong code would, and no host is in it.
  const lost = new Player("Una", new Room(time, seededRandom(2)), time);
  lost.join();
  await time.pass(70_000);
  expect(lost.notices.join()).toContain("The host didn't answer.");
});

test("a removed account has to ask again; a refused hero comes back with the reason", async () => {
  host.table.kick([...host.table.table.guests.keys()][0]!);
  await time.pass(1000);
  expect(bram.notices).toEqual(["The host removed you from the table."]);
  // Differs from the party's Cora only in its small letter, which must still count as the same
  // name.
  bram.hero = { name: "cora", level: "match" };
  bram.join();
  await time.pass(100);
  expect(host.table.table.pending).toMatchObject([{ name: "Bram", uid: "account-Bram" }]);
  host.table.approve(host.table.table.pending[0]!.id, "new");
  await time.pass(2500);
  // The first entry is the plain invitation to make a hero, without a reason; the second is the
  // refusal of the name.
  expect(bram.sentBack).toEqual(["", expect.stringContaining("already has a hero named cora")]);
  expect(get().party!.heroes).toHaveLength(3);
});

test("who loses their hero to the host's undo speaks for nobody, and makes another", async () => {
  commit("Bram's hero is taken back", ({ party }) => {
    party!.heroes = party!.heroes.filter(({ id }) => id !== "H-002");
  });
  // Spoken before the host's app has told anybody of the undo: Bram still believes in his seat,
  // while the hero behind it is gone.
  bram.table.say("I give it all away.");
  await time.pass(100);
  host.table.updates.campaign();
  await time.pass(2000);
  expect(bram.notices.join()).toContain("That hero is not free to play.");
  expect([bram.sentBack, bram.table.seat.heroId, bram.shown]).toEqual([[""], undefined, undefined]);
  expect(get().saga.turns).toEqual([]);
});

test("what follows a friend's dice is theirs", async () => {
  // Inserted once more to get a handle on the dice, which this test has to let land itself.
  const dice = insertDice();
  slowMaster(
    time,
    () => 1000,
    () => 'You find it.\n\n```tolve-update\n{"newItems": [{"name": "Brass key", "qty": 1}]}\n```',
  );
  TW.coop = { role: "host", guests: host.table.table.guests } as unknown as Coop;
  onTestFinished(() => {
    delete TW.coop;
  });
  const rolls = [{ hero: "Bram", skill: "Stealth", done: false }];
  commit("A reply", ({ saga }) => saga.turns.push(ownTurn({ heroId: "H-002", rolls })));
  bram.table.roll("T1", 0);
  // The request needs time to reach the host before the dice can land, and the master's answer
  // comes only after that.
  await time.pass(1000);
  await dice.land();
  await time.pass(5000);
  // Turn and key both go to Bram's hero, although the host's active hero is H-001 before and
  // after.
  expect(get().saga.turns.at(-1)).toMatchObject({ role: "gm", heroId: "H-002" });
  expect(view(get(), "H-002").items.at(-1)?.name).toBe("Brass key");
  expect(activeId(get())).toBe("H-001");
});
