/*
 * Builds the two kinds of picker the tabs are made of: a grid of small portraits and a row of
 * colours. Each builder takes its key first and gives back a function of the working copy, so the
 * tab table can be set up once and drawn again for any state. A plate or swatch carries its key
 * and value as data attributes, and the dialog's click table passes them to `choose`.
 */
import { portrait } from "../../art";
import { html, type Markup } from "../../basics/markup";
import { type Key, type WorkingCopy, wearing } from "./working-copy";

type OptionKey = Parameters<typeof portrait.order>[0];

const SIZE = 96;
/** How much closer a choice is shown that can't be told from afar. */
const ZOOM: Partial<Record<OptionKey, number>> = {
  sex: 1.4,
  face: 1.4,
  age: 1.4,
  ears: 1.3,
  beard: 1.4,
  eyeShape: 1.9,
  brows: 1.9,
  nose: 1.9,
  mouth: 1.9,
  mark: 1.7,
};

/**
 * Gear is a list and the other keys hold one value. For gear, "none" stands for the empty list:
 * with nothing worn its plate is on, and with two pieces worn both of their plates are on and
 * "none" is off.
 */
function isChosen({ look }: WorkingCopy, key: OptionKey, value: string): boolean {
  if (key !== "gear") return look[key] === value;
  return value === "none" ? !look.gear.length : look.gear.includes(value);
}

/** A helmet would hide the difference. */
const BARE: readonly OptionKey[] = ["hair", "ears", "horns"];

/** A button that shows the hero with that choice. */
function plate(copy: WorkingCopy, key: OptionKey, value: string): Markup {
  // Order matters, as later entries win. The undefined `image` overwrites a picture in the look,
  // and `drawn` asks for the drawing, where the choice can be seen. A gear plate shows its piece
  // alone, whatever else is worn.
  const change = {
    ...(BARE.includes(key) && { head: "none" }),
    [key]: key === "gear" ? [value] : value,
    image: undefined,
    drawn: true,
  };
  const isOn = isChosen(copy, key, value);
  return html`
    <button type="button" class="look-plate ${isOn && "on"}" aria-pressed="${String(isOn)}"
      data-act="choose" data-key="${key}" data-value="${value}">
      <span style="--zoom:${ZOOM[key] ?? 1}"><img src="${portrait.address(wearing(copy, change), SIZE)}" alt="" loading="lazy"></span>
      ${portrait.OPTIONS[key][value]!.label}
    </button>`;
}

export const optionGrid =
  (key: OptionKey) =>
  (copy: WorkingCopy): Markup => {
    const { mine, other } = portrait.order(key, copy.era);
    const plates = (values: readonly string[]): Markup =>
      html`<div class="look-plates">${values.map((value) => plate(copy, key, value))}</div>`;
    return html`${plates(mine)}${other.length > 0 && html`<p class="faint">From other eras</p>${plates(other)}`}`;
  };

export const colorRow =
  (key: Key & keyof WorkingCopy["look"], colors: (copy: WorkingCopy) => readonly string[]) =>
  (copy: WorkingCopy): Markup => {
    // Compared letter for letter with the swatches, so a colour from the free field that isn't in
    // the list marks none of them.
    const chosen = String(copy.look[key]);
    const swatches = colors(copy).map(
      (color) => html`
        <button type="button" class="swatch ${color === chosen && "on"}" style="background:${color}"
          aria-pressed="${String(color === chosen)}" aria-label="${key} ${color}"
          data-act="choose" data-key="${key}" data-value="${color}"></button>`,
    );
    return html`
      <div class="swatches">${swatches}
        <label class="swatch-any"><input type="color" title="Any colour" data-field="color" data-key="${key}"
          value="${chosen}">Any</label>
      </div>`;
  };
