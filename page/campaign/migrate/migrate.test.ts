/*
 * Runs whole saves through migrate and checks what comes out: the parts a small save gains, the
 * mending of single broken parts, and the work shared with the modules registered on TW. Those
 * modules are plain functions put on TW by the tests, so each test can see what was called and
 * make one fail. TW is shared by all of them, and its contents are therefore put back after every
 * test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { clone, type Loose } from "../../basics/data";
import { TW } from "../../tw";
import { assertDataKeys } from "./key-guard";
import { migrate } from "./migrate";
import { smallSave } from "./samples";

let modules: object;
beforeEach(() => {
  // A shallow copy is enough, as the tests replace whole modules and don't change what is inside
  // them.
  modules = { ...TW };
});
afterEach(() => {
  // Assigning the old modules alone would leave behind those that a test added, so every name is
  // removed first.
  for (const name of Object.keys(TW)) Reflect.deleteProperty(TW, name);
  Object.assign(TW, modules);
});

test("the smallest save gets every part of a campaign, and a second time changes nothing", () => {
  const state = migrate(smallSave());
  const text = JSON.stringify(state);
  // The second run starts from parsed text, as a load from storage would, and must give the same
  // text down to the order of fields.
  expect(JSON.stringify(migrate(JSON.parse(text)))).toBe(text);
  // The names are compared exactly, so a part that is added to every campaign has to be added to
  // this list too.
  expect(Object.keys(state).sort()).toEqual(
    [
      "campaign",
      "caches",
      "character",
      "combat",
      "contracts",
      "craftRules",
      "crafting",
      "enemyPresets",
      "features",
      "forge",
      "itemNames",
      "items",
      "journal",
      "ledger",
      "materialLog",
      "meta",
      "progression",
      "recipes",
      "repairs",
      "revisions",
      "rolls",
      "rules",
      "saga",
      "schema",
      "settings",
      "story",
      "supplies",
      "xpLog",
    ].sort(),
  );
  expect(state).toMatchObject({
    schema: "talewright/1",
    campaign: { id: "iron-wumple", labels: { business: "Forge", track: "Smithing" } },
    settings: { embers: true, rulesVersion: 7, resources: { iron: "MT-001", handles: "" } },
    meta: { appliedUpdates: [], sessionMark: { ledger: 0, day: 4, time: "9:15 a.m." } },
    saga: { turns: [], summary: "", summarizedUpTo: 0, tokens: { in: 0, out: 0, calls: 0 } },
  });
  // The uid is checked by its beginning alone; the modules below are one more than the eight that
  // firstCampaign lists.
  expect(state.campaign.uid).toMatch(/^C-/);
  expect(state.campaign.modules).toHaveLength(9);
  expect(state.enemyPresets).toHaveLength(5);
});

/**
 * The data of a parked hero, with a null row in its own ledger. The cases take clones of it, since
 * migration mends records in place.
 */
const hero = {
  character: { name: "Ash", hp: { cur: 1, max: 1 } },
  ledger: [null, { change: "2" }],
};

/** One bad part each: it is mended or left out, and the rest of the campaign stays. */
const BROKEN: [what: string, saved: Loose, mended: Loose][] = [
  ["a null log row", { ledger: [null, { change: "2.505" }] }, { ledger: [{ change: 2.51 }] }],
  ["an item that is a text", { items: ["Rope", { id: "EQ-001" }] }, { items: [{ id: "EQ-001" }] }],
  [
    "an item with fields of other kinds",
    { items: [{ id: "EQ-001", name: "Axe", props: ["light"], reserved: -2, holds: [] }] },
    {
      items: [{ props: "light", reserved: 0, holds: {} }],
      itemNames: { "EQ-001": "Axe" },
    },
  ],
  [
    "log figures as words",
    { materialLog: [{ qty: "1.23456", day: "3" }], xpLog: [{ charXP: "50", day: "" }] },
    { materialLog: [{ qty: 1.235, day: 3 }], xpLog: [{ charXP: 50, smithXP: 0, day: "" }] },
  ],
  [
    "a combatant that is a number",
    { combat: { list: [7, { id: 'a"b', hp: "5", init: "" }], round: 0, turn: 1.4 } },
    { combat: { list: [{ id: "ab", hp: 5, init: null }], round: 1, turn: 1, active: false } },
  ],
  [
    "a square far from the table",
    { combat: { list: [{ id: "a", pos: { x: 1e6, y: "-3.4" } }] } },
    { combat: { list: [{ pos: { x: 120, y: -3 } }] } },
  ],
  [
    "a broken turn before the end of the summary",
    { saga: { turns: [null, { text: "One" }, { text: "Two" }], summarizedUpTo: 2 } },
    { saga: { turns: [{ text: "One" }, { text: "Two" }], summarizedUpTo: 1 } },
  ],
  [
    "a reply's lists that are none",
    { saga: { turns: [{ text: "One", rolls: "2d6", options: 7, changes: [null, 5] }] } },
    { saga: { turns: [{ text: "One", rolls: [], options: [], changes: ["5"] }] } },
  ],
  [
    "a parked hero's null row",
    { party: { heroes: [null, { id: "H-002", bundle: clone(hero) }] } },
    { party: { heroes: [{ id: "H-002", bundle: {} }] } },
  ],
  [
    "the lost row of the hero at the keyboard",
    { party: { active: "H-001", heroes: [null, { id: "H-002", bundle: clone(hero) }] } },
    { party: { active: "H-001", heroes: [{ id: "H-001" }, { id: "H-002" }] } },
  ],
  ["a list that is a text", { contracts: "none", rules: {} }, { contracts: [], rules: [] }],
  [
    "modules that are no list",
    { campaign: { modules: "gold" } },
    { campaign: { modules: ["character", "gold", "inventory", "world", "ventures"] } },
  ],
  [
    "an empty material slot",
    { settings: { resources: { iron: "" } } },
    { settings: { resources: { iron: "" } } },
  ],
  ["no day", { meta: { day: "soon" } }, { meta: { day: 1, time: "8:00 a.m." } }],
  [
    "a nameless skill track",
    { progression: { tracks: [{ max: 5 }, { name: "Fishing", max: "5" }] } },
    { progression: { tracks: [{ id: "fishing", max: 5 }], charLevels: [], smithLevels: [] } },
  ],
];

// The piece is cloned to keep the table as written. In the summary case the boundary of 2 counted
// the null turn, so it drops to 1 when that turn goes and still ends behind "One".
test.each(BROKEN)("%s costs itself alone", (_, saved, mended) => {
  const state = migrate(smallSave(structuredClone(saved)));
  expect(state).toMatchObject(mended);
  // The hero's name comes from smallSave, not from the broken piece, and shows that the rest of
  // the save came through.
  expect(state.character.name).toBe("Wumple");
});

test("no name in a save makes it unloadable", () => {
  const names = ["constructor", "__proto__", "prototype"];
  const state = migrate(
    smallSave({
      items: names.map((id) => ({ id, name: id })),
      progression: { tracks: names.map((name) => ({ name })) },
    }),
  );
  // assertDataKeys looks at keys and not at texts, so the track ids are made keys of itemNames to
  // be put to the same check as the item ids.
  for (const { id } of state.progression.tracks) Object.assign(state.itemNames, { [id]: "" });
  expect(() => assertDataKeys(state)).not.toThrow();
});

describe("with other modules", () => {
  const called: string[] = [];
  // Makes a function that does nothing but write its name down, so that the list shows the order
  // of calls.
  const note = (name: string) => () => void called.push(name);

  beforeEach(() => {
    // Emptied in place, because the functions made by note keep writing to this same list. The
    // outer hook has already copied TW by now, so the modules added here are gone after the test.
    called.length = 0;
    Object.assign(TW, {
      memory: { tidy: note("memory") },
      party: { migrate: note("party") },
      spells: { migrate: note("spells") },
      equipment: { migrate: note("equipment") },
      plan: { ensure: note("plan") },
      gm: { cleanSaved: note("gm"), stripReceipts: (text: string) => text.replace(/\[.*\]/, "") },
      items: { migrate: note("items") },
      migrateVentures: note("ventures"),
    });
  });

  test("each brings its own part up to date, in one order", () => {
    migrate(smallSave());
    // The order differs from the one in which the modules were registered, so it can only come
    // from migrate.
    expect(called.join()).toBe("ventures,items,gm,plan,equipment,spells,party,memory");
  });

  test("a failing memory is left for the next load, any other failure refuses the save", () => {
    const fail = (): never => {
      throw new Error("Spell list must be a list.");
    };
    Object.assign(TW, { memory: { tidy: fail } });
    expect(() => migrate(smallSave())).not.toThrow();
    // The memory still fails here, yet the spells are what refuses the save: they run before it,
    // and their error is passed on unchanged.
    Object.assign(TW, { spells: { migrate: fail } });
    expect(() => migrate(smallSave())).toThrow("Spell list must be a list.");
  });

  test("the app's own receipts leave the Game Master's turns, never the whole turn", () => {
    // The first text loses its receipt and keeps the space before it. The second is nothing but a
    // receipt and would end up empty, so it stays as it was. The pattern would also match
    // "[quiet]", so the third shows that the stripped text isn't taken for every turn.
    const texts = ["Hit! [App result: 12]", "[ROLL MADE IN THE APP 3]", "A [quiet] night"];
    const turns = texts.map((text) => ({ role: "gm", text }));
    const { saga } = migrate(smallSave({ saga: { turns } }));
    expect(saga.turns.map((turn) => turn.text)).toEqual(["Hit! ", texts[1], texts[2]]);
  });

  test("the session mark counts every hero's own logs, and stays on the next load", () => {
    // The counts are the lengths of the logs: two ledger rows, no xp and one material row for
    // H-002. The hero at the keyboard has one ledger row at the top of the save.
    const view = { ledger: [1, 2], xpLog: [], materialLog: [3] };
    Object.assign(TW, { party: { migrate: note("party"), list: () => [{ id: "H-002", view }] } });
    const party = { active: "H-001", heroes: [{ id: "H-001" }] };
    const state = migrate(smallSave({ party, ledger: [{ change: 1 }] }));
    const mark = state.meta.sessionMark;
    expect(mark).toMatchObject({ ledger: 1, heroes: { "H-002": { ledger: 2, xp: 0, mat: 1 } } });
    // The ledger grows from one row to two, but the mark must remain the very same object and not
    // be counted anew.
    state.ledger.push(...state.ledger);
    expect(migrate(state).meta.sessionMark).toBe(mark);
  });

  test("a campaign gets the holdings and the guild that its modules ask for", () => {
    // Gives a type and no log, so the empty log expected below has to be added by migrate.
    const newHoldings = vi.fn(() => ({ type: "town" }));
    Object.assign(TW, { campaigns: { newHoldings, newGuild: () => ({ name: "The Guild" }) } });
    const state = migrate(smallSave({ campaign: { modules: ["holdings"] } }));
    expect(state.holdings).toMatchObject({ type: "town", log: [] });
    expect(newHoldings).toHaveBeenCalledWith("town");
    // newGuild is there to be called, but the campaign's modules don't name a guild, so none is
    // made.
    expect(state).not.toHaveProperty("guild");
  });
});

test("what a screen prints is text, whatever the file holds", () => {
  // An object whose toString is no function throws when it is turned into text the usual way. It
  // has to be written out by its fields instead, as "toString 1", just as { worn: true } becomes
  // "worn true".
  const odd = { toString: 1 };
  const turn = {
    id: "G1",
    role: "gm",
    text: "Roll!",
    rolls: [{ hero: odd, label: [1], done: false }],
  };
  const forge = [{ id: "F-001", name: "Anvil", status: { worn: true } }];
  const state = migrate(smallSave({ forge, saga: { turns: [turn] } }));
  expect(state.saga.turns[0]).toMatchObject({ rolls: [{ hero: "toString 1", label: "1" }] });
  expect(state.forge[0]!.status).toBe("worn true");
});
