/*
 * Puts gear on and takes it off by each way the program has: equip called directly, the Game
 * Master's update, and the repair and migration of a stored hero. The tests build a hero with
 * heroWith, let the code change that state in place, then compare the slots, the items' locations,
 * and at times the attacks or the journal. Ids follow the order of building, worn pieces first and
 * the pack after them, so the first piece is EQ-001. A change to that numbering would break nearly
 * every expectation here.
 */
import { expect, test } from "vitest";
import { registerKeys } from "../keys/table";
import { applyUpdate as changeByUpdate } from "../update/apply";
import { itemKeys } from "../update/item-keys";
import { migrate, repair } from "./corrections";
import { equip } from "./equip";
import { applyUpdate, slotKey } from "./equip-key";
import { heroWith, type Piece } from "./samples";

registerKeys(...itemKeys);

const weapon = (name: string): Piece => ({ name, category: "Weapon" });
/**
 * Keyed by name, so a second item of the same name would hide the first; the tests that use it
 * give every item its own name.
 */
const places = ({ items }: ReturnType<typeof heroWith>) =>
  Object.fromEntries(items.map(({ name, location }) => [name, location]));

test("a weapon for two hands sends the shield back to the pack", () => {
  const state = heroWith({ mainHand: weapon("Mace"), offHand: { name: "Shield" } }, [
    weapon("Maul"),
  ]);
  // The Maul replaces the Mace in the main hand first. Only then does equip clear the off hand,
  // because a two-handed weapon leaves no hand for the Shield.
  expect(equip(state, "mainHand", "EQ-003")).toBe("Maul → Main hand");
  expect(state.character.equipped).toEqual({ mainHand: "EQ-003" });
  expect(places(state)).toEqual({ Mace: "Carried", Shield: "Carried", Maul: "Equipped" });
  expect(state.character.attacks.map(({ name }) => name)).toEqual(["Maul"]);
});

test("what the Game Master hands over as equipped goes into its slot, if that is free", () => {
  const state = heroWith({ mainHand: weapon("Mace") });
  const given = ["Shield", "Club"].map((name) => {
    const category = name === "Shield" ? "Armor" : "Weapon";
    return { name, category, qty: 1, location: "Equipped" };
  });
  changeByUpdate(state, { newItems: given });
  expect(state.character.equipped).toEqual({ mainHand: "EQ-001", offHand: "EQ-002" });
  // The Mace keeps the main hand, so the Club's location goes from the given Equipped to Carried.
  // Otherwise it would count as worn though no slot holds it.
  expect(places(state)).toEqual({ Mace: "Equipped", Shield: "Equipped", Club: "Carried" });
});

test("what an update brings can be put on at once, also where new things lie in the workshop", () => {
  const state = heroWith({}, [{ name: "Hat", location: "Forge" }]);
  state.campaign.modules = ["character", "business"];
  // The Cloak names no location and comes in the same update as its equip key, so it is set to
  // Carried before equip checks whether it is with the hero.
  changeByUpdate(state, { newItems: [{ name: "Cloak", qty: 1 }], equip: { cloak: "Cloak" } });
  expect(places(state)).toEqual({ Hat: "Forge", Cloak: "Equipped" });
  // The Hat is at the Forge and is not among the new items of this update, so nothing brings it to
  // the hero and the refusal stands.
  expect(() => changeByUpdate(state, { equip: { head: "Hat" } })).toThrow("isn't with the hero");
});

test("only rings and ammunition stand in two slots at once", () => {
  const state = heroWith({ mainHand: weapon("Mace"), ring1: { name: "Ring" } }, [
    { name: "Arrows", qty: 20 },
  ]);
  // A weapon moves instead of doubling: fillSlot deletes its old main hand entry. The ring and the
  // arrows below go into slots that may share an item.
  equip(state, "offHand", "EQ-001");
  equip(state, "ring2", "EQ-002");
  equip(state, "ammo", "EQ-003");
  const { equipped } = state.character;
  expect(equipped).toEqual({ offHand: "EQ-001", ring1: "EQ-002", ring2: "EQ-002", ammo: "EQ-003" });
  // Filling the ammo slot leaves the location alone, so the arrows stay in the pack while they are
  // in use.
  expect(places(state).Arrows).toBe("Carried");
  expect(equip(state, "ring1", null)).toBe("Ring emptied");
  // The same ring still stands in ring2; only when the last slot lets go of it, below, is it
  // Carried again.
  expect(places(state).Ring).toBe("Equipped");
  equip(state, "ring2");
  expect(places(state).Ring).toBe("Carried");
});

// One row for each refusal, in the order equip checks them: slot, item, fit, number left, place,
// and last the off hand beside a two-handed weapon.
test.each([
  ["tail", "EQ-001", "Unknown equipment slot: tail"],
  ["feet", "EQ-099", "Unknown item EQ-099"],
  ["feet", "EQ-002", "Mace does not belong in the Feet slot."],
  ["head", "EQ-003", "Hat: none left to equip"],
  ["cloak", "EQ-004", "Cloak isn't with the hero (Storage) — pick it up first"],
  ["offHand", "EQ-002", "Maul needs both hands — put it away before using the off hand"],
])("%s refuses %s, and nothing changes", (slot, id, sentence) => {
  const state = heroWith({ mainHand: weapon("Maul") }, [
    weapon("Mace"),
    { name: "Hat", qty: 0 },
    { name: "Cloak", location: "Storage" },
  ]);
  // equip works on the state itself, so a text copy from before is what shows that every check
  // comes ahead of the first write.
  const before = JSON.stringify(state);
  expect(() => equip(state, slot, id)).toThrow(sentence);
  expect(JSON.stringify(state)).toBe(before);
});

test("a repair puts back what it can, and skips what is refused", () => {
  const state = heroWith({
    mainHand: weapon("Maul"),
    head: { name: "Shield" },
    neck: { name: "Boots" },
  });
  state.character.equipped.cloak = "EQ-099";
  // The faults are cleared in the order of the slots, then the freed items are tried elsewhere.
  // The Boots find the feet empty; the Shield finds no place beside the two-handed Maul, gets no
  // line of its own for that, and leaves the armor class at 10.
  expect(repair(state)).toEqual([
    "Shield: cleared head (wrong slot)",
    "Boots: cleared neck (wrong slot)",
    "EQ-099: cleared cloak (missing item)",
    "Boots moved to Feet",
  ]);
  expect(state.character).toMatchObject({
    ac: 10,
    equipped: { mainHand: "EQ-001", feet: "EQ-003" },
  });
  expect(state.journal.at(-1)?.k).toBe("Reviewed equipment slots");
  const written = state.journal.length;
  // A second repair finds nothing to do, and must then write no journal entry either.
  expect([repair(state), state.journal.length]).toEqual([[], written]);
});

test("a stored hero's slots are brought to today's, and the journal tells", () => {
  const state = heroWith(
    {
      body: weapon("Shortsword"),
      mainHand: { name: "Scale mail" },
      cloak: { name: "Cloak", location: "Camp" },
      feet: { name: "Helmet" },
      head: { name: "Hat" },
    },
    [],
    { ac: 10 },
  );
  // An id without an item, a slot that doesn't exist and an empty id: all three go without a word
  // in the journal entry below.
  Object.assign(state.character.equipped, { shield: "EQ-099", tail: "EQ-001", waist: "" });
  const written = state.journal.length;
  migrate(state);
  // Shortsword (EQ-001) and Scale mail (EQ-002) each stood in the other's slot and change places.
  // The Hat keeps the head, so the Helmet is carried.
  expect(state.character.equipped).toEqual({ mainHand: "EQ-001", body: "EQ-002", head: "EQ-005" });
  expect(places(state).Helmet).toBe("Carried");
  expect(state.character.attacks.map(({ itemId }) => itemId)).toEqual(["EQ-001"]);
  expect(state.journal.slice(written)).toMatchObject([
    {
      k: "Equipment corrected",
      v: "Cloak unequipped (it's at Camp); Shortsword moved from Armor to Main hand; Scale mail moved from Main hand to Armor; Helmet taken out of the Feet slot (it doesn't go there)",
    },
  ]);
  const after = JSON.stringify(state);
  // Migrating again must change nothing, not even add a journal entry, since the whole state is
  // compared.
  expect(JSON.stringify(migrate(state))).toBe(after);
});

test("the slots of the earliest saves take their new names", () => {
  const state = heroWith({}, [weapon("Maul"), { name: "Chain mail" }, { name: "Shield" }]);
  const old = { weapon: "EQ-001", armor: "EQ-002", shield: "EQ-003" };
  state.character.equipped = old;
  migrate(state);
  // weapon becomes mainHand and armor becomes body. The old shield slot leaves no offHand behind,
  // because the Maul needs both hands.
  expect(state.character.equipped).toEqual({ mainHand: "EQ-001", body: "EQ-002" });
  expect(state.journal.at(-1)?.v).toBe("Shield put away (two-handed weapon)");
});

test("everyday words name the slots; a second ring takes the free finger", () => {
  const state = heroWith({ ring1: { name: "Ring" } });
  // "constructor" is a name that plain objects inherit; it must come out as no slot, just like
  // "tail". "ring" and "finger" move on to ring2 because ring1 is taken, while "ring1" is meant
  // literally.
  const words = [
    "Main hand",
    "CAPE",
    "left-hand",
    "constructor",
    "tail",
    "ring",
    "ring1",
    "finger",
  ];
  expect(words.map((word) => slotKey(word, state))).toEqual([
    "mainHand",
    "cloak",
    "offHand",
    undefined,
    undefined,
    "ring2",
    "ring1",
    "ring2",
  ]);
  // Without a hero there is no telling which finger is free, so the first one is named.
  expect(slotKey("ring")).toBe("ring1");
});

test("the Game Master's word equips, empties and asks", () => {
  const state = heroWith({ offHand: { name: "Shield" } }, [
    { name: "Grey cloak" },
    { name: "Brooch", props: "Hums" },
    { name: "Ring" },
    { name: "Signet ring" },
  ]);
  const lines: string[] = [];
  // The log lines arrive as markup objects; String turns them into text that can be compared.
  const log = { op: (line: object) => void lines.push(String(line)), warn: () => {} };
  // The order counts: "ring" fills the empty ring1, so "finger" then finds it taken and goes to
  // ring2. Items are named by id or, like the Signet ring, by name.
  const value = {
    cape: "EQ-002",
    offHand: null,
    trinket: "EQ-003",
    ring: "EQ-004",
    finger: "Signet ring",
  };
  applyUpdate(state, value, log);
  expect(lines).toEqual([
    "Equipment: Grey cloak → Cloak",
    "Equipment: Off hand emptied",
    "Brooch: choose its slot on the Equipment page (Equip asks where it goes)",
    "Equipment: Ring → Ring",
    "Equipment: Signet ring → Ring",
  ]);
  expect(state.character.equipped).toEqual({ cloak: "EQ-002", ring1: "EQ-004", ring2: "EQ-005" });
  // Nothing about the Brooch tells where it goes, so the wanted slot is only noted on the item and
  // the trinket slot stays empty.
  expect(state.items[2]).toMatchObject({ askSlot: "trinket", location: "Carried" });
  expect(() => applyUpdate(state, { tail: "EQ-002" }, log)).toThrow(
    'Unknown equipment slot "tail"',
  );
});
