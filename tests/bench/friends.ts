/*
 * Follows a campaign on its way from the host to a friend: the copy for the table is made, sealed
 * with a key, opened again, checked and migrated. Sizes are taken from the copy's text and from
 * the sealed box, and the steps on arrival work on what came out of that box, not on the host's
 * state.
 */
import { clone } from "../../page/basics/data";
import { admit, migrate } from "../../page/campaign/migrate";
import "../../page/master";
import "../../page/master/plan";
import { forTable } from "../../page/online/table/host/copy";
import { derive, open, seal } from "../../page/online/table/sealing";
import { core } from "../../page/rules/core";
import "../../page/rules/party";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

/** What one change of a long story costs the host and each friend at the table. */
export default async function friends(): Promise<Figure[]> {
  insertDisk();
  core.load();
  core.addCampaign(longCampaign());
  const text = JSON.stringify(forTable(core.get()));
  // The key is derived once, outside the timings, so its cost is in none of the figures.
  const { key } = await derive("TOLVE-ABCDE-FGHJK");
  const box = await seal(key, { state: forTable(core.get()) });
  const begun = performance.now();
  // Each round makes a fresh copy as well as sealing it, so the figure covers both. It is a mean,
  // not a median: ten rounds in 300 ms give 30.
  for (let count = 0; count < 10; count++) await seal(key, { state: forTable(core.get()) });
  const sealing = (performance.now() - begun) / 10;
  // Checking and migrating each get a clone of this state per run, so no run can start from what
  // an earlier one changed; the time of cloning is included.
  const arrived = (await open(key, box)) as { state: object };
  return [
    { name: "the campaign's copy for friends", value: text.length / 1e6, unit: "MB" },
    { name: "as it travels", value: box.ct.length / 1e6, unit: "MB" },
    {
      name: "the copy made and written",
      value: median(() => JSON.stringify(forTable(core.get()))),
      unit: "ms",
    },
    { name: "the same, packed and sealed beside the page", value: sealing, unit: "ms" },
    {
      name: "checked on its arrival",
      value: median(() => admit(clone(arrived.state))),
      unit: "ms",
    },
    {
      name: "made ready to be shown",
      value: median(() => migrate(clone(arrived.state))),
      unit: "ms",
    },
  ];
}
