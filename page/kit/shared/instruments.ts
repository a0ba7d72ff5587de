/*
 * Draws abilities as plates of two halves, a check and a save, from figures that arrive ready to
 * print. Each half becomes a button or plain text depending on whether its own press is given, so
 * one can be rolled while the other is only read.
 */
import { type Drawable, html, type Markup } from "../../basics/markup";
import { type Press, unseen } from "./press";

export interface Instrument {
  /** "STR". */
  short: string;
  name: string;
  score: number;
  /** "+4". */
  check: string;
  /**
   * Printed as given, so it must already include proficiency; the flag below adds just the mark
   * and the "trained" look.
   */
  save: string;
  isProficient: boolean;
  /** Without the presses the instrument is only read. */
  rollCheck?: Press;
  rollSave?: Press;
}

function half(look: string, name: string, inside: Markup, press?: Press): Markup {
  // The press is written into the tag as attributes. Only the button carries the name; the plain
  // half drops it.
  return press
    ? html`<button type="button" class="${look}" title="${name}" ${press}>${inside}${unseen(name)}</button>`
    : html`<div class="${look}">${inside}</div>`;
}

function instrument(one: Instrument): Markup {
  const { short, name, score, check, save, isProficient, rollCheck, rollSave } = one;
  const above = html`<span class="ability">${short}</span><small>${score}</small><b>${check}</b>`;
  const below = html`
    <span>Save</span>${isProficient && html`<i class="proficient"></i>${unseen("proficient")}`}<b>${save}</b>`;
  return html`
    <div class="instrument ${isProficient && "trained"}">
      ${half("check", `${name} check`, above, rollCheck)}
      ${half("save", `${name} save`, below, rollSave)}
    </div>`;
}

/** The six abilities in one plate: the check above, the save below. */
export function instruments(abilities: readonly Instrument[], head?: Drawable): Markup {
  // The plates keep the order of the list.
  return html`
    <section class="instruments">
      ${head && html`<header class="eyebrow">${head}</header>`}
      <div>${abilities.map(instrument)}</div>
    </section>`;
}
