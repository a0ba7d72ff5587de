/*
 * Plays the guild's rules through whole days: missions are sent, guildDay is run with a fixed die,
 * and the tests look at what it did to members, ledger, journal and reputation. The helpers build
 * a plan, a guild of three and a day, so that a test names only what differs from the usual case.
 * Later tests cover the roster: new ids, form values, companions and ranks.
 */
import { expect, test, vi } from "vitest";
import type { GuildMember, GuildMission } from "../../../campaign/record";
import "../../party";
import { hero } from "../../heroes/model";
import { dismiss } from "../../party/whereabouts";
import { member, type Ruled, ruled } from "../holdings/samples";
import { guildDay } from "./day";
import { type MissionPlan, sendGuildMission } from "./missions";
import { bringAlong, changeGuild, changeMember, newMember, recruit, standingOf } from "./roster";

/** A d20 that shows this, and then the first of the team is hurt. */
const rolls = (face: number): (() => number) => vi.fn(() => 0).mockReturnValueOnce((face - 1) / 20);

const plan = (parts: Partial<MissionPlan> = {}): MissionPlan => ({
  title: "Rats",
  members: ["1"],
  difficulty: "Moderate",
  days: 1,
  reward: 25,
  xp: 50,
  ...parts,
});

/** A guild of three, with a base of these buildings. */
function guild(...buildings: string[]): Ruled {
  const state = ruled("base", 100, ...buildings);
  state.guild.members = [member("1", { level: 4 }), member("2"), member("3", { level: 2 })];
  return state;
}

/**
 * The base is left undefined so that guildDay works it out from the state's own buildings. Each
 * call makes a new die, so the face counts for the first roll of that day only.
 */
function day(state: Ruled, face = 10): string[] {
  const lines: string[] = [];
  guildDay(state, lines, undefined, rolls(face));
  return lines;
}

const all = ["1", "2", "3"];

// The Deadly rows send one member of level 1: 17 + 1 = 18 misses 19, and 18 + 1 reaches it. The
// last row shows that a 1 fails whatever the total: 1 + 4 + 2 + 3 = 10 would reach the 10 of Easy.
test.each([
  // 16 is reached by a 7: 4 for the best, 2 for the others, 3 from the base.
  ["Hard", all, ["Armory", "War room"], 6, false],
  ["Hard", all, ["Armory", "War room"], 7, true],
  ["Hard", all, ["Armory", "War room"], 1, false],
  ["Deadly", ["2"], [], 17, false],
  ["Deadly", ["2"], [], 18, true],
  ["Deadly", ["2"], [], 20, true],
  ["Easy", all, ["Armory", "War room"], 1, false],
])("%s with %j and %j: a %d succeeds: %s", (difficulty, members, buildings, face, isSuccess) => {
  const state = guild(...buildings);
  const mission = sendGuildMission(state, plan({ difficulty, members }));
  day(state, face);
  expect(mission.status).toBe(isSuccess ? "Succeeded" : "Failed");
});

test("a success pays, teaches and is told", () => {
  const state = guild();
  // The 2 points of a Moderate success would make 101, so this also tests the cap at 100.
  state.guild.reputation = 99;
  const mission = sendGuildMission(state, plan({ members: ["1", "3"] }));
  expect(state.guild.members.map(({ status }) => status)).toEqual([
    "On mission",
    "Ready",
    "On mission",
  ]);
  // The exact list also shows that these members draw no wage, or a line about it would come
  // first.
  expect(day(state, 12)).toEqual(['Mission "Rats" succeeded (+25 gp)']);
  expect(mission.outcome).toBe("d20 12 + best level 4 + 1 extra members + 0 base = 17 vs DC 13");
  expect(state.ledger).toMatchObject([
    { category: "Mission reward", desc: "Lamps: Rats", change: 25, relatedId: "MSN-001" },
  ]);
  expect(state.guild.members).toMatchObject([
    { status: "Ready", xp: 50, missions: 1 },
    {},
    { status: "Ready", xp: 50, missions: 1 },
  ]);
  // The empty object above matches any member, so that the one who stayed at home learned nothing
  // needs a check of its own.
  expect(state.guild.members[1]).not.toHaveProperty("xp");
  expect(state.guild.reputation).toBe(100);
  expect(state.journal).toMatchObject([{ k: "Mission: Rats", v: `Success. ${mission.outcome}.` }]);
});

// The days are the recovery of each difficulty. Easy has 0, so its failure hurts nobody; with an
// Infirmary, 5 goes to 3, to 1 and then below zero, which takes three days instead of five.
test.each([
  ["Easy", [], 0],
  ["Moderate", [], 3],
  ["Deadly", [], 5],
  ["Deadly", ["Infirmary"], 3],
])("%s and failed, with %j: ready again after %d days", (difficulty, buildings, days) => {
  const state = guild(...buildings);
  sendGuildMission(state, plan({ difficulty }));
  const hurt = days > 0 ? " — Member 1 injured" : "";
  expect(day(state, 1)).toEqual([`Mission "Rats" failed${hurt}`]);
  // A failure costs 2 of the 10 points that the guild starts with, whatever the difficulty.
  expect(state.guild.reputation).toBe(8);
  // The day of the injury doesn't count: the countdown begins with the next call, and only the
  // last day has a line to tell.
  for (let left = days; left > 0; left--) {
    expect(state.guild.members[0]!.status).toBe("Injured");
    expect(day(state)).toEqual(left > 1 ? [] : ["Member 1 recovered"]);
  }
  expect(state.guild.members[0]!.status).toBe("Ready");
});

// Each row spoils one part of a plan that is otherwise good. The word "constructor" is there
// because every plain object inherits a property of that name, so a careless lookup in the table
// of difficulties would find it.
test.each<[string, Partial<MissionPlan>, string]>([
  ["no title", { title: "  " }, "Name the mission and choose unique members."],
  ["nobody", { members: [] }, "Name the mission and choose unique members."],
  ["one of them twice", { members: ["1", "1"] }, "Name the mission and choose unique members."],
  ["who travels along", { members: ["2"] }, "Mission members must be ready and not assigned"],
  ["half a day", { days: 2.5 }, "Use 1–365 whole days and nonnegative reward and XP."],
  ["no days", { days: 0 }, "Use 1–365 whole days and nonnegative reward and XP."],
  ["a loss", { reward: -1 }, "Use 1–365 whole days and nonnegative reward and XP."],
  ["no such word", { difficulty: "constructor" }, "Use 1–365 whole days and nonnegative"],
])("a mission is refused with %s", (_, fault, refusal) => {
  const state = guild();
  bringAlong(state, "2");
  expect(() => sendGuildMission(state, plan(fault))).toThrow(refusal);
  // A refusal must come before anything is written: no mission is added and the first member is
  // still free to go.
  expect([state.guild.missions, state.guild.members[0]!.status]).toEqual([[], "Ready"]);
});

test("stables save a day, but never the last one", () => {
  const state = guild("Stables");
  expect(sendGuildMission(state, plan({ days: 2 })).daysReq).toBe(1);
  // The first member is away by now, so the second one goes. One day less would be 0, which is
  // raised to 1.
  expect(sendGuildMission(state, plan({ members: ["2"] })).daysReq).toBe(1);
});

test("whoever a mission sent is home when it ends, unless another one has them", () => {
  const state = guild();
  const [first, second] = state.guild.members as [GuildMember, GuildMember];
  sendGuildMission(state, plan());
  const longer = sendGuildMission(state, plan({ title: "Wolves", members: ["2"], days: 9 }));
  // Sending would refuse somebody who is already away, so the id is added by hand to let two
  // missions claim the same member.
  longer.members.push("1");
  expect(day(state, 20)).toEqual(['Mission "Rats" succeeded (+25 gp)']);
  expect([first.status, second.status]).toEqual(["On mission", "On mission"]);
  // The story took them along meanwhile: nobody is left to come back with a result.
  first.inParty = second.inParty = "H-001";
  // With this hero in the party both members count as companions, which leaves the second mission
  // without a team though they are still marked as away.
  Object.assign(state, { party: { active: "H-001", heroes: [{ id: "H-001" }], usedIds: [] } });
  longer.daysReq = 2;
  expect(day(state)).toEqual(['Mission "Wolves" ended: no available team.']);
  // An ended mission without a team still frees its members, but costs no reputation: 12 is the 10
  // from the start and the 2 from the first mission.
  expect([first.status, second.status, state.guild.reputation]).toEqual(["Ready", "Ready", 12]);
});

test("wages are due for all who have not left; a yard trains who is there", () => {
  const state = guild("Training yard");
  const away = { status: "On mission", wage: 1.25 };
  state.guild.members = [
    member("1", { wage: 1 }),
    member("2", away),
    member("3", { status: "Injured", wage: 0.5 }),
    member("4", { status: "Departed", wage: 9 }),
  ];
  // 1 + 1.25 + 0.5 = 2.75; the 9 of the departed member is left out. The injured one goes from the
  // default 3 days to 2, which gives no line.
  expect(day(state)).toEqual(["−2.75 gp wages"]);
  expect(state.guild.members.map(({ xp }) => xp)).toEqual([10, undefined, undefined, undefined]);
  expect(state.ledger).toMatchObject([{ change: -2.75, desc: "Lamps: daily wages" }]);
});

test("an id is never given twice, and who was hurt before isn't hurt for less", () => {
  const state = guild();
  state.guild.members = [];
  // The roster is empty and the id is known only from this mission, yet the next one must be 005.
  state.guild.missions = [{ members: ["MBR-004"] } as GuildMission];
  const given = { ...newMember(state.guild), name: "Ada", level: null, loyalty: 400 };
  const ada = recruit(state, given);
  expect(ada).toMatchObject({
    id: "MBR-005",
    rank: "Recruit",
    level: 1,
    loyalty: 100,
    wage: 1,
    xp: 0,
    joined: 10,
  });
  expect(state.journal).toMatchObject([{ k: "New recruit", v: "Ada (member) joined Lamps." }]);
  Object.assign(ada, { status: "Injured", recover: 1 });
  changeMember(ada, { status: "Ready" });
  expect(ada).not.toHaveProperty("recover");
});

test("a member who is brought along is a companion until they part ways", () => {
  const state = guild();
  bringAlong(state, "1");
  const [ivo] = state.guild.members as [GuildMember];
  expect(hero(state, ivo.inParty!)).toMatchObject({ companion: true, memberId: "1" });
  expect(() => bringAlong(state, "1")).toThrow("This member is no longer available.");
  dismiss(state, ivo.inParty!);
  expect(ivo.inParty).toBeUndefined();
  // Parting has cleared the link to the hero, so this must not throw; that is the whole check.
  bringAlong(state, "1");
});

test("a list of ranks without a rank changes none", () => {
  const { guild: lamps } = guild();
  changeGuild(lamps, { ranks: " , ,", reputation: 61, motto: "Light" });
  expect([lamps.ranks.length, standingOf(lamps), lamps.motto]).toEqual([5, "Renowned", "Light"]);
  // Empty pieces between commas are dropped and the words trimmed, so two ranks replace the five.
  changeGuild(lamps, { ranks: "Spark, Flame ,," });
  expect(lamps.ranks).toEqual(["Spark", "Flame"]);
});
