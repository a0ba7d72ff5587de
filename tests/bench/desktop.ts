/*
 * Stores twenty long campaigns in a temporary home and times the daily backup on three days in a
 * row, then a single save. The three backups build on each other: the first finds no earlier
 * copies, the second finds the campaigns as they were, and the third finds files with another
 * modification time. The folder is removed only after the last save, which still writes into it.
 */
import { mkdtempSync, rmSync, utimesSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { dailyBackup } from "../../desktop/saves/backup";
import { setupPaths } from "../../desktop/saves/folders";
import { saveFiles } from "../../desktop/saves/store";
import { core } from "../../page/rules/core";
import { insertDisk } from "../fixtures/disk";
import { longCampaign } from "../fixtures/long-campaign";
import { type Figure, median } from "./measure";

const CAMPAIGNS = 20;

/** What the desktop program's window waits for: the day's copies, and each step on the disk. */
export default async function desktop(): Promise<Figure[]> {
  insertDisk();
  core.load();
  const text = JSON.stringify(longCampaign());
  const home = mkdtempSync(join(tmpdir(), "lanternfall-bench-"));
  const folders = setupPaths(home);
  const files = saveFiles(folders);
  const ids = Array.from({ length: CAMPAIGNS }, (_, number) => `c${number}`);
  for (const id of ids) files.setItem(`talewright.campaign.${id}.v1`, text);

  // The date is passed in, so three days go by without waiting. A backup that fails or copies
  // fewer than all campaigns throws, since it would otherwise pass for a fast one.
  const started = (day: number): number => {
    const begun = performance.now();
    const { ok, copied } = dailyBackup(folders, new Date(Date.UTC(2026, 0, day)));
    if (!ok || copied !== CAMPAIGNS) throw new Error("The backup is not whole.");
    return performance.now() - begun;
  };
  const first = started(1);
  const nextDay = started(2);
  // Sets the times to one second after the epoch and leaves the text alone, in place of really
  // playing each campaign. The path relies on the store keeping the key of c0 as c0.json.
  for (const id of ids) utimesSync(join(folders.campaignsDir, `${id}.json`), 1, 1);
  const allPlayed = started(3);
  // Writes the same key again and again, so this is the cost of replacing a campaign, not of
  // adding one.
  const step = median(() => files.setItem("talewright.campaign.c0.v1", text));
  rmSync(home, { recursive: true });
  return [
    { name: `a campaign's text`, value: text.length / 1e6, unit: "MB" },
    { name: `${CAMPAIGNS} of them copied for the first time`, value: first, unit: "ms" },
    { name: "the next day", value: nextDay, unit: "ms", goal: "1000" },
    { name: "the next day, after all were played", value: allPlayed, unit: "ms", goal: "1000" },
    { name: "a step on the disk", value: step, unit: "ms" },
  ];
}
