/*
 * Checks what is told from a campaign's sync record: whose it is, which two versions wait to be
 * told apart, and what gave way without the player having read of it. Records are written straight
 * through `core.cloudMeta`, so no sync runs here, and are read back through the functions under
 * test.
 */
import { expect, onTestFinished, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { session } from "../session";
import {
  forgetAccount,
  noteReplacedRead,
  noteVersionsRead,
  recordHere,
  replacedHere,
  twoVersions,
} from "./records-here";

test("once an account is gone, its campaigns here are free for the next one", () => {
  insertDisk();
  core.load();
  for (const name of ["One", "Two"]) core.addCampaign(core.blankState({ name }));
  core.cloudMeta("one", { rev: 3, user: "mira" });
  core.cloudMeta("two", { rev: 5, user: "bran", beside: "one" });
  expect(twoVersions()).toMatchObject([{ here: { id: "one" }, other: { id: "two" } }]);
  noteVersionsRead("two");
  expect(twoVersions()).toEqual([]);
  // Without an account nothing matches, so this call leaves both records alone; the next one
  // clears only mira's.
  forgetAccount(undefined);
  forgetAccount("mira");
  expect([recordHere("one"), recordHere("two")]).toEqual([{}, { rev: 5, user: "bran" }]);
});

test("what gave way is told until the player has read of it, each by itself", () => {
  insertDisk();
  core.load();
  core.addCampaign(core.blankState({ name: "One" }));
  const [first, second] = [
    { copy: "a", what: ["campaign guide"] },
    { copy: "b", what: [] },
  ];
  core.cloudMeta("one", { rev: 3, replaced: [first, second] });
  expect(replacedHere()).toMatchObject([{ copy: "a", entry: { id: "one" } }, { copy: "b" }]);
  noteReplacedRead("a");
  expect(recordHere("one")).toEqual({ rev: 3, replaced: [second] });
  // With the last one read, the `replaced` key goes too, not just its content.
  noteReplacedRead("b");
  expect(recordHere("one")).toEqual({ rev: 3 });
});

test("another player of the device is asked nothing about what was played on two", () => {
  insertDisk();
  core.load();
  for (const name of ["One", "Two"]) core.addCampaign(core.blankState({ name }));
  core.cloudMeta("one", { rev: 3, user: "mira", replaced: [{ copy: "a", what: [] }] });
  core.cloudMeta("two", { rev: 5, user: "mira", beside: "one" });
  onTestFinished(() => {
    session.user = null;
  });
  // Signed out, both are told; bran sees neither, because both records name mira.
  const told = [null, { id: "bran" }, { id: "mira" }].map((user) => {
    session.user = user;
    return [twoVersions().length, replacedHere().length];
  });
  expect(told).toEqual([
    [1, 1],
    [0, 0],
    [1, 1],
  ]);
});
