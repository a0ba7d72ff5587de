interface Gathered<Row, Found> {
  found: Found;
  read: number;
  last: Row | undefined;
  stamp: unknown;
}

/**
 * Reads a log once and then only its new rows: in play a log is only ever added to. One that
 * was cut, or made anew by an undo, is read from its beginning, and so is every log when the
 * stamp changes.
 */
export function gathering<Row, Found>(
  begin: () => Found,
  take: (found: Found, row: Row) => void,
  stamp: () => unknown = () => null,
): (log: readonly Row[]) => Found {
  const memory = new WeakMap<readonly Row[], Gathered<Row, Found>>();
  return (log) => {
    let known = memory.get(log);
    if (!known || known.stamp !== stamp() || log[known.read - 1] !== known.last) {
      known = { found: begin(), read: 0, last: undefined, stamp: stamp() };
      memory.set(log, known);
    }
    for (; known.read < log.length; known.read++) {
      known.last = log[known.read]!;
      take(known.found, known.last);
    }
    return known.found;
  };
}
