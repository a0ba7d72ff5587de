import type { Loose } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { withOwnIds } from "./ids";
import { recordOf, rowsOf, type Spread } from "./spread";
import type { Versions } from "./versions";

/** A hero's own lists whose new rows are numbered on. */
const LISTS = ["items", "ledger", "materialLog", "xpLog", "caches"];

const bundleOf = (heroes: readonly Loose[], id: unknown): Loose =>
  recordOf(heroes.find((row) => row.id === id)?.bundle);

/** What the rows that `known` lacks have brought into the hero's pocket. */
function pocketed({ ledger }: Loose, known: Loose): number {
  const ids = new Set(rowsOf(known.ledger).map(({ id }) => id));
  const rows = rowsOf(ledger).filter(({ id, purse }) => purse === "carried" && !ids.has(id));
  return round(rows.reduce((sum, { change }) => sum + num(change), 0));
}

const added = (one: unknown, other: number): number => Math.max(0, round(num(one) + other));

/**
 * The second side's heroes, ready to be laid beside the first one's. Gold that both spent is spent
 * twice: `paid` puts what the second side booked into the pocket that both have in the end.
 */
export function heroesBeside({ before, first, second }: Versions<Spread>) {
  const owed = new Map<unknown, number>();
  const heroes = second.heroes.map((row) => {
    const [was, other] = [bundleOf(before.heroes, row.id), bundleOf(first.heroes, row.id)];
    const own = withOwnIds({ before: was, first: other, second: recordOf(row.bundle) }, LISTS);
    const booked = pocketed(own, was);
    if (!booked || added(was.goldCarried, booked) !== num(own.goldCarried)) {
      return { ...row, bundle: own };
    }
    owed.set(row.id, pocketed(own, other));
    return { ...row, bundle: { ...own, goldCarried: was.goldCarried } };
  });
  const paid = (rows: readonly Loose[]): Loose[] =>
    rows.map((row) => {
      const bundle = recordOf(row.bundle);
      const goldCarried = added(bundle.goldCarried, owed.get(row.id) ?? 0);
      return owed.has(row.id) ? { ...row, bundle: { ...bundle, goldCarried } } : row;
    });
  return { heroes, paid };
}
