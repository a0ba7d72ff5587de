/*
 * Checks how heroes enter and change in a host's campaign: copied from another campaign, built
 * from a friend's choices, or edited from afar. Each test starts with a new two-hero party in
 * `host` and feeds it partly broken data. The expectations pin down which values are mended, which
 * are dropped and which make the whole call throw.
 */
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { newItem } from "../actions/items";
import "../gear-kits";
import { party } from "../party";
import { partyOf } from "../party/samples";
import { addBrought } from "./arriving";
import { guestHero } from "./friends-hero";
import { applyHeroChange } from "./hero-change";
import "./index";
import { travelHero } from "./leaving-home";

let host: CampaignState;

beforeEach(() => {
  insertDisk();
  host = partyOf("Ash", "Birch");
});

// The spent rope's neighbour has quantity 0 and so stays behind. `keepHere` doesn't stop
// `travelHero`; it is only left out of the copy, and `keptHere` is the separate question that
// callers ask. A second arrival of the same copy must throw, or the hero would stand in the party
// twice.
test("a hero travels with what is on hand, and arrives once", () => {
  const home = partyOf("Rowan", "Elm");
  newItem(home, { id: "EQ-001", name: "Rope", qty: 2, location: "Carried" });
  newItem(home, { id: "EQ-002", name: "Spent", qty: 0, location: "Carried" });
  home.character.keepHere = true;
  home.campaign.name = "Home";
  const travelling = travelHero(home, "H-001");
  expect(travelling).toMatchObject({ qty: { "EQ-001": 2 }, gold: 15, from: "Home" });
  expect(travelling.character).not.toHaveProperty("keepHere");

  const id = addBrought(host, travelling, "Mira");
  const seen = party.view(host, id);
  expect(derive(seen).purse.carried).toBe(15);
  expect(derive(seen).onHand).toEqual({ "EQ-001": 2 });
  expect(host.journal.at(-1)?.v).toContain("(played by Mira), arrives from Home.");
  expect(() => addBrought(host, travelling)).toThrow(/already in this party/);
});

// " <> " loses its brackets and then its spaces, which leaves no name. The last record needs
// `JSON.parse`, which makes "__proto__" an ordinary key; in an object literal it would set the
// prototype, and the key guard would find nothing.
test.each([
  [{}, "That hero could not be read."],
  [{ character: { name: " <> " } }, "Your hero needs a name."],
  [JSON.parse('{"character":{"name":"A","portrait":{"__proto__":{}}}}'), "Unsafe object key"],
])("a stranger's record %j is refused", (record, message) => {
  expect(() => addBrought(host, record)).toThrow(message);
});

// Limits shown by number: 350 items become 300, a quantity of 250,000 becomes 100,000, 2.7 becomes
// 2 and 0 becomes 1. Only the angle brackets leave the name, so the "b" stays.
test("whatever a stranger's hero lacks or has wrong is mended or cut", () => {
  const items = Array.from({ length: 350 }, (_, index) => ({ id: `X${index}`, name: "Thing" }));
  const id = addBrought(host, {
    character: { name: "<b>Rowan", level: 99, hp: "many", conditions: {}, attacks: {} },
    items,
    qty: { X0: 250_000, X1: 2.7, X2: 0 },
    features: "none",
    gold: -5,
    xp: "x",
  });
  const seen = party.view(host, id);
  expect(seen.character).toMatchObject({ name: "bRowan", level: 20, conditions: [], attacks: [] });
  expect(seen.items).toHaveLength(300);
  expect(derive(seen).onHand).toMatchObject({ X0: 100_000, X1: 2, X2: 1 });
  expect(seen.ledger).toEqual([]);
});

// "constructor" is inherited by plain objects, so it shows that only a table's own names count as
// a class. "w99" lies past the end of the weapon list and leaves the slot out, while "mine" is
// followed to its new key, "c0".
test("a friend's choices count only where the tables have them", () => {
  expect(() => guestHero(host, { name: " " })).toThrow("Give your hero a name.");
  const made = guestHero(host, {
    name: "Odo",
    cls: "constructor",
    species: "Elf",
    order: ["STR", "STR"],
    choice: { main: "Immortality" },
    loadout: {
      kit: "warrior",
      weapon: "w99",
      armor: "mine",
      custom: [{ key: "mine", name: "Old coat", category: "Relic", qty: 5000 }, {}],
    },
  });
  expect(made).toMatchObject({ cls: "Fighter", species: "Elf", choice: { main: "Defense" } });
  expect(made.loadout).toEqual({
    kit: "warrior",
    armor: "c0",
    custom: [{ key: "c0", name: "Old coat", category: "Equipment", qty: 1000, props: "" }],
  });
  // The repeated Stealth counts once. Whether the two names are accepted or replaced, the pair
  // must differ.
  const rogue = { name: "Pia", cls: "Rogue", expertise: ["Stealth", "Stealth", "Perception"] };
  const [one, two] = guestHero(host, rogue).expertise!;
  expect(one).not.toBe(two);
});

// A number for `items` and an object for `ledger` are the wrong kind, so the old lists stay. The
// name inside `set` is ignored, because `character` is no slot there; "Hero" comes from the name
// in `char`, which is empty once stripped.
test.each(["H-001", "H-002"])("a friend's change to %s is taken field by field", (id) => {
  applyHeroChange(host, id, {
    set: { items: 5, ledger: {}, goldCarried: "x", character: { name: "No" }, ventures: [] },
    char: { name: " <> ", level: 35, goal: "Find the mill", hp: null },
  });
  const { character, items, ledger, meta } = party.view(host, id);
  expect(character).toMatchObject({ name: "Hero", level: 20, goal: "Find the mill" });
  expect(character.hp.max).toBeGreaterThan(0);
  expect([items, ledger, meta.goldCarried]).toEqual([[], [], 0]);
  expect(() => applyHeroChange(host, "H-009", {})).toThrow("That hero is not in this party.");
  const unsafe = JSON.parse('{"char":{"portrait":{"constructor":{}}}}');
  expect(() => applyHeroChange(host, id, unsafe)).toThrow("Unsafe object key");
});
