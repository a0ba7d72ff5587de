/*
 * Runs whole combat updates through `told` and compares the lines they report, where a leading "!
 * " marks a warning, with the state they leave behind. Most tests start from `bandits`, whose turn
 * order by initiative is Bandit 1, Ash, Bandit 2, Wolf; the expected turns and rounds follow from
 * it. Dice show 11 unless numbers are handed in, and an object handed in stands for the rest of
 * the update, such as a hero's hit points sent as a figure.
 */
import { expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import type { CampaignState } from "../../campaign/record";
import { hero, packOf } from "../heroes/model";
import { switchTo } from "../party/keyboard";
import { partyOf } from "../party/samples";
import { acting } from "./order";
import { fighter, fightOf, told } from "./samples";

/**
 * The rows are listed in another order than they act: Ash is first in the list but second in turn.
 * Wolf starts hurt, at 3 of 7, so that healing has room and a small blow can fell it.
 */
const bandits = (): CampaignState =>
  fightOf(
    partyOf("Ash"),
    fighter("Ash", { id: "pc", pc: true, init: 12 }),
    fighter("Bandit 1", { init: 15 }),
    fighter("Bandit 2", { init: 9 }),
    fighter("Wolf", { init: 5, hp: 3, xp: 50 }),
  );

/**
 * Hit points in list order without Ash: Bandit 1, Bandit 2, Wolf.
 */
const hitPoints = ({ combat }: CampaignState): unknown =>
  combat.list.filter((one) => !one.pc).map(({ hp }) => hp);

test("foes begin a fight, roll for themselves and are numbered on", () => {
  const state = partyOf("Ash");
  // Left over from before the fight; the list checked below no longer holds it.
  state.combat.list = [fighter("an old foe")];
  // The three dice go to the bandits in turn, while Ash uses none and keeps an initiative of null.
  expect(told(state, { foes: [{ name: "Bandit", count: 3 }] }, 1, 20, 8)).toEqual([
    "Combat begins — see the Combat tab",
    "3 × Bandit in the fight (HP 7, AC 10)",
  ]);
  expect(state.combat).toMatchObject({ active: true, round: 1, turn: 0 });
  expect(state.combat.list).toMatchObject([
    { id: "pc", pc: true, name: "Ash", init: null },
    { name: "Bandit 1", init: 1, hp: 7, maxHp: 7, ac: 10, xp: null },
    { name: "Bandit 2", init: 20 },
    { name: "Bandit 3", init: 8 },
  ]);
  // The roll of 20 puts Bandit 2 in front, although it is third in the list.
  expect(acting(state.combat)!.name).toBe("Bandit 2");
  // Here `init` is a bonus: 11 on the die and 3 make 14. A rating of 0.125 is worth 25 XP, and the
  // distance of 900 is cut to 600. Numbers go on from Bandit 3, and "wolf" becomes "wolf 2"
  // because case doesn't make a name different.
  const more = [
    { name: "Bandit", count: 2, init: 3, cr: 0.125, dist: 900 },
    { name: "Wolf", hp: "11" },
    { name: "wolf", statBlock: "Zombie" },
  ];
  expect(told(state, { foes: more })[0]).toBe("2 × Bandit in the fight (HP 7, AC 10)");
  // The first four rows are Ash and the three bandits from before.
  expect(state.combat.list.slice(4)).toMatchObject([
    { name: "Bandit 4", init: 14, initBonus: 3, xp: 25, dist: 600 },
    { name: "Bandit 5" },
    { name: "Wolf", hp: 11 },
    { name: "wolf 2", xp: 50 },
  ]);
});

// Each case gives an update, its exact lines and the hit points left. An entry that fits no foe
// only warns, and the others still count: Yeti is unknown, yet Wolf loses its 1. Lines show the
// amount as told, not what it changed: 9 against 7 reads −9 and leaves 0, and healing Wolf by 90
// stops at 7.
test.each<[string, Loose, string[], unknown[]]>([
  [
    "harm by exact name",
    { damage: { name: " bandit 2", amount: 9, by: "Ash" } },
    ["Bandit 2 −9 HP (0/7) — defeated"],
    [7, 0, 3],
  ],
  [
    "harm to a foe told with an article",
    { damage: ["the wolf", "the", "The Owl"].map((name) => ({ name, amount: 1 })) },
    [
      "Wolf −1 HP (2/7)",
      '! No foe "the" in the Combat tracker',
      '! No foe "The Owl" in the Combat tracker',
    ],
    [7, 7, 2],
  ],
  [
    "harm that could mean two foes or none",
    { damage: ["bandit", "Yeti", "Wolf"].map((name) => ({ name, amount: 1 })) },
    [
      "! More than one foe matches bandit. Use the complete numbered name.",
      '! No foe "Yeti" in the Combat tracker',
      "Wolf −1 HP (2/7)",
    ],
    [7, 7, 2],
  ],
  [
    "healing up to the maximum",
    {
      heal: [
        { name: "Wolf", amount: 90 },
        { name: "Yeti", amount: 1 },
      ],
    },
    ["Wolf +90 HP"],
    [7, 7, 7],
  ],
  [
    "defeated",
    { defeated: ["Wolf", "Yeti"] },
    ["Wolf defeated", "! Unknown defeated foe: Yeti"],
    [7, 7, 0],
  ],
  ["leaving", { remove: ["Wolf", "Yeti"] }, ["Wolf left the fight"], [7, 7]],
  [
    "what companions do",
    {
      actions: [
        {
          by: "Rex",
          what: "bite",
          target: "Wolf",
          roll: 17,
          hit: true,
          damage: 5,
          type: "piercing",
        },
        { by: "Rex", attack: "claw", target: "Bandit 1", hit: false, damage: 5 },
        { by: "Rex", target: "the Duke", damage: 2 },
      ],
    },
    [
      "Rex: bite → Wolf (17) — hit, 5 piercing damage — defeated",
      "Rex: claw → Bandit 1 — miss",
      "Rex: acts → the Duke, 2 damage",
      '! No foe "the Duke" in the Combat tracker: damage not recorded',
    ],
    [7, 7, 0],
  ],
])("%s", (_, value, lines, left) => {
  const state = bandits();
  expect(told(state, value)).toEqual(lines);
  expect(hitPoints(state)).toEqual(left);
});

// These throw instead of warning. The same doubtful "bandit" that only warns under `damage` is
// refused under `defeated`.
test.each<[Loose, string]>([
  [{ defeated: "bandit" }, "More than one foe matches bandit. Use the complete numbered name."],
  [{ remove: [" "] }, "An exact combat target name is required."],
  [{ damage: [7] }, "Combat damage needs an exact target name and a nonnegative amount."],
  [
    { heal: { name: "Wolf", amount: "many" } },
    "Combat heal needs an exact target name and a nonnegative amount.",
  ],
  [{ foes: [{ hp: 7 }] }, "Every foe needs a name."],
  [{ foes: { name: "Orc", ac: "high" } }, "Invalid foe ac."],
  [{ foes: { name: "Orc", hp: 0 } }, "Foe HP must be positive."],
  [{ foes: { name: "Orc", xp: -1 } }, "Foe XP cannot be negative."],
  [{ foes: { name: "Orc", count: 13 } }, "Foe count must be a whole number from 1 to 12."],
  [
    { foes: { name: "ash " } },
    "A party member cannot also be added as a foe. Use their existing hero record; record an actual departure before changing sides.",
  ],
  [{ actions: ["bite"] }, 'Every combat action needs "by": the exact name of who acted.'],
  [{ actions: { by: "Rex", damage: -1 } }, "Combat action damage must be a nonnegative number."],
])("%o is refused", (value, message) => {
  expect(() => told(bandits(), value)).toThrow(message);
});

// Bandit 1 acts first, so three steps lead past Ash and Bandit 2 to Wolf. However large the
// number, `next` goes one full round at most: 99 ends at Bandit 1 again, in round 2. A named turn
// wins over `next`, and an unknown name leaves the turn where it was.
test.each<[Loose, string, number]>([
  [{ next: true }, "Ash's turn", 1],
  [{ next: 3 }, "Wolf's turn", 1],
  [{ next: 99 }, "Bandit 1's turn", 2],
  [{ turn: "wolf", next: true }, "Wolf's turn", 1],
  [{ turn: "Yeti" }, '! No one called "Yeti" in the fight', 1],
  [{ turn: " " }, '! No one called " " in the fight', 1],
])("after %o: %s, round %d", (value, line, round) => {
  const state = bandits();
  expect([told(state, value), state.combat.round]).toEqual([[line], round]);
});

// Ash starts each case with 9 of 9. A blow told both as an action and as damage counts once,
// leaving 5 and not 1. When the update also sends hit points as a figure, the damage is left out
// without a line, and as `told` doesn't apply the figure itself, 9 remain.
test.each<[string, Loose, Loose, string[], number]>([
  ["damage", { damage: { name: "ash", amount: 4 } }, {}, ["Ash −4 HP (5/9)"], 5],
  [
    "an action",
    { actions: { by: "Wolf", what: "bite", target: "Ash", hit: true, damage: 4 } },
    {},
    ["Wolf: bite → Ash — hit, 4 damage", "Ash −4 HP (5/9)"],
    5,
  ],
  [
    "both, for the same blow",
    {
      actions: { by: "Wolf", what: "bite", target: "Ash", damage: 4 },
      damage: { name: "Ash", amount: 4 },
    },
    {},
    ["Wolf: bite → Ash, 4 damage", "Ash −4 HP (5/9)"],
    5,
  ],
  [
    "a miss",
    { actions: { by: "Wolf", what: "bite", target: "Ash", hit: false, damage: 4 } },
    {},
    ["Wolf: bite → Ash — miss"],
    9,
  ],
  ["healing", { heal: { name: "Ash", amount: 4 } }, {}, ["Ash +4 HP (9/9)"], 9],
  ["damage beside the figure", { damage: { name: "Ash", amount: 4 } }, { hp: 5 }, [], 9],
])("a hero is met by %s", (_, value, character, lines, left) => {
  const state = bandits();
  state.character.hp = { cur: 9, max: 9 };
  // An empty block means that no figure comes with the update.
  const block = Object.keys(character).length ? { character } : {};
  expect(told(state, value, block)).toEqual(lines);
  expect(state.character.hp.cur).toBe(left);
});

// Told twice, Rex's 2 damage counts once and leaves 5 of 7. With Ash's own roll of 2 in the turn
// before, the two entries are separate blows and 3 are left.
test.each([
  ["told as an action and as damage", "", 5],
  ["struck by a companion and by a player's own dice", "Ash — Mace damage: 2 (1d6)", 3],
])("a foe %s", (_, rolled, left) => {
  const state = bandits();
  const base = { id: "T1", at: 0, day: 1, time: "" };
  state.saga.turns = [{ ...base, role: "roll", text: `[ROLL RESULTS] ${rolled}` }];
  told(state, {
    actions: { by: "Rex", what: "punch", target: "Bandit 1", hit: true, damage: 2 },
    damage: { name: "Bandit 1", amount: 2 },
  });
  expect(hitPoints(state)).toEqual([left, 7, 3]);
});

test("a foe is also known by the last word of its name, when no other has it", () => {
  const state = fightOf(
    partyOf("Ash"),
    fighter("Ash", { id: "pc", pc: true }),
    ...["Cage hound", "Bald wrecker", "Old wrecker"].map((name) => fighter(name)),
  );
  // An article is dropped and the last word is enough for "hound", which only one foe has. Two are
  // wreckers, so that name is doubtful, and "cag hound" fails although its last word fits.
  const damage = ["the hound", "wrecker", "cag hound"].map((name) => ({ name, amount: 1 }));
  expect(told(state, { damage })).toEqual([
    "Cage hound −1 HP (6/7)",
    "! More than one foe matches wrecker. Use the complete numbered name.",
    '! No foe "cag hound" in the Combat tracker',
  ]);
});

test("the fallen get no turn, unless they are named", () => {
  const state = bandits();
  // All calls share one state, so each expectation builds on the turn and the fallen before it.
  const turns = (value: Loose): unknown => {
    told(state, value);
    return [acting(state.combat)!.name, state.combat.round];
  };
  expect(turns({ next: true, defeated: ["Bandit 2"] })).toEqual(["Ash", 1]);
  expect(turns({ next: true })).toEqual(["Wolf", 1]);
  // It falls in its own turn, or to the blow that comes with "next".
  expect(turns({ damage: { name: "Wolf", amount: 3 } })).toEqual(["Bandit 1", 2]);
  // A named turn is given even to a foe at 0 hit points, and it isn't passed on afterwards.
  expect(turns({ turn: "Wolf" })).toEqual(["Wolf", 2]);
  state.character.conditions = ["Dead"];
  // Ash is dead and both Bandit 2 and Wolf have fallen, so the turn goes from Wolf round to Bandit
  // 1, which begins round 3.
  expect(turns({ next: true })).toEqual(["Bandit 1", 3]);
  // Now nobody can act, so the turn stays with Bandit 1 and no round is added.
  expect(turns({ defeated: ["Bandit 1"] })).toEqual(["Bandit 1", 3]);
});

test("who falls before their turn isn't counted among the turns that were played", () => {
  const state = bandits();
  // Bandit 1 is acting already: naming it sets `turned` but moves nothing.
  told(state, { turn: "Bandit 1" });
  // Bandit 1 and Ash have played; Bandit 2 fell between them.
  told(state, { next: 2, defeated: ["Bandit 2"] });
  expect(acting(state.combat)!.name).toBe("Wolf");
});

test("a foe is also known by the id that the brief shows", () => {
  const state = bandits();
  // Index 1 is Bandit 1, as Ash comes first in the list. The line reported still uses the name.
  state.combat.list[1]!.id = "k3x9abc";
  expect(told(state, { damage: { name: "k3x9abc", amount: 2 } })).toEqual(["Bandit 1 −2 HP (5/7)"]);
});

test("a turn that goes back begins a round", () => {
  const state = bandits();
  // Bandit 1 is acting already and the second "Ash" changes nothing, so neither is logged. From
  // Wolf, last in order, back to Ash is a step up the order and starts round 2. The log has its
  // newest entry first.
  for (const turn of ["Bandit 1", "Wolf", "Ash", "Ash"]) told(state, { turn });
  expect(state.combat.log.map(({ text }) => text)).toEqual([
    "Ash's turn",
    "— Round 2 —",
    "Wolf's turn",
  ]);
});

test("places stay on the table, and a square takes the place of a distance", () => {
  const state = bandits();
  // Ash's far-off square is cut to the table's edge, and text is read as a number and rounded.
  // Bandit 2 has a blank `x`, so its distance is used instead of a square.
  const positions = [
    { name: "ash", x: 1e6, y: "-2.4" },
    { name: "Bandit 1", dist: 900, from: "Ash" },
    { name: "Bandit 2", x: "", y: 3, dist: 10 },
    { name: "Yeti", x: 1, y: 1 },
  ];
  expect(told(state, { positions })).toEqual(['! No one called "Yeti" in the fight to place']);
  const [ash, first, second] = state.combat.list;
  expect(ash!.pos).toEqual({ x: 120, y: -2 });
  expect(first).toMatchObject({ dist: 600, distFrom: "Ash" });
  expect(second).toMatchObject({ dist: 10 });
  // A later square removes both the distance and whom it was measured from, so the two can't
  // contradict each other.
  told(state, { positions: { name: "Bandit 1", x: 4, y: 0 } });
  expect(first!.pos).toEqual({ x: 4, y: 0 });
  expect(first).not.toHaveProperty("dist");
  expect(first).not.toHaveProperty("distFrom");
});

test("a party goes in together: who is away or dead stays out, companions roll", () => {
  const state = partyOf("Ash", "Birch", "Cole", "Rex", "Dara");
  hero(state, "H-003")!.away = true;
  hero(state, "H-004")!.companion = true;
  packOf(state, "H-005").character.conditions = ["Dead"];
  // The first die goes to Wolf and the second to Rex, so foes roll before companions. Cole is away
  // and Dara is dead, so neither gets a row.
  told(state, { start: true, foes: { name: "Wolf" } }, 4, 17);
  expect(state.combat.list.map(({ id, init }) => [id, init])).toEqual([
    ["pc", null],
    ["hero-H-002", null],
    ["hero-H-004", 17],
    [expect.any(String), 4],
  ]);
  expect(state.combat.participants!.map(({ name }) => name)).toEqual(["Ash", "Birch", "Rex"]);
  // Kept for all five of the party, including the two who stay out of the fight.
  expect(Object.keys(state.combat.startMats!)).toHaveLength(5);

  // The keyboard passes to someone who wasn't there: the row called "pc" is still Ash's.
  hero(state, "H-003")!.away = false;
  switchTo(state, "H-003");
  told(state, { start: true });
  // The four rows from before stay and Cole's is added, at the front; five different ids show that
  // none was used twice.
  const ids = state.combat.list.map(({ id }) => id);
  expect([ids[0], new Set(ids).size]).toEqual(["hero-H-003", 5]);
});

// Only Ash is hindered in each case. Birch could fight, and the start is refused all the same.
test.each<[string, (state: CampaignState) => void]>([
  ["Select a living hero before starting combat.", (s) => s.character.conditions.push("Dead")],
  [
    "Choose a hero who is present before starting combat.",
    (s) => Object.assign(hero(s, "H-001")!, { present: false }),
  ],
  [
    "Choose a player who is at the table before starting combat.",
    (s) => Object.assign(hero(s, "H-001")!, { away: true }),
  ],
])("%s", (message, hinder) => {
  const state = partyOf("Ash", "Birch");
  hinder(state);
  expect(() => told(state, { start: true })).toThrow(message);
});

test("the end leaves the heroes, a journal entry and a receipt", () => {
  const state = bandits();
  // Four steps lead back to Bandit 1 as round 2 begins, which the journal entry names later.
  told(state, { defeated: ["Wolf"], next: 4 });
  // Wolf counts for its 50 XP though its row is gone by the end, since it was defeated before it
  // left. The bandits escape in the retreat and add nothing, and "0 of 2" counts only the foes
  // still listed.
  expect(told(state, { remove: "Wolf", end: true, outcome: "retreat" })).toEqual([
    "Wolf left the fight",
    "Encounter ENC-001 saved; 50 XP per participant",
    "Combat over (0 of 2 foes defeated)",
  ]);
  // Only Ash's row is kept, with the initiative cleared for the next fight.
  expect(state.combat).toEqual({
    active: false,
    round: 1,
    turn: 0,
    log: [],
    list: [fighter("Ash", { id: "pc", pc: true, init: null })],
  });
  expect(state.journal.at(-1)).toMatchObject({
    k: "Fight ends — round 2",
    v: "0 of 2 foes defeated (Bandit 1, Bandit 2). Wolf recorded defeated · Bandit 1's turn · Wolf leaves the fight",
  });
});

test("a fight that is over already isn't ended once more", () => {
  const state = bandits();
  told(state, { end: true });
  const { length } = state.journal;
  // No second line, journal entry or receipt: `close` returns null once combat is inactive.
  expect(told(state, { end: true })).toEqual([]);
  expect(state.journal).toHaveLength(length);
  expect(state.encounters).toHaveLength(1);
});

test("a foe in the fight is told of by its id too", () => {
  const state = partyOf("Ash");
  told(state, { start: true, foes: [{ name: "Dog", count: 2 }] });
  const { id } = state.combat.list.find(({ name }) => name === "Dog 1")!;
  // The id stands in the `name` field and still finds Dog 1, so its condition changes and no third
  // dog joins.
  told(state, { foes: [{ name: id, conditions: ["Frightened"] }] });
  const dogs = state.combat.list.filter(({ name }) => name !== "Ash");
  expect(dogs.map(({ name, conditions }) => [name, conditions])).toEqual([
    ["Dog 1", ["Frightened"]],
    ["Dog 2", []],
  ]);
});
