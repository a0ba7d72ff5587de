import { isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import type { HeroView } from "../../campaign/record";
import { TOLD } from "../keys/entries";
import { itemMeant } from "../update/item-keys";

/*
 * Many models say what befell the acting hero beside "heroes", and once more under their name:
 * the purse, the pack and the hit points would pay for it twice.
 */

interface Row {
  /** Equal for two rows that change the same by the same. */
  figures: string;
  /** What it was for. */
  words?: string;
}

const ROWS: Readonly<Record<string, (row: Loose, hero: HeroView) => Row>> = {
  gold: ({ change, amount, desc }) => ({
    figures: String(toGp(change ?? amount)),
    words: textOf(desc),
  }),
  xp: ({ charXP, smithXP, track, xp, activity }) => ({
    figures: [charXP, smithXP, track, xp].join(),
    words: textOf(activity),
  }),
  items: (row, hero) => ({
    figures: `${textOf(itemMeant(hero, row)?.id ?? row.itemId ?? row.id ?? row.name)} ${num(row.qty)}`,
  }),
  newItems: ({ name, qty = 1 }) => ({ figures: `${textOf(name).toLowerCase()} ${num(qty)}` }),
};

/** Of a number alone nobody knows what it was for. */
const isSumAlone = ({ words }: Row): boolean => words === TOLD;

const isSame = (one: Row, other: Row): boolean =>
  one.figures === other.figures &&
  (isSumAlone(one) || isSumAlone(other) || sameName(one.words, other.words));

function newRows(own: unknown, beside: unknown, read: (row: Loose) => Row): unknown[] {
  const rowsOf = (said: unknown): Row[] => listOf(said).filter(isRecord).map(read);
  const told = rowsOf(beside);
  const withReason = rowsOf(own).filter((row) => !isSumAlone(row));
  return listOf(own).filter((entry) => {
    if (!isRecord(entry)) return true;
    const row = read(entry);
    const others = isSumAlone(row) ? [...told, ...withReason] : told;
    return !others.some((other) => isSame(row, other));
  });
}

/** A hero's own changes without those that the same update tells of them in another place. */
export function withoutRepeats(hero: HeroView, own: Loose, beside: Readonly<Loose>): Loose {
  const left: Loose = {};
  for (const [key, value] of Object.entries(own)) {
    const read = ROWS[key];
    const rows = read && newRows(value, beside[key], (row) => read(row, hero));
    const isNew = rows ? rows.length > 0 : JSON.stringify(value) !== JSON.stringify(beside[key]);
    if (isNew) left[key] = rows ?? value;
  }
  return left;
}
