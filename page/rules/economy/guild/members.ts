import type { Guild, GuildMember, HeroView } from "../../../campaign/record";
import { hero } from "../../heroes/model";

/** Everybody who has not left; those who have stay on the roster. */
export const activeMembers = (guild: Pick<Guild, "members"> | undefined): GuildMember[] =>
  (guild?.members ?? []).filter(({ status }) => status !== "Departed");

/** The companion that a member travels as, while that hero is in the party. */
export const companionOf = (state: HeroView, { inParty }: GuildMember) =>
  inParty ? hero(state, inParty) : undefined;

/** Who can be sent away, or brought along. */
export const isAvailable = (state: HeroView, member: GuildMember): boolean =>
  member.status === "Ready" && !companionOf(state, member);
