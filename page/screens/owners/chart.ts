/*
 * Draws new accounts per day as an SVG bar chart, scaled to the busiest day, with a strip below
 * the baseline for labels.
 */
import { html, type Markup } from "../../basics/markup";
import type { Statistics } from "./statistics";

const WIDTH = 560;
const HEIGHT = 120;
const MARGIN = 18;

/** New accounts day by day, today in the lightest ember. */
export function signupChart(days: Statistics["signups"]): Markup {
  // At least 1, so that days without any new account don't divide by zero.
  const most = Math.max(1, ...days.map(({ n }) => n));
  // Fourteen days give (560 − 36) / 14, about 37.4 a slot; less 3 on either side, a bar is 31.4
  // wide.
  const slot = (WIDTH - 2 * MARGIN) / (days.length || 1);
  const bar = ({ day, n }: (typeof days)[0], index: number): Markup => {
    const x = MARGIN + index * slot + 3;
    // The busiest day is 102 high, which leaves 18 above it for its number.
    const height = (n / most) * (HEIGHT - MARGIN);
    const top = HEIGHT - height;
    // Relies on the days coming oldest first.
    const isToday = index === days.length - 1;
    return html`
      <rect x="${x.toFixed(1)}" y="${top.toFixed(1)}" width="${(slot - 6).toFixed(1)}" height="${height.toFixed(1)}" opacity="${n ? 0.85 : 0.2}" class="${isToday && "today"}"><title>${day}: ${n}</title></rect>
      ${n > 0 && html`<text x="${(x + (slot - 6) / 2).toFixed(1)}" y="${(top - 4).toFixed(1)}" class="middle">${n}</text>`}`;
  };
  return html`
    <svg class="signups" viewBox="0 0 ${WIDTH} ${HEIGHT + MARGIN}" role="img" aria-label="New accounts per day, last 14 days">
      ${days.map(bar)}
      <path d="M${MARGIN} ${HEIGHT}H${WIDTH - MARGIN}"/>
      <text x="${MARGIN}" y="${HEIGHT + 14}">${days[0]?.day.slice(5)}</text>
      <text x="${WIDTH - MARGIN}" y="${HEIGHT + 14}" class="end">today</text>
    </svg>`;
}
