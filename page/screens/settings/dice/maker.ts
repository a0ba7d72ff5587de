/*
 * Draws the fields for dice of the player's own and turns what stands in them into a design. While
 * the player types or drags a colour, only the set's card follows, after a short rest; once a
 * field is done the design is stored too, still without a redraw. A surprise or a fresh start goes
 * through take, which stores, previews, redraws and rolls. Between these moments the fields may be
 * ahead of the preferences, so handlers read the fields.
 */
import { html, type Markup } from "../../../basics/markup";
import { prefs } from "../../../campaign/saves/preferences";
import { setCustom, setOf } from "../../../dice/sets";
import { CUSTOM_DEFAULT, type Design, FINISHES, PATTERNS } from "../../../dice/sets/choices";
import type { ClickTable, FieldTable } from "../../../kit/delegate";
import { icon } from "../../../kit/icons";
import { TW } from "../../../tw";
import { repaint } from "./pictures";
import { randomDesign } from "./random-design";
import { ONE_OF_EACH, testRoll } from "./test-rolls";

/**
 * In milliseconds. Each new input starts the wait again, so a quick run of keys leads to one
 * preview.
 */
const QUIET_MS = 90;

const COLORS = [
  ["base", "Body"],
  ["base2", "Second color"],
  ["ink", "Numbers"],
] as const;

/**
 * The defaults lie beneath the stored parts, so a design is complete even when nothing has been
 * stored. It is a new object each time, which lets typed() write into it without touching the
 * preferences.
 */
const stored = (): Design => ({ ...CUSTOM_DEFAULT, ...prefs.get().diceCustom });

const part = (name: keyof Design): Markup => html`data-field="design" data-part="${name}"`;

function picker(
  name: "pattern" | "finish",
  label: string,
  options: readonly (readonly [key: string, label: string])[],
  chosen: string,
): Markup {
  return html`
    <label>${label}<select ${part(name)}>${options.map(
      ([key, words]) =>
        html`<option value="${key}"${key === chosen && html` selected`}>${words}</option>`,
    )}</select></label>`;
}

/** Where a player designs dice of their own. */
export function maker(): Markup {
  const design = stored();
  // PATTERNS already pairs a key with its label; a finish is an object, so its name is taken out
  // to fit the picker.
  const finishes = Object.entries(FINISHES).map(([key, { name }]) => [key, name] as const);
  return html`
    <section class="dice-maker">
      <h3 class="eyebrow">Design your own set</h3>
      <div class="dice-design">
        <label class="name">Name<input ${part("name")} value="${design.name}" maxlength="28" placeholder="Your Own Set" autocomplete="off"></label>
        ${COLORS.map(([name, label]) => html`<label>${label}<input type="color" ${part(name)} value="${design[name]}"></label>`)}
        ${picker("pattern", "Pattern", Object.entries(PATTERNS), design.pattern)}
        ${picker("finish", "Finish", finishes, design.finish)}
      </div>
      <div class="row">
        <button type="button" class="btn" data-act="testDesign">${icon("dice")}Test roll</button>
        <button type="button" class="btn" data-act="surpriseMe">Surprise me</button>
        <button type="button" class="btn ghost" data-act="startOver">Start over</button>
      </div>
    </section>`;
}

/** What stands in the fields, stored or not. */
function typed(within: HTMLElement): Design {
  const design = stored();
  // A field or a button will do as the starting point, as long as it stands inside the maker;
  // elsewhere closest() finds nothing and this throws.
  const controls = within
    .closest(".dice-maker")!
    .querySelectorAll<HTMLInputElement | HTMLSelectElement>("[data-part]");
  for (const { dataset, value } of controls) design[dataset.part as keyof Design] = value;
  return design;
}

/** Changes the set's card in place: a redraw would close the colour picker. */
function preview(design: Design): void {
  // Runs before repaint, which is told only the set's id and not the design.
  const { name, desc } = setCustom({ ...design });
  repaint("custom");
  const card = document.querySelector("[data-set=custom]");
  // Given a string, replaceChildren puts in plain text, so a name with markup in it shows as
  // typed.
  card?.querySelector("b")?.replaceChildren(name);
  card?.querySelector("small")?.replaceChildren(desc);
}

function take(design: Design): void {
  // Stored before the redraw, because maker() fills its fields from the stored design and would
  // bring the old one back.
  prefs.set({ diceCustom: { ...design } });
  preview(design);
  TW.render?.();
  testRoll(`${setOf("custom").name} test roll`, "1d20");
}

let waiting: ReturnType<typeof setTimeout> | undefined;

export const makerFields: { typing: FieldTable; done: FieldTable } = {
  typing: {
    design(_value, _data, control) {
      clearTimeout(waiting);
      // A redraw during the wait may have taken the control off the page; then there is nothing
      // left to preview.
      waiting = setTimeout(() => control.isConnected && preview(typed(control)), QUIET_MS);
    },
  },
  done: {
    design(_value, _data, control) {
      // A preview still waiting is dropped, as the card is changed right here.
      clearTimeout(waiting);
      const design = typed(control);
      prefs.set({ diceCustom: { ...design } });
      preview(design);
    },
  },
};

export const makerClicks: ClickTable = {
  testDesign: () => testRoll(`${setOf("custom").name} test roll`, ONE_OF_EACH),
  // The random parts lie over the typed ones, so what the random design leaves out, such as the
  // name, is kept even if it was never stored.
  surpriseMe: (_data, button) => take({ ...typed(button), ...randomDesign() }),
  startOver: () => take({ ...CUSTOM_DEFAULT }),
};
