// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { html } from "../../basics/markup";
import { commit, undo } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { snapshots } from "../../campaign/live/restore-points";
import { modal } from "../../kit/dialogs";
import { equipment } from "../../rules/gear";
import { heroWith, type Piece } from "../../rules/gear/samples";
import "../../kit/ui";
import ".";

/**
 * The askSlot mark is what makes noticeFlagged pick an item out, and its value becomes the best
 * guess in the dialog.
 */
const BROOCH: Piece = { name: "Amber brooch", props: "Hums", askSlot: "ring1" };

let disk: ReturnType<typeof insertDisk>;

beforeEach(() => {
  // The fake clock has to be there before the first change, as the question is put off with
  // setTimeout.
  vi.useFakeTimers();
  disk = insertDisk();
});

afterEach(() => {
  // Questions still waiting run out here, before the page is emptied and the real clock returns,
  // so none reaches into the next test. Retries are limited, so this comes to an end.
  vi.runAllTimers();
  document.body.replaceChildren();
  vi.useRealTimers();
});

const titles = () => [...document.querySelectorAll(".modal-back h2")].map((one) => one.textContent);
const choices = () =>
  [...document.querySelectorAll<HTMLElement>("[data-act=slot]")].map((one) =>
    one.textContent?.trim(),
  );
const notices = () => [...document.querySelectorAll(".toast span")].map((one) => one.textContent);
const press = (selector: string) => document.querySelector<HTMLElement>(selector)!.click();

/** Opens a campaign of its own with the flagged brooch, and lets a change be told. */
function flagged(name: string, ...pack: Piece[]): void {
  // The hero's own ring becomes EQ-001 and the brooch EQ-002. Tests that go through here use a
  // name of their own, because the set of things already asked about outlives a single test.
  const state = heroWith({ ring1: { name: "Ring" } }, [{ ...BROOCH, name }, ...pack]);
  setState(state);
  // The change itself does nothing; it is there to set off the listeners that look for flagged
  // gear.
  commit("Change", () => {}, { silent: true });
}

test("a flagged item is asked about once no other dialog is open, and goes where the player says", () => {
  const other = modal({ title: "Other", body: html`` });
  flagged("Amber brooch");
  // The first try comes at 600 ms and the next at 2100 ms; both find the other dialog open. The
  // third is due at 3600 ms, within the 1500 ms that follow the closing.
  vi.advanceTimersByTime(3000);
  expect(titles()).toEqual(["Other"]);
  other.close();
  vi.advanceTimersByTime(1500);
  expect(titles()).toEqual(["Where does Amber brooch go?"]);
  // The second ring slot is left out of the choices, since one "Ring" stands for both.
  expect(choices()).toHaveLength(13);
  expect(choices()[0]).toMatch(/^Ring\s+Best guess · Ring$/);
  press("[data-slot=ring1]");
  // EQ-001 already sits in ring1, so the answer "Ring" is turned into the free ring2.
  expect(get().character.equipped).toEqual({ ring1: "EQ-001", ring2: "EQ-002" });
  expect(get().items[1]).toMatchObject({ slot: "ring2", location: "Equipped" });
  expect(get().items[1]).not.toHaveProperty("askSlot");
  expect(undo()).toBe("Amber brooch → Ring");
});

test("who cancels isn't asked again", () => {
  flagged("Silver brooch");
  vi.advanceTimersByTime(600);
  press(".modal-back .actions button");
  // The item still bears its mark after the cancel, so this change would bring the question back
  // if its key weren't remembered.
  commit("Change", () => {}, { silent: true });
  vi.advanceTimersByTime(60_000);
  expect(titles()).toEqual([]);
});

test("the question goes when another campaign, hero or thing is there", () => {
  flagged("Jade brooch");
  vi.advanceTimersByTime(600);
  expect(titles()).toHaveLength(1);
  // A new name makes it another thing to the open question, which closes during the commit,
  // without any timer.
  commit("Renamed", ({ items }) => Object.assign(items[1]!, { name: "Key" }), { silent: true });
  expect(titles()).toEqual([]);
  flagged("Iron brooch");
  // The questions are still waiting for their first 600 ms here; when their time comes the items
  // are gone and they end silently.
  setState(heroWith({}, []));
  vi.advanceTimersByTime(60_000);
  expect(titles()).toEqual([]);
});

test("a refusal is told, and the question stays open for another time", () => {
  const state = heroWith({}, [{ ...BROOCH, qty: 0 }]);
  setState(state);
  // Called directly, the question opens at once, without the delay or the check for other dialogs.
  equipment.askSlot?.("EQ-001");
  press("[data-slot=neck]");
  expect(notices()).toEqual(["Amber brooch: none left to equip"]);
  // The answer deletes the mark within the refused step, so finding it here shows that nothing of
  // that step was kept.
  expect(get().items[0]).toMatchObject({ askSlot: "ring1" });
  expect(equipment.tryEquip?.("Hat on", "head", "EQ-009")).toBe(false);
});

test("corrections are shown before they are made, with a way back", () => {
  setState(heroWith({ feet: { name: "Helmet" } }));
  equipment.review?.();
  expect([...document.querySelectorAll("li")].map((one) => one.textContent)).toEqual([
    "Helmet: cleared feet (wrong slot)",
    "Helmet moved to Head",
  ]);
  // The lines come from a trial on a copy; the helmet stays on the feet until the button is
  // pressed.
  expect(get().character.equipped).toEqual({ feet: "EQ-001" });
  // With a full disk the restore point can't be written, and the corrections must then not be made
  // either.
  disk.full = true;
  press(".modal-back .primary");
  expect(notices()).toEqual(["Could not create a restore point. Nothing changed."]);
  expect(get().character.equipped).toEqual({ feet: "EQ-001" });
  disk.full = false;
  // The dialog stayed open after the refusal, so the same button can be pressed again.
  press(".modal-back .primary");
  expect(get().character.equipped).toEqual({ head: "EQ-001" });
  expect(snapshots().map(({ label }) => label)).toEqual(["Before equipment corrections"]);
  expect(titles()).toEqual([]);
  equipment.review?.();
  expect(notices().at(-1)).toBe("Equipment slots are consistent.");
});
