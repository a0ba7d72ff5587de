/*
 * Tests how update blocks are read, previewed, committed and undone, from one large block down to
 * single odd values. A preview yields a log and a next state and leaves the open campaign alone;
 * only a commit changes it, and undo has to restore the same text. Small blocks are listed in a
 * table with the lines they must tell, and groups of cases follow for coin, conditions and
 * escaping. The last part sends broken text and garbled blocks, which may be refused but must
 * leave no trace.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { type Random, seededRandom } from "../../../tests/fixtures/random";
import { isRecord, type Loose } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { purseOf } from "../../campaign/figures/ledger";
import { get, stateText } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { core } from "../core";
import { openParty, told, wholeBlock } from "./samples";

let state: CampaignState;

beforeEach(() => {
  // A stopped clock: the time of a save is part of its text.
  vi.useFakeTimers({ now: 0 });
  // Each test gets its own campaign, so commits in one can't reach the next.
  state = openParty();
});

test("a reply with thirty keys lands line by line, is taken back at once, and never lands twice", () => {
  // Has to come after openParty, because the block names the foes of this campaign's encounter.
  const block = wholeBlock(state);
  const before = stateText();
  const { log, next, duplicate } = core.previewUpdate(block);
  expect(Object.keys(block).length).toBeGreaterThanOrEqual(30);
  // The lines follow the order in which keys are applied, not the order in the block: rest stands
  // before combat here, as it must if the new fight is to begin after the night. The coin can be
  // followed through them: 15 gp less 2 sp is 14.8, less the 5 gp stored is 9.8, which the defeat
  // drops. The cache of that defeat is then recovered within the same reply.
  expect(told(log)).toEqual([
    "Campaign location updated",
    "! Ignored meta.savedAt — the app manages that itself",
    "New place on the map: Old bridge",
    "Character: hp, conditions",
    "New feature Rage",
    "New item EQ-003 Pie ×2",
    "-1 Torch (Burnt down)",
    "Reserved 1 item of Torch",
    "Held 1 item of Rope for COM-001",
    "−2 sp — Toll",
    "5 gp → stored gold",
    "Skill track added: Fishing (levels 1–20, 1 milestones)",
    "XP: +10 character +120 Fishing — A fine catch",
    "Fishing level 2! Nets",
    "Quest started: The lost mine — The map lies under the mill",
    "contacts: added NPC-001",
    "! contacts: NPC-009 not found",
    "DEFEAT: −1 character XP, 3 carried item(s) and 9.8 gp dropped into CACHE-001; respawn Day 5 8:00 a.m.",
    "Recovered cache CACHE-001",
    "Rope → Hidden: under the bridge",
    "Cole joins the party as a companion",
    "Ash drank: water 100% → 100%",
    "Long rest — HP, Hit Dice, abilities and spell slots restored (clock +8 hr)",
    "Encounter XP reviewed: +25 per participant",
    "Combat begins — see the Combat tab",
    "Wolf in the fight (HP 11, AC 10)",
    "1 × Torch: Ash → Birch",
    "Journal: Birch",
    "Birch: +3 gp — A find",
    "Journal: The bridge",
    "Checkpoint saved: Chapter two",
  ]);
  // The preview worked on something other than the open campaign, whose text is unchanged.
  expect({ duplicate, text: stateText() }).toEqual({ duplicate: null, text: before });

  core.commitUpdate(next, "GM: A long day.");
  // The defeat moves the clock to 8:00 a.m. on Day 5, and the long rest adds eight hours, hence
  // 4:00 p.m.
  expect(get().meta).toMatchObject({ day: 5, time: "4:00 p.m.", lastSession: "A long day." });
  // The snapshot holds the state before the commit, so it still shows Day 4.
  expect(core.snapshots().at(-1)).toMatchObject({ label: "Before: GM: A long day.", day: 4 });
  // The committed block is recognized by its updateId when it is sent a second time.
  expect(core.previewUpdate(block).duplicate).toMatchObject({ uid: "GM-7" });

  expect(core.undo()).toBe("GM: A long day.");
  // Undo must restore the whole text, not just the fields checked above.
  expect(stateText()).toBe(before);
});

/** What each block tells; what comes after "refused:" refuses it whole. */
const BLOCKS: [block: Loose, ...lines: string[]][] = [
  [{ rolls: [], options: ["Wait"], scene: "forest", mood: "calm", contracts: [{}], nonsense: 1 }],
  [{ time: { advanceMinutes: 90 } }, "Clock advanced to Day 4, 10:30 a.m."],
  [{ meta: { time: "9:00 p.m." } }, "Clock advanced to Day 4, 9:00 p.m."],
  [
    { time: { advanceMinutes: 90 }, rest: "short" },
    "refused: Rest already advances the clock. Remove the separate time advance from this update.",
  ],
  [
    { time: { day: 5, time: "7:00 a.m." }, rest: "long" },
    "Clock advanced to Day 4, 11:00 p.m.",
    "Long rest — HP, Hit Dice, abilities and spell slots restored (clock +8 hr)",
  ],
  [
    { time: { time: "11:00 a.m." }, rest: "long" },
    "refused: Rest already advances the clock. Remove the separate time advance from this update.",
  ],
  [{ meta: { location: "  " } }, "refused: A current location is required."],
  [{ meta: { goldCarried: -5 } }, "Carried gold set to 0 gp"],

  [{ character: null }, "refused: Character changes must be an object."],
  [{ character: { hp: 30 } }, "Character: hp"],
  [{ character: { hp: { max: 5 } } }, "refused: Ash: HP outside valid range."],
  [{ character: { hp: { cur: "plenty" } } }, "refused: Invalid hp.cur: send a finite number."],
  [
    {
      character: { conditionNotes: null, spellcasting: null, equipped: null },
      gold: { change: 1, desc: "Toll" },
    },
    "+1 gp — Toll",
  ],
  [
    { character: { equipped: "longsword", ac: 15 } },
    "! Character equipped could not be read and stays as it was.",
    "Character: ac",
  ],
  [{ character: { name: " " } }, "refused: A hero name must be nonempty text."],
  [
    { character: { name: "birch" } },
    "refused: Party hero names must be distinct so updates reach the right person.",
  ],
  [{ character: { saveProfs: "Strength; d.e.x" } }, "Character: saveProfs"],
  [{ character: { saveProfs: ["Luck"] } }, "refused: Unknown saving throw proficiency entry."],
  [{ character: { expertise: 4 } }, "refused: expertise must be a list."],
  [{ character: { abilities: { str: 14, Strength: 14 } } }, "Character: abilities"],
  [{ character: { abilities: { str: 14, Strength: 15 } } }, "refused: Conflicting ability scores."],
  [
    { character: { class: "Wizard" } },
    "refused: A class label alone does not rebuild a hero. Use rebuildClass with the confirmed class skills and choices, or Character → Correct class.",
  ],
  [
    { character: { survival: { food: 0 } } },
    "! Survival reserves are calculated by the app; use the survival controls to consume supplies.",
  ],

  [
    { newItems: { id: "EQ-001", name: "torch", qty: 2 } },
    "! EQ-001 Torch already exists — added 2 instead of creating it again",
  ],
  [
    { newItems: { id: "EQ-001", name: "Crown", qty: 1 } },
    '! ID EQ-001 already belongs to "Torch" — "Crown" saved as EQ-003 instead',
    "New item EQ-003 Crown ×1",
  ],
  [{ newItems: [{ name: "Pie" }] }, "refused: newItems.qty must be an explicit finite number."],
  [
    { items: [{ itemId: "EQ-001", qty: 1 }], materials: [{ itemId: "EQ-002", qty: 1 }] },
    "+1 Torch (Acquired)",
  ],
  [
    { items: [1, 2].map(() => ({ itemId: "EQ-001", qty: -1, eventId: "E-1" })) },
    "-1 Torch (Consumed)",
    "! Skipped item event E-1 — already recorded",
  ],
  [{ items: [{ itemId: "EQ-001", qty: -10 }] }, "refused: Ash: insufficient unreserved Torch"],
  [
    { hold: [{ itemId: "EQ-001", contract: "COM-001", qty: 10 }] },
    "! Only 9 free Torch to hold for COM-001",
    "Held 10 item of Torch for COM-001",
  ],
  [
    { move: [{ name: "rope", to: "backpack" }, { id: "EQ-9" }] },
    "Rope → Carried",
    "! Cannot move unknown item EQ-9",
  ],
  [{ move: [null] }, 'refused: Every entry of "move" must be an object.'],

  [{ gold: [{ desc: "A reward", change: "1,200" }] }, "+1,200 gp — A reward"],
  [{ gold: [{ desc: "A reward", sp: 25 }] }, "+2 gp 5 sp — A reward"],
  [
    { gold: [{ desc: "Paid 8 copper", change: -0.8 }] },
    '! Read "8 copper" as 8 cp, not 8 sp',
    "−8 cp — Paid 8 copper",
  ],
  [{ gold: [{ desc: "Sold 8 copper nails", change: "8 gp" }] }, "+8 gp — Sold 8 copper nails"],
  [{ gold: [{ change: "-5 nuggets" }] }, "refused: gold.change must be an explicit finite number."],
  [{ gold: [{ change: "5-10" }] }, "refused: gold.change must be an explicit finite number."],
  [{ gold: [{ change: -50 }] }, "refused: Ash: spending exceeds available money."],
  [{ moveGold: "all" }, "! No gold moved: nothing in stored gold"],
  [{ moveGold: { gp: 20, to: "strongbox" } }, "15 gp → stored gold (only 15 gp was there)"],

  [{ xp: { activity: "A theft", smithXP: -10 } }, "XP: -10 smithing — A theft"],
  [
    { xp: [{ activity: "Fishing" }] },
    'refused: XP updates need charXP or smithXP (or a skill "track" with "xp").',
  ],
  [
    { tracks: [{ name: " " }, { name: "Luck", remove: true }] },
    "! A skill track needs a name",
    "! No skill track called Luck to remove",
  ],
  [{ upsert: { weapons: [{ id: "W-1" }] } }, '! Unknown collection "weapons"'],
  [{ rest: { type: "long", minutes: 0 } }, "refused: Invalid rest minutes."],
  [{ rest: "nap" }, "refused: Rest type must be short or long."],
  [{ rest: "Short rest" }, "Short rest — short-rest abilities and pact slots back"],
  [{ recoverCache: "CACHE-009" }, "! No open cache CACHE-009"],
  [{ defeat: 0, settleCombat: 0 }],
  [{ journal: ["It rains.", {}] }, "Journal: Note", "Journal: Note"],
  [{ summary: "Done." }, "Checkpoint saved: Day 4 — 9:00 a.m."],
  [
    { heroes: { Birch: { xp: [{}] } } },
    'refused: XP updates need charXP or smithXP (or a skill "track" with "xp").',
  ],
];

/**
 * Names the purse outright, so the payment or income belongs to the carried coin whatever else the
 * campaign holds.
 */
const paid = (change: number) => [{ desc: "The market", change, purse: "carried" }];

// Every block is only previewed. A told time is the end of a rest: for Day 5, 7:00 a.m. the clock
// first goes to 11:00 p.m. on Day 4, and the eight hours do the rest. The case of 11:00 a.m. is
// refused, as only two hours lie between it and the opening 9:00.
test.each(BLOCKS)("%j", (block, ...lines) => {
  let found: string[];
  try {
    found = told(core.previewUpdate(block).log);
  } catch (error) {
    // The cast checks nothing at run time. An unexpected error would show up here as a "refused:"
    // line with its own message and fail the comparison.
    found = [`refused: ${(error as Refusal).message}`];
  }
  expect(found).toEqual(lines);
});

// The two numbers are the carried and the stored coin at the end, starting from 15 and 60. Paying
// 25 and fetching 40 gives 15 - 25 + 40 = 30 carried and 20 stored, although the pocket alone
// couldn't have paid. Fetching 69 after earning 9 takes all 60 + 9, which makes 84. Spending 40
// without naming a purse leaves the pocket at 15 and lowers the store to 20.
test.each<[string, Loose, number, number]>([
  ["taken out and spent", { gold: paid(-25), moveGold: { gp: 40, to: "carried" } }, 30, 20],
  ["earned and put away", { gold: paid(40), moveGold: { gp: 40, to: "stored" } }, 15, 100],
  ["kept for the hero and fetched", { gold: [{ change: 9 }], moveGold: { gp: 69 } }, 84, 0],
  ["earned by someone without a strongbox", { gold: [{ change: 9 }] }, 24, 60],
  ["spent beyond the pocket", { gold: [{ change: -40 }] }, 15, 20],
  ["all of it fetched and some spent", { gold: paid(-25), moveGold: "all" }, 50, 0],
])("coin that is %s lies where the story left it", (_way, block, carried, forge) => {
  // Raising the opening gold by 60 leaves the 15 carried as they are and puts the 60 in the store.
  core.commit("Savings", ({ meta }) => {
    meta.openingGold += 60;
  });
  expect(purseOf(core.previewUpdate(block).next)).toMatchObject({ carried, forge });
});

// The hero starts with 9 hit points and no conditions. Falling to 0 adds "Unconscious" after the
// conditions sent, unless "Dead" is among them; falling to 1 adds nothing.
test.each([
  [{ hp: { cur: 0 } }, ["Unconscious"]],
  [{ hp: { cur: 0 }, conditions: ["Prone"] }, ["Prone", "Unconscious"]],
  [{ hp: { cur: 0 }, conditions: ["Dead"] }, ["Dead"]],
  [{ hp: { cur: 1 } }, []],
])("after %j the hero is %j", (character, conditions) => {
  // The order counts too, since toEqual compares lists entry by entry.
  expect(core.previewUpdate({ character }).next.character.conditions).toEqual(conditions);
});

test("what a business earns lies in its strongbox, unless the reply says otherwise", () => {
  // The void drops the new length that push returns, so the callback gives nothing back.
  core.commit("Business", ({ campaign }) => void campaign.modules.push("business"));
  const { next } = core.previewUpdate({ gold: [{ change: 9 }, { change: 2, purse: "carried" }] });
  // The 9 gp without a purse go to the strongbox, and the 2 gp marked as carried raise 15 to 17.
  expect(purseOf(next)).toMatchObject({ carried: 17, forge: 9 });
});

test("the log is markup in which every value is escaped", () => {
  const { log } = core.previewUpdate({ newItems: [{ name: '<img src="x">', qty: 1 }] });
  // Reads the raw markup instead of going through told, which would turn it back into plain text.
  // The log's own bold tags stay, while angle brackets and quotes from the item's name are
  // escaped.
  expect(log[0]!.text.text).toBe("New item <b>EQ-003</b> &lt;img src=&quot;x&quot;&gt; ×1");
});

describe("whatever the model sends", () => {
  // Well-formed JSON whose only difficulty is its depth, so a refusal can't be put down to bad
  // syntax.
  const nested = (depth: number): string => `{"a":${"[".repeat(depth)}${"]".repeat(depth)}}`;
  const long = "9".repeat(100_000);

  // The cases are text, not objects, because some faults exist only there. In JSON, "__proto__"
  // becomes an ordinary key, while in an object literal it would set the prototype.
  test.each([
    ["cut off", '{"gold":[{"desc":"Toll","change":-1}'],
    ["no object", "[1, 2, 3]"],
    ["forbidden keys", '{"character":{"__proto__":{"level":20}}}'],
    ["nested without end", nested(50_000)],
    ["wrong types", '{"gold":"much","items":7,"character":[],"combat":"yes"}'],
    ["numbers as words", '{"items":[{"itemId":"EQ-001","qty":"two"}]}'],
    ["an endless number", '{"gold":[{"desc":"Hoard","change":1e307}]}'],
    ["unknown ids", '{"items":[{"itemId":"EQ-777","qty":-1}]}'],
    ["a hundred thousand digits", `{"gold":[{"desc":"${long}","change":"${long} gp x"}]}`],
    ["a hundred thousand blanks", `\`\`\`tolve-update${" ".repeat(100_000)}`],
    ["a hundred thousand commas", `{${",".repeat(100_000)}`],
  ])("%s: refused, and nothing changes", (_fault, text) => {
    const before = stateText();
    // Parsing and previewing share one callback, so either step may refuse. Any other error, such
    // as a stack overflow from the deep nesting, fails the test.
    expect(() => core.previewUpdate(core.parseUpdate(text))).toThrow(Refusal);
    // The open campaign itself is turned into text here, so a change made to the object in place
    // would show.
    expect(JSON.stringify(get())).toBe(before);
  });

  test("a condition of a hundred thousand blanks doesn't hold up the page", () => {
    // A long run of blanks between two words is slow for a pattern that tries every way to split
    // it. The value is odd but readable, so it must land.
    const conditions = `Prone${" ".repeat(100_000)}now`;
    expect(told(core.previewUpdate({ character: { conditions } }).log)).toEqual([
      "Character: conditions",
    ]);
  });

  // Values that trip careless code: an object that throws when it is made a string, 1e308, which
  // overflows when doubled, and "constructor", a name that plain objects inherit.
  const ODD: unknown[] = [
    { toString: 1, valueOf: null },
    7,
    null,
    true,
    0,
    -3,
    1e308,
    "",
    "x",
    "12",
    "constructor",
    "Ash",
    [],
    {},
    [null],
    [{}],
  ];

  /** The block with some of its values lost, doubled or turned into something else. */
  function garbled(random: Random, value: unknown, depth = 0): unknown {
    // The depth check spares the outermost value, so the result is always a record and never one
    // of the odd values.
    if (depth && random.below(14) === 0) return random.pick(ODD);
    if (Array.isArray(value)) {
      const entries = value.map((entry) => garbled(random, entry, depth + 1));
      // A 0 doubles the list, which sends the same entries, ids included, twice in one block.
      return random.below(6) ? entries : [...entries, ...entries];
    }
    if (!isRecord(value)) return value;
    // A 0 drops the field, so about a quarter of them go missing on every level.
    const kept = Object.entries(value).filter(() => random.below(4));
    return Object.fromEntries(kept.map(([key, inner]) => [key, garbled(random, inner, depth + 1)]));
  }

  test("lands and is taken back without a trace, or is refused", () => {
    // Silences the console and collects its errors, which must still be none at the end.
    const faults = vi.spyOn(console, "error").mockReturnValue();
    const keys = Object.entries(wholeBlock(state));
    const before = stateText();
    const landed = { yes: 0, no: 0 };
    // The seed fixes both the choice of keys and the garbling, so the number in a failure message
    // is enough to repeat that run.
    for (let seed = 1; seed <= 600; seed++) {
      const random = seededRandom(seed);
      // Keeps about one key in eight, some four of the 32. With the whole block, nearly every run
      // would hold a fault and be refused.
      const some = Object.fromEntries(keys.filter(() => random.below(8) === 0));
      const block = garbled(random, some);
      try {
        // A refusal in the preview skips both commit and undo, so undo is reached only when there
        // is something to take back.
        core.commitUpdate(core.previewUpdate(block).next);
        core.undo();
        landed.yes++;
      } catch (error) {
        // Refusing is a proper outcome, but any other kind of error means that odd input got past
        // the checks.
        expect(error, `seed ${seed}`).toBeInstanceOf(Refusal);
        landed.no++;
      }
      // Stands after the try, so it holds for landed and refused blocks alike, and every seed
      // starts from the same campaign.
      expect(stateText(), `seed ${seed}: ${JSON.stringify(block)}`).toBe(before);
    }
    expect(faults.mock.calls).toEqual([]);
    // Keeps the test meaningful: if nearly all blocks were refused, or nearly none, one of the two
    // paths would hardly be tried. Each needs at least 101 of the 600 runs.
    expect(Math.min(landed.yes, landed.no)).toBeGreaterThan(100);
  });
});
