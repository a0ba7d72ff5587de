import { html, type Markup, nothing } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import type { Press } from "./press";

/** The shape of the first die in "1d8+4": a button that throws dice carries it before its words. */
export function dieShape(dice: string): Markup {
  const [, sides] = /\d*d(4|6|8|10|12|20|100)\b/i.exec(dice) ?? [];
  return sides ? html`<i class="die d${sides}"></i>` : nothing;
}

export interface RollPlate {
  label: string;
  bonus: number;
  press: Press;
}

const STRONG = 4;

/** What can be rolled, each with its bonus: the hero's strengths are found without reading. */
export function rollPlates(name: string, plates: readonly RollPlate[]): Markup {
  const plate = ({ label, bonus, press }: RollPlate): Markup => html`
    <button type="button" class="roll-plate ${bonus >= STRONG && "strong"} ${bonus <= 0 && "weak"}" ${press}>
      <span>${label}</span> <b>${signed(bonus)}</b></button>`;
  return html`<div class="roll-plates" role="group" aria-label="${name}">${plates.map(plate)}</div>`;
}
