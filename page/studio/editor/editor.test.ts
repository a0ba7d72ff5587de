// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { commit } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../rules/core";
import "../../rules/party";
import "../../screens/portraits";
import "..";

/** What becomes of each drawing that the page asks for. */
const decode = vi.fn<() => Promise<void>>();

beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  // The reset also drops an implementation left by the test before, such as a drawing that never
  // arrives.
  decode.mockReset().mockResolvedValue();
  Object.assign(Image.prototype, { decode });
  const hero = { name: "Mira", species: "Half-Elf", cls: "Ranger" };
  setState(blankState({ name: "The ford", preset: "standard", hero }));
  Object.assign(get().character, { ancestry: "Half-Elf", classPath: "Ranger 1" });
});

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/**
 * Throws when nothing matches, so a missing button fails the test at once.
 */
const press = (selector: string): void => find(selector)!.click();
/**
 * Opens the tab first, because the panel shows the choices of one tab at a time.
 */
const wear = (key: string, value: string): void => {
  press(`[data-tab="${key}"]`);
  press(`[data-appearance-key="${key}"][data-appearance-value="${value}"]`);
};
const save = () => press(".actions .primary");
/**
 * Tries again until the stage is no longer busy; saving before that is refused.
 */
const shown = () => vi.waitFor(() => expect(find(".studio-stage[aria-busy]")).toBeNull());
const worn = () => TW.appearance!.of(get().character);
/**
 * Setting a value from a script fires no event, so one is sent by hand, and it bubbles to reach
 * listeners further up. "input" stands for a colour still being dragged, "change" for the finished
 * choice.
 */
const type = (selector: string, value: string, event = "change"): void => {
  const field = find(selector) as HTMLInputElement;
  field.value = value;
  field.dispatchEvent(new Event(event, { bubbles: true }));
};

test("a press on the portrait opens the studio, and its look reaches the hero", async () => {
  TW.portrait!.edit!();
  wear("clothing", "robe");
  wear("head", "crown");
  // Changes the hero behind the open studio, to prove that saving merges the look into the present
  // portrait and doesn't put back an older copy.
  commit("A scar", ({ character }) => {
    character.portrait = { ...character.portrait, mark: "scar" };
  });
  await shown();
  save();
  expect(find(".modal-back")).toBeNull();
  expect(worn()).toMatchObject({ body: "halfelf_m_medium", clothing: "robe", head: "crown" });
  // What came while the studio was open stays.
  expect(get().character.portrait).toMatchObject({ mark: "scar" });
  expect(TW.portrait!.svg(get().character).text).toContain('aria-label="Mira portrait"');
  // A single undo takes the whole look away again, so saving has to count as one change.
  TW.core!.undo();
  expect(worn()).toBeUndefined();
});

test("steps back and forth; a colour that is dragged is one of them", async () => {
  TW.portrait!.edit!();
  wear("hair", "long");
  // Three inputs and the closing change make one step. With the hair before it that is two, so two
  // undos empty the list and disable the button, and two redos end at #303030.
  for (const color of ["#101010", "#202020", "#303030"])
    type("[data-field=custom]", color, "input");
  type("[data-field=custom]", "#303030");
  press("[data-act=undo]");
  press("[data-act=undo]");
  expect(find("[data-act=undo]")).toHaveProperty("disabled", true);
  for (let step = 0; step < 2; step++) press("[data-act=redo]");
  await shown();
  save();
  expect(worn()).toMatchObject({ hair: "long", hairColor: "custom", hairCustomColor: "#303030" });
});

test("another kin keeps presentation and build", async () => {
  TW.portrait!.edit!();
  type("[data-axis=build]", "heavyset");
  // The ancestry changes last, so the masculine heavyset body has to be found again among the
  // Dwarfs.
  type("[data-axis=ancestry]", "Dwarf");
  await shown();
  save();
  expect(worn()).toMatchObject({ body: "dwarf_m_heavyset", clothing: "leather" });
});

test("nothing is saved before it has been seen", async () => {
  // Holds the resolver of the latest drawing asked for, which lets the test decide when it
  // arrives.
  let come = (): void => {};
  decode.mockImplementation(() => new Promise((resolve) => (come = resolve)));
  TW.portrait!.edit!();
  wear("background", "cave");
  save();
  expect(find(".studio-stage[aria-busy]")).not.toBeNull();
  expect(find(".toast")?.textContent).toContain("Your look is still loading.");
  // Affects only drawings asked for from now on; those of the cave are still pending.
  decode.mockRejectedValue(new Error("lost"));
  wear("background", "ship");
  await vi.waitFor(() => expect(find("[data-act=retry]")).not.toBeNull());
  save();
  expect(worn()).toBeUndefined();
  // The late drawing arrives after the look has moved on to the ship, which must still be the
  // scene that is saved.
  come();
  decode.mockResolvedValue();
  press("[data-act=retry]");
  await shown();
  save();
  expect(worn()).toMatchObject({ background: "ship" });
});

test("somebody who isn't in the party needs a place to go to", async () => {
  const stranger = { name: "Bram", ancestry: "Dwarf", portrait: { hair: "bald" } };
  TW.portrait!.edit!({ character: stranger });
  await shown();
  save();
  expect(find(".toast")?.textContent).toContain("provide a save callback");
  // The refused save leaves the studio open, so it is closed by hand before the second try.
  press(".actions .ghost");
  const onSave = vi.fn();
  TW.portrait!.edit!({ character: stranger, onSave });
  await shown();
  save();
  const realistic = expect.objectContaining({ body: "dwarf_m_medium" });
  // The callback gets the stranger's earlier portrait with the look added under `realistic`, so
  // the old hair survives.
  expect(onSave).toHaveBeenCalledWith({ hair: "bald", realistic });
});

test("the original designer is one press away", () => {
  TW.portrait!.edit!();
  press("[data-act=original]");
  expect(find("h2")!.textContent).toBe("Mira — appearance");
  // Exactly one backdrop shows that the designer takes the studio's place and isn't stacked on top
  // of it.
  expect(document.querySelectorAll(".modal-back")).toHaveLength(1);
});
