/*
 * Draws a row of buttons that carry a label and a dice expression in their data attributes; the
 * click handler reads both back and rolls them quietly, so a new entry in the table needs no
 * handler of its own.
 */
import { html, type Markup } from "../../../basics/markup";
import { roll } from "../../../dice/roll";
import type { ClickTable } from "../../../kit/delegate";

export const ONE_OF_EACH = "1d4+1d6+1d8+1d10+1d12+1d20";

const ROLLS = {
  "Roll a d20": "1d20",
  "Roll one of each": ONE_OF_EACH,
  "Roll d100": "1d100",
  "Fireball (8d6)": "8d6",
};

/** Shows the player's dice; the tray stays shut. */
export const testRoll = (label: string, expr: string): unknown =>
  roll({ label, expr, quiet: true });

export const testRolls = (): Markup => html`
  <div class="row dice-tests">${Object.entries(ROLLS).map(
    ([label, expr]) =>
      html`<button type="button" class="btn" data-act="testRoll" data-label="${label}" data-expr="${expr}">${label}</button>`,
  )}</div>`;

export const testRollClicks: ClickTable = {
  testRoll: ({ label = "", expr = "" }) => testRoll(label, expr),
};
