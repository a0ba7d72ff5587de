// @vitest-environment happy-dom
import { beforeEach, expect, it } from "vitest";
import { insertDisk } from "../../tests/fixtures/disk";
import { core } from "../rules/core";
import { timeModal } from "./clock-dialog";

// “Morning” is the last undo step before each test. A refused change must leave both that label
// and the clock as they are here.
beforeEach(() => {
  insertDisk();
  core.load();
  document.body.replaceChildren();
  core.commit("Morning", ({ meta }) => Object.assign(meta, { day: 2, time: "8:00 a.m." }));
});

interface Given {
  minutes?: string;
  note?: string;
  day?: string;
  time?: string;
}

/**
 * Fields that aren't given keep what the dialog filled in, day 2 and 8:00 a.m., so `{ day: "0" }`
 * tests the day alone.
 */
function apply(given: Given): void {
  timeModal();
  for (const [key, value] of Object.entries(given)) {
    document.querySelector<HTMLInputElement>(`#f_${key}`)!.value = value;
  }
  document.querySelector<HTMLElement>(".modal .primary")!.click();
}

const clock = (): string => `${core.get().meta.day}, ${core.get().meta.time}`;

// 525600 minutes are 365 days, the most one step may take: day 2 becomes 367 at the same hour. A
// time typed as 21:50 is stored in the clock's own form.
it.each<[Given, label: string, clock: string]>([
  [{ minutes: "45" }, "Clock +45 min", "2, 8:45 a.m."],
  [{ minutes: "-90" }, "Clock -1 hr 30 min", "2, 6:30 a.m."],
  [{ minutes: "525600" }, "Clock +8760 hr", "367, 8:00 a.m."],
  [{ day: "3", time: "21:50" }, "Clock set", "3, 9:50 p.m."],
])("%j makes the step %s", (given, label, after) => {
  apply(given);
  expect([core.peekUndo(), clock()]).toEqual([label, after]);
  expect(document.querySelector(".modal")).toBeNull();
});

// One minute more than a year is refused. Going back 3000 minutes is 50 hours, but only 32 have
// passed since Day 1 began.
it.each<[Given, refusal: RegExp]>([
  [{ minutes: "525601" }, /^Advance at most one game year per step\.$/],
  [{ minutes: "-3000" }, /cannot go before Day 1/],
  [{ day: "3", time: "9:5 p.m." }, /^Enter a whole day of 1 or later and a valid time/],
  [{ day: "0" }, /^Enter a whole day/],
  [{ day: "2.5" }, /^Enter a whole day/],
])("%j is refused, and the dialog stays", (given, refusal) => {
  apply(given);
  expect(document.querySelector(".toast.bad")?.textContent).toMatch(refusal);
  expect(document.querySelector(".modal")).not.toBeNull();
  expect([core.peekUndo(), clock()]).toEqual(["Morning", "2, 8:00 a.m."]);
});

// The entry is dated 9:00, not 8:00: the clock moves before the note is written.
it("a quick step writes the note into the journal at the new time", () => {
  timeModal();
  document.querySelector<HTMLInputElement>("#f_note")!.value = " Walked to the shop ";
  document.querySelector<HTMLElement>("[data-minutes='60']")!.click();
  expect(core.get().journal.at(-1)).toMatchObject({
    k: "Day 2 9:00 a.m.",
    v: "Walked to the shop",
  });
  expect(document.querySelector(".modal")).toBeNull();
});
