/*
 * Measures how long the rules take to let time pass for a campaign with a large town and guild.
 * The holdings are put into a long campaign first, then the time of one writing and reading of
 * that state is taken as the unit. Each jump through time gets its own copy, so the campaign in
 * core stays the common starting point.
 */
import { core } from "../../page/rules/core";
import { newGuild } from "../../page/rules/creation/guild";
import { newHoldings } from "../../page/rules/creation/holdings";
import "../../page/rules/economy/days";
import { catalogueOf } from "../../page/rules/economy/holdings/catalogue";
import "../../page/rules/party";
import "../../page/rules/survival";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

const BUILDINGS = 40;
const MEMBERS = 60;
const MISSIONS = 400;

/** A settlement and a guild as they are after years. */
function withHoldings(): void {
  const campaign = longCampaign();
  campaign.campaign.modules.push("survival", "holdings", "guild");
  const holdings = newHoldings("town");
  const rows = catalogueOf("town");
  holdings.buildings = Array.from({ length: BUILDINGS }, (_, at) => {
    // Goes round the catalogue again when it has fewer rows than there are buildings; the defaults
    // fill in what a row leaves out.
    const { kind, upkeep = 0, produces = {}, stats = {} } = rows[at % rows.length]!;
    const gains = { kind, upkeep, produces, stats, level: 1 + (at % 3) };
    return { id: `BLD-${at}`, name: kind, status: "Operational", ...gains };
  });
  const guild = newGuild();
  guild.members = Array.from({ length: MEMBERS }, (_, at) => {
    // Every ninth member is away, beginning with the first: 0, 9, 18 and so on to 54, seven of the
    // 60.
    const status = at % 9 ? "Ready" : "On mission";
    return { id: `MBR-${at}`, name: `Member ${at}`, level: 3, wage: 1, status };
  });
  // Lengths run from 0 to 364 days and then start again, so mission 365 needs 0 days and mission
  // 399 needs 34. The odd half is active, which spreads the endings over the year.
  guild.missions = Array.from({ length: MISSIONS }, (_, at) => ({
    id: `MSN-${at}`,
    title: "Patrol",
    difficulty: "Hard",
    reward: 10,
    xp: 5,
    started: 1,
    ...{ daysReq: at % 365, daysDone: 0, members: [`MBR-${(at * 9) % MEMBERS}`] },
    status: at % 2 ? "Active" : "Succeeded",
  }));
  Object.assign(campaign, { holdings, guild });
  core.addCampaign(campaign);
}

/** What the passing day costs, as a ratio to one writing and one reading of the state. */
export default async function days(): Promise<Figure[]> {
  insertDisk();
  core.load();
  withHoldings();
  const once = median(() => JSON.parse(JSON.stringify(core.get())));
  const jump = (minutes: number): number => {
    // Copied before the clock starts, so that cloning isn't measured. Every run takes one away;
    // more than nine runs would hand undefined to the rules.
    const copies = Array.from({ length: 9 }, () => core.clone(core.get()));
    return median(() => core.advance(copies.pop()!, minutes), 7);
  };
  // A year is 365 days of 1,440 minutes, which makes 525,600.
  return [
    { name: "the state's text written and read once", value: once, unit: "ms" },
    { name: "a year of a town and a guild", value: jump(525_600) / once, unit: "×", goal: "5" },
    { name: "one night of them", value: jump(1440) / once, unit: "×", goal: "0.2" },
  ];
}
