// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { commit } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { newItem } from "../../rules/actions/items";
import { heroWith, thing } from "../../rules/gear/samples";
import { view } from "../../rules/heroes/model";
import { switchTo } from "../../rules/party/keyboard";
import { partyOf } from "../../rules/party/samples";
import "../../kit/ui";
import "../../rules/party";
import { editItem, moveItem, reserveItem } from "./forms";
import { groupOf } from "./groups";
import { matching } from "./log";

/**
 * Looks through the whole document for a form's field. If the form isn't there, the first use of
 * the result throws and the test fails.
 */
const box = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
/**
 * Presses the last button of the action row, so these tests count on the saving button standing
 * there.
 */
const save = () => document.querySelector<HTMLElement>(".actions button:last-child")!.click();
const first = () => get().items[0]!;

// `box` and `save` take the first match in the document, so a dialog left over from one test would
// be found by the next.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
});

// Each row is a name, a category, stats and the group expected. Some fit two groups and settle
// which one wins: "Spiked gauntlet thing" deals damage but lies with armor, and "Scroll of Shield"
// goes to the docs.
test.each([
  ["Darts", "Weapon", "1d4 piercing", "ammo"],
  ["Potion of water breathing", "", "", "healing"],
  ["Password list", "", "", "other"],
  ["Shield", "Armor", "+2 AC", "armor"],
  ["Spiked gauntlet thing", "", "1d4 piercing", "armor"],
  ["Odd stick", "", "1d6 bludgeoning", "weapons"],
  ["Jewelled comb", "", "", "valuables"],
  ["Iron key", "", "", "docs"],
  ["Scroll of Shield", "Scroll", "", "docs"],
  ["Iron bars", "", "", "materials"],
  ["Rope", "", "", "gear"],
  ["Waterskin", "Equipment", "", "food"],
])("%s (%s, %s) lies with %s", (name, category, props, group) => {
  expect(groupOf(thing(name, category, props))).toBe(group);
});

test("saving a form writes what was changed: an estimated weight stays an estimate", () => {
  setState(heroWith({}, [{ name: "Odd bundle" }]));
  expect(first().weightGuess).toBe(true);
  editItem("EQ-001");
  box("name").value = "Bundle of reeds";
  save();
  // The form was saved with its weight untouched, which must not turn the guess into a weight that
  // somebody entered.
  expect(first()).toMatchObject({ name: "Bundle of reeds", weightGuess: true });
  editItem("EQ-001");
  box("weight").value = "3";
  save();
  expect(first().weight).toBe(3);
  // A typed weight removes the flag altogether; it isn't set to false.
  expect(first().weightGuess).toBeUndefined();
});

test("armor that is put away leaves its slot, and the armor class follows", () => {
  const mail = { name: "Chain mail", category: "Armor", props: "AC 16" };
  setState(heroWith({ body: mail }, [], { ac: 16 }));
  moveItem("EQ-001");
  box("location").value = "Heron Inn";
  box("note").value = "Under the bed.";
  save();
  expect(get().character).toMatchObject({ ac: 10, equipped: {} });
  expect(get().journal[0] ?? get().journal.at(-1)).toMatchObject({
    k: "Moved Chain mail",
    v: "Equipped → Heron Inn. Under the bed.",
  });
});

test("two heroes with the same item ids never touch each other's things", () => {
  const state = partyOf("Ash", "Birch");
  newItem(state, { id: "EQ-001", name: "Rope", qty: 1 });
  newItem(view(state, "H-002"), { id: "EQ-001", name: "Lute", qty: 1 });
  setState(state);
  reserveItem("EQ-001", 1);
  box("reserved").value = "1";
  // The form for the rope is still open when the other hero takes over, and both items are called
  // EQ-001. Saving now may reach neither the lute nor the rope.
  commit("Switch", (now) => switchTo(now, "H-002"), { silent: true });
  save();
  expect(document.querySelector(".modal-back")).toBeNull();
  expect([first().name, first().reserved]).toEqual(["Lute", 0]);
  expect(view(get(), "H-001").items[0]).toMatchObject({ name: "Rope", reserved: 0 });
});

test("the material log is searched in its items' names too, the newest first", () => {
  const state = heroWith({}, [{ name: "Rope", qty: 2 }, { name: "Lute" }, { name: "Old rope" }]);
  setState(state);
  const found = (filter: string) => matching(get(), filter).map(([, name]) => name);
  // The log runs Rope, Lute, Old rope, so the last one comes first. Capitals in the filter make no
  // difference.
  expect(found("ROPE")).toEqual(["Old rope", "Rope"]);
  commit("Renamed", ({ itemNames }) => {
    itemNames["EQ-002"] = "Rope lute";
  });
  // The event itself is unchanged and was searched before, so this fails if its old text is used
  // again after the renaming.
  expect(found("rope")).toEqual(["Old rope", "Rope lute", "Rope"]);
  expect(found("eq-002")).toHaveLength(1);
  expect(found("")).toHaveLength(3);
});
