/*
 * Turns the balances of the ledger into an SVG line with a faded area below it. Long ledgers are
 * first thinned to a few hundred points, then the highest and lowest of these set the scale for
 * the whole drawing. The x axis counts entries, not days, so entries stand equally far apart.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";

const [WIDTH, HEIGHT, MARGIN] = [900, 150, 26];
/**
 * The base line lies at 150 − 26 + 6 = 130, and the line may rise 150 − 41.6 = 108.4 above it, so
 * the peak is at 21.6, below the label at the top.
 */
const BASE = HEIGHT - MARGIN + 6;
const RISE = HEIGHT - 1.6 * MARGIN;
/** More would hardly be seen. */
const MOST_POINTS = 300;

/** A long ledger is drawn by its highest and lowest balances; the last one always stands. */
function thinned(balances: readonly number[]): number[] {
  if (balances.length <= MOST_POINTS) return [...balances];
  // Each part gives two points, hence the factor 2: 1200 balances make a step of 8, thus 150 parts
  // and 300 points. Above the limit a step is longer than 2, so no part is empty.
  const step = (2 * balances.length) / MOST_POINTS;
  const kept: number[] = [];
  for (let from = 0; from < balances.length; from += step) {
    const part = balances.slice(Math.floor(from), Math.floor(from + step));
    const ends = [Math.min(...part), Math.max(...part)];
    // The two ends go in the direction that the part moves: one that closes lower than it began
    // gives its highest first.
    kept.push(...(part[0]! <= part.at(-1)! ? ends : ends.reverse()));
  }
  return [...kept, balances.at(-1)!];
}

/** The balance over time; nothing to draw with fewer than two entries. */
export function chart({ ledger }: Pick<Figures, "ledger">): Markup | false {
  // This also keeps the division by points.length - 1 below from being one by zero.
  if (ledger.length < 2) return false;
  const points = thinned(ledger.map(({ balance }) => balance));
  // Starting from 1 here and from 0 for the bottom keeps zero in the picture and the span at least
  // 1, even when all balances are 0.
  const top = points.reduce((most, one) => Math.max(most, one), 1);
  const bottom = points.reduce((least, one) => Math.min(least, one), 0);
  const x = (index: number): number =>
    MARGIN + (index / (points.length - 1)) * (WIDTH - 2 * MARGIN);
  // With balances from 0 to 100, a balance of 50 lies at 130 − 0.5 × 108.4 = 75.8; debts push the
  // bottom below zero and lift the zero level.
  const y = (balance: number): number =>
    BASE - ((balance - bottom) / Math.max(1, top - bottom)) * RISE;
  const line = points.map((one, index) => `${x(index).toFixed(1)},${y(one).toFixed(1)}`).join(" L");
  const last = points.at(-1)!;
  const [endX, endY] = [WIDTH - MARGIN, y(last)];
  return html`
    <svg class="gold-chart" viewBox="0 0 ${WIDTH} ${HEIGHT}" role="img" aria-label="Gold balance over time">
      <defs><linearGradient id="gold-fade" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="var(--gold)" stop-opacity="0.35"/><stop offset="1" stop-color="var(--gold)" stop-opacity="0"/></linearGradient></defs>
      <path class="base" d="M${MARGIN},${BASE} L${endX},${BASE}"/>
      <path d="M${line} L${endX},${BASE} L${MARGIN},${BASE} Z" fill="url(#gold-fade)"/>
      <path class="line" d="M${line}"/>
      <circle cx="${endX}" cy="${endY.toFixed(1)}" r="4"/>
      <text x="${MARGIN}" y="14">${Math.round(top)} gp</text>
      <text x="${endX}" y="${(endY - 8).toFixed(1)}" text-anchor="end">${last} gp</text>
    </svg>`;
}
