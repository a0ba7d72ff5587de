// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import * as points from "../../campaign/live/restore-points";
import "../../kit/ui";
import { newItem } from "../../rules/actions/items";
import { type Continuity, continuity } from "../../rules/continuity";
import { list } from "../../rules/heroes/list";
import { hero, withHero } from "../../rules/heroes/model";
import { partyOf } from "../../rules/party/samples";
import ".";

/**
 * Importing the index file above is what puts review on continuity; the cast only tells the type
 * checker so.
 */
const { review } = continuity as Continuity;
/**
 * Names of Birch's gear that is still in question, Birch being second in the list. It is empty
 * once the matter is settled.
 */
const kit = (): string[] => continuity.unverified(get(), list(get())[1]!).map(({ name }) => name);

// Clearing the page keeps an open modal or a toast of one test out of the next.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  const state = partyOf("Ash", "Birch");
  hero(state, "H-002")!.companion = true;
  // Gear with this source and reason counts as unverified. The tag in its name shows whether the
  // dialog prints names as text: read as markup, it would be gone from textContent.
  withHero(state, "H-002", (companion) => {
    const source = "Starting equipment";
    newItem(companion, { name: "<b>Dagger", qty: 1, source, reason: source });
  });
  setState(state);
});

const press = (label: string): void => {
  // Goes by the exact label; a button that is not there makes the click throw and the test fail.
  const buttons = [...document.querySelectorAll<HTMLElement>(".modal .actions button")];
  buttons.find((button) => button.textContent === label)!.click();
};
const isOpen = (): boolean => !!document.querySelector(".modal");

test("the player decides what a companion came with", () => {
  // Ash has no gear in question, so no dialog opens.
  review("H-001");
  expect(isOpen()).toBe(false);
  review("H-002");
  expect(document.querySelector(".modal li")!.textContent).toBe("<b>Dagger");
  press("Decide later");
  expect([isOpen(), kit()]).toEqual([false, ["<b>Dagger"]]);
  review("H-002");
  press("Yes, keep this gear");
  expect([isOpen(), kit()]).toEqual([false, []]);
  expect(undo()).toBe("Confirmed companion gear");
  // The undo has put the dagger in question again, or no dialog would open here.
  review("H-002");
  press("Remove the invented kit");
  expect(points.snapshots()[0]!.label).toBe("Before companion gear review");
  expect(undo()).toBe("Removed unearned companion kit");
  expect(kit()).toEqual(["<b>Dagger"]);
});

test("without a restore point nothing changes, and the question stays", () => {
  // Null is a restore point that could not be made, which has to stop the removal before it
  // changes anything.
  vi.spyOn(points, "snapshot").mockReturnValue(null);
  review("H-002");
  press("Remove the invented kit");
  expect([isOpen(), kit()]).toEqual([true, ["<b>Dagger"]]);
  const told = document.querySelector(".toast span")!.textContent;
  expect(told).toBe("Could not save a restore point. Gear was left unchanged.");
});
