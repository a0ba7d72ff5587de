/*
 * Sends the Game Master's replies, in the many loose forms a model may write them, through
 * `record` and checks what comes of them. A fixture game starts before each test; `hear` records
 * one reply as its hero's and hands back the turn, whose changes, warnings, options, rolls or
 * refusal are compared. Where the wording of a change is not proof enough, the test then reads the
 * campaign through `core.get()`, which `record` has altered by then. Most tests hold that a plain
 * meaning is taken; one table holds that a doubtful one leaves the purse as it was and waits.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import type { GameMasterTurn } from "../../campaign/record";
import { core } from "../../rules/core";
import "../../rules/gear";
import { record } from "./record";

/**
 * Records as H-001, so “you” and changes without a hero's name fall on Aster. The `!` holds
 * because the replies here all give a turn; no test looks at the time or the usage.
 */
const hear = (text: string): GameMasterTurn =>
  record(text, { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;

// The expected figures count from this start: Day 4, 9:15 a.m., 9 of 12 hit points, and no item
// yet, so that the first new one becomes EQ-001.
beforeEach(() => {
  play("Aster");
});

/**
 * `toMatchObject` wants an array's exact length, so one entry here also proves that the Net came
 * in only once, and the empty warnings that the mending went unremarked.
 */
const NET = { changes: ["New item EQ-001 Net ×1"], warnings: [] };
const TIP = { changes: ["+5 gp — Tip"], warnings: [] };
/**
 * Kept as raw text and not as an object, because the first rows put it into a reply without a
 * fence or with a wrongly placed tag, which `replyWith` would not write.
 */
const tip = '{"gold": [{"desc": "Tip", "change": 5}]}';

// Each row is a title, a whole reply and the part of the turn that matters. Clock rows add to
// 9:15: “half an hour” gives 9:45, "1 hour 15 min" 10:30. “dawn” is 6:00 and already past, so it
// is dropped while the gold beside it still counts. "2 Owls" splits into 2 and “Owl”. A signed "+5
// gp" is a change and gets a stock description. For a rest, the 60 minutes are left out, since the
// rest moves the clock by itself.
test.each<[how: string, reply: string, got: Partial<GameMasterTurn>]>([
  ["no fence", `Rain.\n\n${tip}`, { text: "Rain.", ...TIP }],
  ["words after it", `Rain.\n${tip}\nWhat now?`, { text: "Rain.\n\nWhat now?", ...TIP }],
  [
    "its tag on the line above",
    `Rain.\n**tolve-update**\n\`\`\`json\n${tip}\n\`\`\``,
    { text: "Rain.", ...TIP },
  ],
  ["trailing commas", replyWith('{"gold": [{"desc": "Tip", "change": 5,},],}', "Rain."), TIP],
  ["a plus sign", replyWith('{"gold": [{"desc": "Tip", "change": +5}]}'), TIP],
  ["no quotes, and a comment", replyWith("{gold: [{desc: 'Tip', change: 5}] // a tip\n}"), TIP],
  [
    "two blocks",
    `${replyWith(tip)}\n${replyWith('{"options": ["Wait"]}', "")}`,
    { ...TIP, options: ["Wait"] },
  ],
  ["a hedged number", replyWith({ gold: [{ desc: "Tip", change: "about 5" }] }), TIP],
  ["money of another age", replyWith({ gold: [{ desc: "Tip", change: "+5 credits" }] }), TIP],
  [
    "minutes with their word",
    replyWith({ time: { advanceMinutes: "about 15 minutes" } }),
    { changes: ["Clock advanced to Day 4, 9:30 a.m."] },
  ],
  [
    "a time in words",
    replyWith({ time: "half an hour" }),
    { changes: ["Clock advanced to Day 4, 9:45 a.m."] },
  ],
  [
    "no time at all",
    replyWith({ gold: "+5 gp", time: { advanceMinutes: "a while" } }),
    { warnings: [] },
  ],
  [
    "hours and minutes",
    replyWith({ advanceMinutes: "1 hour 15 min" }),
    { changes: ["Clock advanced to Day 4, 10:30 a.m."] },
  ],
  [
    "what is left of how much",
    replyWith({ character: { hp: "5/12" } }),
    { changes: ["Character: hp"] },
  ],
  [
    "a foe as a rulebook prints it",
    replyWith({ combat: { foes: [{ name: "Thug", hp: "32 (5d8+10)", ac: "11 (leather)" }] } }),
    { changes: expect.arrayContaining(["Thug in the fight (HP 32, AC 11)"]) },
  ],
  ["a number as a word", replyWith({ gold: [{ desc: "Tip", change: "five" }] }), TIP],
  [
    "a change without its record",
    replyWith({ gold: "+5 gp" }),
    { changes: ["+5 gp — Told in the story"] },
  ],
  ["a name for an item", replyWith({ newItems: ["Net"] }), NET],
  ["an item without a number", replyWith({ newItems: { name: "Net" } }), NET],
  ["hit points beside the sheet", replyWith({ hp: 5 }), { changes: ["Character: hp"] }],
  ["a new thing among the changes", replyWith({ items: [{ name: "Net", qty: 1 }] }), NET],
  [
    "things sorted by what became of them",
    replyWith({ inventory: { add: [{ item: "Net", quantity: 2 }], remove: ["Net"] } }),
    { changes: ["New item EQ-001 Net ×2", "-1 Net (Consumed)"], warnings: [] },
  ],
  [
    "a thing that stays, among the changes",
    replyWith({ items: [{ name: "the old net", qty: 0 }], gold: "+5 gp" }),
    { changes: ["+5 gp — Told in the story"], warnings: [] },
  ],
  [
    "foes by their names alone",
    replyWith({ combat: { foes: ["Rat", "2 Owls"] } }),
    {
      changes: expect.arrayContaining([
        expect.stringMatching(/^Rat in the fight/),
        expect.stringMatching(/^2 × Owl in the fight/),
      ]),
    },
  ],
  [
    "other names for the fields of a quest",
    replyWith({ quests: [{ name: "Find the bell", description: "It rings at noon" }] }),
    { changes: ["Quest started: Find the bell — It rings at noon"] },
  ],
  ["a block in a block", replyWith({ "tolve-update": { gold: "+5 gp" } }), { warnings: [] }],
  [
    "foes by their names",
    replyWith({ combat: "start", foes: { Rat: { hp: 5, ac: 10 } } }),
    { changes: expect.arrayContaining(["Rat in the fight (HP 5, AC 10)"]), warnings: [] },
  ],
  [
    "their fields by other names",
    replyWith({ combat: { monsters: { Rat: { hitPoints: "5", armorClass: "12 (hide)" } } } }),
    { changes: expect.arrayContaining(["Rat in the fight (HP 5, AC 12)"]) },
  ],
  [
    "a time of day for tomorrow",
    replyWith({ time: { day: 5, time: "morning" } }),
    { changes: ["Clock advanced to Day 5, 8:00 a.m."] },
  ],
  [
    "one that may be long past",
    replyWith({ gold: "+5 gp", time: { time: "dawn" } }),
    { warnings: [] },
  ],
  [
    "a skill track by its name",
    replyWith({ tracks: ["Piloting"] }),
    { changes: ["Skill track added: Piloting (levels 1–20)"] },
  ],
  [
    "a counted item",
    replyWith({ newItems: ["3 torches"] }),
    { changes: ["New item EQ-001 torches ×3"] },
  ],
  [
    "a list for a record",
    replyWith({ character: [{ hp: { cur: 5 } }] }),
    { changes: ["Character: hp"] },
  ],
  ["minutes alone", replyWith({ time: 15 }), { changes: ["Clock advanced to Day 4, 9:30 a.m."] }],
  ["days", replyWith({ time: "2 days" }), { changes: ["Clock advanced to Day 6, 9:15 a.m."] }],
  ["XP alone", replyWith({ xp: 25 }), { changes: ["XP: +25 character — Told in the story"] }],
  [
    "other spellings of a key",
    replyWith({ Gold: "+5 gp", new_items: [{ item: "Net" }] }),
    {
      changes: ["New item EQ-001 Net ×1", "+5 gp — Told in the story"],
    },
  ],
  [
    "one companion",
    replyWith({ companion: { name: "Cole", race: "Elf", class: "Ranger" } }),
    { changes: ["Cole joins the party as a companion"] },
  ],
  [
    "a place beside the scene",
    replyWith({ location: "The ford", choices: ["Wade"] }),
    { changes: expect.arrayContaining(["Campaign location updated"]), options: ["Wade"] },
  ],
  ["what the reply is about", replyWith({ spell: "Sleep", companion: "Cole" }), { changes: [] }],
  [
    "a title for a quest",
    replyWith({ quests: ["Find the bell"] }),
    { changes: ["Quest started: Find the bell"] },
  ],
  [
    "a rest that tells its time",
    replyWith({ rest: "short", time: { advanceMinutes: 60 } }),
    { changes: ["Short rest — short-rest abilities and pact slots back"] },
  ],
  [
    "a list of heroes",
    replyWith({ heroes: [{ name: "Aster", newItems: ["Net"] }] }),
    { changes: ["Aster: New item EQ-001 Net ×1"] },
  ],
  [
    "records for options",
    replyWith({ options: [{ label: "Go" }, { id: 2, text: "Stay" }, "Wait"] }),
    { options: ["Go", "Stay", "Wait"] },
  ],
  [
    "numbered options",
    replyWith({ options: { "1": "Go", "2": "Stay" } }),
    { options: ["Go", "Stay"] },
  ],
  [
    "one roll for a list",
    replyWith({ rolls: { skill: "Stealth", dc: "thirteen" } }),
    { rolls: [{ skill: "Stealth", dc: 13, done: false }] },
  ],
  [
    "a roll by other names",
    replyWith({ rolls: [{ type: "damage", weapon: "Unarmed strike", dice: "1" }] }),
    { rolls: [{ attack: "Unarmed strike", expr: "1", damage: true, done: false }] },
  ],
  [
    "a weapon of the ship",
    replyWith({ rolls: [{ attack: "Mining laser", expr: "1d20+4" }] }),
    { rolls: [{ label: "Mining laser", expr: "1d20+4", done: false }] },
  ],
  [
    "a roll of which only the story tells",
    replyWith({ rolls: [{ type: "check" }] }, "Make a DC 13 Stealth check."),
    { rolls: [expect.objectContaining({ skill: "Stealth", dc: 13 })] },
  ],
  [
    "a roll in words",
    replyWith({ rolls: ["Stealth check (DC 13)"] }),
    { rolls: [{ label: "Stealth check (DC 13)", dc: 13, done: false }] },
  ],
  [
    "null for what is not known",
    replyWith({
      gold: [{ desc: "Tip", change: 5 }],
      character: { hp: { cur: null }, ac: null, abilities: null, name: null },
      meta: null,
    }),
    TIP,
  ],
  ["no character at all", replyWith({ gold: "+5 gp", character: null }), { warnings: [] }],
  [
    "a blow against “you”",
    replyWith(
      { combat: { damage: [{ name: "you", amount: "3 piercing" }] } },
      "It hits you for 3 damage.",
    ),
    { changes: ["Aster −3 HP (6/12)"], warnings: [] },
  ],
  [
    "an action against “the player”",
    replyWith({ combat: { actions: [{ by: "Rat", target: "the player", damage: 3 }] } }),
    { changes: ["Rat: acts → Aster, 3 damage", "Aster −3 HP (6/12)"], warnings: [] },
  ],
  [
    "changes for “You”",
    replyWith({ heroes: { You: { newItems: ["Net"] } } }),
    { changes: ["Aster: New item EQ-001 Net ×1"], warnings: [] },
  ],
])("%s is taken as it was meant", (_how, reply, got) => {
  // Fields that a row leaves out are not compared, so a row without `warnings` says nothing about
  // them.
  expect(hear(reply)).toMatchObject(got);
});

// The story tells of the same 3 damage as the update. Counted once, 9 becomes 6; counted twice it
// would be 3.
test("hit points told as a change move by it, once", () => {
  const blow = { character: { hp: { change: -3 } } };
  expect(hear(replyWith(blow, "The rat bites you for 3 damage.")).warnings).toEqual([]);
  expect(core.get().character.hp).toEqual({ cur: 6, max: 12 });
});

// Each of these could mean two things or names no usable amount. 12 without a sign may be the
// whole purse or a gain, and "5-10" has no single number. A bare "torch" among `items` tells
// neither a quantity nor a change, so it isn't sorted into the new things either.
test.each([
  ["a total may be meant", { gold: 12 }],
  ["no number at all", { gold: [{ desc: "Tip", change: "some" }] }],
  ["a range", { gold: [{ desc: "Tip", change: "5-10" }] }],
  ["a total beside its key", { gold: { total: 10 } }],
  ["another coin", { gold: [{ desc: "Tip", change: "5 nuggets" }] }],
  ["dice", { combat: { damage: [{ name: "Aster", amount: "2d6" }] } }],
  ["hit points that are lost", { character: { hp: { cur: "4 damage" } } }],
  ["no hit points told", { character: { hp: "none" } }],
  ["an unknown item", { items: ["torch"] }],
])("nothing is guessed: %s", (_why, update) => {
  // Read before the reply is recorded, as `hear` works on the same live campaign.
  const before = core.derive(core.get()).gold;
  const turn = hear(replyWith(update));
  // A refusal keeps the update in `pending`, so the player can still apply or ignore it; without
  // that the changes would be lost silently.
  expect(turn).toMatchObject({
    changes: [],
    refused: expect.any(String),
    pending: expect.any(Object),
  });
  // An empty `changes` only says that nothing was reported; the purse itself shows that nothing
  // moved.
  expect(core.derive(core.get()).gold).toBe(before);
});

// `newItem` puts a thing without a place under “Carried”. The same reply equips it by name, so it
// has to exist before `equip` is worked out, and the later step must win over that default.
test("a thing that is bought without a word of where it goes can be taken in hand at once", () => {
  const sword = { name: "Blue sword", category: "Weapon", props: "1d8 slashing" };
  const turn = hear(replyWith({ newItems: [sword], equip: { mainHand: "Blue sword" } }));
  expect(turn).not.toHaveProperty("refused");
  expect(core.get().items.at(-1)).toMatchObject({ name: "Blue sword", location: "Equipped" });
});

// A row with details but no quantity is moved from `items` to `upsert`, with its `itemId` as `id`.
// That happens only for an id that somebody owns: the Tug is EQ-001, while EQ-009 belongs to
// nobody and is refused.
test("what a thing has become may stand among the changed quantities", () => {
  hear(replyWith({ newItems: ["Tug"] }));
  const tank = { itemId: "EQ-001", props: "fuel 4" };
  expect(hear(replyWith({ items: [tank] })).changes).toEqual(["items: updated EQ-001"]);
  expect(hear(replyWith({ items: [{ ...tank, itemId: "EQ-009" }] }))).toHaveProperty("refused");
  // Exactly one item: the refused row must neither make a second thing nor touch the Tug.
  expect(core.get().items).toMatchObject([{ name: "Tug", props: "fuel 4" }]);
});

// All rows start from 9 hit points and Poisoned. "+2" gives 11, and "+50" stops at the maximum of
// 12. A plain list of conditions replaces the old ones, so an empty one clears them; `add`, true
// and false, or a sign before the name change only what they name.
test.each<[said: object, conditions: string[], hp: number]>([
  [{ hp: "+2", conditions: ["Prone"] }, ["Prone"], 11],
  [{ hp: { cur: "+50" } }, ["Poisoned"], 12],
  [{ conditions: { add: ["Prone"] } }, ["Poisoned", "Prone"], 9],
  [{ conditions: { prone: true, poisoned: false } }, ["Prone"], 9],
  [{ conditions: ["+Prone", "-Poisoned"] }, ["Prone"], 9],
  [{ conditions: [] }, [], 9],
])("changes of the sheet are told from what it holds now: %o", (character, conditions, hp) => {
  // Set straight on the live state, before the reply, so that each row has one condition to keep,
  // drop or replace.
  core.get().character.conditions = ["Poisoned"];
  hear(replyWith({ character }));
  expect(core.get().character).toMatchObject({ conditions, hp: { cur: hp } });
});

// The name is matched whatever its case and stored as “Poisoned”. The words in brackets go to
// `conditionNotes` under that same name, so they don't make it an unknown condition.
test("what a condition's name says besides is noted with it", () => {
  hear(replyWith({ character: { conditions: ["poisoned (until dawn)"] } }));
  expect(core.get().character).toMatchObject({
    conditions: ["Poisoned"],
    conditionNotes: { Poisoned: "until dawn" },
  });
});

// The roll names the hero as they were called before the reply. It has to follow the rename, or it
// would be owed by a name that no hero bears any more.
test("a hero who is named in the same reply owes its rolls under the new name", () => {
  play("Your hero", "Birch");
  const update = {
    character: { name: "Tamsin" },
    rolls: [{ skill: "Stealth", hero: "Your hero" }],
  };
  expect(hear(replyWith(update)).rolls).toMatchObject([{ hero: "Tamsin" }]);
});

// Evening stands for 7:00 p.m., later than the 9:15 a.m. of the start, so it is taken for the same
// day, with the day told or not.
test.each([["evening"], [{ day: 4, time: "evening" }]])("%j is still to come at nine", (time) => {
  hear(replyWith({ time }));
  expect(core.get().meta).toMatchObject({ day: 4, time: "7:00 p.m." });
});

// “full” is no number, yet it agrees with what the long rest does, so nothing may be left waiting.
test("hit points are full after a rest, in words too", () => {
  expect(hear(replyWith({ rest: "long", character: { hp: "full" } })).pending).toBeUndefined();
});

// "2 Wreckers" becomes the name “Wrecker” with a count of 2, and the fighters are then numbered.
// Only the first is looked for, which leaves open who else is in the list.
test("names alone begin a fight that is said to start", () => {
  hear(replyWith({ foes: ["2 Wreckers"], combat: "start" }));
  expect(core.get().combat.list.map(({ name }) => name)).toContain("Wrecker 1");
});
