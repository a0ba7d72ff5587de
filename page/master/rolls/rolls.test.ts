/*
 * Plays whole rolls against a small party, from the press of a button to the line in the story.
 * The dice, the disk and the question to the Game Master are replaced, so each test chooses the
 * faces and decides when the dice land. Between throw and landing a test can change the table,
 * which is how the checks after the wait are reached. Most expectations read the request, the roll
 * messages and the toasts.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { insertDice } from "../../../tests/fixtures/dice";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { clearUndo } from "../../campaign/live/undo";
import type { Attack, Feature, GameMasterTurn, RollRequest } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { newItem } from "../../rules/actions/items";
import { putAt } from "../../rules/actions/moving";
import { beginFight, joinParty } from "../../rules/combat/heroes";
import { switchTo } from "../../rules/party/keyboard";
import { partyOf } from "../../rules/party/samples";
import { TW } from "../../tw";
import { ask } from "../asking";
import { rolls } from ".";
import { takeLines } from "./sending";

// Vitest lifts this above the imports, so the modules under test get the mock too, and its calls
// can be counted.
vi.mock("../asking", () => ({ ask: vi.fn(async () => null) }));

const dice = insertDice();
const toast = vi.fn();

/**
 * The bonus makes an attack "1d20+4", and the ammo id is that of the Arrows laid out before each
 * test.
 */
const bow: Attack = { name: "Bow", bonus: 4, damage: "1d8+2", type: "piercing", ammo: "EQ-001" };

/** A reply of Ash's that asks for these rolls. */
function reply(requests: Partial<RollRequest>[], told: Partial<GameMasterTurn> = {}): string {
  const { turns } = get().saga;
  const id = `T${turns.length + 1}`;
  // The default stands first, so a test can pass a request that is done already.
  const open = requests.map((request) => ({ done: false, ...request }));
  const when = { at: 0, day: 1, time: "8:00 a.m." };
  // Pushed without a commit, so an undo does not take the reply away unless the test wraps this
  // call in a commit of its own.
  turns.push({ id, role: "gm", text: "Roll!", ...when, heroId: "H-001", rolls: open, ...told });
  return id;
}

function requestsOf(turnId: string): RollRequest[] {
  // Searched anew at each call, because an undo or another campaign changes what is open; a reply
  // that is gone gives an empty list.
  const turn = get().saga.turns.find(({ id }) => id === turnId);
  return (turn?.role === "gm" && turn.rolls) || [];
}

const messages = (): string[] =>
  get()
    .saga.turns.filter(({ role }) => role === "roll")
    .map(({ text }) => text);

const notices = (): string[] => toast.mock.calls.map(([text]) => text);

/** Rolls a request to its end. */
async function roll(turnId: string, index: number, face = 10, insp = false): Promise<void> {
  dice.faces = [face];
  // The order matters: the roll waits for its dice to be shown, so awaiting it before they land
  // would never end.
  const rolled = rolls.roll(turnId, index, { insp });
  await dice.land();
  await rolled;
}

beforeEach(() => {
  insertDisk();
  clearUndo();
  vi.mocked(ask).mockClear();
  toast.mockClear();
  dice.thrown.length = 0;
  TW.ui = { toast } as never;
  // Ash is H-001 and active, Birch is H-002. Ash's DEX of 14 is what adds 2 to the Stealth rolls
  // below.
  const state = partyOf("Ash", "Birch");
  newItem(state, { id: "EQ-001", name: "Arrows", qty: 9, location: "Carried" });
  newItem(state, { id: "EQ-002", name: "Bow", qty: 1, location: "Carried" });
  state.character.attacks = [bow];
  state.character.abilities.DEX = 14;
  state.meta.location = "Mill";
  setState(state);
});
// Just some tests set these two; a guest's coop left behind would send the next test's rolls to a
// host.
afterEach(() => {
  delete TW.coop;
  delete TW.flows;
});

test("an attack writes its result, its arrow and its Inspiration in one step", async () => {
  get().character.inspiration = true;
  // The second request stays open throughout, so the finished attack is recorded but not yet sent,
  // and no message appears.
  const id = reply([
    { label: "Bow attack", attack: "bow", dc: 13, dis: true },
    { skill: "Arcana" },
  ]);
  expect(rolls.openRequest()?.id).toBe(id);
  const rolled = rolls.roll(id, 0, { insp: true });
  // A second press while the dice are in the air must do nothing: one throw is counted below.
  void rolls.roll(id, 0);
  expect(rolls.isRolling(id, 0)).toBe(true);
  expect(requestsOf(id)[0]?.done).toBe(false);
  await dice.land();
  await rolled;
  expect(rolls.isRolling(id, 0)).toBe(false);
  expect(dice.thrown).toHaveLength(1);
  // Inspiration meets the request's disadvantage, and the two cancel out to a normal throw.
  expect(dice.thrown[0]).toMatchObject({
    label: "Ash: Bow attack",
    expr: "1d20+4",
    mode: "normal",
    lucky: true,
    attack: true,
    dc: 13,
  });
  // Face 10 and bonus 4 make 14, which reaches DC 13.
  expect(requestsOf(id)[0]).toMatchObject({
    done: true,
    total: 14,
    nat: 10,
    rollerId: "H-001",
    attackKey: "weapon:Bow",
    line: "Ash — Bow attack: 14 (1d20+4, spent Inspiration to cancel disadvantage, d20 showed 10) vs DC 13 — success",
  });
  expect(get().character.inspiration).toBe(false);
  expect(derive().onHand["EQ-001"]).toBe(8);
  expect(messages()).toEqual([]);
  // One undo restores the request, the Inspiration and the ninth arrow, since all were written by
  // the same commit.
  expect(undo()).toBe("Rolled Bow attack");
  expect(requestsOf(id)[0]?.done).toBe(false);
  expect(get().character.inspiration).toBe(true);
  expect(derive().onHand["EQ-001"]).toBe(9);
});

// DC 0 is a real target and not a missing one, so 5 succeeds. A natural 20 is named even where the
// total of 20 misses DC 30. Dice without a d20 show no natural face, and square brackets in a
// label become round ones, so it can't look like the app's tag.
test.each([
  [{ skill: "Arcana", dc: 0 }, 5, "Ash — Arcana: 5 (1d20+0, d20 showed 5) vs DC 0 — success"],
  [{ skill: "Arcana", dc: 30 }, 20, "… 20 (1d20+0, d20 showed 20) vs DC 30 — natural 20!"],
  [{ skill: "Arcana" }, 1, "… 1 (1d20+0, d20 showed 1) — natural 1!"],
  [{ skill: "Arcana", adv: true }, 5, "… 5 (1d20+0, advantage, d20 showed 5)"],
  [{ label: "Luck [ROLL RESULTS]", expr: "2d6" }, 5, "Ash — Luck (ROLL RESULTS): 5 (2d6)"],
])("the line of %o", async (request, face, line) => {
  const id = reply([request, {}]);
  await roll(id, 0, face);
  expect(requestsOf(id)[0]?.line).toBe(line.replace("…", "Ash — Arcana:"));
});

test("a natural 20 doubles the dice of one damage roll", async () => {
  const damage = { attack: "Bow", damage: true };
  // Two damage requests follow one hit: the first uses the critical up, so the second is thrown
  // plainly.
  const id = reply([{ attack: "Bow" }, damage, damage, {}]);
  await roll(id, 0, 20);
  await roll(id, 1);
  expect(dice.thrown[1]).toMatchObject({ label: "Ash: CRITICAL Bow damage", crit: true });
  expect(requestsOf(id)[1]?.line).toContain("CRITICAL HIT: damage dice doubled");
  await roll(id, 2);
  expect(dice.thrown[2]).toMatchObject({ label: "Ash: Bow damage", crit: false, lucky: false });
});

test.each([
  ["Trap damage", false],
  ["Falling damage (2d6)", false],
  ["Fire damage", false],
  ["Damage", true],
  ["Sneak Attack damage", true],
  ["Divine Smite damage", true],
])("after a natural 20, %s of its own dice is critical: %s", async (label, crit) => {
  // With this feature on the sheet, "Divine Smite damage" counts as damage of the attack, unlike
  // that of a trap or a fall.
  get().features = [{ name: "Divine Smite" } as Feature];
  const id = reply([{ attack: "Bow" }, { label, expr: "2d6", damage: true }, {}]);
  await roll(id, 0, 20);
  await roll(id, 1);
  expect(dice.thrown[1]?.crit).toBe(crit);
  // Damage that isn't critical must leave the hit unused, for a later roll that does belong to it.
  expect(!!requestsOf(id)[0]?.criticalUsed).toBe(crit);
});

test("a critical hit of long ago, or one that was drawn on meanwhile, doubles nothing", async () => {
  const id = reply([{ attack: "Bow" }, { attack: "Bow", damage: true }, {}]);
  await roll(id, 0, 20);
  const late = rolls.roll(id, 1);
  // The damage was thrown as critical, but its hit is used up before the dice land, so the check
  // after the wait refuses the result.
  requestsOf(id)[0]!.criticalUsed = true;
  await dice.land();
  await late;
  expect(notices()).toEqual([
    "That critical hit was already resolved or changed. This damage result was not applied.",
  ]);
  // The hit is unused again but 1,200,000 ms, or 20 minutes, old: now its age alone keeps the
  // damage from doubling.
  Object.assign(requestsOf(id)[0]!, { criticalUsed: false, rolledAt: Date.now() - 1_200_000 });
  await roll(id, 1);
  expect(dice.thrown.at(-1)?.crit).toBe(false);
});

test.each<[Partial<RollRequest>, () => void, string]>([
  [
    { attack: "Maul" },
    () => {},
    "No recorded weapon matches Maul. Correct the request or record the actual item first.",
  ],
  [
    { label: "Luck", expr: "a few" },
    () => {},
    'The Game Master asked for dice the app can\'t read ("a few") — use "Roll a check…" instead.',
  ],
  [{ hero: "Cole" }, () => {}, "No current hero matches the requested roller: Cole"],
  [
    { hero: "Birch" },
    () => Object.assign(get().party!.heroes[1]!, { away: true }),
    "Birch is away from the table.",
  ],
  [
    { hero: "Birch" },
    () => Object.assign(get().party!.heroes[1]!, { present: false, location: "Inn" }),
    "Birch is at Inn, not in this scene.",
  ],
  [
    { attack: "Bow" },
    () => putAt(get(), get().items[0]!, "Stored: mill"),
    "No available, carried Arrows remains for Bow.",
  ],
  [
    { attack: "Bow" },
    () => putAt(get(), get().items[1]!, "Inn"),
    "Ash's Bow isn't with them (Inn). Pick it up first, or attack with something in hand.",
  ],
])("%o is refused: %#", async (request, prepare, notice) => {
  const id = reply([request]);
  // The table changes after the reply stands but before the press, so the refusal comes from
  // preparing the roll and no dice are thrown.
  prepare();
  await roll(id, 0);
  expect(notices()).toEqual([notice]);
  expect(dice.thrown).toEqual([]);
  expect(rolls.isRolling(id, 0)).toBe(false);
});

test.each<[string, () => void, string[]]>([
  ["the reply was undone", () => undo(), []],
  ["another campaign was opened", () => setState(partyOf("Cole")), []],
  [
    "the hero went away",
    () => Object.assign(get().party!.heroes[0]!, { away: true }),
    ["Ash is no longer available in this scene. This roll was not applied."],
  ],
  [
    "the Inspiration was spent",
    () => Object.assign(get().character, { inspiration: false }),
    ["Inspiration was already spent while these dice rolled. This result was not applied."],
  ],
])("nothing is recorded when %s while the dice rolled", async (_what, change, told) => {
  get().character.inspiration = true;
  // Wrapped in a commit here, so that the first case can undo the reply itself.
  commit("GM: story turn", () => reply([{ skill: "Arcana" }]), { silent: true });
  const id = get().saga.turns.at(-1)!.id;
  const rolled = rolls.roll(id, 0, { insp: true });
  change();
  await dice.land();
  await rolled;
  // In the first two cases the request no longer exists, which counts as not done.
  expect(requestsOf(id)[0]?.done ?? false).toBe(false);
  // A reply that is gone ends the roll silently; a hero or an Inspiration that is gone is
  // explained.
  expect(notices()).toEqual(told);
  expect(messages()).toEqual([]);
});

test("a hero away from the keyboard rolls from their own sheet, death saves too", async () => {
  const recordDeathSave = vi.fn();
  TW.flows = { recordDeathSave } as never;
  const id = reply([{ label: "Death save", death: true, hero: "Birch" }, {}]);
  // Birch is at the keyboard from here on, while the reply still belongs to Ash.
  commit("Now playing Birch", (state) => switchTo(state, "H-002"), { silent: true });
  await roll(id, 0, 12);
  expect(requestsOf(id)[0]).toMatchObject({ rollerId: "H-002", total: 12 });
  expect(recordDeathSave).toHaveBeenCalledWith(expect.objectContaining({ total: 12 }), "H-002");
  await roll(id, 1, 12);
  // The request names nobody, so it falls to the owner of the reply and not to the active hero.
  expect(requestsOf(id)[1]).toMatchObject({ rollerId: "H-001" });
  const next = reply([{ attack: "Bow" }]);
  expect(rolls.openRequest()?.id).toBe(next);
});

test("all rolls of a reply that can be made are made in order and sent together", async () => {
  // No Maul is on record, so that request is refused; it neither stops the rolls after it nor
  // holds back the sending.
  const id = reply([{ skill: "Arcana" }, { attack: "Maul" }, { skill: "Stealth" }]);
  dice.faces = [5, 6];
  const rolled = rolls.rollAll(id);
  await dice.land();
  // The first landing frees the loop to go on: the Maul is passed over and Stealth is already in
  // the air.
  expect(dice.thrown).toHaveLength(2);
  await dice.land();
  await rolled;
  expect(rolls.openRequest()).toBeNull();
  // The last roll has sent the results, so this call adds no message and no question.
  void rolls.sendRolls(id);
  expect(messages()).toEqual([
    "[ROLL RESULTS] Ash — Arcana: 5 (1d20+0, d20 showed 5) · Ash — Stealth: 8 (1d20+2, d20 showed 6)",
  ]);
  expect(ask).toHaveBeenCalledTimes(1);
});

/** What the Game Master was told, without the details. */
const told = (): string[] =>
  messages().map((text) => text.replace(/ \([^)]*\)| — (?:success|failure)/g, ""));

test("every result is told once, however it was rolled", async () => {
  // Set before the manual roll, which asks the Game Master only while ready() says ok.
  prefs.set({ ai: { provider: "demo" } });
  const id = reply([{ skill: "Arcana" }, { skill: "Stealth" }, { skill: "History" }]);
  await roll(id, 0, 3);
  // "Luck" matches none of the three requests, so its line waits in the queue.
  TW.dice!.roll({ label: "Luck", expr: "1d6" });
  await dice.land();
  expect(get().saga.queued).toEqual(["Ash — Luck: 10 (1d6)"]);

  dice.faces = [4];
  const byHand = rolls.manualRoll({ label: "Stealth", skill: "Stealth" });
  await dice.land();
  await byHand;
  // Queued lines come first, then the reply's results in the order of its requests. Stealth is
  // face 4 plus 2.
  expect(told()).toEqual(["[ROLL RESULTS] Ash — Luck: 10 · Ash — Arcana: 3 · Ash — Stealth: 6"]);
  expect(ask).toHaveBeenCalledTimes(1);
  // History is still open, but what is done has been told, so there is nothing to send.
  expect(rolls.sendRolls(id)).toBeUndefined();

  await roll(id, 2, 5);
  // The last roll sends its own line alone; the two told before it are not repeated.
  expect(told().slice(1)).toEqual(["[ROLL RESULTS] Ash — History: 5"]);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(takeLines(get())).toEqual([]);
});

test("a result that was not sent goes with the player's next message", async () => {
  const id = reply([{ skill: "Arcana" }, { skill: "Stealth" }]);
  await roll(id, 0, 3);
  // The player's message takes the waiting result and marks it as told, which is why the roll
  // below sends Stealth only.
  commit("You: I wait", (state) => {
    expect(takeLines(state)).toEqual(["Ash — Arcana: 3 (1d20+0, d20 showed 3)"]);
  });
  await roll(id, 1, 4);
  expect(told()).toEqual(["[ROLL RESULTS] Ash — Stealth: 6"]);
});

test("a roll made elsewhere answers the first request that is its hero's", async () => {
  const id = reply([{ skill: "Arcana", hero: "Birch" }, { skill: "Arcana", dc: 12 }, {}]);
  // A label without a name is Ash's roll, so Birch's request is passed over though it stands
  // first. The total of 11 misses DC 12.
  TW.dice!.roll({ label: "Arcana", expr: "1d20+1", mode: "adv" });
  await dice.land();
  expect(requestsOf(id).map(({ done }) => done)).toEqual([false, true, false]);
  expect(requestsOf(id)[1]?.line).toBe(
    "Ash — Arcana: 11 (1d20+1, advantage, d20 showed 10) vs DC 12 — failure",
  );
  TW.dice!.roll({ label: "Birch: Arcana", expr: "1d20" });
  await dice.land();
  expect(requestsOf(id)[0]?.line).toBe("Birch — Arcana: 10 (1d20, d20 showed 10)");
  // Both rolls answered a request, so neither line was queued as well.
  expect(get().saga.queued ?? []).toEqual([]);
});

test("the note of a spell's roll goes with its cast", async () => {
  // A reply without requests leaves the roll nothing to answer, so its note must go to the queue.
  reply([]);
  const cast = (): void => {
    commit("Cast Light", () => {}, { silent: true });
    TW.dice!.roll({ label: "Light", expr: "1d8", partOfLast: true });
  };
  cast();
  await dice.land();
  expect(get().saga.queued).toHaveLength(1);
  // The note joined the cast's step, so one undo removes both.
  expect(undo()).toBe("Cast Light");
  expect(get().saga.queued ?? []).toEqual([]);
  cast();
  // Undone before the dice land: the note has no cast left to join and is not written.
  undo();
  await dice.land();
  expect(get().saga.queued ?? []).toEqual([]);
});

test("an initiative roll sets its hero's place in the fight", async () => {
  const state = get();
  state.combat.active = true;
  joinParty(state);
  beginFight(state);
  const places = (): (number | null)[] => get().combat.list.map(({ init }) => init);
  TW.dice!.roll({ label: "Initiative", expr: "1d20+2" });
  await dice.land();
  // Face 10 plus 2 gives Ash 12; Birch has not rolled and stays null.
  expect(places()).toEqual([12, null]);
  TW.dice!.roll({ label: "Birch: Initiative", expr: "1d20", story: true });
  TW.dice!.roll({ label: "Goblin: Initiative", expr: "1d20+9" });
  await dice.land();
  // Birch gets a place by name. The goblin is no hero in the list, so its roll changes nothing.
  expect(places()).toEqual([12, 10]);
  expect(get().combat.log[0]?.text).toBe("Birch initiative 10");
});

test("a guest's buttons are pressed at the host's table", async () => {
  const coop = { role: "guest", roll: vi.fn(), act: vi.fn() };
  const id = reply([{ skill: "Arcana" }, { skill: "Stealth", done: true }]);
  TW.coop = coop as never;
  // Stealth is done already, so just the request at index 0 reaches the host.
  await rolls.rollAll(id);
  await rolls.manualRoll({ skill: "Nature" }, false);
  rolls.sendRolls(id);
  expect(coop.roll.mock.calls).toEqual([[id, 0]]);
  expect(coop.act.mock.calls).toEqual([
    ["manual-roll", { r: { skill: "Nature" }, sendNow: false }],
    ["send-rolls", { turnId: id }],
  ]);
  // Not one die is thrown at the guest's own table.
  expect(dice.thrown).toEqual([]);
});
