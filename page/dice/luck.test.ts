/*
 * Checks `luck` against small made-up stories: where the verdicts change, which rolls count and
 * how they are sorted by mode, and whose they are in a party.
 */
import { expect, it } from "vitest";
import type { CampaignState } from "../campaign/record";
import type { RollRequest } from "../campaign/record/saga";
import { blankState } from "../rules/creation/blank-state";
import { add } from "../rules/party/add";
import { luck } from "./luck";

/**
 * Adds one turn to the state it is given and hands the same state back. Rolls are done unless they
 * say otherwise, since their own fields are spread last.
 */
function story(rolls: Partial<RollRequest>[], state = blankState({ name: "Luck" })): CampaignState {
  state.character.name = "Maren";
  state.saga.turns.push({
    id: "T1",
    role: "gm",
    text: "Roll.",
    at: 1,
    day: 1,
    time: "8:00 a.m.",
    rolls: rolls.map((roll) => ({ done: true, ...roll })),
  });
  return state;
}

/**
 * `faces([12, 8], [8, 7])` makes twelve rolls of 8 and then eight of 7.
 */
const faces = (...list: [count: number, nat: number][]): Partial<RollRequest>[] =>
  list.flatMap(([count, nat]) => Array.from({ length: count }, () => ({ nat })));

// The averages are 1, 7.6, 8 and 13.1. The first would be low, but 19 rolls are too few to judge.
it.each([
  ["few", faces([19, 1])],
  // 20 rolls: fair from 7.92 to 13.08.
  ["low", faces([12, 8], [8, 7])],
  ["normal", faces([20, 8])],
  ["high", faces([18, 13], [2, 14])],
] as const)("calls the run %s", (verdict, rolls) => {
  expect(luck(story([...rolls]))[0]?.verdict).toBe(verdict);
});

it("counts what was rolled for the story, and pairs apart", () => {
  const [own] = luck(
    story([
      { nat: 20 },
      { nat: 4, mode: "normal" },
      { nat: 9, mode: "adv" },
      { nat: 2, line: "Maren — Stealth 5 (disadvantage)" },
      { nat: 6, line: "Maren — Stealth 9 (advantage and disadvantage cancel)" },
      { nat: null },
      { nat: 21 },
      { nat: 12, done: false },
    ]),
  );
  // The plain ones are 20, 4 and the cancelled 6: 30 over 3 rolls. The empty, the 21 and the
  // unfinished roll drop out.
  expect(own).toMatchObject({
    name: "Maren",
    n: 5,
    plain: 3,
    plainSum: 30,
    adv: 1,
    dis: 1,
    avg: 10,
  });
  expect(luck(story([{ nat: 3, mode: "adv" }]))[0]).toMatchObject({ avg: null, verdict: "few" });
  expect(luck(story([]))).toEqual([]);
});

it("finds whose roll it was in a party", () => {
  const state = blankState({ name: "Luck" });
  state.character.name = "Maren";
  const id = add(state, { hero: { name: "Tobin" } });
  story([{ nat: 5 }, { nat: 6, rollerId: id }, { nat: 7, line: "Tobin — Athletics 9" }], state);
  // The roll of 5 names nobody. Tobin's two are found by id and by the start of the line, and come
  // first as the larger number.
  expect(luck(state).map(({ name, n }) => [name, n])).toEqual([
    ["Tobin", 2],
    ["Hero not recorded", 1],
  ]);
});
