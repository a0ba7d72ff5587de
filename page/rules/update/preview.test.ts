/*
 * Checks previews and commits on a sample party: which hero an update lands on, when it is known
 * as a duplicate, and what becomes of worn gear that is gone or misplaced.
 */
import { beforeEach, expect, test } from "vitest";
import { get } from "../../campaign/live/open";
import { TW } from "../../tw";
import { core } from "../core";
import { openParty, told } from "./samples";

beforeEach(() => {
  openParty();
});

const land = (update: object, asHero?: string): string[] => {
  const { next, log } = core.previewUpdate(update, asHero ? { asHero } : {});
  core.commitUpdate(next, "GM: Something");
  return told(log);
};

test("an update lands on the hero who asked, and the keyboard stays where it is", () => {
  land({ newItems: [{ id: "EQ-050", name: "Pie", qty: 1 }] }, "H-002");
  const heroes = TW.party!.list(get());
  expect(heroes.map(({ active, view }) => [active, view.itemNames["EQ-050"]])).toEqual([
    [true, undefined],
    [false, "Pie"],
  ]);
  expect(() => core.previewUpdate({}, { asHero: "H-009" })).toThrow("no longer in the party");
});

test("an update is known again by its content or its id, among the newest eighty", () => {
  const first = { journal: [{ k: "One" }, { k: "Two" }] };
  expect(core.previewUpdate(first).duplicate).toBeNull();
  // Asked twice on purpose: a preview remembers the update only in its copy, so nothing is a
  // duplicate before a commit.
  expect(core.previewUpdate(first).duplicate).toBeNull();
  land(first);
  // The same entries in another order still count as the same update.
  expect(core.previewUpdate({ journal: [{ k: "Two" }, { k: "One" }] }).duplicate).toMatchObject({
    day: 4,
    uid: null,
  });
  expect(core.previewUpdate({ ...first, updateId: "GM-1" }).duplicate).toBeNull();
  // With the first update these make 81, one more than is remembered, so the oldest drops out and
  // GM-1 is now the oldest kept.
  for (let count = 1; count <= 80; count++) land({ updateId: `GM-${count}` });
  expect(get().meta.appliedUpdates).toHaveLength(80);
  expect(core.previewUpdate(first).duplicate).toBeNull();
  expect(core.previewUpdate({ updateId: "GM-1", rest: "short" }).duplicate?.uid).toBe("GM-1");
});

test("gear that is gone is put away; gear in a wrong slot refuses the update", () => {
  const worn = (slot: string, id: string): object => ({ character: { equipped: { [slot]: id } } });
  land({ newItems: [{ id: "EQ-009", name: "Greatsword", qty: 1, location: "Carried" }] });
  // The refusal comes from the preview, before anything is committed, so the head slot stays
  // empty.
  expect(() => land(worn("head", "EQ-009"))).toThrow(
    "Ash: Greatsword has invalid equipment placement (wrong slot).",
  );
  land(worn("offHand", "EQ-001"));
  // Uses up more torches than there are, which must also empty the hand that held one.
  expect(land({ items: [{ itemId: "EQ-001", qty: -9, reason: "Burnt down" }] })).toContain(
    "Ash: unequipped Torch (none remaining)",
  );
  expect(get().character.equipped).toEqual({});
});
