import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import type { GameMasterTurn } from "../../campaign/record";
import { core } from "../../rules/core";
import { record } from "../recording/record";
import { damageTold } from "./hero-damage";

beforeEach(() => {
  play("Posy", "Bram Oak");
});

const CASES: [story: string, update: object, harm: string[]][] = [
  ["The rat lunges at Posy. Its teeth catch her for 4 piercing damage.", {}, ["Posy 4"]],
  ["The arrow hits you for 6 damage.", {}, ["Posy 6"]],
  ["[[Guard]] Run!\nA dart strikes Bram for 3 points of damage.", {}, ["Bram Oak 3"]],
  ["Bram takes 5 fire damage from the blast. You take 7 damage.", {}, ["Bram Oak 5", "Posy 7"]],
  ["The trap hits you for 6 damage. It hits you again for 2 damage.", {}, ["Posy 6"]],
  ["Posy swings. The blade bites for 6 damage.", {}, []],
  ["You strike hard and deal 6 damage.", {}, []],
  ["Your blade hits. Then you deal 6 damage.", {}, []],
  ["The goblin takes 7 damage from your longsword.", {}, []],
  ["On a failure you take 6 damage.", {}, []],
  ["The ogre hits you for 90 damage.", {}, []],
  ["The arrow hits you for 6 damage.", { character: { hp: { cur: 3 } } }, []],
  ["Claws rake Bram for 6 damage.", { heroes: { "bram oak": { character: { hp: 3 } } } }, []],
  ["The arrow hits you for 6 damage.", { combat: { damage: [{ name: "Rat", amount: 6 }] } }, []],
];

test.each(CASES)("%s %o", (story, update, harm) => {
  const found = damageTold(story, { ...update });
  expect(found.map(({ name, amount }) => `${name} ${amount}`)).toEqual(harm);
});

const hear = (text: string): GameMasterTurn =>
  record(text, { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;

test("the blow is the reply's own change: temporary hit points go first, and undo heals it", () => {
  core.commit("Shield", ({ character }) => {
    character.tempHp = 5;
  });
  const turn = hear("The arrow hits you for 6 damage.");
  expect(core.get().character).toMatchObject({ tempHp: 0, hp: { cur: 8 } });
  expect(turn).toMatchObject({
    changes: ["Posy −6 HP (8/12)"],
    warnings: ["Posy −6 HP (from the story). Undo takes it back."],
    appHeroDamage: [{ heroId: "H-001", name: "Posy", amount: 6, active: true }],
  });
  expect(core.undo()).toBe("GM: App recorded damage to Posy");
  expect(core.get().character).toMatchObject({ tempHp: 5, hp: { cur: 9 } });
});

test("hit points that the Game Master sends are stored as sent", () => {
  core.commit("Shield", ({ character }) => {
    character.tempHp = 5;
  });
  hear(replyWith({ character: { hp: { cur: 3 } } }, "The arrow hits you for 6 damage."));
  expect(core.get().character).toMatchObject({ tempHp: 5, hp: { cur: 3 } });
});
