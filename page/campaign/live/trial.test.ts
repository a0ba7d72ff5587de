/*
 * Carries one campaign through a refusal, a success and a full disk. Each step starts from what
 * the one before left, so their order matters.
 */
import { expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { Refusal } from "../../basics/refusal";
import { core } from "../../rules/core";
import { tryThenCommit } from "./trial";

test("a refused step changes nothing and costs no restore point; without a point nothing happens", () => {
  const disk = insertDisk();
  core.load();
  const point = { label: "Before the feast", refusal: "Could not create a restore point." };
  const eat = (meals: number) => () =>
    tryThenCommit(
      "Ate",
      ({ meta }) => {
        if (meta.openingGold < meals) throw new Refusal("Not enough gold.");
        meta.openingGold -= meals;
        return meta.openingGold;
      },
      { point },
    );
  const state = core.get();
  expect(eat(99)).toThrow("Not enough gold.");
  expect([core.get(), core.snapshots(), core.undoDepth()]).toEqual([state, [], 0]);
  // The mutator runs twice, on the copy and in the commit, yet the gold falls once, from 15 to 10.
  expect(eat(5)()).toBe(10);
  expect(core.snapshots().map(({ label }) => label)).toEqual(["Before the feast"]);
  // The trial on the copy still passes here; the point fails before the commit.
  disk.full = true;
  expect(eat(5)).toThrow("Could not create a restore point.");
  expect(core.get().meta.openingGold).toBe(10);
});
