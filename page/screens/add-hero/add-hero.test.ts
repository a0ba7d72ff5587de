// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { get, setState } from "../../campaign/live/open";
import "../../kit/ui";
import { migrate } from "../../campaign/migrate";
import { blankState } from "../../rules/creation/blank-state";
import { view } from "../../rules/heroes/model";
import "../starting-gear";
import { addDialog } from "./dialog";

// Every test starts with an empty page, so no dialog or notice of the test before can answer a
// query, and with Ash as the hero of a campaign that began without gold.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  setState(migrate(blankState({ hero: { name: "Ash" }, startGold: 0 })));
});

const box = (key: string) => document.querySelector<HTMLInputElement>(`[data-key=${key}]`)!;
/**
 * The newest notice is the last one; earlier ones may still be on the page.
 */
const notice = () => [...document.querySelectorAll(".toast")].at(-1)?.textContent;

/**
 * Setting a value by script fires no event, so both are sent by hand: `input` writes the answer,
 * and `change` also settles the class choices and redraws. The control is looked up at each call
 * because a redraw may have replaced it.
 */
function give(key: string, value: string): void {
  const control = box(key);
  control.value = value;
  control.dispatchEvent(new Event("input", { bubbles: true }));
  control.dispatchEvent(new Event("change", { bubbles: true }));
}

const send = (): void => document.querySelector<HTMLElement>(".modal .actions .primary")!.click();
const hero = (id: string) => view(get(), id).character;

test.each([
  ["Rogue", "Criminal", 6],
  ["Wizard", "Sage", 4],
])("a %s who was a %s has %i skills", (cls, background, count) => {
  addDialog();
  // The campaign's opening gold of 0 is kept; only a missing amount falls back to 15.
  expect(box("startGold").value).toBe("0");
  give("name", " Birch ");
  give("cls", cls);
  give("background", background);
  send();
  expect(hero("H-002")).toMatchObject({ name: "Birch", classPath: cls, background });
  expect(hero("H-002").skillProfs).toHaveLength(count);
});

test("what is refused leaves the dialog open and the party alone", () => {
  // The form begins as a Rogue, so the expertise lists are there without choosing a class.
  addDialog();
  give("name", "ash");
  send();
  expect(notice()).toMatch(/^A hero with that name is already/);
  give("name", "Birch");
  give("expertise1", "Stealth");
  give("expertise2", "Stealth");
  send();
  expect(notice()).toBe("Choose two different proficient skills for Expertise.");
  // The name clash comes up inside `commit`, so this also shows that a refused change leaves no
  // party behind.
  expect(get().party).toBeUndefined();
  expect(document.querySelector(".modal")).not.toBeNull();
});

test("a friend hands over choices without scores, or leaves", () => {
  const onHero = vi.fn();
  const onCancel = vi.fn();
  // "Ent" is no known species, so the form falls back to Human, and the missing level becomes
  // "match".
  const prefill = { name: "Cedar", species: "Ent", cls: "Ranger", method: "roll" };
  addDialog({ guest: { campaign: "The ford" }, prefill, onHero, onCancel });
  expect(document.querySelector(".score-cells")?.textContent).toMatch(/#1.*highest roll/s);
  send();
  expect(onHero).toHaveBeenCalledWith(
    expect.objectContaining({
      name: "Cedar",
      species: "Human",
      cls: "Ranger",
      method: "roll",
      level: "match",
      choice: { main: "Beasts", second: "Forest" },
    }),
  );
  // The host rolls for a guest, so no scores may be handed over.
  expect(onHero.mock.calls[0]![0]).not.toHaveProperty("scores");
  expect(onCancel).not.toHaveBeenCalled();
  // Closing without sending counts as leaving; the dialog before was sent and did not count.
  addDialog({ guest: {}, onHero, onCancel }).close();
  expect(onCancel).toHaveBeenCalledOnce();
});
