/*
 * Checks where the store puts each key's text and what it answers when a file is old, missing or
 * unreadable. Each test gets a fresh store over folders from `setupPaths`, and `put` writes past
 * the store to imitate what it may find on the disk.
 */
import { mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { beforeEach, expect, test } from "vitest";
import { testFolder } from "../testing";
import { type Folders, setupPaths } from "./folders";
import { fileFor } from "./places";
import { type SaveFiles, saveFiles } from "./store";

const CAMPAIGN = "talewright.campaign.the-road.v1";

const home = testFolder();
let folders: Folders;
let files: SaveFiles;

beforeEach(() => {
  folders = setupPaths(home.path);
  files = saveFiles(folders);
});

function put(name: string, text: string): void {
  mkdirSync(dirname(join(folders.dataDir, name)), { recursive: true });
  writeFileSync(join(folders.dataDir, name), text);
}

// A key that fits no pattern, because of a further ending, a space or a slash, falls through to
// `oldPlace`. There each character except word characters, dots and hyphens becomes "_", so
// "../../x" turns into ".._.._x" and can't lead out of the folder.
test.each([
  ["talewright.save.v1", "campaign.json"],
  ["talewright.library.v1", "library.json"],
  ["talewright.prefs.v1", "settings.json"],
  [CAMPAIGN, "Campaigns/the-road.json"],
  [`${CAMPAIGN}.ch.c1-ab_2`, "Campaigns/the-road-chapters/c1-ab_2.txt"],
  [`${CAMPAIGN}.snaps`, `Restore points/${CAMPAIGN}.snaps.json`],
  ["talewright.campaign.the road.v1", "Restore points/talewright.campaign.the_road.v1.json"],
  ["talewright.campaign.../../x.v1", "Restore points/talewright.campaign..._.._x.v1.json"],
  ["..", "Restore points/...json"],
])("%s lies in %s", (key, name) => {
  const text = `{"name":"Åsa 🐉 of ${key}"}`;
  expect(fileFor(folders, key)).toBe(join(folders.dataDir, name));
  expect(files.getItem(key)).toBeNull();
  expect(files.setItem(key, text)).toBe(true);
  expect(readFileSync(join(folders.dataDir, name), "utf8")).toBe(text);
  expect(files.getItem(key)).toBe(text);
  expect(files.removeItem(key)).toBe(true);
  // Removing what is already gone still succeeds, because `rmSync` is called with `force`.
  expect([files.getItem(key), files.removeItem(key)]).toEqual([null, true]);
});

test("a save of an earlier release is read where it lies, and moves with the next write", () => {
  put(`Restore points/${CAMPAIGN}.json`, "old");
  expect([files.getItem(CAMPAIGN), files.keys()]).toEqual(["old", [CAMPAIGN]]);
  files.setItem(CAMPAIGN, "new");
  files.removeItem(CAMPAIGN);
  expect(files.getItem(CAMPAIGN)).toBeNull();
});

test("what can't be read is never taken for missing, and what can't be written is told", () => {
  // A folder under the save's name makes reading fail with EISDIR instead of ENOENT, so the store
  // reports it and doesn't return null. `rmSync` without `recursive` refuses the folder as well.
  mkdirSync(join(folders.campaignsDir, "the-road.json"));
  expect(files.getItem(CAMPAIGN)).toBe("\0TW_READ_ERROR:EISDIR");
  expect([files.setItem(CAMPAIGN, "new"), files.removeItem(CAMPAIGN)]).toEqual([false, false]);
  // The documents may lie on a drive that was pulled out.
  rmSync(folders.dataDir, { recursive: true });
  // The missing file alone would give null; this ENOENT comes from the `statSync` on the data
  // folder that follows.
  expect(files.getItem("talewright.library.v1")).toBe("\0TW_READ_ERROR:ENOENT");
  expect([files.setItem(CAMPAIGN, "new"), files.keys()]).toEqual([false, []]);
});

test("the list names each key once, without chapters and what a crash left", () => {
  for (const name of ["settings.json", "library.json", "Campaigns/a.json"]) put(name, "{}");
  for (const name of ["Campaigns/b.json.tmp", "Campaigns/a-chapters/1.txt"]) put(name, "half");
  put("Restore points/talewright.campaign.a.v1.json", "{}");
  put("Restore points/talewright.deleted.b.17.json", "{}");
  // The order counts: special files first, then campaigns, then restore points. Campaign "a" lies
  // in two places and is merged by the set, while "b.json.tmp" and "a-chapters" don't end in
  // ".json".
  expect(files.keys()).toEqual([
    "talewright.library.v1",
    "talewright.prefs.v1",
    "talewright.campaign.a.v1",
    "talewright.deleted.b.17",
  ]);
});
