/*
 * Checks which parts of a hero's view are shared with the campaign and which are its own. In the
 * states from `partyOf` the first name is at the keyboard as H-001, with its data in the live
 * slots; the others are parked in bundles. Pushes into a view's lists land at once, while replaced
 * slots and gold reach the bundle only through `withHero`.
 */
import { expect, test } from "vitest";
import { HERO_KEYS, type HeroView } from "../../campaign/record";
import { partyOf } from "../party/samples";
import { color } from "./colors";
import { label, list, partyLevel } from "./list";
import { activeId, campaignOf, hero, idOf, on, packOf, view, withHero } from "./model";

const LEFT = "That hero is no longer in this campaign. Select a current party member.";

const note = (day: number) => ({ k: "Camp", v: "", day, time: "8:00 a.m." });

test("a campaign without a party record is its one hero's", () => {
  const state = partyOf("Ash");
  expect([on(state), activeId(state), idOf(state)]).toEqual([false, "H-001", "H-001"]);
  expect(list(state)).toMatchObject([{ id: "H-001", name: "Ash", active: true, present: true }]);
  expect(list(state)[0]!.view).toBe(state);
  expect(view(state, "H-002")).toBe(state);
  expect(withHero(state, "H-001", (seen) => seen)).toBe(state);
  expect(withHero(state, undefined, (seen) => seen)).toBe(state);
  // `view` answers an unknown id with the campaign itself, so `withHero` must refuse first, or the
  // rule would act on the hero at the keyboard.
  expect(() => withHero(state, "H-002", idOf)).toThrow(LEFT);
});

test("a parked hero's view holds their own slots and the party's shared ones", () => {
  const state = partyOf("Ash", "Birch");
  const birch = view(state, "H-002");
  const bundle = hero(state, "H-002")!.bundle!;
  for (const key of HERO_KEYS) expect(birch[key]).toBe(bundle[key]);
  expect(Object.keys(birch)).toEqual(Object.keys(state));

  // The view's journal is the campaign's own array, so the push shows there. Its `meta` is a fresh
  // object, so the day stays 4 and the parked gold 15.
  birch.journal.push(note(4));
  birch.meta.day = 99;
  birch.meta.goldCarried = 99;
  expect(state.journal).toHaveLength(1);
  expect([state.meta.day, bundle.goldCarried]).toEqual([4, 15]);
});

test("what a rule replaces on a view reaches the hero, unless the rule throws", () => {
  const state = partyOf("Ash", "Birch");
  const spend = (seen: HeroView): void => {
    seen.ledger = [];
    seen.meta.goldCarried = 3;
  };
  const { ledger } = packOf(state, "H-002");
  const failing = (seen: HeroView): void => {
    spend(seen);
    throw new Error("No.");
  };
  // The new ledger and the 3 gold are on the view by then, but the copy into the bundle comes
  // after the rule's call and is skipped.
  expect(() => withHero(state, "H-002", failing)).toThrow("No.");
  expect(packOf(state, "H-002")).toMatchObject({ goldCarried: 15 });
  expect(packOf(state, "H-002").ledger).toBe(ledger);

  withHero(state, "H-002", spend);
  expect(packOf(state, "H-002")).toMatchObject({ goldCarried: 3 });
  expect(packOf(state, "H-002").ledger).not.toBe(ledger);
  expect(state.meta.goldCarried).toBe(15);
});

test("a view knows its hero and its campaign, and shows the others as they are", () => {
  const state = partyOf("Ash", "Birch", "Cole");
  const birch = view(state, "H-002");
  expect([idOf(birch), activeId(birch)]).toEqual(["H-002", "H-001"]);
  expect(campaignOf(birch)).toBe(state);
  expect(list(birch).map((entry) => entry.name)).toEqual(["Ash", "Birch", "Cole"]);
  // H-001 is at the keyboard, so the live slots are read from the campaign; the view's own hold
  // Birch's character.
  expect(packOf(birch, "H-001").character).toBe(state.character);
});

test("a parked hero without data is damage, not the hero at the keyboard", () => {
  const state = partyOf("Ash", "Birch");
  // If this didn't throw, `view` would take the hero for an unknown id and hand out the campaign,
  // with Ash's data.
  delete hero(state, "H-002")!.bundle;
  expect(() => view(state, "H-002")).toThrow("The data of the hero H-002 is missing.");
});

test("the party's level is that of the players' heroes", () => {
  const state = partyOf("Ash", "Birch", "Wolf");
  for (const [index, { view }] of list(state).entries()) view.character.level = [2, 3, 10][index]!;
  // A companion's level doesn't count: the 10 drops out, and 2 and 3 give 3.
  hero(state, "H-003")!.companion = true;
  expect(partyLevel(state)).toBe(3);
});

test("names and colours", () => {
  expect(label({ name: "Ash", player: "Mira" })).toBe("Ash (Mira)");
  expect(label({ name: "Ash", player: "" })).toBe("Ash");
  expect([color("#ABCDEF", 3), color("red", 7), color(null)]).toEqual([
    "#ABCDEF",
    "#39e6d2",
    "#ff9c4a",
  ]);
});
