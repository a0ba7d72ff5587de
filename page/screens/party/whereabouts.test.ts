// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { html } from "../../basics/markup";
import { get, setState } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import { hero } from "../../rules/heroes/model";
import { partyOf } from "../../rules/party/samples";
import "../../kit/ui";
import ".";

/**
 * One element serves all tests; it is put back into the body before each.
 */
const page = document.createElement("main");

// Replacing the body's children also removes a dialog that an earlier test left there. Birch,
// H-002, becomes the companion, and Ash stays a player's hero.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren(page);
  const state = partyOf("Ash", "Birch");
  hero(state, "H-002")!.companion = true;
  state.meta.location = "Millbrook";
  setState(state);
});

/**
 * Goes through a real click, so the tests also cover the page-wide listener that importing the
 * party screen sets up.
 */
function ask(id: string): void {
  draw(page, html`<button data-comp-presence="${id}">With the party</button>`);
  page.querySelector("button")!.click();
}

/**
 * The form gives each input the id `f_` followed by the field's key.
 */
const field = (name: string) => document.querySelector<HTMLInputElement>(`#f_${name}`)!;
const save = () => document.querySelector<HTMLElement>(".actions .primary")!.click();

// A place of only a space is refused and the form stays open, so the same form is then corrected
// and saved. Opening it again proves that the answers are read back from the campaign.
test("a companion stays behind once it is said where", () => {
  ask("H-002");
  expect(field("location").value).toBe("Millbrook");
  field("scene").value = "Elsewhere";
  field("location").value = " ";
  save();
  expect(document.querySelector("[role=alert]")!.textContent).toBe(
    "Record where the companion is staying.",
  );
  field("location").value = "The mill";
  field("assignment").value = "Mending the wheel";
  save();
  const told = { present: false, location: "The mill", assignment: "Mending the wheel" };
  expect(hero(get(), "H-002")).toMatchObject(told);
  expect(document.querySelector(".modal-back")).toBeNull();
  ask("H-002");
  expect(field("scene").value).toBe("Elsewhere");
  expect(field("location").value).toBe("The mill");
});

test("nobody asks where a player's hero is", () => {
  ask("H-001");
  expect(document.querySelector(".modal-back")).toBeNull();
});
