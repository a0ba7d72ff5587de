/*
 * Checks the lines that `befell` draws from two states of one campaign, for fights, healing and
 * conditions. `before` is a deep clone, because `applyUpdate` changes its state in place and a
 * plain reference would show no difference.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { core } from "../core";
import { befell } from "./befell";

function fight(ending: object): string[] {
  const state = core.blankState({ hero: { name: "Mira" } });
  const foes = [{ name: "Goblin", count: 2, hp: 7, ac: 12, cr: "1/4" }];
  core.applyUpdate(state, { combat: { start: true, foes } });
  const before: CampaignState = structuredClone(state);
  core.applyUpdate(state, { combat: { ...ending, end: true } });
  return befell(before, state).map(({ figure, text, tone }) => `${tone}: ${figure} ${text}`);
}

// Two beaten goblins of two make a win worth 100 XP. With one of two beaten, the "Fight won" line
// is missing but 50 XP is still told.
test("a won fight is told with what it taught, a fled one only with that", () => {
  expect(fight({ defeated: ["Goblin 1", "Goblin 2"] })).toEqual([
    "great: Fight won Goblin 1, Goblin 2",
    "good: +100 XP For the fight",
  ]);
  expect(fight({ defeated: ["Goblin 1"], outcome: "retreat" })).toEqual([
    "good: +50 XP For the fight",
  ]);
});

test("healing tells what the hero has now, and Inspiration has a line", () => {
  const state = core.blankState({ hero: { name: "Mira" } });
  const before: CampaignState = structuredClone(state);
  before.character.hp.cur = 4;
  state.character.hp.cur = 10;
  state.character.inspiration = true;
  expect(befell(before, state)).toMatchObject([
    { figure: "+6 HP", text: "now 10" },
    { figure: "Inspiration", tone: "good" },
  ]);
});

// One harmful condition turns a mixed line bad, as Invisible with Poisoned shows. Losing a helpful
// one is plain, losing a harmful one good.
test("a spell that helps is no harm", () => {
  const state = core.blankState({ hero: { name: "Mira" } });
  const tones = (conditions: string[], old: string[] = []) => {
    const before: CampaignState = structuredClone(state);
    before.character.conditions = old;
    return befell(before, { ...state, character: { ...state.character, conditions } }).map(
      ({ tone }) => tone,
    );
  };
  expect(tones(["Mage Armor (until dusk)"])).toEqual(["good"]);
  expect(tones(["Invisible", "Poisoned"])).toEqual(["bad"]);
  expect(tones([], ["Invisible"])).toEqual(["plain"]);
  expect(tones([], ["Poisoned"])).toEqual(["good"]);
});
