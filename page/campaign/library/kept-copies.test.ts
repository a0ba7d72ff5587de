/*
 * Puts one copy of each kind on a fixture disk, then checks that `keptCopies` reads their details
 * out of the stored texts and that a copy opens only if it is a valid save.
 */
import { beforeEach, expect, test } from "vitest";
import { type Disk, insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { copyKey } from "../saves/keys";

let disk: Disk;

beforeEach(() => {
  disk = insertDisk();
  core.load();
  core.addCampaign(core.blankState({ name: "Quest", preset: "standard", hero: { name: "Mara" } }));
});

test("what was deleted, replaced or unreadable is listed with its day and hero, and opens", () => {
  const text = core.campaignJSON("quest")!;
  // The replaced copy gets day 7 to tell it from the deleted one, which keeps day 1.
  disk.setItem(copyKey("quest"), text.replace('"day":1,', '"day":7,'));
  core.deleteCampaign("quest");
  // Without a `campaign` record the name falls back to the id in the key, "old".
  disk.setItem("talewright.campaign.old.v1.unreadable.1700000000000", '{"meta":{"day":3}}');
  const copies = core.keptCopies();
  expect(copies.map(({ why, name, day, hero }) => [why, name, day, hero]).sort()).toEqual([
    ["deleted", "Quest", 1, "Mara"],
    ["replaced", "Quest", 7, "Mara"],
    ["unreadable", "old", 3, ""],
  ]);
  const keyOf = (kind: string) => copies.find(({ why }) => why === kind)!.key;
  core.openCopy(keyOf("replaced"));
  expect([core.get().campaign.name, core.get().meta.day]).toEqual(["Quest (copy)", 7]);
  expect(() => core.openCopy(keyOf("unreadable"))).toThrow("can't be opened: the character");
});
