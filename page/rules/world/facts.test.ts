/*
 * These tests fix the rules by which facts enter and leave a record: what counts as the same fact,
 * when a newer wording replaces an older one, and which fact gives way when the list is full.
 * Through all of them runs one rule, that a fact from the player is never dropped or replaced.
 */
import { beforeEach, expect, test } from "vitest";
import type { CampaignState, Contact } from "../../campaign/record";
import { addFact, forget } from "./facts";
import { campaignWith, contact, factsOf } from "./samples";
import { tidy } from "./tidy";

let state: CampaignState;
let manor: Contact;
beforeEach(() => {
  manor = contact("LOC-001", "Manor");
  state = campaignWith(manor);
});

/**
 * Without an origin, addFact's own default "gm" applies.
 */
const add = (text: unknown, origin?: string): boolean => addFact(state, manor, text, origin);

// Bullet and double space go before storing, and the later wordings come to the same key. "no"
// falls below the minimum of three characters.
test("a fact is kept once, whatever its case, bullet or code", () => {
  expect(add("- The  gate is iron")).toBe(true);
  expect(add("gate is IRON!")).toBe(false);
  expect(add("LOC-001: the gate is iron")).toBe(false);
  expect(add("no")).toBe(false);
  expect(manor.facts).toEqual([{ t: "The gate is iron", src: "gm", day: 4 }]);
});

// Were only Latin letters compared, the last two would both shrink to "Mira" and the second be
// refused as a repeat.
test("facts in every script are kept apart", () => {
  const facts = [
    "北の門は鉄でできている",
    "南の門は木でできている",
    "門番のMiraは犬を飼う",
    "Miraは歌が好き",
  ];
  expect(facts.map((fact) => add(fact))).toEqual([true, true, true, true]);
  expect(factsOf(manor)).toEqual(facts);
});

test("a newer wording takes the older one's place, never the player's", () => {
  const older = "Stone wall intact on the north side, no gaps";
  const newer = "The stone wall is intact on the north side";
  add(older);
  expect(add(newer)).toBe(true);
  expect(factsOf(manor)).toEqual([newer]);

  manor.facts = [];
  add(older, "player");
  expect(add(newer)).toBe(false);
  expect(factsOf(manor)).toEqual([older]);
});

// The two share a word but must stay below the 0.75 overlap at which one replaces the other.
test("too short to be judged by its words, a fact stands for itself", () => {
  add("Locked");
  expect(add("Door locked")).toBe(true);
  expect(factsOf(manor)).toHaveLength(2);
});

test("room is made by the oldest fact that isn't the player's", () => {
  // The 31st fact goes over the limit of 30; number 0 is the player's, so number 1 goes.
  add("Thing number 0", "player");
  for (let number = 1; number <= 30; number++) add(`Thing number ${number}`);
  expect(factsOf(manor)).toHaveLength(30);
  expect(factsOf(manor).slice(0, 2)).toEqual(["Thing number 0", "Thing number 2"]);
});

// With 30 facts of the player's, the new one is itself the oldest that may go, so it is removed at
// once and add reports false.
test("a fact for which there is no room is not told as taken", () => {
  for (let number = 0; number < 30; number++) add(`Thing number ${number}`, "player");
  const before = factsOf(manor);
  expect(add("The roof leaks")).toBe(false);
  expect(factsOf(manor)).toEqual(before);
});

test.each([undefined, "Iron gate"])("a record with %j for its facts gets a list", (facts) => {
  Object.assign(manor, { facts });
  expect(forget(manor, "Iron gate")).toBe(0);
  // Set anew before each call, since the call before has already put a list in its place.
  Object.assign(manor, { facts });
  tidy(state);
  expect(manor.facts).toEqual([]);
  Object.assign(manor, { facts });
  expect(add("Two floors")).toBe(true);
});

test("outdated facts go, the player's stay", () => {
  add("Zombie lunging in the exam room", "keeper");
  add("Roof leaks");
  add("Locked", "player");
  // The first matches by shared words, the third by its key; the empty text is skipped, and
  // "locked" meets a fact of the player's.
  const gone = ["a zombie is still lunging in the exam room", "", "the roof leaks", "locked"];
  expect(forget(manor, gone)).toBe(2);
  expect(factsOf(manor)).toEqual(["Locked"]);
  expect(forget(manor, undefined)).toBe(0);
});
