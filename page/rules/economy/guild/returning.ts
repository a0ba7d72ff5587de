import { listOf } from "../../../basics/data";
import { clamp, num } from "../../../basics/numbers";
import { journal } from "../../../campaign/figures/journal";
import type { Guild, GuildMember, GuildMission, HeroView } from "../../../campaign/record";
import { book } from "../holdings/books";
import { companionOf } from "./members";
import { difficultyOf } from "./missions";

/** From 0 up to, not including, 1. */
export type Chance = () => number;

const FAILED_REPUTATION = -2;

/** A mission on its last day. */
interface Return {
  state: HeroView;
  guild: Guild;
  mission: GuildMission;
  /** Who is left of those sent. */
  team: readonly GuildMember[];
  /** What the base adds to the roll. */
  bonus: number;
  chance: Chance;
}

const sentOn = ({ members }: GuildMission, { id }: GuildMember): boolean =>
  listOf(members).includes(id);

/** Who is still away for a mission that has ended is home again, unless another one has them. */
function comeHome({ guild: { members, missions }, mission }: Return): void {
  const others = missions.filter(({ status }) => status === "Active");
  for (const member of members) {
    const isAway = member.status === "On mission" && sentOn(mission, member);
    if (isAway && !others.some((other) => sentOn(other, member))) member.status = "Ready";
  }
}

function honour(guild: Guild, change: number): void {
  guild.reputation = clamp(num(guild.reputation) + change, 0, 100);
}

/** Pays the guild and teaches the team; gives the end of the day's line. */
function succeed({ state, guild, mission, team }: Return): string {
  const { id, title, xp } = mission;
  const reward = num(mission.reward);
  for (const member of team) {
    member.xp = num(member.xp) + num(xp);
    member.missions = num(member.missions) + 1;
  }
  honour(guild, difficultyOf(mission).reputation);
  if (!reward) return " succeeded";
  const entry = { category: "Mission reward", desc: `${guild.name}: ${title}`, relatedId: id };
  const isPending = book(state, "guild", { ...entry, change: reward });
  return ` succeeded (+${reward} gp${isPending ? " pending owner assignment" : ""})`;
}

/** Somebody may be hurt; gives the end of the day's line. */
function fail({ guild, mission, team, chance }: Return): string {
  honour(guild, FAILED_REPUTATION);
  const { recover } = difficultyOf(mission);
  const hurt = team[Math.floor(chance() * team.length)];
  if (!recover || !hurt) return " failed";
  Object.assign(hurt, { status: "Injured", recover });
  return ` failed — ${hurt.name} injured`;
}

/** One roll decides the mission; gives the day's line. */
function resolve(ending: Return): string {
  const { state, mission, team, bonus, chance } = ending;
  const told = `Mission: ${mission.title}`;
  if (!team.length) {
    mission.status = "Failed";
    mission.outcome = "No assigned members remain available. No reward or XP was awarded.";
    comeHome(ending);
    journal(state, told, mission.outcome);
    return `Mission "${mission.title}" ended: no available team.`;
  }
  const best = Math.max(...team.map(({ level }) => num(level) || 1));
  const extra = team.length - 1;
  const roll = 1 + Math.floor(chance() * 20);
  const total = roll + best + extra + bonus;
  const { dc } = difficultyOf(mission);
  const isSuccess = roll === 20 || (roll !== 1 && total >= dc);
  mission.status = isSuccess ? "Succeeded" : "Failed";
  mission.outcome = `d20 ${roll} + best level ${best} + ${extra} extra members + ${bonus} base = ${total} vs DC ${dc}`;
  comeHome(ending);
  const end = isSuccess ? succeed(ending) : fail(ending);
  journal(state, told, `${isSuccess ? "Success" : "Failure"}. ${mission.outcome}.`);
  return `Mission "${mission.title}"${end}`;
}

/** One day of every mission under way; gives the lines of those that end. */
export function runMissions(
  state: HeroView,
  guild: Guild,
  bonus: number,
  chance: Chance,
): string[] {
  const lines: string[] = [];
  for (const mission of guild.missions) {
    if (mission.status !== "Active") continue;
    mission.daysDone = num(mission.daysDone) + 1;
    if (mission.daysDone < num(mission.daysReq)) continue;
    const team = guild.members.filter(
      (member) =>
        member.status === "On mission" && sentOn(mission, member) && !companionOf(state, member),
    );
    lines.push(resolve({ state, guild, mission, team, bonus, chance }));
  }
  return lines;
}
