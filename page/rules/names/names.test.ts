/*
 * Tests the name rules through the same `names` object that the program uses. It starts with how a
 * name is cut into comparable words, because the later checks for worn-out, repeated and used
 * names rest on that. Then come the contents of the bank, the batch for each era, the way each
 * culture builds a name, and the memory of used names in a campaign and on the device. A fresh
 * disk goes in before each test, since noteUsed leaves words behind.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { migrate } from "../../campaign/migrate";
import { smallSave } from "../../campaign/migrate/samples";
import type { CampaignState } from "../../campaign/record";
import { SPARE_NAMES } from "../creation/quick-name";
import { names } from ".";

let disk: Disk;
beforeEach(() => {
  disk = insertDisk();
});

/**
 * `parts` is spread last, so a `campaign` inside it would replace the one that carries the era.
 */
const campaign = (era: string, parts: object = {}): CampaignState =>
  migrate(smallSave({ campaign: { id: "one", setting: { era } }, ...parts }));

/**
 * Cut by the same tokens as the names they are compared with, so that case and punctuation can't
 * hide a match.
 */
const worn = new Set(names.tokens(`${names.AVOID.fantasy}, ${names.AVOID.modern}`));

// Titles, "of", "the" and "3rd" fall away, while apostrophes and hyphens stay inside a word. Words
// of two letters are dropped as well, so "Li Wu" leaves nothing to compare.
test.each([
  ["Captain Edwin Hale", "edwin hale"],
  ["Conor O'Fallon", "conor o'fallon"],
  ["Iddin-Sin of Uruk", "iddin-sin uruk"],
  ["“Red” Ana, the 3rd", "red ana"],
  ["Li Wu", ""],
])("the words of %s", (name, words) => {
  expect(names.tokens(name).join(" ")).toBe(words);
});

test("no name of the bank and no spare one is worn out", () => {
  // A culture without `sur` or `by` puts undefined in here, which join turns into an empty string.
  const lists = Object.values(names.CULTURES).flatMap(({ m, f, sur, by }) => [m, f, sur, by]);
  const bank = lists.join(" ").replaceAll("_", " ");
  const found = names.tokens(`${bank} ${SPARE_NAMES}`).filter((word) => worn.has(word));
  expect(found).toEqual([]);
  // The totals are fixed numbers, so each change to a list of names has to be matched here.
  expect(names.stats()).toMatchObject({ given: 1612, families: 803 });
});

// "constructor" is no era, but every plain object inherits a property of that name. Looking it up
// must not take the inherited function for a list of cultures.
test.each([
  ["prehistoric", 8, 0],
  ["ancient", 8, 0],
  ["medieval", 6, 3],
  ["sail", 8, 0],
  ["industrial", 8, 0],
  ["modern", 8, 0],
  ["constructor", 8, 0],
])(
  "the %s era gives %i names, men's and women's, and %i of other peoples",
  (era, count, others) => {
    const fresh = names.pick(campaign(era));
    expect(fresh).toHaveLength(count + others);
    // The names from the era's own cultures come first, by turns a man's and a woman's; those of
    // other peoples follow and are left out of this check.
    const genders = fresh.slice(0, count).map(({ g }) => g);
    expect(genders.join("")).toBe("mf".repeat(count / 2));
    const words = fresh.flatMap(({ name }) => names.tokens(name));
    // No word may come twice in a batch, so two people can't share a family name either.
    expect(new Set(words).size).toBe(words.length);
  },
);

test("each culture builds its names in its own way", () => {
  // With every draw at 0, the first entry that is still allowed wins, which makes the names
  // predictable.
  vi.spyOn(Math, "random").mockReturnValue(0);
  const full = (culture: keyof typeof names.CULTURES, g: "m" | "f", ...blocked: string[]) =>
    names.one(culture, g, new Set(blocked))?.name;
  // The first man is Arnbjorn, so his father has to be the next on the list: nobody is called
  // after himself.
  expect(full("north", "m")).toBe("Arnbjorn Bersisson");
  expect(full("north", "f")).toBe("Asa Arnbjornsdottir");
  expect(full("jade", "m")).toBe("Bai Bowen");
  expect(full("tiefling", "f", "azeria")).toBe("Aktaria");
  expect(full("steppe", "m")).toBe("Arslan of the Khar Us");
  const everyWoman = names.tokens(names.CULTURES.orc.f);
  // With every woman's name blocked, there is no name at all rather than a repeated one.
  expect(full("orc", "f", ...everyWoman)).toBeUndefined();
});

test("whoever is known or has spoken keeps their name, in other campaigns too", () => {
  // Fenwick is a family name in the bank, but here it belongs to a place, so it must not count as
  // used. An `aka` does count, without its "Old".
  const contacts = [
    { id: "NPC-001", name: "Captain Tobin Marsh", aka: ["Old Wat"] },
    { id: "LOC-001", name: "Fenwick" },
  ];
  const state = campaign("medieval", {
    story: { contacts },
    saga: { turns: [{ role: "gm", text: '[[Osric Quill|m|old]] "Hm."' }] },
  });
  // "wumple" comes from the sample save itself, as the bare campaign further down has it too.
  expect(names.used(state)).toEqual(new Set(["osric", "quill", "wumple", "tobin", "marsh", "wat"]));
  // Edith speaks only after used has been asked once, so the next call has to notice the new turn.
  // forPrompt then carries her name to the device's list.
  state.saga.turns.push({ role: "gm", text: '[[Edith|f|old]] "No."' } as never);
  expect(names.forPrompt(state)).toMatch(/^NAMES FOR NEW PEOPLE: .* worn-out names: Elara, /);
  const other = campaign("medieval");
  other.campaign.uid = "other";
  // Another campaign doesn't count these names as its own; only the device's list remembers them.
  expect(names.used(other)).toEqual(new Set(["wumple"]));
  expect(names.deviceUsed()).toContain("edith");
});

test("the device's list keeps its newest words, and one that can't be read stays as it is", () => {
  names.noteUsed(Array.from({ length: 4000 }, (_, index) => `w${index}`));
  // "w0" is known already and keeps its old place at the front. "new" makes 4001 words, so the
  // oldest one, "w0", drops out and "w1" comes first.
  names.noteUsed(["w0", "new"]);
  const known = [...names.deviceUsed()];
  expect([known.length, known[0], known.at(-1)]).toEqual([4000, "w1", "new"]);
  disk.unreadable = true;
  // Nothing may be written while the list can't be read: starting again from an empty one would
  // leave only "later" in place of the 4000 words.
  names.noteUsed(["later"]);
  expect(names.deviceUsed().size).toBe(0);
  disk.unreadable = false;
  expect(names.deviceUsed().size).toBe(4000);
});
