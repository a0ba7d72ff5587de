// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../tests/fixtures/disk";
import { commit, undo } from "../campaign/live/commit";
import { get, setState } from "../campaign/live/open";
import { undoDepth } from "../campaign/live/undo";
import { persist } from "../campaign/saves/saves";
import { partyOf } from "../rules/party/samples";
import { editRow, rowByName } from "./edit-row";
import "./ui";

/**
 * Ids follow `fieldId`: "f_" and the key. This short form fits keys of word characters alone, as
 * "name" and "effect" are.
 */
const box = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
const press = (words: string) =>
  [...document.querySelectorAll<HTMLElement>(".actions button")]
    .find((button) => button.textContent === words)!
    .click();
const isOpen = () => !!document.querySelector(".modal-back");

const trait = (name: string, effect: string) => ({
  name,
  effect,
  type: "Class",
  usesMax: null,
  usesLeft: null,
  recovery: "Permanent",
  status: "Unlocked",
  notes: "",
});

// Every test starts with the form open on place 1, "Ki", whose boxes began as "Ki" and "Three a
// day".
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  const state = partyOf("Ash", "Birch");
  state.features = [trait("Keen eyes", "Sees far"), trait("Ki", "Three a day")];
  setState(state);
  editRow(
    rowByName(({ features }) => features, 1),
    {
      title: "Feature",
      fields: [
        { key: "name", label: "Name" },
        { key: "effect", label: "Effect", type: "textarea" },
      ],
      step: "Feature updated",
      remove: {
        step: "Feature removed",
        // `row` has just been found in this same state, so `indexOf` meets the very object. A copy
        // would give -1, and `splice` would then take the last row.
        run: (state, row) => state.features.splice(state.features.indexOf(row), 1),
      },
    },
  );
});

test("only what the player changed is written, onto the row as it is by then", () => {
  commit("A reply", ({ features }) => {
    features[1]!.effect = "Four a day";
    // Moves "Ki" from place 1 to 0. At place 1 `rowByName` now meets "Keen eyes", so it falls back
    // on the only row named "Ki".
    features.reverse();
  });
  // The effect box still holds "Three a day", but equals what it held on opening, so "Four a day"
  // survives the save.
  box("name").value = "Focus";
  press("Save");
  expect(get().features.map(({ name, effect }) => `${name}: ${effect}`)).toEqual([
    "Focus: Four a day",
    "Keen eyes: Sees far",
  ]);
  // Nothing else came into the row, so the campaign can still be written.
  expect(get().features[0]).toEqual({ ...trait("Ki", "Four a day"), name: "Focus" });
  expect(persist()).toBe(true);
  expect(undo()).toBe("Feature updated");
});

test("nothing changed is no step", () => {
  const before = undoDepth();
  press("Save");
  // `onSave` returns undefined here, and only an exact false would keep the form open.
  expect(isOpen()).toBe(false);
  expect(undoDepth()).toBe(before);
});

test("a row that has gone is refused, and its neighbour stays as it is", () => {
  // With "Ki" gone, place 1 is empty and no other row has the name. `find` gives undefined, and
  // both buttons end in a `Refusal` before anything is written.
  commit("A reply", ({ features }) => features.pop());
  box("name").value = "Focus";
  press("Save");
  expect(isOpen()).toBe(true);
  press("Delete");
  expect(isOpen()).toBe(true);
  expect(get().features.map(({ name }) => name)).toEqual(["Keen eyes"]);
});

test("the Delete button takes away that row alone", () => {
  press("Delete");
  expect(get().features.map(({ name }) => name)).toEqual(["Keen eyes"]);
});
