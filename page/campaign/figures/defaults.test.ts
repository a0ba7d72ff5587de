/*
 * Checks what a campaign falls back on when it sets nothing of its own, each time on a small save
 * run through migrate, and the tone that a status text gets.
 */
import { expect, test } from "vitest";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import { deathRule, defaultLocation, homeTown, jobWord } from "./defaults";
import { statusTone } from "./tones";

test.each([
  ["In progress", "warn"],
  ["Accepted", "warn"],
  ["Offered", "info"],
  ["Unconfirmed lead", "info"],
  ["Complete", "good"],
  ["Paid", "good"],
  ["Failed", "muted"],
  ["Declined offer", "muted"],
  ["", "muted"],
  [undefined, "muted"],
])("the status %o is %s", (status, tone) => {
  expect(statusTone(status)).toBe(tone);
});

// A label of the campaign's own wins, then the standard format, then the guild preset, then
// "Contracts". The singular is the lower-case word without its final s: "quests" gives "quest".
test.each([
  [{ format: "standard" }, { many: "Quests", one: "quest", lower: "quests" }],
  [{ preset: "guild" }, { many: "Missions", one: "mission", lower: "missions" }],
  [{}, { many: "Contracts", one: "contract", lower: "contracts" }],
  [{ labels: { contracts: "Bounties" } }, { many: "Bounties", one: "bountie", lower: "bounties" }],
])("the job board of %o", (campaign, word) => {
  expect(jobWord(migrate(smallSave({ campaign })))).toEqual(word);
});

test("a campaign's own settings come before what is usual in its kind", () => {
  const first = migrate(smallSave());
  expect([defaultLocation(first), homeTown(first), deathRule(first)]).toEqual([
    "Forge",
    "Briar Glen",
    "standard",
  ]);
  const other = migrate(
    smallSave({ campaign: { id: "north", modules: [] }, rules: [{ k: "Respawn", v: "At home." }] }),
  );
  expect([defaultLocation(other), homeTown(other), deathRule(other)]).toEqual([
    "Carried",
    "the nearest town",
    "respawn",
  ]);
  // The "Respawn" rule is still in the list here, so this shows that the setting outranks it.
  other.campaign.setting = { town: "Oakford" };
  other.settings.deathRule = "standard";
  expect([homeTown(other), deathRule(other)]).toEqual(["Oakford", "standard"]);
});
