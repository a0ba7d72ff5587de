/*
 * Checks which single step momentOf names as a fight goes on. The tests share one fight of four
 * rows with the goblin to act first, change it through the rules' own functions or by hand, and
 * ask again. The fight is rebuilt before each test, so a case may alter it freely.
 */
import { beforeEach, expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { fighter, fightOf } from "../../rules/combat/samples";
import { spendTurn, WHOLE_ACTION } from "../../rules/combat/spent-turns";
import { nextTurn } from "../../rules/combat/turns";
import { view } from "../../rules/heroes/model";
import { partyOf } from "../../rules/party/samples";
import { momentOf } from "./moment";

const GOBLIN = { id: "goblin", attack: "+4 · 1d6+2", init: 15 };

let state: CampaignState;

/** A goblin acts, then Ash at the keyboard, then Birch, then a wolf without an attack line. */
beforeEach(() => {
  state = fightOf(
    partyOf("Ash", "Birch"),
    fighter("Goblin", GOBLIN),
    fighter("Ash", { id: "pc", pc: true, init: 12 }),
    fighter("Birch", { id: "hero-H-002", hero: "H-002", init: 10 }),
    fighter("Wolf", { id: "wolf", init: 5 }),
  );
  // Ash needs hit points above zero: without them momentOf offers neither the foe's attack nor the
  // hero's own deeds.
  state.character.hp = { cur: 9, max: 9 };
});

/**
 * Spends the turn of the row at the current index. It reads the list unsorted, so the rows above
 * have to stand in falling initiative: 15, 12, 10, 5.
 */
const act = (blows?: number): void => {
  const { list, turn } = state.combat;
  spendTurn(state.combat, list[turn]!.id, blows);
};

test("a round of a fight asks for one thing after the other", () => {
  const asked: string[] = [];
  const ask = (): void => void asked.push(momentOf(state));
  // Five turns bring the four rows round to the goblin again, whose attack is due once more.
  // Birch's turn asks for "hand over" twice because that branch does not look at what was spent.
  for (let turn = 0; turn < 5; turn++) {
    ask();
    act();
    ask();
    nextTurn(state);
  }
  expect(asked).toEqual([
    "foe attacks",
    "next",
    "hero acts",
    "next",
    "hand over",
    "hand over",
    "next",
    "next",
    "foe attacks",
    "next",
  ]);
});

const hurt = (cur: number, fail = 0): void => {
  Object.assign(state.character, { hp: { cur, max: 9 }, deathSaves: { ok: 0, fail } });
};
/**
 * Moves on to Ash and strikes one blow, so the feature's name alone decides whether another is
 * left.
 */
const extraAttack = (name: string): void => {
  nextTurn(state);
  state.features.push({ name } as never);
  act();
};

test.each<[situation: string, change: () => void, moment: string]>([
  ["a foe has nobody to strike", () => hurt(0), "next"],
  ["a blow out of turn costs none", () => spendTurn(state.combat, "pc"), "foe attacks"],
  ["a fallen foe acts no more", () => Object.assign(state.combat.list[0]!, { hp: 0 }), "next"],
  [
    "all foes lie there",
    () => {
      for (const one of state.combat.list) one.hp = 0;
    },
    "end",
  ],
  ["a second blow is left", () => extraAttack("Extra Attack, Fast Movement"), "hero acts"],
  [
    "a third one is left",
    () => {
      // Together with the act below, two of three blows are struck, and 2 < 3 keeps the hero
      // acting.
      extraAttack("Extra Attack (3 attacks)");
      act();
    },
    "hero acts",
  ],
  [
    "a spell takes the whole action",
    () => {
      extraAttack("Extra Attack");
      act(WHOLE_ACTION);
    },
    "next",
  ],
  ["no fight yet", () => Object.assign(state.combat, { active: false }), "begin"],
  ["nobody to fight", () => Object.assign(state.combat, { active: false, list: [] }), "add foes"],
])("%s", (_situation, change, moment) => {
  change();
  expect(momentOf(state)).toBe(moment);
});

test("who is down rolls against death once a turn, whatever else is going on", () => {
  nextTurn(state);
  hurt(0);
  expect(momentOf(state)).toBe("death save");
  act(WHOLE_ACTION);
  expect(momentOf(state)).toBe("next");
  // Three failures outrank the spent action: only "death save" gives way to "next" once the turn
  // is used.
  hurt(0, 3);
  expect(momentOf(state)).toBe("fallen");
  state.character.conditions = ["Dead"];
  expect(momentOf(state)).toBe("next");
  // With Birch dead too, no other hero takes turns, so the fight ends although both foes still
  // stand.
  view(state, "H-002").character.conditions = ["Dead"];
  expect(momentOf(state)).toBe("end");
});
