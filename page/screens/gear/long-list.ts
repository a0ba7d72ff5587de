import { html, type Markup } from "../../basics/markup";
import type { ClickHandler } from "../../kit/delegate";
import { TW } from "../../tw";

const FIRST = 30;
/** Fewer more than these aren't worth a press. */
const SPARE = 5;

/** The lists that the player wanted whole, until the page closes. */
const whole = new Set<string>();

export interface LongList<Row> {
  shown: readonly Row[];
  /** Brings the rest; nothing when all is there. */
  more: Markup | false;
}

/** The beginning of a list that may have hundreds of rows. */
export function beginning<Row>(key: string, rows: readonly Row[]): LongList<Row> {
  if (whole.has(key) || rows.length <= FIRST + SPARE) return { shown: rows, more: false };
  const more = html`
    <button type="button" class="btn small ghost list-more" data-act="listAll" data-list="${key}">Show all ${rows.length}</button>`;
  return { shown: rows.slice(0, FIRST), more };
}

/** What the button does, in the table of every screen that has such a list. */
export const showAll: ClickHandler = ({ list = "" }) => {
  whole.add(list);
  TW.render?.();
};
