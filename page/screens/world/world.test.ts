// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { nextRecordId } from "../../campaign/figures/ids";
import { get, setState } from "../../campaign/live/open";
import type { Contact, Fact } from "../../campaign/record";
import { draw } from "../../kit/draw";
import { campaignWith, contact, factsOf } from "../../rules/world/samples";
import "../../kit/ui";
import { cards } from "./cards";
import { edit } from "./editor";
import { memory } from "./memory";
import { editStock } from "./stock";

const fact = (t: string, src = "gm"): Fact => ({ t, src, day: 2 });
/**
 * The form gives each input the id f_ and its key. A wrong key yields null despite the assertion,
 * and the test fails at the first use.
 */
const field = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
/**
 * The whole label has to match, and only buttons inside .actions count.
 */
const press = (label: string) =>
  [...document.querySelectorAll<HTMLElement>(".actions button")]
    .find((button) => button.textContent === label)!
    .click();
/**
 * Looks the contact up at each call, so that a test never compares an object from before a save.
 */
const first = (): Contact => get().story.contacts[0]!;

// The view memory outlives a test, so the search and the lists are set back by hand. The tests
// open contacts by position: 0 is Mill, 1 is Ford and 2 is Ash.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  Object.assign(memory(), { q: "", kind: "People", who: "regulars" });
  setState(
    campaignWith(
      contact("LOC-001", "Mill", {
        status: "Quiet",
        region: "Vesk",
        facts: [fact("Red door"), fact("Two floors"), fact("No lock", "player")],
      }),
      contact("LOC-002", "Ford", { links: ["LOC-001"] }),
      contact("NPC-001", "Ash", { role: "Blacksmith", at: "Mill" }),
    ),
  );
});

test("saving writes what the player changed, and nothing over what the story wrote meanwhile", () => {
  edit(0, "Places");
  expect(field("facts").value.trim()).toBe("Red door\nTwo floors\nNo lock");
  // This stands for the story going on behind the open form: "Red door" and "No lock" are
  // forgotten, and "Smells of smoke" is learned.
  Object.assign(first(), {
    status: "On fire",
    facts: [fact("Two floors"), fact("Smells of smoke")],
  });
  field("name").value = "Old Mill";
  field("facts").value = "RED DOOR!\ntwo floors\n\nThe cellar floods";
  press("Save");
  expect(first()).toMatchObject({ name: "Old Mill", status: "On fire", region: "Vesk" });
  // "RED DOOR!" matches a fact that was shown but is now forgotten, so it doesn't come back. "two
  // floors" matches a current fact, which keeps its own spelling. The cellar is new, and the smoke
  // follows because the form never showed it.
  expect(factsOf(first())).toEqual(["Two floors", "The cellar floods", "Smells of smoke"]);
  // The line the player added carries its own source and day 4, where the facts of the fixture
  // have day 2.
  expect(first().facts[1]).toMatchObject({ src: "player", day: 4 });
});

test("a place that is deleted keeps its number, and no road leads to it", () => {
  edit(0, "Places");
  press("Delete");
  // Ford loses its link to the deleted Mill. Ash never had links and isn't given an empty list.
  expect(get().story.contacts.map(({ id, links }) => [id, links])).toEqual([
    ["LOC-002", []],
    ["NPC-001", undefined],
  ]);
  expect(nextRecordId(get(), "contacts", "LOC")).toBe("LOC-003");
  // Taking Ford out directly, without the form, frees its number. The next id is then LOC-002 and
  // not LOC-001, which shows that the number deleted through the form is still held.
  get().story.contacts.splice(0, 1);
  expect(nextRecordId(get(), "contacts", "LOC")).toBe("LOC-002");
});

test("a place that was merged while its form was open is deleted as what it became", () => {
  edit(1, "Places");
  // The Mill takes over Ford's id while Ford's own record disappears. Delete in Ford's form then
  // has to remove the Mill, which leaves only Ash.
  first().mergedIds = ["LOC-002"];
  get().story.contacts.splice(1, 1);
  press("Delete");
  expect(get().story.contacts.map(({ id }) => id)).toEqual(["NPC-001"]);
});

test("a new place gets a number of its own, and the region it was added on", () => {
  edit(undefined, "Places", { region: "Vesk" });
  // The first save has no name, so it is refused and the form stays open with the field marked.
  // The second one goes through in the same form.
  press("Save");
  expect(field("name").getAttribute("aria-invalid")).toBe("true");
  field("name").value = "Weir";
  press("Save");
  expect(get().story.contacts.at(-1)).toMatchObject({
    id: "LOC-003",
    name: "Weir",
    region: "Vesk",
  });
});

test("the player's list holds until they let the rule decide again", () => {
  const ash = () => get().story.contacts[2]!;
  const choose = (list: string): void => {
    edit(2, "People");
    field("list").value = list;
    press("Save");
  };
  choose("passing");
  expect(ash()).toMatchObject({ regular: false, regularByPlayer: true });
  edit(2, "People");
  // Ash is on the passing list by the player's choice at this point, yet the option names what the
  // rule alone would say.
  expect(field("list").textContent).toContain("Decide for me (now: Regulars)");
  press("Cancel");
  choose("");
  // Both fields have to be absent, not false: a false would still be a decision.
  expect(ash()).not.toHaveProperty("regular");
  expect(ash()).not.toHaveProperty("regularByPlayer");
});

// The names are the headings joined together, and Ash is at the Mill, hence "MillAsh". "SMITH"
// finds the role Blacksmith whatever the case. Ash counts as a regular, so the passing list is
// empty.
test.each([
  ["regulars", "", "MillAsh"],
  ["regulars", "SMITH", "MillAsh"],
  ["regulars", "baker", ""],
  ["passing", "", ""],
] as const)("of the %s, %j finds %j", (who, q, names) => {
  Object.assign(memory(), { who, q });
  const shown = document.createElement("div");
  document.body.append(shown);
  draw(shown, cards(get()));
  const found = [...shown.querySelectorAll("h2, h3")].map((one) => one.textContent?.trim());
  expect(found.join("")).toBe(names);
});

test("a line of stock is edited where it is, and an empty price stays empty", () => {
  editStock();
  field("seller").value = "Dora";
  field("item").value = "Rope";
  press("Save");
  // The number fields left blank are saved as null, not 0, and the unit comes from the form's
  // starting value.
  const rope = { seller: "Dora", item: "Rope", qty: null, price: null, unit: "item", notes: "" };
  expect(get().story.sellerStock).toEqual([rope]);
  editStock(0);
  // Changes the live line while the form is open, as a purchase would. The form still holds the
  // empty quantity, and saving it mustn't overwrite the 3.
  get().story.sellerStock[0]!.qty = 3;
  field("price").value = "0.5";
  press("Save");
  expect(get().story.sellerStock).toEqual([{ ...rope, qty: 3, price: 0.5 }]);
});
