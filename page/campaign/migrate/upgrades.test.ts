/*
 * Sends old saves through the whole of migrate and compares what comes out. Each upgrade has a
 * save of its own, run once as if the upgrade were still due and once as if it were done. The
 * tests after that cover the older marker and the cases where gold must not move. Upgrades are
 * picked by the save's rulesVersion, so that number steers each run.
 */
import { afterEach, expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { TW } from "../../tw";
import { migrate } from "./migrate";
import { smallSave } from "./samples";
import { UPGRADES } from "./upgrades";

afterEach(() => {
  // The test below puts its own textfix on the shared TW, where it would outlast that test.
  delete TW.textfix;
});

/**
 * A feature row as it was written at a level, with no uses counted. The extra fields are spread
 * last, so they win over the ones here.
 */
const gained = (name: string, level: number, more: Loose = {}): Loose => ({
  name,
  effect: `Fighter level ${level}`,
  notes: `Gained at level ${level}`,
  recovery: "Permanent",
  usesMax: null,
  ...more,
});

const POOL = "Pool of 5 × paladin level HP to heal by touch.";
/**
 * Level 3 sets the size of the healing pool: 5 × 3 = 15.
 */
const character = { name: "Wumple", level: 3 };

/** What a hero learned before uses were counted; three rows were changed by hand. */
const learnt = [
  { name: "Rage", usesMax: 2, usesLeft: 0 },
  gained("Action Surge (1 use)", 2),
  gained("Primal Path: Berserker, Rage 3/day", 3),
  gained("Indomitable (1 use)", 9),
  gained("Indomitable (2 uses)", 13),
  gained("Action Surge (2 uses), Indomitable (3 uses)", 17, { notes: "The oath at the ford" }),
  gained("Moon leap (1/day)", 3, { recovery: "At moonrise" }),
  gained("Wand (2 uses)", 3, { usesMax: 5, usesLeft: 4 }),
  { name: "Lay on Hands", effect: POOL, usesMax: 5, usesLeft: 1 },
];

/**
 * Nine rows become eight, as the two smaller Indomitable rows end up in one with 3 uses. Spent
 * uses stay spent: Rage goes from 0 of 2 to 1 of 3, and the pool from 1 of 5 to 11 of 15. Rows
 * changed by hand keep their notes or recovery, and the wand keeps its count of 5 although its
 * name says 2.
 */
const counted = [
  { name: "Rage", usesMax: 3, usesLeft: 1 },
  { name: "Action Surge (2 uses)", usesMax: 2, usesLeft: 2, recovery: "Short / long rest" },
  { name: "Primal Path: Berserker, Rage 3/day", usesMax: null },
  { name: "Indomitable (3 uses)", usesMax: 3, usesLeft: 3, recovery: "Long rest" },
  { notes: "The oath at the ford", usesMax: null },
  { usesMax: 1, usesLeft: 1, recovery: "At moonrise" },
  { name: "Wand (2 uses)", usesMax: 5, usesLeft: 4 },
  { name: "Lay on Hands", usesMax: 15, usesLeft: 11 },
];

/** An old save for each upgrade, and what it becomes. */
const SAVES: Record<number, { saved: Loose; becomes: Loose }> = {
  1: {
    saved: {
      rules: [
        { k: "Capacity", v: "At most 40 rows." },
        { k: "Mercy", v: "Yes." },
      ],
    },
    becomes: {
      rules: [
        { k: "Capacity", v: "No row limits — the app grows with the campaign." },
        { k: "Mercy", v: "Yes." },
      ],
    },
  },
  2: {
    saved: {
      rules: [
        { k: "Rule / workflow", v: "Old." },
        { k: "Campaign premise", v: "A smith." },
        { k: "Recovery", v: "At the inn." },
      ],
      journal: [
        { k: "Respawn", v: "At the well." },
        { k: "Recovery", v: "At home." },
      ],
    },
    becomes: {
      rules: [
        {
          k: "Campaign premise",
          v: "At campaign start (history, not current stats): A smith.",
        },
        { k: "Recovery", v: "At the inn." },
        { k: "Respawn", v: "At the well." },
      ],
    },
  },
  3: {
    saved: {
      meta: { openingGold: 0, goldCarried: 0 },
      ledger: [{ id: "D22-RESTOREPAY", change: 40 }],
      rules: [{ k: "Crafting and economy", v: "One 8-Hour workday a day." }],
      story: {
        sellerStock: [
          { seller: "Bessa's yard", item: "Workable iron", qty: "30" },
          { seller: "Tobin", item: "Workable iron", qty: 30 },
        ],
        contacts: [
          { id: "LOC-003", relationship: "Found; combat pending" },
          { id: "LOC-004", relationship: "Empty" },
        ],
      },
    },
    becomes: {
      meta: { goldCarried: 18 },
      rules: [{ v: "One elapsed-time tracking with no daily work-hour cap a day." }],
      character: { attacks: [{}, { name: "Goblin small crossbow", ammo: "EQ-014" }, {}] },
      story: {
        sellerStock: [{ qty: 4 }, { qty: 30 }],
        contacts: [
          { relationship: "Cleared Day 7 — both goblins defeated, camp searched" },
          { relationship: "Empty" },
        ],
      },
    },
  },
  4: {
    saved: { journal: [{ k: "Rest", v: "longrest" }] },
    becomes: { journal: [{ k: "Rest", v: "long rest" }] },
  },
  5: {
    saved: { campaign: { modules: ["gold"] } },
    becomes: { campaign: { modules: ["gold", "ventures"] } },
  },
  6: {
    saved: {
      campaign: { modules: ["gold"] },
      meta: { openingGold: "15" },
      ledger: [{ change: "-2.5" }, { change: 10.256 }],
    },
    becomes: { meta: { goldCarried: 22.76 } },
  },
  7: {
    saved: {
      character,
      features: learnt,
      party: { heroes: [{ id: "H-001" }, { bundle: { character, features: learnt } }] },
    },
    becomes: { features: counted, party: { heroes: [{}, { bundle: { features: counted } }] } },
  },
};

// Expected values are matched in part: an empty object in a list only asks that a row is there,
// but the lists must be equally long. In save 6 the carried gold is 15 - 2.5 + 10.256 = 22.756,
// rounded to 22.76.
test.each(UPGRADES)("upgrade $version brings its old save up to date, once", ({ version }) => {
  // Knows just the one squeezed phrase that save 4 holds, so the real phrase list plays no part
  // here.
  TW.textfix = {
    repair: ({ journal }) => {
      for (const entry of journal) entry.v = entry.v.replace("longrest", "long rest");
      return 0;
    },
  };
  // Every upgrade needs an entry in SAVES; a new one without it fails on this line.
  const { saved, becomes } = SAVES[version]!;
  // The clone is needed because migrate changes its argument in place and both runs start from the
  // same saved parts.
  const at = (rulesVersion: number): Loose =>
    structuredClone(smallSave({ ...saved, settings: { rulesVersion } }));
  const before = migrate(at(version));
  // One version lower means that this upgrade and all later ones are due, so the expected result
  // must also hold after the later ones.
  expect(migrate(at(version - 1))).toMatchObject(becomes);
  // Shows that the upgrade itself makes the difference, not the shaping or the modules, which run
  // in both cases.
  expect(before).not.toMatchObject(becomes);
  // Holds only while the versions run from 1 without a gap.
  expect(before.settings.rulesVersion).toBe(UPGRADES.length);
});

test("the marker of the oldest saves counts as the first upgrade", () => {
  // Upgrade 1 rewrites the Capacity rule of its own save above; here the player's wording has to
  // stay.
  const rules = [{ k: "Capacity", v: "As I like it." }];
  const { settings, rules: kept } = migrate(smallSave({ rules, settings: { appRules: true } }));
  expect(kept).toEqual([{ k: "Capacity", v: "As I like it." }]);
  expect(settings).not.toHaveProperty("appRules");
});

test.each([
  ["a business keeps it in its strongbox", { campaign: { modules: ["business"] } }],
  ["some was carried before", { ledger: [{ change: 1, purse: "carried" }] }],
])("gold stays stored when %s", (_, parts) => {
  // Opening gold of 15 with nothing carried is what could be moved; the stored 0 has to survive.
  const meta = { openingGold: 15, goldCarried: 0 };
  // The parts come last, so the business case replaces the empty module list.
  expect(migrate(smallSave({ meta, campaign: { modules: [] }, ...parts })).meta.goldCarried).toBe(
    0,
  );
});
