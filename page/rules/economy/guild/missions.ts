/*
 * Holds the table of difficulties and turns a plan into a mission under way. sendGuildMission lets
 * assertPlan refuse a bad plan before it changes anything, then adds the mission to the guild and
 * marks its members as away. The table is needed again when a mission ends: its dc, reputation and
 * recovery are then read through difficultyOf.
 */
import { own } from "../../../basics/data";
import { wholeIn } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { seqId } from "../../../campaign/figures/ids";
import type { Guild, GuildMission, HeroView } from "../../../campaign/record";
import { isAmount } from "../holdings/books";
import { holdingsInfo } from "../holdings/figures";
import { isAvailable } from "./members";

export interface Difficulty {
  /** What the roll must reach. */
  dc: number;
  /** What a success adds to the guild's reputation. */
  reputation: number;
  /** Days until who was hurt in a failure is ready again. */
  recover: number;
}

/**
 * Has a name of its own because difficultyOf falls back on it: a stored word that the table lacks
 * is played with a dc of 13.
 */
const MODERATE: Difficulty = { dc: 13, reputation: 2, recover: 3 };

export const DIFF = {
  Easy: { dc: 10, reputation: 1, recover: 0 },
  Moderate: MODERATE,
  Hard: { dc: 16, reputation: 4, recover: 3 },
  Deadly: { dc: 19, reputation: 6, recover: 5 },
} as const satisfies Record<string, Difficulty>;

/** A mission of an older save may have any word for it. */
export const difficultyOf = ({ difficulty }: Pick<GuildMission, "difficulty">): Difficulty =>
  own<Difficulty>(DIFF, difficulty) ?? MODERATE;

const MOST_DAYS = 365;

export interface MissionPlan {
  title: string;
  /** The ids of who goes. */
  members: readonly string[];
  difficulty: string;
  days: number;
  reward: number;
  /** For each member sent. */
  xp: number;
}

/**
 * The guild and the list come first, since canGo reads the guild's members. A set smaller than the
 * list means that an id was given twice.
 */
function assertPlan(state: HeroView, guild: Guild | undefined, plan: MissionPlan): asserts guild {
  const { title, members, difficulty, days, reward, xp } = plan;
  if (!guild || !title.trim() || !members.length || new Set(members).size < members.length) {
    throw new Refusal("Name the mission and choose unique members.");
  }
  const canGo = (id: string): boolean =>
    guild.members.some((member) => member.id === id && isAvailable(state, member));
  if (!members.every(canGo)) {
    throw new Refusal("Mission members must be ready and not assigned to the adventuring party.");
  }
  const amounts = wholeIn(days, 1, MOST_DAYS) && isAmount(reward) && isAmount(xp);
  // Stricter than difficultyOf: a new mission must use a word from the table, with no fallback.
  if (!amounts || !own(DIFF, difficulty)) {
    throw new Refusal("Use 1–365 whole days and nonnegative reward and XP.");
  }
}

export function sendGuildMission(state: HeroView, plan: MissionPlan): GuildMission {
  const { guild, holdings, meta } = state;
  assertPlan(state, guild, plan);
  const { title, members, difficulty, days, reward, xp } = plan;
  const isFast = !!holdings && holdingsInfo(state).fast;
  const mission: GuildMission = {
    id: seqId(
      guild.missions.map(({ id }) => id),
      "MSN",
    ),
    title: title.trim(),
    difficulty,
    daysReq: Math.max(1, isFast ? days - 1 : days),
    daysDone: 0,
    reward,
    xp,
    members: [...members],
    status: "Active",
    started: meta.day,
  };
  guild.missions.push(mission);
  // This status keeps a member from being sent again, and runMissions counts only members who
  // still have it when the mission ends.
  for (const member of guild.members) {
    if (members.includes(member.id)) member.status = "On mission";
  }
  return mission;
}
