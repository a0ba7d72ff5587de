// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import { newItem } from "../../rules/actions/items";
import { withHero } from "../../rules/heroes/model";
import { partyOf } from "../../rules/party/samples";
import { survival } from "../../rules/survival";
import "../../kit/ui";
import ".";

const header = document.createElement("header");

beforeEach(() => {
  insertDisk();
  // Clears whatever the test before left in the body, so that its dialogs and notices are not
  // counted again.
  document.body.replaceChildren(header);
  const state = partyOf("Ash", "Birch");
  survival.setEnabled(state, true);
  // Twelve hours in minutes: food, which lasts 24 hours, falls to 50%, and water, which lasts 12,
  // to 0%.
  survival.advance(state, 720);
  // Of these four only the rations, EQ-001, may be offered: the bread is in storage, the waterskin
  // is a container and the water is less than one serving.
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "Rations", qty: 2, location: "Carried" });
    newItem(birch, { name: "Bread", qty: 2, location: "Storage" });
    newItem(birch, { name: "Waterskin", qty: 1, location: "Carried" });
    newItem(birch, { name: "Water", qty: 0.5, location: "Carried" });
  });
  // The state must be in place before the click, since the dialog reads the open campaign and not
  // this variable.
  setState(state);
  draw(header, survival.header(state));
  header.querySelector<HTMLElement>(".survival-meters")!.click();
});

/**
 * Searched for on each call, as the card may be redrawn between two steps of a test.
 */
const birch = () => document.querySelector<HTMLElement>("[aria-label=Birch]")!;
const offered = () => [...birch().querySelectorAll("option")].map((one) => one.textContent);
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);

function consume(item: string, supply: string): void {
  // No change event is needed: the dialog reads the select when the button is pressed.
  birch().querySelector("select")!.value = item;
  birch().querySelector<HTMLElement>(`[data-supply=${supply}]`)!.click();
}

test("a hero eats what is at hand, and the dialog shows what is left", () => {
  const nothing = "Choose a food or clean-water serving";
  expect(offered()).toEqual([nothing, "Rations (2)"]);
  consume("EQ-001", "food");
  expect(offered()).toEqual([nothing, "Rations (1)"]);
  expect(birch().textContent).toContain("100%");
  // Still a single dialog: eating redraws the cards in place and opens nothing on top.
  expect(document.querySelectorAll(".modal-back")).toHaveLength(1);
  expect(document.activeElement).toBe(birch().querySelector("select"));
  expect(undo()).toBe("Consumed survival supplies");
  // One serving restores 50%, which took food from 50 to 100; undo takes back both that and the
  // ration.
  expect(survival.needs(get())).toEqual({ food: 50, water: 0 });
  expect(offered()).toEqual([nothing, "Rations (2)"]);
});

test.each([
  ["", "food", "Choose a serving first."],
  ["EQ-001", "water", /^Choose a clean-water serving\./],
])("%j as %s is refused, and the choice stays", (item, supply, notice) => {
  // Kept as text, because a reference to the state would change along with it and the comparison
  // at the end would prove nothing.
  const before = JSON.stringify(get());
  consume(item, supply);
  expect(notices()).toEqual([expect.stringMatching(notice)]);
  expect(birch().querySelector("select")!.value).toBe(item);
  expect(JSON.stringify(get())).toBe(before);
});
