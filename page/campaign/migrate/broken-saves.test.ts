/*
 * Puts a wrong value in each place of a full save in turn and checks what becomes of the campaign.
 * pathsOf lists the places, withValue builds a fresh save with one of them spoiled, and
 * validateSave says whether it may be loaded. A save without problems is then migrated twice, and
 * both results must be the same text. While the tests run, TW.core holds a brief that reads the
 * open campaign the way later screens do, so a wrong value left behind has somewhere to fail.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { clone, type Loose } from "../../basics/data";
import { party } from "../../rules/party";
import { TW } from "../../tw";
import { deathRule, homeTown, jobWord } from "../figures/defaults";
import { derive } from "../figures/derive";
import { combatXP } from "../figures/foes";
import { guideForGM } from "../figures/guide";
import { nextIds } from "../figures/ids";
import { customSkills, saveBonus, skillBonus, stealthDis } from "../figures/skills";
import { get } from "../live/open";
import { migrate } from "./migrate";
import { smallSave } from "./samples";
import { validateSave } from "./validate";

/** What one hero has, a record of each kind. */
const belongings = {
  items: [{ id: "EQ-001", name: "Mail", props: "AC 16", holds: { "COM-001": 1 } }],
  features: [{ name: "Second Wind", usesMax: 1, usesLeft: 1, effect: "Heals." }],
  ledger: [{ id: "D1-GOLD-01", day: 1, change: 2, desc: "Paid for COM-001", purse: "carried" }],
  materialLog: [{ id: "D1-MAT-01", day: 1, itemId: "EQ-001", qty: 1, project: "CRAFT-001" }],
  xpLog: [{ id: "D1-XP-01", day: 1, charXP: 50, activity: "Fight", trackXP: { fishing: 5 } }],
  caches: [{ id: "CACHE-001", gold: 3, items: ["EQ-001"], open: true }],
};

/**
 * The body slot names EQ-001, the item in belongings, so the reference holds for both heroes that
 * are built from the two together.
 */
const sheet = (name: string): Loose => ({
  name,
  hp: { cur: 9, max: 12 },
  abilities: { STR: 16 },
  conditions: ["Prone"],
  skillProfs: ["Fishing"],
  customSkills: { Brewing: "INT" },
  attacks: [{ name: "Axe", bonus: 4, damage: "1d8", type: "slashing" }],
  equipped: { body: "EQ-001" },
});

/** A record of every kind that the rules read. */
const fullSave = (): Loose =>
  clone(
    smallSave({
      ...belongings,
      character: sheet("Wumple"),
      campaign: { name: "The road", guide: "LEVELS 1–10", setting: { town: "Zizuziru" } },
      contracts: [
        { id: "COM-001", status: "Active", objective: "Iron", pay: 3, log: [{ t: "A vein." }] },
      ],
      crafting: [{ id: "CRAFT-001", name: "Axe", status: "Active", contract: "COM-001" }],
      rules: [{ k: "Respawn", v: "At the well." }],
      journal: [{ k: "Day 1", v: "It begins." }],
      progression: {
        charLevels: [{ level: 1, xp: 0 }],
        smithLevels: [{ level: 1, xp: 0, bonus: 2, unlock: "" }],
        tracks: [{ name: "Fishing", milestones: [{ level: 2, unlock: "Nets" }] }],
      },
      story: { contacts: [{ id: "NPC-001", name: "Mara", facts: [{ t: "Sells nets." }] }] },
      combat: {
        active: true,
        list: [{ id: "a1", name: "Wolf", hp: 0, cr: "1/4", conditions: ["Prone"] }],
        gone: [{ name: "Boar", xp: 25 }],
        participants: [{ id: "H-001", name: "Wumple" }],
      },
      encounters: [{ id: "ENC-001", participants: [{ id: "H-001" }], foes: [{ id: "b" }] }],
      saga: { turns: [{ id: "T1", role: "gm", text: "Welcome.", heroId: "H-001" }] },
      guild: { members: [{ id: "M-1", name: "Ada", inParty: "H-002" }] },
      ventures: [{ id: "VEN-001", name: "Nets", owner: "H-001" }],
      retiredRecordIds: { contracts: ["COM-002"] },
      party: {
        active: "H-001",
        usedIds: ["H-001", "H-002"],
        heroes: [
          { id: "H-001" },
          { id: "H-002", bundle: { ...belongings, character: sheet("Ash") } },
        ],
      },
    }),
  );

/** Asks of the open campaign what the Game Master's brief and the first screen ask. */
function brief(): string {
  // The campaign comes from get and not from a parameter, so this reads whichever one is open at
  // the time of the call.
  const state = get();
  const shared = [jobWord(), deathRule(), homeTown(), combatXP(state), nextIds(state)];
  // Each hero is read through a view, so one whose data lies in a bundle goes through the same
  // figures as the one at the keyboard.
  const heroes = party
    .list(state)
    .map(({ view }) => [
      derive(view).items.map((item) => item.name.trim()),
      customSkills(view).map((skill) => skillBonus(view, skill)),
      [saveBonus(view, "STR"), stealthDis(view), view.character.classPath.trim()],
      view.features.map((feature) => feature.effect.trim()),
    ]);
  // Only texts have trim. A value left as 7 or null throws here instead of being quietly printed,
  // and that is why trim is called throughout.
  const texts = [...state.rules, ...state.journal].map(({ k, v }) => k.trim() + v.trim());
  const facts = state.story.contacts.flatMap((contact) => contact.facts.map(({ t }) => t.trim()));
  const turns = state.saga.turns.map((turn) => turn.text.trim());
  // The default helps a contract without a log. A log of null isn't covered by it and would throw
  // at map.
  const finds = state.contracts.flatMap(({ log = [] }) => log.map(({ t }) => t.trim()));
  return JSON.stringify([guideForGM(state), shared, heroes, texts, facts, turns, finds]);
}

beforeAll(() => {
  Object.assign(TW, { core: { brief } });
});
afterAll(() => {
  delete TW.core;
});

/**
 * Lists the path to every field, holders before what they hold: { hp: { cur: 9 } } gives ["hp"]
 * and then ["hp", "cur"]. Rows of a list go by their index as text. The data must be free of
 * cycles, or the walk would not end.
 */
function pathsOf(value: unknown, path: string[] = []): string[][] {
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([key, inner]) => {
    const here = [...path, key];
    return [here, ...pathsOf(inner, here)];
  });
}

/** The save with another value at the end of the path. */
function withValue(path: string[], value: unknown): Loose {
  // A new save for every call keeps one junk value from meeting the next.
  const save = fullSave();
  // Walks to the record or list that holds the last key. A path of one key leaves nothing to walk,
  // and the save itself is the holder.
  const holder = path.slice(0, -1).reduce<Loose>((at, key) => at[key] as Loose, save);
  holder[path.at(-1)!] = value;
  return save;
}

test("no broken value costs the campaign, but for a parked hero whose data is gone", () => {
  // The unspoiled save has to pass first, or the refusals below would say nothing about the junk.
  expect(validateSave(fullSave())).toEqual([]);
  // A set, because up to three junk values can be refused at the same path.
  const refused = new Set<string>();
  for (const path of pathsOf(fullSave())) {
    for (const junk of [null, 7, {}]) {
      const save = withValue(path, junk);
      const problems = validateSave(save);
      // Only problems that start with "it fails" count as a lost campaign. A save turned down with
      // other words is skipped below without entering the set.
      if (problems.some((problem) => problem.startsWith("it fails"))) refused.add(path.join("."));
      if (problems.length) continue;
      // Migration may change the save in place, so the result is kept as text and the second run
      // gets a copy parsed from it. Comparing texts also catches fields that change their order.
      // The path is passed along to name the culprit when the test fails.
      const once = JSON.stringify(migrate(save));
      expect(JSON.stringify(migrate(JSON.parse(once))), path.join(".")).toBe(once);
    }
  }
  // The list is exact: a further path that fails breaks the test, and so does this one if it stops
  // failing. Index 1 is H-002, whose data is in its bundle alone; H-001 has its data at the top of
  // the save.
  expect([...refused]).toEqual(["party.heroes.1.bundle"]);
});
