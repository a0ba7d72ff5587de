import { listOf } from "../basics/data";
import { num } from "../basics/numbers";
import { textOf } from "../campaign/figures/collections";
import type { Building, CampaignState, Guild, GuildMission, Holdings } from "../campaign/record";
import { TW } from "../tw";

/** What kind of campaign it is, and what it keeps beside the heroes; one note a line. */
export function campaignNotes(state: CampaignState): string[] {
  const { guild, holdings, campaign } = state;
  const uses = (module: string): boolean => campaign.modules.includes(module);
  return [
    campaignLine(state),
    ...(guild && uses("guild") ? guildLines(guild) : []),
    ...(holdings && uses("holdings") ? [holdingsLine(state, holdings)] : []),
  ];
}

function campaignLine({ campaign: { name, format, setting, modules } }: CampaignState): string {
  const { world, tone } = setting || {};
  const kind = format === "standard" ? "classic-rules adventure" : "custom campaign";
  const place = (world ? ` in ${world}` : "") + (tone ? `, tone: ${tone}` : "");
  return `CAMPAIGN: "${name}" — ${kind}${place}. Active systems: ${modules.join(", ")}.`;
}

function guildLines({ name, reputation, ranks, members, missions, charter }: Guild): string[] {
  const active = missions.filter(({ status }) => status === "Active");
  const adventurers = members.filter(({ status }) => status !== "Departed").map(memberText);
  return [
    `GUILD "${name}" — reputation ${reputation}/100, ranks: ${listOf(ranks).map(textOf).join(" > ")}.`,
    `Adventurers: ${adventurers.join("; ") || "none yet"}.`,
    ...(active.length ? [`Missions under way: ${active.map(missionText).join("; ")}.`] : []),
    `GUILD CHARTER (follow it): ${charter.map(({ k, v }) => `${k}: ${v}`).join(" | ")}`,
  ];
}

function memberText({ name, level, role, team, rank, status }: Guild["members"][number]): string {
  const group = team ? `, team ${textOf(team)}` : "";
  return `${name} (L${level ?? 1} ${role ?? ""}${group}, ${textOf(rank)}, ${textOf(status)})`;
}

function missionText({ title, difficulty, daysDone, daysReq }: GuildMission): string {
  return `${textOf(title)} (${textOf(difficulty)}, day ${num(daysDone)}/${num(daysReq)})`;
}

function buildingText({ name, kind, level }: Building): string {
  return (textOf(name) || textOf(kind)) + (num(level) > 1 ? ` L${num(level)}` : "");
}

function holdingsLine(state: CampaignState, holdings: Holdings): string {
  const { type, name, population, buildings, resources } = holdings;
  const figures = TW.holdingsInfo?.(state);
  const isBase = type === "base";
  const { prosperity, safety, morale } = figures?.stats ?? {};
  return [
    `${isBase ? "BASE" : "SETTLEMENT"} "${name}"${figures ? ` (${figures.tierName})` : ""}: `,
    isBase ? "" : `population ${population}, `,
    `buildings: ${buildings.map(buildingText).join(", ") || "none"}`,
    `; resources: ${resources.map((resource) => `${resource.name} ${resource.qty}`).join(", ")}`,
    figures ? `; prosperity ${prosperity}, safety ${safety}, morale ${morale}` : "",
    ".",
  ].join("");
}
