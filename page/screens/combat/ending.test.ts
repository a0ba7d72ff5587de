// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { blankState } from "../../rules/creation/blank-state";
import "../../rules/core";
import { material } from "../../rules/actions/items";
import { beginFight, ensureCurrent } from "../../rules/combat/heroes";
import { endCombat } from "./ending";

// Each test starts from the same fight: a goblin at 0 of 7 hit points and five arrows shot.
beforeEach(() => {
  document.body.replaceChildren();
  const state = blankState();
  state.items.push({ id: "EQ-900", name: "Arrow", unit: "" } as never);
  state.itemNames["EQ-900"] = "Arrow";
  setState(state);
  commit("Fight", (now) => {
    // The story needs a turn, since endCombat queues its line for the Game Master only when there
    // is one.
    now.saga.turns.push({ id: "T1", role: "player", text: "I draw.", day: 1, time: "" } as never);
    ensureCurrent(now);
    const goblin = { id: "g", name: "Goblin", hp: 0, maxHp: 7, cr: "1/4", ac: 13 };
    now.combat.list.push({ ...goblin, init: 3, initBonus: 0, conditions: [] });
    beginFight(now);
    // Shot after beginFight on purpose: the form counts only log entries made since the fight
    // began.
    const shot = { itemId: "EQ-900", qty: -5, reason: "Fired", project: "Combat", evidence: "Bow" };
    material(now, shot);
  });
});

const field = (label: RegExp): HTMLInputElement => {
  const found = [...document.querySelectorAll("label")].find((one) => label.test(one.textContent!));
  return document.getElementById(found!.htmlFor) as HTMLInputElement;
};
const save = (): void => document.querySelector<HTMLElement>(".actions button:last-child")!.click();
/**
 * The balance of the log: five fired and two found give -3.
 */
const arrows = (): number =>
  get()
    .materialLog.filter(({ itemId }) => itemId === "EQ-900")
    .reduce((sum, { qty }) => sum + qty, 0);

// An untouched field keeps its default, half of five rounded down to 2. Nine is cut to the five
// fired, and -1 is raised to 0.
test.each([
  ["", 2],
  ["9", 5],
  ["-1", 0],
])("of five shots %j are looked for, and %i found", (typed, found) => {
  endCombat();
  const shots = field(/Arrow recovered \(5 fired/);
  expect(shots.value).toBe("2");
  if (typed) shots.value = typed;
  save();
  expect(arrows()).toBe(found - 5);
  expect(get().combat).toMatchObject({ active: false, list: [] });
  expect(get().xpLog.at(-1)).toMatchObject({ charXP: 50, relatedId: "ENC-001" });
  expect(get().journal.at(-1)).toMatchObject({ k: "Combat: Defeated Goblin" });
  expect(get().saga.queued?.at(-1)).toContain("50 XP each already awarded");
  // One undo brings back both the fight and the arrow count, so ending it must stay a single
  // commit.
  undo();
  expect(get().combat.active).toBe(true);
  expect(arrows()).toBe(-5);
});

test("a fight that changed meanwhile is not ended by an old form", () => {
  endCombat();
  commit("Another joins", ({ combat }) => {
    // The new id alters the set of creatures that the open form remembers.
    combat.list.push({ ...combat.list.at(-1)!, id: "h", name: "Hobgoblin", hp: 11 });
  });
  save();
  expect(get().combat.active).toBe(true);
});
