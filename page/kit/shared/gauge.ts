import { type Drawable, html, type Markup } from "../../basics/markup";
import { inDanger } from "../../campaign/figures/danger";
import { bar } from "../pieces";
import { unseen } from "./press";

export interface Points {
  hp: number;
  maxHp: number;
  tempHp?: number;
}

/** Hit points as a figure: what is left stands out, the maximum is small. */
export function points({ hp, maxHp, tempHp = 0 }: Points): Markup {
  return html`
    <span class="points ${inDanger(hp, maxHp) && "danger"}">${unseen("Hit points")}
      <b>${hp}</b><small>/${maxHp}</small>${tempHp > 0 && html`<i title="Temporary hit points">+${tempHp}</i>`}</span>`;
}

/** Hit points as a bar in the colour around it, red in danger. */
export function pointsBar({ hp, maxHp }: Points): Markup {
  return bar(maxHp > 0 ? hp / maxHp : 0, `own ${inDanger(hp, maxHp) ? "danger" : ""}`);
}

export interface Gauge {
  value: number;
  most: number;
  /** The value as it is shown; else the number itself. */
  figure?: Drawable;
  /** What follows the figure: "/ 14,000", "lb of 285 lb you can carry". */
  unit?: string;
  /** A line under the bar. */
  note?: Drawable;
  /** What more than the most means: a load that is too heavy turns red. */
  isLimit?: boolean;
}

/** A bar with its figure. */
export function gauge({ value, most, figure, unit, note, isLimit }: Gauge): Markup {
  const isOver = isLimit && value > most;
  return html`
    <div class="gauge ${isOver && "danger"}">
      <p><b>${figure ?? value}</b> ${unit && html`<small>${unit}</small>`}</p>
      ${bar(most > 0 ? value / most : 0, isOver ? "low" : "")}
      ${note && html`<small>${note}</small>`}
    </div>`;
}
