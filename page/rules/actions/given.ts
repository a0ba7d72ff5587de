/**
 * A row as it is handed in: every field may be missing, and a field from the Game Master
 * or a form may hold anything. The action that takes it makes the row right.
 */
export type Given<Row> = { readonly [Field in keyof Row]?: unknown };

/** The fields that hold something: the Game Master writes null for what it doesn't know. */
export function known(fields: object): Record<string, unknown> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null));
}

/** False for what a form leaves empty and for what the Game Master doesn't know. */
export const isGiven = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== "";
