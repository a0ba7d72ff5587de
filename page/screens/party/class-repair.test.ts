// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { snapshots } from "../../campaign/live/restore-points";
import { migrate } from "../../campaign/migrate";
import "../../kit/ui";
import { classRepair } from "../../rules/class-repair";
import { blankState } from "../../rules/creation/blank-state";
import ".";

// The form takes the current class and the owner of the moment when it opens, so the state and the
// campaign id must be in place before open is called.
beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  setState(migrate(blankState({ hero: { name: "Ash", background: "Soldier" } })));
  get().campaign.id = "one";
  classRepair.open!();
});

const box = (key: string) => document.querySelector<HTMLInputElement>(`#f_${key}`)!;
const titles = () => [...document.querySelectorAll(".modal h2")].map((title) => title.textContent);
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);

/**
 * The second form is opened from a microtask; waiting for one turn lets it appear before the test
 * looks.
 */
async function save(): Promise<void> {
  document.querySelector<HTMLElement>(".modal .actions button:last-child")!.click();
  await Promise.resolve();
}

test("a fighter who should have been a rogue becomes one", async () => {
  box("classPath").value = "Rogue";
  await save();
  expect(titles()).toEqual(["Confirm Rogue choices"]);
  // Arcana is not a skill this hero is proficient in, so the rules refuse. The empty snapshots
  // below show that a refused try leaves no restore point behind.
  box("expertise").value = "Acrobatics, Arcana";
  await save();
  expect(notices()).toEqual(["Choose two proficient skills for Expertise."]);
  expect(snapshots()).toEqual([]);
  // The stray spaces and the last comma must not count as a third name.
  box("expertise").value = " Acrobatics , Athletics,";
  await save();
  expect(titles()).toEqual([]);
  expect(get().character).toMatchObject({
    classPath: "Rogue",
    expertise: ["Acrobatics", "Athletics"],
  });
  expect(snapshots().map(({ label }) => label)).toEqual(["Before class correction"]);
  // One undo takes back the whole correction, class and choices together.
  expect(undo()).toBe("Corrected starting class");
  expect(get().character.classPath).toBe("Fighter");
});

test("another campaign's hero is left alone", async () => {
  box("classPath").value = "Wizard";
  // The click happens at once, but the second form still waits in its microtask. Changing the id
  // in between makes the remembered owner stale before that form can open.
  const saved = save();
  get().campaign.id = "two";
  await saved;
  expect(titles()).toEqual([]);
  expect(notices()).toEqual(["The campaign or hero changed. Reopen class correction."]);
});
