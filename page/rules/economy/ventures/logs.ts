import { num, round } from "../../../basics/numbers";
import { gathering } from "../../../campaign/figures/log-memory";
import { version } from "../../../campaign/live/open";
import type { Venture, VentureEntry, VentureStockRow } from "../../../campaign/record";

/* A venture's logs grow with its story, and every posting asks for their sum and next id. */

interface Read {
  /** What the rows come to: of the books in all, of the stock for each of the goods. */
  sums: Map<string, number>;
  /** The highest number that an id of the log's own form carries. */
  highest: number;
}

const reader = <Row extends { id: string }>(
  keyOf: (row: Row) => string,
  amountOf: (row: Row) => number,
  decimals: number,
): ((log: readonly Row[]) => Read) =>
  gathering<Row, Read>(
    () => ({ sums: new Map(), highest: 0 }),
    (read, row) => {
      const key = keyOf(row);
      read.sums.set(key, round((read.sums.get(key) ?? 0) + num(amountOf(row)), decimals));
      const number = Number(/-[GS]-?(\d{1,15})$/i.exec(row.id)?.[1] ?? 0);
      if (number > read.highest) read.highest = number;
    },
    version,
  );

const ALL = "";
const books = reader<VentureEntry>(
  () => ALL,
  ({ change }) => change,
  2,
);
const shelves = reader<VentureStockRow>(
  ({ stockId }) => stockId,
  ({ qty }) => qty,
  3,
);

const idAfter = (venture: Venture, letter: "G" | "S", { highest }: Read): string =>
  `${venture.id}-${letter}-${String(highest + 1).padStart(3, "0")}`;

/** The venture's own money; below zero it is a debt. */
export const treasury = ({ ledger }: Venture): number => books(ledger).sums.get(ALL) ?? 0;

export const nextEntryId = (venture: Venture): string =>
  idAfter(venture, "G", books(venture.ledger));

/** What is on hand, by the id of the goods. */
export function onHand({ stock, stockLog }: Venture): Record<string, number> {
  const { sums } = shelves(stockLog);
  return Object.fromEntries(stock.map(({ id }) => [id, sums.get(id) ?? 0]));
}

export const nextStockRowId = (venture: Venture): string =>
  idAfter(venture, "S", shelves(venture.stockLog));
