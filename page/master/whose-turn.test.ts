/*
 * Asks whoseTurn about a party of three and checks which claim wins: owed dice, then the fight,
 * then the table. Each test changes the fresh `state` in place and calls whoseTurn without an
 * argument, which works because that same object is the open campaign.
 */
import { beforeEach, expect, test } from "vitest";
import { play } from "../../tests/fixtures/game-master";
import type { CampaignState, RollRequest } from "../campaign/record";
import { fighter } from "../rules/combat/samples";
import { whoseTurn } from "./whose-turn";

let state: CampaignState;
beforeEach(() => {
  state = play("Aster Vale", "Birch", "Moss");
  state.party!.heroes[2]!.companion = true;
});

const ASTER = { id: "H-001", name: "Aster Vale", player: "" };
const BIRCH = { id: "H-002", name: "Birch", player: "" };

function reply(text: string, ...rolls: Omit<RollRequest, "done">[]): void {
  const asked = rolls.map((request) => ({ ...request, done: false }));
  const moment = { id: "T1", at: 0, day: 1, time: "8:00 a.m." };
  state.saga.turns.push({ ...moment, role: "gm", text, rolls: asked, heroId: "H-001" });
}

test("a roll that is owed comes first, with everybody who owes one", () => {
  state.party!.takeTurns = true;
  const [stealth, luck] = [{ skill: "Stealth" }, { expr: "1d20" }];
  // No hero of the party is called Ivo, so that name comes back with a null id. A request with
  // neither label nor skill reads "a roll".
  reply("Well?", stealth, { ...luck, hero: "birch" }, { label: "Nerve", expr: "1d6", hero: "Ivo" });
  expect(whoseTurn()).toEqual({
    kind: "roll",
    heroes: [ASTER, BIRCH, { id: null, name: "Ivo", player: "" }],
    what: "Stealth, a roll, Nerve",
  });
});

test("a roll is owed by whom the Game Master means, by a first name too", () => {
  reply("Well?", { skill: "Stealth", hero: "Aster" });
  expect(whoseTurn()).toMatchObject({ kind: "roll", heroes: [ASTER] });
});

test("in a fight the one acts whom its own order names, not its list", () => {
  const list = [
    fighter("Wolf", { init: 5 }),
    fighter("Birch", { hero: "H-002", init: 9 }),
    fighter("Aster Vale", { pc: true, init: 12 }),
  ];
  // Initiative 12, 9, 5 puts Aster before Birch and the wolf, though the list begins with the
  // wolf. Turn 4 counts on past the three: 4 - 3 = 1, Birch.
  state.combat = { ...state.combat, active: true, round: 3, turn: 0, list };
  expect(whoseTurn()).toEqual({ kind: "combat", heroes: [ASTER], round: 3 });
  state.combat.turn = 4;
  expect(whoseTurn()).toEqual({ kind: "combat", heroes: [BIRCH], round: 3 });
  state.combat.turn = 2;
  expect(whoseTurn()).toEqual({ kind: "combat-foe", foe: "Wolf", round: 3 });
});

// A first name counts even inside "birchwood". Two names call nobody, nor does Moss, a companion.
// In the last row 360 characters of rain push Birch out of the 260 that are read.
test.each([
  ["Birch, what do you do?", { kind: "addressed", heroes: [BIRCH] }],
  ["The birchwood creaks.", { kind: "addressed", heroes: [BIRCH] }],
  ["Aster and Birch, what now?", { kind: "anyone" }],
  ["Moss growls.", { kind: "anyone" }],
  [`Birch nods.${" Rain falls.".repeat(30)}`, { kind: "anyone" }],
])("whom the Game Master spoke to last: %s", (text, turn) => {
  reply(text);
  expect(whoseTurn()).toEqual(turn);
});

test("players who take turns follow the keyboard; one hero alone is never called", () => {
  state.party!.takeTurns = true;
  expect(whoseTurn()).toEqual({ kind: "turn", heroes: [ASTER] });
  state.party!.heroes = [{ ...state.party!.heroes[0]!, player: "Ann" }];
  expect(whoseTurn()).toEqual({ kind: "anyone" });
  // A lone hero is called without the player's name: Ann is set, yet ASTER's empty `player`
  // matches.
  reply("Well?", { skill: "Stealth" });
  expect(whoseTurn()).toMatchObject({ heroes: [ASTER] });
});
