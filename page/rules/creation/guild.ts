/*
 * Makes the guild a campaign starts with: no members or missions, reputation 10, ranks from lowest
 * to highest and two charter rules; an empty name becomes "The Guild".
 */
import type { Guild } from "../../campaign/record";

export function newGuild(name = ""): Guild {
  return {
    name: name || "The Guild",
    motto: "",
    reputation: 10,
    ranks: ["Recruit", "Member", "Veteran", "Officer", "Guildmaster"],
    members: [],
    missions: [],
    charter: [
      {
        k: "Membership",
        v: "New members start as Recruits and are promoted by the Guildmaster.",
      },
      {
        k: "Shares",
        v: "Mission rewards: 20% to the guild treasury, the rest split among the members sent.",
      },
    ],
  };
}
