/*
 * Draws the starting-gear picker: the era, the kit, a select for each place and the player's own
 * items. `render` first has `ensure` complete the hero's loadout, then decides from the era and
 * kit which parts appear. The `data-field`, `data-place` and `data-act` marks in the markup are
 * what `bind` in the controls listens for, so names have to change in both at once.
 */
import { html, type Markup } from "../../basics/markup";
import type { CustomGear, KitChoice, Loadout } from "../../campaign/neighbours";
import { fieldId } from "../../kit/fields";
import { icon } from "../../kit/icons";
import { emblem, pickPlates } from "../../kit/shared";
import { ERAS, era, FIRST_ERA } from "../../rules/gear-kits/eras";
import { ensure, FIELDS, KITS, NONE, options, type Place } from "../../rules/gear-kits/loadouts";

interface Question {
  place: Place;
  label: string;
  /** Which of the player's own items can go there. */
  fits(item: CustomGear): boolean;
}

/**
 * Matches any part of a name in either case, so "Crystal orb" counts. Without a `g` flag, `test`
 * remembers no position between calls, and one pattern can serve all items.
 */
const HELD = /shield|buckler|focus|orb|totem|amulet|symbol/i;

const QUESTIONS: readonly Question[] = [
  { place: "weapon", label: "Weapon", fits: ({ category }) => category === "Weapon" },
  { place: "armor", label: "Armor / clothes", fits: ({ category }) => category === "Armor" },
  {
    place: "offhand",
    label: "Off hand",
    // A shield is filed under "Armor", so that whole category is let in. An orb filed under
    // "Equipment" fits here by its name and is offered as a pack too.
    fits: ({ category, name }) => category === "Armor" || HELD.test(name),
  },
  { place: "pack", label: "Equipment pack", fits: ({ category }) => category === "Equipment" },
];

type Choice = readonly [value: string, label: string];

/**
 * Both era and kit are drawn this way. `field` tells the controls which handler a choice belongs
 * to, and the emblem follows from the id, not from the title shown.
 */
function plates(field: string, label: string, choices: readonly Choice[], chosen: string): Markup {
  return html`
    <h3>${label}</h3>
    ${pickPlates({
      label,
      field: html`data-field="${field}"`,
      chosen: [chosen],
      width: "12rem",
      plates: choices.map(([value, title]) => ({ value, title, picture: emblem(value) })),
    })}`;
}

function question(eraId: string, loadout: Loadout, { place, label, fits }: Question): Markup {
  const id = fieldId(`kit-${place}`);
  const chosen = loadout[place] ?? NONE;
  const offered = options(eraId, loadout.kit, FIELDS[place].list).map(([key, item]): Choice => {
    // Only the first property fits in an option: "1d8 slashing · versatile" gives "Longsword — 1d8
    // slashing". An item without properties shows its name alone.
    const [first] = item.props.split(" · ");
    return [key, first ? `${item.name} — ${first}` : item.name];
  });
  // The player's own items are filtered by the question's rule, as they are in no kit's list.
  // Their keys share one select with the kit's items and are stored the same way.
  const own = (loadout.custom ?? []).filter(fits).map(({ key, name }): Choice => [key, name]);
  return html`
    <div class="field">
      <label for="${id}">${label}</label>
      <select id="${id}" data-field="place" data-place="${place}">${[
        [NONE, "None"] as const,
        ...offered,
        ...own,
      ].map(
        ([key, name]) =>
          html`<option value="${key}"${key === chosen && html` selected`}>${name}</option>`,
      )}</select>
    </div>`;
}

/**
 * `index` is the position in the whole custom list, and `removeItem` cuts at just that position.
 * Filtering or sorting the list before drawing would remove the wrong item.
 */
const customLine = ({ name, qty, props }: CustomGear, index: number): Markup => html`
  <li class="row">
    <span><b>${name}</b> ×${qty} — ${props || "No special effect"}</span>
    <button type="button" class="btn ghost small" data-act="removeItem" data-index="${index}" aria-label="Remove ${name}">Remove</button>
  </li>`;

function customItems({ custom = [] }: Loadout): Markup {
  return html`
    <div class="row own-items">
      <h3>Custom starting items</h3>
      <button type="button" class="btn small" data-act="addItem">${icon("plus")} Add your own item</button>
    </div>
    <p class="muted">Add night vision, tools or gear from your own setting. Custom items start carried; select a custom weapon or armor above to equip it.</p>
    ${custom.length > 0 && html`<ul class="list">${custom.map(customLine)}</ul>`}`;
}

export const KIT_NOTE =
  "Era kits include five days of rations and 20 ammunition for the selected ranged weapon. Magic and class features follow the campaign rules. Non-medieval kit statistics are house rules.";

/**
 * The choice of the era, unless the campaign has fixed it, and of what the hero begins with; who knows the hero's class tells what
 * that gives.
 */
export function render(
  hero: KitChoice,
  isFixed = false,
  classGear?: () => readonly string[],
): Markup {
  // This writes to the hero: an empty one comes out with an era and a loadout. It has to run
  // before the era is read below.
  const loadout = ensure(hero);
  const eraId = hero.era ?? FIRST_ERA;
  const { name, note } = era(eraId);
  const eras = Object.entries(ERAS).map(([id, one]): Choice => [id, one.name]);
  // The class kit belongs to the first era; in any other it isn't offered.
  const kits = KITS.filter(({ id }) => id !== "class" || eraId === FIRST_ERA);
  // These two kits have no places to fill. For the class kit a line of its contents stands there
  // instead, if the caller passed `classGear`.
  const hasPlaces = loadout.kit !== "class" && loadout.kit !== "empty";
  return html`
    <div class="kit-picker">
      ${isFixed ? html`<h3>Era</h3><p><b>${name}</b></p>` : plates("era", "Era", eras, eraId)}
      <p class="muted kit-note">${note}</p>
      ${plates(
        "kit",
        "Starting kit",
        kits.map(({ id, label }): Choice => [id, label]),
        loadout.kit,
      )}
      ${loadout.kit === "class" && classGear && html`<p class="kit-holds"><b>In it:</b> ${classGear().join(", ")}.</p>`}
      ${hasPlaces && html`<div class="form-grid">${QUESTIONS.map((one) => question(eraId, loadout, one))}</div>`}
      <p class="muted kit-note">${KIT_NOTE}</p>
      ${customItems(loadout)}
    </div>`;
}
