/*
 * Sends whole update blocks through `core.applyUpdate` and checks both the lines it gives back and
 * the state it leaves. The bare import of the party's index is needed, since it registers the keys
 * "heroes", "give" and "companions" that these tests use. Parties come from `partyOf`, where the
 * first name has the keyboard and the ids count up from H-001. The campaign's own slots therefore
 * belong to the first hero, and another hero's are read through `view`.
 */
import { expect, test } from "vitest";
import type { CampaignState, GuildMember } from "../../campaign/record";
import { newItem } from "../actions/items";
import { core } from "../core";
import ".";
import { hero, view } from "../heroes/model";
import { partyOf } from "./samples";

/** The lines of an update, warnings with a mark before them. */
const apply = (state: CampaignState, update: object): string[] =>
  core.applyUpdate(state, update).map(({ text, warn }) => `${warn ? "! " : ""}${text}`);

// Here the hero changed is not the one at the keyboard, and is named by a first name in small
// letters.
test("each hero's changes land on that hero, under their name", () => {
  const state = partyOf("Ash", "Birch & Co");
  const lines = apply(state, {
    heroes: {
      birch: {
        gold: [{ desc: "Tip", change: 3 }],
        journal: "Sings for the guests.",
        contacts: [],
        time: null,
        upsert: { features: [{ name: "Song", effect: "Loud." }], quests: [{ title: "No" }] },
      },
      Nobody: { gold: [{ desc: "Tip", change: 3 }] },
      Ash: "fine",
    },
  });
  // The order is that of the work: journal first, then the unsupported fields, then the changes
  // themselves. A field is refused by its name, so the empty `contacts` and the null `time` are
  // warned about as well. The quest gets no line because `upsert` keeps only a hero's own
  // collections.
  expect(lines).toEqual([
    "Journal: Birch &amp; Co",
    '! Unsupported hero update field "contacts" for birch; it was not applied.',
    '! Unsupported hero update field "time" for birch; it was not applied.',
    expect.stringMatching(/^Birch &amp; Co: .*3 gp/),
    expect.stringMatching(/^Birch &amp; Co: .*Song/),
    '! No hero named "Nobody" in this party',
    "! The changes of Ash must be an object; they were not applied.",
  ]);
  const birch = view(state, "H-002");
  expect(birch.ledger).toMatchObject([{ desc: "Tip", change: 3 }]);
  expect(birch.features.at(-1)).toMatchObject({ name: "Song" });
  // These slots are Ash's and the campaign's, so they stay empty if nothing meant for Birch went
  // astray.
  expect([state.ledger, state.contracts]).toEqual([[], []]);
  // The journal keeps the plain "&"; only the line that reports it is escaped.
  expect(state.journal.at(-1)).toMatchObject({ k: "Birch & Co", v: "Sings for the guests." });
});

test("journal entries have their own title, or the hero's name", () => {
  const state = partyOf("Ash", "Birch");
  // An entry needs a heading or some words. The empty object, the empty text and null have neither
  // and leave no line, while a bare string counts as words under the hero's name.
  const entries = [
    { title: "A song", text: "Sung." },
    { v: "Only words" },
    {},
    "",
    null,
    "x".repeat(999),
  ];
  expect(apply(state, { heroes: { Birch: { journal: entries } } })).toEqual([
    "Journal: A song",
    "Journal: Birch",
    "Journal: Birch",
  ]);
  // The text of 999 characters is cut to the 900 that an entry may hold.
  expect(state.journal.at(-1)!.v).toHaveLength(900);
});

// Mistakes in a name or field only warn, but an error thrown by one of the hero's own keys passes
// through "heroes" to the caller.
test("one hero's bad change refuses the whole update", () => {
  const state = partyOf("Ash", "Birch");
  expect(() => apply(state, { heroes: { Birch: { xp: [{ activity: "Rest" }] } } })).toThrow(
    "XP updates need charXP or smithXP",
  );
});

test("a hero hands another an item, also by a first name and the name of the item", () => {
  const state = partyOf("Ash", "Birch Lee");
  newItem(state, { name: "Rope", qty: 1, location: "Carried" });
  const gift = (to: string, qty = 1): object => ({ from: "ash", to, itemId: "EQ-001", qty });
  const unclear = "! Transfer needs two exact, distinct hero names";
  // An unknown receiver and a gift to oneself both stop at the names. The third gift gets as far
  // as the stock, where two ropes are asked of one.
  expect(apply(state, { give: [gift("Cole"), gift("Ash"), gift("Birch Lee", 2)] })).toEqual([
    unclear,
    unclear,
    "! Transfer refused: unknown item or insufficient unreserved stock",
  ]);
  expect(apply(state, { give: gift("Birch Lee") })).toEqual(["1 × Rope: Ash → Birch Lee"]);
  // The item is looked up by name among the giver's things, so this works only after the rope has
  // reached Birch.
  const back = { from: "Birch", to: "Ash", item: "rope", qty: 1 };
  expect(apply(state, { give: back })).toEqual(["1 × Rope: Birch Lee → Ash"]);
  expect(() => apply(state, { give: [null] })).toThrow('Every entry of "give" must be an object.');
});

// One story in steps, each building on the one before. The name is trimmed and matched to the
// guild member whatever its capitals, and the member brings the level. `inParty` links the member
// to the hero until the companion leaves.
test("companions join, stay behind, come back and leave by the story", () => {
  const state = partyOf("Ash", "Birch");
  const member: GuildMember = { id: "M-1", name: "Wren", role: "Healer", level: 3 };
  Object.assign(state, { guild: { members: [member] } });
  expect(
    apply(state, { companions: { name: " wren", personality: "Kind", present: true } }),
  ).toEqual(["wren joins the party as a companion"]);
  const wren = hero(state, "H-003")!;
  expect(wren).toMatchObject({ companion: true, control: "gm", memberId: "M-1", notes: "Kind" });
  expect(view(state, "H-003").character).toMatchObject({ classPath: "Cleric", level: 3 });
  expect(member.inParty).toBe("H-003");

  // Wren is told of twice: the second entry has no `present`, yet still moves a companion who is
  // staying behind. The last entry has no name and gives no line, so five entries make four lines.
  const lines = apply(state, {
    companions: [
      { name: "Wren", present: false, location: "The mill", assignment: "Nurses" },
      { name: "Wren", location: "The inn", notes: "Tired" },
      { name: "Birch", present: false, location: "The mill" },
      { name: "Nobody", leave: true },
      { present: true },
    ],
  });
  expect(lines).toEqual([
    "wren: staying at The mill",
    "wren: staying at The inn",
    "! Birch is a player hero, not a companion",
    '! No companion named "Nobody"',
  ]);
  // The assignment comes from the first entry and outlives the second, which doesn't mention it.
  expect(wren).toMatchObject({ location: "The inn", assignment: "Nurses", notes: "Tired" });
  expect(apply(state, { companions: { name: "Wren", present: true } })).toEqual([
    "wren: with the party",
  ]);
  // Coming back ends the task as well as the stay.
  expect(wren.assignment).toBe("");
  expect(apply(state, { companions: { name: "Wren", leave: true } })).toEqual([
    "wren leaves the party",
  ]);
  expect(member).not.toHaveProperty("inParty");
  // The text "no" is refused outright, since any non-empty text would count as true.
  expect(() =>
    apply(state, { companions: { name: "Rook", present: "no", location: "The inn" } }),
  ).toThrow("Presence must be true or false.");
});

const LOOT = { desc: "Loot", change: 12 };
/**
 * The same sum as the loot under another description, which the cases below expect to be taken for
 * a repeat of it.
 */
const SUM = { desc: "Told in the story", change: 12 };
const DRINK = { name: "Potion", qty: -1 };

// A total of 12 means the gold was booked once, 24 twice. The same sum for "Pay" is a second
// reason and counts, and so do two equal entries within one list. Five potions become four when
// the drink is told once by name and once by id. Birch's loot is no repeat of Ash's, and it
// doesn't show in the total because that is read from Ash's ledger.
test.each<[what: string, update: object, gold: number, potions: number]>([
  ["beside and under the name", { gold: [LOOT], heroes: { Ash: { gold: [LOOT] } } }, 12, 5],
  ["once as a sum alone", { gold: [LOOT], heroes: { Ash: { gold: [SUM] } } }, 12, 5],
  ["under both names", { heroes: { Ash: { gold: [SUM] }, "Ash Reed": { gold: [LOOT] } } }, 12, 5],
  [
    "for two reasons",
    { gold: [LOOT], heroes: { Ash: { gold: [{ ...LOOT, desc: "Pay" }] } } },
    24,
    5,
  ],
  ["twice in one list", { heroes: { Ash: { gold: [SUM, SUM] } } }, 24, 5],
  [
    "a drink",
    { items: [DRINK], heroes: { Ash: { items: [{ itemId: "EQ-001", qty: -1 }] } } },
    0,
    4,
  ],
  ["another's drink", { gold: [LOOT], heroes: { Birch: { gold: [LOOT] } } }, 12, 5],
])("what a reply tells twice happens once: %s", (_, update, gold, potions) => {
  // The full name is "Ash Reed", so that "Ash" and "Ash Reed" are two keys for one hero.
  const state = partyOf("Ash Reed", "Birch");
  newItem(state, { name: "Potion", qty: 5 });
  apply(state, update);
  expect(state.ledger.reduce((sum, { change }) => sum + change, 0)).toBe(gold);
  expect(core.derive(state).onHand["EQ-001"]).toBe(potions);
});

// The second update leaves out "(1 use)" and must still find the feature. A single match with
// `usesMax` 1 shows that it was changed in place, not added again.
test("a feature is called without its count", () => {
  const state = partyOf("Ash");
  apply(state, { features: [{ name: "Action Surge (1 use)", usesMax: 1, usesLeft: 1 }] });
  apply(state, { features: [{ name: "Action Surge", usesLeft: 0 }] });
  const surges = state.features.filter(({ name }) => name.startsWith("Action Surge"));
  expect(surges).toMatchObject([{ usesMax: 1, usesLeft: 0 }]);
});
