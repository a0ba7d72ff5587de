// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { insertDisk } from "../../../../tests/fixtures/disk";
import { get, setState } from "../../../campaign/live/open";
import { prefs } from "../../../campaign/saves/preferences";
import { FINISHES, PATTERNS } from "../../../dice/sets/choices";
import { lum } from "../../../dice/sets/colors";
import { drawView, views } from "../../../kit/views";
import { blankState } from "../../../rules/creation/blank-state";
import { TW } from "../../../tw";
import "..";
import { randomDesign } from "./random-design";

/**
 * Put into the document and not left loose, because the maker's preview looks for its card with
 * document.querySelector.
 */
const root = document.createElement("main");
root.id = "view";
document.body.append(root);

/**
 * Relies on the bare import of ".." having put the settings screen among the views by now.
 */
const screen = views.find(({ id }) => id === "settings")!;
/**
 * The types promise an input that exists. A selector that finds nothing gives null, and the test
 * then fails at the first use of it.
 */
const find = (selector: string) => root.querySelector<HTMLInputElement>(selector)!;
const press = (selector: string) => find(selector).click();
/**
 * Label and dice only, such as "Test roll: 1d20+1d6", since what was thrown is left to chance.
 */
const rolled = () => get().rolls.map(({ label, expr }) => `${label}: ${expr}`);

/**
 * Setting a value from code fires no event, so it is sent by hand, and it bubbles to reach a
 * listener further up the page.
 */
function give(part: string, value: string, event: "input" | "change"): void {
  const control = find(`[data-part=${part}]`);
  control.value = value;
  control.dispatchEvent(new Event(event, { bubbles: true }));
}

beforeEach(() => {
  insertDisk();
  // Preferences outlive a test. The own design is cleared by name, so one test's dice can't turn
  // up in the next.
  prefs.set({ ...prefs.DEFAULTS, diceCustom: undefined });
  setState(blankState({ name: "Settings" }));
  // A mock that really draws: the page follows each change, and calls can still be counted.
  TW.render = vi.fn(() => drawView(root, screen));
  TW.render();
});

it("shows the sets by their colours where no dice can be drawn", () => {
  expect(find("#settings-dice small").textContent).toMatch(/^3D dice need WebGL/);
  expect(find("[data-pref=dice3d]").disabled).toBe(true);
  expect(root.querySelectorAll(".dice-picture.swatch")).toHaveLength(16);
  press("[data-set=jade]");
  expect(prefs.get()).toMatchObject({ diceTheme: "jade", diceChosen: true });
  expect(find("[data-set=jade]").textContent).toContain("In use");
  press("[data-font=mono]");
  expect(prefs.get().diceFont).toBe("mono");
  // The newest roll comes first: the font was pressed after the set.
  expect(rolled()).toEqual(["Test roll: 1d20+1d6", "Druid's Jade test roll: 1d20"]);
});

it("designs a set of the player's own", async () => {
  expect(root.querySelector(".dice-maker")).toBeNull();
  press("[data-set=custom]");
  vi.mocked(TW.render!).mockClear();

  // While the player types, the card follows and nothing is stored.
  give("name", "Sarn", "input");
  // The preview waits for a short rest in the typing, so the card is asked repeatedly until it has
  // changed.
  await vi.waitFor(() => expect(find("[data-set=custom] b").textContent).toBe("Sarn"));
  expect(prefs.get().diceCustom).toBeUndefined();
  give("pattern", "galaxy", "change");
  expect(prefs.get().diceCustom).toMatchObject({ name: "Sarn", pattern: "galaxy" });
  expect(find("[data-set=custom] small").textContent).toContain("starfield");
  // The mock was cleared after the press that opened the maker, so this covers the typing and the
  // finished change alone.
  expect(TW.render).not.toHaveBeenCalled();

  // The name is only in the field at this point; the surprise must take it from there and store
  // it.
  give("name", "Not yet stored", "input");
  press("[data-act=surpriseMe]");
  expect(prefs.get().diceCustom).toMatchObject({ name: "Not yet stored" });
  expect(rolled()[0]).toBe("Not yet stored test roll: 1d20");
  press("[data-act=startOver]");
  expect(find("[data-set=custom] b").textContent).toBe("Your Own Set");
});

it("surprises with colours that can be read", () => {
  // The designs are random, so many are drawn to give an unreadable pair a fair chance to show up.
  for (let count = 0; count < 200; count++) {
    const { base, ink, pattern, finish } = randomDesign();
    expect(Math.abs(lum(base) - lum(ink))).toBeGreaterThan(0.2);
    expect([pattern in PATTERNS, finish in FINISHES]).toEqual([true, true]);
  }
});
