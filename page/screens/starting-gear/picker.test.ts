// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import type { KitChoice } from "../../campaign/neighbours";
import { draw } from "../../kit/draw";
import "../../kit/ui";
import { startingGear } from "../../rules/gear-kits";
import ".";

/**
 * Shared by the helpers and the tests. The picker edits this object in place, so the tests read
 * their results straight from it.
 */
let hero: KitChoice;

/**
 * Draws and binds as a page would, and hands itself to `bind` so that each change draws the picker
 * again.
 */
function redraw(): void {
  draw(document.body, startingGear.render!(hero));
  startingGear.bind!(document.body, hero, redraw);
}

beforeEach(() => {
  hero = {};
  redraw();
});

const byName = <Found extends Element>(selector: string) =>
  document.querySelector<Found & HTMLElement>(selector)!;

/**
 * Setting `checked` from code fires no event, so the change is sent by hand, and it bubbles so
 * that a listener further up hears it.
 */
function choose(field: string, value: string): void {
  const radio = byName<HTMLInputElement>(`[data-field=${field}][value=${value}]`);
  radio.checked = true;
  radio.dispatchEvent(new Event("change", { bubbles: true }));
}

/**
 * Reads the options as plain text, so markup in an item's name shows up here only if it was
 * escaped.
 */
const offered = (place: string) =>
  [...document.querySelectorAll(`[data-place=${place}] option`)].map((one) => one.textContent);

test("another kit keeps the player's own items, another era begins anew", () => {
  // The hero began as an empty object: drawing alone filled in the era and the class kit, which
  // has no places to choose.
  expect(hero).toEqual({ era: "medieval", loadout: { kit: "class", custom: [] } });
  expect(document.querySelector("[data-place]")).toBeNull();
  const item = { name: "<b>Crystal orb</b>", category: "Equipment", props: "", qty: 2 };
  startingGear.addCustom(hero.loadout!, item);
  choose("kit", "mage");
  // The orb is "Equipment", yet its name lets it into the off hand. It comes after the kit's own
  // items and, unlike them, without its effects.
  expect(offered("offhand")).toEqual([
    "None",
    "Arcane focus (crystal orb) — Spellcasting focus for arcane spells; no combat use",
    "Holy symbol — Spellcasting focus for divine spells; no combat use",
    "<b>Crystal orb</b>",
  ]);
  const select = byName<HTMLSelectElement>("[data-place=offhand]");
  // The item was added without a key, so the key given to it has to be read back from the loadout.
  const { key } = hero.loadout!.custom![0]!;
  select.value = key;
  select.dispatchEvent(new Event("change", { bubbles: true }));
  expect(hero.loadout).toMatchObject({ kit: "mage", weapon: "w1", offhand: key });
  byName("[data-act=removeItem]").click();
  // Removing the item also empties the off hand that held it.
  expect(hero.loadout).toMatchObject({ offhand: "none", custom: [] });
  choose("era", "sail");
  expect(hero.loadout).toEqual(startingGear.kit("sail", "warrior"));
  // The class kit is offered in the first era only.
  expect(document.querySelector("[data-field=kit][value=class]")).toBeNull();
});

test("an item of the player's own is asked for until it can be used", () => {
  byName("[data-act=addItem]").click();
  const field = <Found extends Element>(key: string) => byName<Found>(`#f_${key}`);
  const save = () => byName(".modal .actions button:last-child").click();
  field<HTMLInputElement>("name").value = "Ray gun";
  field<HTMLSelectElement>("category").value = "Weapon";
  save();
  expect(document.querySelector(".toast")?.textContent).toMatch("Add a game damage die");
  // The refused form is still open with its other answers, so only the missing die is filled in.
  // The quantity of 1 below is the form's default.
  field<HTMLTextAreaElement>("props").value = "2d6 fire";
  save();
  expect(hero.loadout?.custom).toMatchObject([{ name: "Ray gun", qty: 1, props: "2d6 fire" }]);
});
