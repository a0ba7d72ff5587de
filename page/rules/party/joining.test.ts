/*
 * Follows a player's hero from joining to being raised or removed, calling the rules directly on a
 * fresh campaign. Each test begins with Ash alone as H-001, so the first to join is H-002. Results
 * are read from the parked hero through `packOf` or `view`, because joining doesn't hand over the
 * keyboard.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { blankState } from "../creation/blank-state";
import { hero, packOf, view } from "../heroes/model";
import { add } from "./add";
import { remove } from "./leaving";
import { raiseTo } from "./raise";

const campaign = (): CampaignState =>
  blankState({ preset: "standard", hero: { name: "Ash", cls: "Wizard" } });

/**
 * Constitution 14 is stated and the species left out, so that the hit points expected further down
 * are fixed.
 */
const fighter = { name: "Birch", cls: "Fighter", scores: { CON: 14 }, applySpecies: false };

test("a new hero joins with the campaign's rules, a colour and a line in the journal", () => {
  const state = campaign();
  state.meta.day = 7;
  const id = add(state, { hero: fighter, player: "Mira", startGold: 20 });
  expect(id).toBe("H-002");
  expect(state.party).toMatchObject({
    active: "H-001",
    usedIds: ["H-001", "H-002"],
    heroes: [
      { id: "H-001", color: "#ff9c4a" },
      { id: "H-002", color: "#39e6d2", player: "Mira", joined: 7 },
    ],
  });
  // The starting gold is simply carried; it makes no entry in the ledger, which begins empty like
  // the experience log.
  expect(packOf(state, id)).toMatchObject({
    character: { name: "Birch", classPath: "Fighter" },
    goldCarried: 20,
    ledger: [],
    xpLog: [],
  });
  expect(packOf(state, id).items).not.toEqual([]);
  expect(state.journal.at(-1)).toMatchObject({
    k: "Birch joins the party",
    v: "Birch, Human Fighter (played by Mira), joins the adventure.",
  });
});

test("no two heroes of a party have one name", () => {
  // The name is compared without its outer spaces and capitals, so " ASH " is Ash.
  expect(() => add(campaign(), { hero: { name: " ASH " } })).toThrow(
    "A hero with that name is already in this party. Add a distinguishing name.",
  );
});

test("the id of a hero who has left is never given again", () => {
  const state = campaign();
  const id = add(state, { hero: fighter });
  // Ash has the keyboard and can't be removed. H-002 can, but its number stays used, and the same
  // hero joining again becomes H-003.
  expect(remove(state, "H-001")).toBe(false);
  expect(remove(state, id)).toBe(true);
  expect(add(state, { hero: fighter })).toBe("H-003");
});

test("a hero is raised to a level with its experience, hit points and features", () => {
  const state = campaign();
  const id = add(state, { hero: fighter });
  const before = view(state, id);
  const known = before.features.length;
  const attack = before.character.attacks[0]!.bonus;
  raiseTo(state, id, 5);
  const { character, features, xpLog } = view(state, id);
  // The 44 hit points are 10 + 2 at first level and 6 + 2 for each of the four levels after it,
  // the 2 coming from Constitution 14.
  expect(character).toMatchObject({
    level: 5,
    hp: { cur: 44, max: 44 },
    hitDice: { max: 5 },
    proficiency: 3,
  });
  // Proficiency goes from 2 to 3 at level 5, and the attack bonus has to rise with it.
  expect(character.attacks[0]!.bonus).toBe(attack + 1);
  expect(features.slice(known)).toMatchObject([
    { name: "Action Surge (1 use)", effect: "Fighter level 2" },
    { name: "Champion — Improved Critical (19–20)", effect: "Fighter level 3" },
    { name: "Extra Attack", effect: "Fighter level 5" },
  ]);
  // There are five awards, but one alone carries the experience; the others add 0, so the total
  // stays 6500.
  expect(xpLog.map((award) => award.charXP)).toEqual([6500, 0, 0, 0, 0]);
  expect(xpLog[0]).toMatchObject({
    activity: "Joined at level 5",
    notes: "Starts at the level picked when joining",
  });
  // The same level, a lower one, a word and NaN all leave the log at five entries.
  for (const level of [5, 2, "high", Number.NaN]) raiseTo(state, id, level);
  expect(view(state, id).xpLog).toHaveLength(5);
  expect(() => raiseTo(state, "H-009", 3)).toThrow("That hero is no longer in this campaign.");
});

test("a custom class rises without features of the table", () => {
  const state = campaign();
  const id = add(state, { hero: { ...fighter, cls: "__other", customClass: { name: "Pirate" } } });
  const known = view(state, id).features.length;
  // A level of 99 is held at 20. The class isn't in the table, so no features are gained on the
  // way.
  raiseTo(state, id, 99);
  const { character, features } = view(state, id);
  expect(character).toMatchObject({ level: 20, proficiency: 6 });
  expect(features).toHaveLength(known);
  expect(hero(state, id)!.companion).toBeUndefined();
});
