/*
 * Takes a guild through one day in a fixed order: wages for everybody who has not departed, then
 * recovery or training, then the missions under way. Members and missions are changed in place,
 * and what is worth telling is appended to the caller's lines. Since missions come last, whoever
 * is hurt today starts to recover on the next day, and whoever comes home today has missed today's
 * training.
 */
import { num, round } from "../../../basics/numbers";
import type { GuildMember, HeroView } from "../../../campaign/record";
import { book } from "../holdings/books";
import { type HoldingsInfo, holdingsInfo } from "../holdings/figures";
import { activeMembers } from "./members";
import { type Chance, runMissions } from "./returning";

const RECOVERY_DAYS = 3;
const TRAINING_XP = 10;

export const wagesOf = (members: readonly GuildMember[]): number =>
  round(members.reduce((total, { wage }) => total + num(wage), 0));

function payWages(state: HeroView, name: string, wages: number): string[] {
  if (!wages) return [];
  const entry = { category: "Guild wages", desc: `${name}: daily wages`, change: -wages };
  const isPending = book(state, "guild", entry);
  return [isPending ? `${wages} gp wages unpaid` : `−${wages} gp wages`];
}

/**
 * Without a stored count the member starts from 3 days. At 2 days a call, 5 becomes 3, then 1, and
 * the third call makes the member ready.
 */
function recover(member: GuildMember, days: number): string[] {
  const left = (num(member.recover) || RECOVERY_DAYS) - days;
  if (left > 0) {
    member.recover = left;
    return [];
  }
  member.status = "Ready";
  delete member.recover;
  return [`${member.name} recovered`];
}

/** One day of the guild: wages, recovery, training and missions. Its lines join the day's. */
export function guildDay(
  state: HeroView,
  lines: string[],
  base: HoldingsInfo | undefined = state.holdings && holdingsInfo(state),
  chance: Chance = Math.random,
): void {
  const { guild } = state;
  if (!guild) return;
  const members = activeMembers(guild);
  lines.push(...payWages(state, guild.name, wagesOf(members)));
  for (const member of members) {
    if (member.status === "Injured") lines.push(...recover(member, base?.heal ? 2 : 1));
    else if (member.status === "Ready" && base?.train) member.xp = num(member.xp) + TRAINING_XP;
  }
  lines.push(...runMissions(state, guild, base?.missionBonus ?? 0, chance));
}
