// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { derive } from "../../campaign/figures/derive";
import { get, setState } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { delegate } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { equipment } from "../../rules/gear";
import { heroWith, type Piece } from "../../rules/gear/samples";
import "../../kit/ui";
import ".";
import { equipmentClicks } from "./clicks";

/**
 * Only the words in props say that this weapon takes both hands.
 */
const GREATSWORD: Piece = {
  name: "Greatsword",
  category: "Weapon",
  props: "2d6 slashing · two-handed",
};
const SHIELD: Piece = { name: "Shield", category: "Armor", props: "+2 AC" };

/**
 * Makes the state current before drawing, so that clicks work on what is shown. Without an
 * argument it draws the current state again, which shows the result of a click.
 */
function show(state: CampaignState = get()): void {
  setState(state);
  draw(document.body, equipment.render!(state, derive(state)));
}

const element = (selector: string) => document.querySelector<HTMLElement>(selector)!;
/**
 * Runs of white space become one blank, so the layout of the templates doesn't matter to the
 * comparison.
 */
const words = (selector: string) => element(selector)?.textContent?.replace(/\s+/g, " ").trim();

// The document outlives a single test, so each one starts with a new disk and an empty body.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  delegate(document.body, equipmentClicks);
});

test("a two-handed weapon fills both hands", () => {
  show(heroWith({ mainHand: GREATSWORD }, [SHIELD]));
  const off = element("[data-slot=offHand]");
  expect([off.textContent?.trim(), off.title]).toEqual([
    "Two-handed",
    "Greatsword needs both hands",
  ]);
});

test("a shield lacks no attack, a sword without one is told", () => {
  const sword = { name: "Old sword", category: "Weapon", props: "" };
  show(heroWith({ mainHand: sword, offHand: SHIELD }));
  // The main hand is listed first, so the sword without props is the first entry and the shield
  // the second.
  const [first, second] = document.querySelectorAll(".gear-held li");
  expect(first?.textContent).toContain("No attack set up for this weapon yet");
  expect(second?.textContent).not.toContain("No attack");
});

test("the armor class that the gear gives is one press away", () => {
  // The sheet says 10 while the shield's +2 makes the gear's figure 12, so the button to take it
  // over is drawn.
  show(heroWith({ offHand: SHIELD }, [], { ac: 10 }));
  expect(words(".gear-figures .dial")).toContain("gear says 12");
  element("[data-act=gearAC]").click();
  expect(get().character.ac).toBe(12);
  show();
  expect(words(".gear-figures .dial")).toContain("matches your gear");
});

test("a third ring takes the second one's place", () => {
  const ring = (name: string): Piece => ({ name: `Ring of ${name}` });
  show(heroWith({ ring1: ring("ash"), ring2: ring("oak") }, [ring("elm")]));
  // The elm ring is the only spare item, so the first such button is its own. It is the third
  // piece, hence EQ-003 in ring2, while ring1 keeps EQ-001.
  element("[data-act=gearWear]").click();
  expect(get().character.equipped).toEqual({ ring1: "EQ-001", ring2: "EQ-003" });
});

// The cases are a rarity read from the name, one that is given outright, and an unknown word,
// which counts as common in spite of the +1 in the name.
test.each([
  ["+2 Longsword", undefined, "rare"],
  ["Longsword", "Legendary", "legendary"],
  ["Longsword+1", "odd", "common"],
])("%s (%s) is %s", (name, rarity, expected) => {
  expect(equipment.rarity!({ name, rarity })).toBe(expected);
});
