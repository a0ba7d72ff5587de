/*
 * Runs the daily backup on real files in a test folder and checks both the returned result and
 * what then lies in the backup folder. Each test gets fresh paths from `setupPaths`, puts its
 * files in place and calls `dailyBackup` with a fixed date. Where a test calls it twice, the
 * second run depends on what the first one left.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeEach, expect, test } from "vitest";
import { testFolder } from "../testing";
import { dailyBackup } from "./backup";
import { type Folders, setupPaths } from "./folders";

/**
 * The backup takes its day from the UTC text of the date, so 23:30Z still belongs to 2026-03-02 on
 * a machine whose local calendar already shows the 3rd.
 */
const MONDAY = new Date("2026-03-02T23:30:00Z");
const TUESDAY = new Date("2026-03-03T08:00:00Z");

const home = testFolder();
let folders: Folders;

beforeEach(() => {
  folders = setupPaths(home.path);
});

const campaign = (name: string): string =>
  JSON.stringify({
    meta: {},
    character: { name, hp: {}, abilities: {} },
    ledger: [],
    materialLog: [],
    items: [],
    xpLog: [],
    progression: { charLevels: [], smithLevels: [] },
  });
const put = (name: string, text: string): void => writeFileSync(join(folders.dataDir, name), text);
const list = (...campaigns: object[]): void => put("library.json", JSON.stringify({ campaigns }));
const kept = (name: string): string => readFileSync(join(folders.backupDir, name), "utf8");

test("a first start has nothing to copy, and that is no failure", () => {
  const dir = join(folders.backupDir, "2026-03-02");
  expect(dailyBackup(folders, MONDAY)).toEqual({ ok: true, copied: 0, skipped: [], dir });
});

test("a damaged save never replaces the day's good copy, nor goes into a later one", () => {
  put("Campaigns/road.json", campaign("Ilse"));
  list({ id: "road" }, { id: "next", placeholder: true });
  expect(dailyBackup(folders, MONDAY)).toMatchObject({ ok: true, copied: 2 });

  // Fifty characters end in the middle of the JSON, so it can't be parsed. The size no longer
  // matches Monday's copy either, so the file is checked anew and not taken as already copied.
  put("Campaigns/road.json", campaign("Ilse").slice(0, 50));
  expect(dailyBackup(folders, MONDAY)).toMatchObject({ ok: false, skipped: ["road.json"] });
  expect(kept("2026-03-02/road.json")).toBe(campaign("Ilse"));

  // Without its campaign the library would point to nothing.
  const missing = "library.json (a campaign it lists is missing)";
  // Tuesday's folder starts empty and the damaged file gets no copy there, so the library lists a
  // campaign that the folder lacks. On Monday the library still passed, because the first run's
  // road.json was there. The placeholder "next" is not counted.
  expect(dailyBackup(folders, TUESDAY).skipped).toEqual(["road.json", missing]);
  expect(readdirSync(join(folders.backupDir, "2026-03-03"))).toEqual([]);
});

test("each run brings the day's copies up to date, unchanged campaigns included", () => {
  put("Campaigns/road.json", campaign("Ilse"));
  put("Campaigns/hill.json", campaign("Odo"));
  dailyBackup(folders, MONDAY);
  put("Campaigns/hill.json", campaign("Oda"));
  // `copied` also counts files that were already up to date: road.json is left alone, hill.json is
  // replaced, and both count.
  expect(dailyBackup(folders, MONDAY).copied).toBe(2);
  expect(dailyBackup(folders, TUESDAY).copied).toBe(2);
  for (const day of ["2026-03-02", "2026-03-03"]) {
    expect([kept(`${day}/road.json`), kept(`${day}/hill.json`)]).toEqual([
      campaign("Ilse"),
      campaign("Oda"),
    ]);
  }
});

// campaign.json has no check of its own and is held to the shape of a campaign. The library fails
// even before its shape is checked, since `listedIn` throws without a list.
test.each([
  ["campaign.json", "[]"],
  ["campaign.json", campaign("")],
  ["campaign.json", campaign("Ilse").replace('"items":[]', '"items":{}')],
  ["settings.json", "null"],
  ["library.json", "{}"],
])("%s with %s is no save", (name, text) => {
  put(name, text);
  expect(dailyBackup(folders, MONDAY)).toMatchObject({ ok: false, copied: 0 });
});

test("chapters are copied once and outlive the days", () => {
  mkdirSync(join(folders.campaignsDir, "road-chapters"));
  put("Campaigns/road-chapters/one.txt", "js1:{}");
  expect(dailyBackup(folders, MONDAY).copied).toBe(1);
  // The chapter already lies in the shared chapters folder, so the second run passes over it
  // before counting.
  expect(dailyBackup(folders, TUESDAY).copied).toBe(0);
  expect(kept("chapters/road-chapters/one.txt")).toBe("js1:{}");
});

test("the 30 newest days stay, whatever an earlier release has left", () => {
  const days = Array.from({ length: 30 }, (_, day) =>
    new Date(Date.UTC(2026, 0, day + 1)).toISOString().slice(0, 10),
  );
  for (const day of days) writeFileSync(join(folders.backupDir, `campaign-${day}.json`), "{}");
  // Monday's folder is the 31st entry. Sorted by plain name, "campaign-…" would come after
  // "2026-…" and the new folder would count as the oldest; sorted by date, the file of January 1
  // goes.
  const { dir } = dailyBackup(folders, MONDAY);
  expect(existsSync(dir)).toBe(true);
  const left = readdirSync(folders.backupDir);
  expect([left.length, left.includes("campaign-2026-01-01.json")]).toEqual([30, false]);
});
