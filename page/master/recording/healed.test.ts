/*
 * Checks who ends up with a hit point figure that the reply put on the healer's own sheet. Each
 * case stores the roll that the reply answers, records the reply and compares the hit points of
 * the whole party, in party order.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { core } from "../../rules/core";
import { list } from "../../rules/heroes/list";
import { moment } from "../turns";
import { record } from "./record";

beforeEach(() => {
  play("Bram Oak", "Posy", "Wren");
  // The figures make Posy the only one who fits: 6 is more than her 0 and within her 8, while Wren
  // already has 12.
  core.commit("Hurt", (state) => {
    state.character.hp = { cur: 11, max: 11 };
    const [, posy, wren] = state.party!.heroes;
    posy!.bundle!.character.hp = { cur: 0, max: 8 };
    wren!.bundle!.character.hp = { cur: 12, max: 12 };
  });
});

const DICE = "[ROLL RESULTS] Bram Oak — Healing Word: 3 (1d4+2)";
const BETTER = "Posy coughs and opens her eyes: she regains 6 hit points.";

/** Everybody's hit points after the reply that answers those words. */
function after(before: string, story: string, update: object): number[] {
  // The roll has to be the last turn before the reply, since only that one is searched for words
  // of healing.
  core.commit("Told", (state) => {
    state.saga.turns.push({ ...moment(state), role: "roll", text: before });
  });
  record(replyWith(update, story), { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } });
  return list(core.get()).map(({ view }) => view.character.hp.cur);
}

const six = { character: { hp: { cur: 6 }, conditions: [] } };

// Where the 6 moves to Posy, Bram keeps his 11. Where a condition fails, it stays on Bram and he
// drops to 6; Posy keeps 0, or takes the 5 of her own entry.
test.each<[why: string, before: string, story: string, update: object, hp: number[]]>([
  ["a spell on another hero", DICE, BETTER, six, [11, 6, 12]],
  ["the same as a number", DICE, BETTER, { character: { hp: 6 } }, [11, 6, 12]],
  [
    "told in two sentences",
    DICE,
    "Posy's leg closes like a book. She heals 6 hit points and sits up.",
    six,
    [11, 6, 12],
  ],
  ["of somebody else", DICE, "Posy lies still. The rat heals 6 hit points.", six, [6, 0, 12]],
  ["the healer is struck too", DICE, `${BETTER} You take 5 damage.`, six, [6, 0, 12]],
  ["nobody was to be healed", "[ROLL RESULTS] Bram Oak — Stealth: 3", BETTER, six, [6, 0, 12]],
  ["nobody is told to be better", DICE, "Posy doesn't stir. Arrows fall.", six, [6, 0, 12]],
  [
    "she has her own figure",
    DICE,
    BETTER,
    { ...six, heroes: { Posy: { character: { hp: { cur: 5 } } } } },
    [6, 5, 12],
  ],
])("the figure of a healed hero: %s", (_why, before, story, update, hp) => {
  expect(after(before, story, update)).toEqual(hp);
});
