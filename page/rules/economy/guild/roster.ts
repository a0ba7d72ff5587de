import { clamp, num } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { seqId } from "../../../campaign/figures/ids";
import { journal } from "../../../campaign/figures/journal";
import type { CampaignState, Guild, GuildMember } from "../../../campaign/record";
import { addCompanion } from "../../party/companions";
import { isAvailable } from "./members";

const GONE = "This guild is no longer there. Nothing was changed.";

const guildOf = ({ guild }: CampaignState): Guild => {
  if (!guild) throw new Refusal(GONE);
  return guild;
};

/** What a form begins with for somebody new. */
export const newMember = ({ ranks }: Guild): Partial<GuildMember> => ({
  rank: ranks[0] ?? "",
  level: 1,
  status: "Ready",
  wage: 1,
  loyalty: 50,
});

/** What a form gives for a member: any of its number boxes may be empty. */
export type MemberChange = Partial<Record<keyof GuildMember, unknown>>;

/** Writes onto a member what a form gives. */
export function changeMember(member: GuildMember, changed: MemberChange): void {
  Object.assign(member, changed);
  if ("level" in changed) member.level = Math.max(1, num(changed.level));
  if ("wage" in changed) member.wage = Math.max(0, num(changed.wage));
  if ("loyalty" in changed) member.loyalty = clamp(num(changed.loyalty), 0, 100);
  // Else the next injury would last as long as what was left of this one.
  if (member.status !== "Injured") delete member.recover;
}

/** Ids stay used: of who left, of who was sent on a mission, and of who travels as a companion. */
function nextMemberId({ guild, party }: CampaignState): string {
  const ids = [
    ...(guild?.members.map(({ id }) => id) ?? []),
    ...(guild?.missions.flatMap(({ members }) => members ?? []) ?? []),
    ...(party?.heroes.map(({ memberId }) => memberId) ?? []),
  ];
  return seqId(ids, "MBR");
}

export function recruit(state: CampaignState, given: MemberChange & { name: string }): GuildMember {
  const guild = guildOf(state);
  const member: GuildMember = { id: nextMemberId(state), name: given.name };
  changeMember(member, given);
  Object.assign(member, { xp: 0, joined: state.meta.day });
  guild.members.push(member);
  const role = member.role || "member";
  journal(state, "New recruit", `${member.name} (${role}) joined ${guild.name}.`);
  return member;
}

/** Who leaves stays on the roster. */
export function removeMember(state: CampaignState, member: GuildMember): void {
  Object.assign(member, { status: "Departed", left: state.meta.day });
}

/** The member travels with the heroes from now on, with a sheet of their own. */
export function bringAlong(state: CampaignState, id: string): void {
  const member = state.guild?.members.find((one) => one.id === id);
  if (!member || !isAvailable(state, member)) {
    throw new Refusal("This member is no longer available.");
  }
  const { name, role, level, notes } = member;
  member.inParty = addCompanion(state, { name, cls: role, level, memberId: id, notes });
}

export type GuildDetails = Partial<
  Record<"name" | "motto" | "ranks", string> & { reputation: number | null }
>;

/** Writes the guild's details; a list of ranks without a word in it changes none. */
export function changeGuild(guild: Guild, { ranks, reputation, ...texts }: GuildDetails): void {
  Object.assign(guild, texts);
  if (reputation !== undefined) guild.reputation = clamp(num(reputation), 0, 100);
  const named = (ranks ?? "").split(",").map((rank) => rank.trim());
  const given = named.filter(Boolean);
  if (given.length) guild.ranks = given;
}

/** From so much reputation on, the guild has this standing. */
export const STANDING = [
  [80, "Legendary"],
  [60, "Renowned"],
  [40, "Respected"],
  [20, "Known"],
  [0, "Unknown"],
] as const;

export const standingOf = ({ reputation }: Pick<Guild, "reputation">): string =>
  STANDING.find(([least]) => num(reputation) >= least)?.[1] ?? "Unknown";
