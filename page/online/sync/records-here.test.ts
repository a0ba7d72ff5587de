import { expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { core } from "../../rules/core";
import { forgetAccount, noteVersionsRead, recordHere, twoVersions } from "./records-here";

test("once an account is gone, its campaigns here are free for the next one", () => {
  insertDisk();
  core.load();
  for (const name of ["One", "Two"]) core.addCampaign(core.blankState({ name }));
  core.cloudMeta("one", { rev: 3, user: "mira" });
  core.cloudMeta("two", { rev: 5, user: "bran", beside: "one" });
  expect(twoVersions()).toMatchObject([{ here: { id: "one" }, other: { id: "two" } }]);
  noteVersionsRead("two");
  expect(twoVersions()).toEqual([]);
  forgetAccount(undefined);
  forgetAccount("mira");
  expect([recordHere("one"), recordHere("two")]).toEqual([{}, { rev: 5, user: "bran" }]);
});
