import { isRecord } from "../../basics/data";
import { isSame, type Versions } from "./versions";

/** Fields that tell the rows of a list apart, as far as each row has one of its own. */
const NAMES = ["id", "name", "area", "level"] as const;

const isDistinct = (rows: readonly unknown[], name: string): boolean => {
  const names = rows.map((row) => (isRecord(row) ? row[name] : undefined));
  return !names.some((one) => !one) && new Set(names.map(String)).size === names.length;
};

/** The field by which the rows of all three lists are known; without one, a row is its words. */
export function nameIn({ before, first, second }: Versions<unknown[]>): string | undefined {
  return NAMES.find((name) => [before, first, second].every((rows) => isDistinct(rows, name)));
}

export function namedRows(
  rows: readonly unknown[],
  name: string | undefined,
): Map<string, unknown> {
  const named = new Map<string, unknown>();
  for (const row of rows) {
    const id = name && isRecord(row) ? String(row[name]) : JSON.stringify(row);
    let free = id;
    for (let count = 2; named.has(free); count++) free = `${id}#${count}`;
    named.set(free, row);
  }
  return named;
}

/** Every row that either list has, each new one behind the row that it was written behind. */
export function joinedOrder(lists: Versions<Map<string, unknown>>): string[] {
  const { before, first, second } = lists;
  const common = (rows: Map<string, unknown>): string[] =>
    [...rows.keys()].filter((id) => before.has(id) && first.has(id) && second.has(id));
  // The side that moved rows about says where they stand.
  const [lead, other] = isSame(common(first), common(before)) ? [second, first] : [first, second];
  const behind = new Map<string | undefined, string[]>();
  let last: string | undefined;
  for (const id of other.keys()) {
    if (lead.has(id)) last = id;
    else if (!behind.get(last)?.push(id)) behind.set(last, [id]);
  }
  const order = [...(behind.get(undefined) ?? [])];
  for (const id of lead.keys()) order.push(id, ...(behind.get(id) ?? []));
  return order;
}
