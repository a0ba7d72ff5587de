// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { html } from "../../basics/markup";
import { get, setState } from "../../campaign/live/open";
import { draw } from "../../kit/draw";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import "../../kit/ui";
import "../../rules/party";
import ".";

const page = document.createElement("main");
const MINE = "data:image/jpeg;base64,AAAA";

beforeEach(() => {
  insertDisk();
  // Clears whatever the last test left in the body, an open dialog included.
  document.body.replaceChildren(page);
  setState(blankState({ name: "The ford", preset: "standard", hero: { name: "Mira" } }));
  draw(page, html`<button data-portrait-edit>Mira</button>`);
  // Opens the editor, so each test begins with Mira's dialog on the screen.
  page.querySelector("button")!.click();
});

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const press = (selector: string): void => find(selector)!.click();
const choose = (key: string, value: string): void =>
  press(`[data-key="${key}"][data-value="${value}"]`);
/**
 * The values of the plates that are marked as chosen at this moment.
 */
const chosen = (): (string | undefined)[] =>
  [...document.querySelectorAll<HTMLElement>(".look-plate.on")].map(({ dataset }) => dataset.value);
const look = () => get().character.portrait;

test("a look is saved as a whole, and only when the player says so", () => {
  expect(find("h2")!.textContent).toBe("Mira — appearance");
  press("[data-tab=hair]");
  choose("hair", "mohawk");
  choose("hairColor", "#2c3e8f");
  expect(chosen()).toContain("mohawk");
  // Choosing changes the dialog's own copy; the campaign has no portrait until the player saves.
  expect(look()).toBeUndefined();
  press(".actions .primary");
  // The outfit was not chosen here: it shows that the whole look is saved, with the parts left as
  // they were.
  expect(look()).toMatchObject({ hair: "mohawk", hairColor: "#2c3e8f", outfitStyle: "plate" });
  expect(find(".modal-back")).toBeNull();
});

test("gear is put on and taken off piece by piece", () => {
  press("[data-tab=extras]");
  // The amulet is pressed twice, so it goes on and off again, and the torc alone remains.
  for (const piece of ["amulet", "torc", "amulet"]) choose("gear", piece);
  expect(chosen()).toContain("torc");
  expect(chosen()).not.toContain("amulet");
  // Takes off everything at once, which is saved as an empty list.
  choose("gear", "none");
  press(".actions .primary");
  expect(look()).toMatchObject({ gear: [] });
});

test("the player's own picture stays until something else in the look is chosen", async () => {
  // Stands in for the file picker and hands over a picture at once.
  TW.pickImage = async () => MINE;
  press("[data-tab=picture]");
  press("[data-act=upload]");
  await vi.waitFor(() => expect(find(".look-preview image")!.getAttribute("href")).toBe(MINE));
  press("[data-tab=outfit]");
  // The background leaves the player's picture alone, whereas the outfit below belongs to the
  // drawn figure and replaces it.
  choose("bg", "night");
  expect(find(".look-preview image")).not.toBeNull();
  choose("outfitStyle", "robe");
  expect(find(".look-preview image")).toBeNull();
});

test("a pasted picture is taken over, and only while the dialog is open", async () => {
  const file = new File(["<svg/>"], "me.svg", { type: "image/svg+xml" });
  const paste = (): boolean => {
    const event = new Event("paste", { cancelable: true });
    const items = [{ type: file.type, getAsFile: () => file }];
    // False means that a listener called preventDefault, so the dialog took the picture. The
    // clipboard is put onto a plain event by hand.
    return document.dispatchEvent(Object.assign(event, { clipboardData: { items } }));
  };
  expect(paste()).toBe(false);
  await vi.waitFor(() => expect(find("[data-tab=picture].on")).not.toBeNull());
  press(".actions .primary");
  expect(look()).toMatchObject({ image: expect.stringMatching(/^data:image\/svg/) });
  // With the dialog closed nobody takes the paste, and the event runs its usual course.
  expect(paste()).toBe(true);
});

test("a picture that comes after the dialog has closed changes nothing", async () => {
  let hand: (picture: string) => void = () => {};
  // Keeps the picker waiting until the test calls hand, which happens after the dialog has been
  // closed.
  TW.pickImage = () => new Promise((resolve) => (hand = resolve));
  press("[data-tab=picture]");
  press("[data-act=upload]");
  press(".actions .ghost");
  hand(MINE);
  // Gives the code that waits for the picture its turn before the checks.
  await Promise.resolve();
  expect(find(".modal-back")).toBeNull();
  expect(look()).toBeUndefined();
});

test("who makes another hero gets the look handed over", () => {
  // Returning false keeps the dialog open, as the check for .modal-back below confirms.
  const onSave = vi.fn(() => false);
  press(".actions .ghost");
  // The name is empty, so the title falls back to "Your hero".
  TW.portrait!.edit!({ character: { name: "", ancestry: "Dragonborn" }, onSave });
  expect(find("h2")!.textContent).toBe("Your hero — appearance");
  press("[data-act=surprise]");
  press(".actions .primary");
  // Even a surprise look gives a Dragonborn neither hair nor beard.
  expect(onSave).toHaveBeenCalledWith(expect.objectContaining({ hair: "bald", beard: "none" }));
  expect(find(".modal-back")).not.toBeNull();
  // The look went to onSave alone; the campaign's own hero is untouched.
  expect(look()).toBeUndefined();
});
