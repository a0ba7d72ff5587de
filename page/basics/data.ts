/** Any record read from outside: nothing is known of its fields until they are tested. */
export type Loose = Record<string, unknown>;

export function isRecord(value: unknown): value is Loose {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/**
 * Anything from outside as text. A record may hold a `toString` of its own that is no function:
 * it has no text, and must not stop whoever asks for one.
 */
export function asText(value: unknown): string {
  try {
    return String(value);
  } catch {
    return "";
  }
}

/** A deep copy made through JSON text: what it can't carry was never campaign data. */
export function clone<T>(value: T): T {
  return value === undefined ? value : (JSON.parse(JSON.stringify(value)) as T);
}

/** The same for plain data alone: it shares the texts, and takes a quarter of the time. */
export function copied<T>(value: T): T {
  if (typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map((part) => copied(part)) as T;
  const copy = { ...value };
  for (const key in copy) {
    if (typeof copy[key] === "object") copy[key] = copied(copy[key]);
  }
  return copy;
}

/** The value of a JSON text; nothing when the text is missing or isn't one. */
export function parsed(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? "");
  } catch {
    return undefined;
  }
}

/** True for a key of the record itself: "constructor" is a property of every plain object. */
export function has(record: object, key: PropertyKey): boolean {
  return Object.hasOwn(record, key);
}

/** The record's own entry, or nothing: for names that a save, a friend or the model chose. */
export function own<T>(record: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(record, key) ? record[key] : undefined;
}

/** True when the name is a key of the table's own, and then known as one. */
export function isKeyOf<Table extends object>(
  table: Table,
  name: PropertyKey | undefined,
): name is keyof Table {
  return name !== undefined && Object.hasOwn(table, name);
}

/** Record keys that would reach an object's prototype instead of its own fields. */
export const FORBIDDEN_KEYS: readonly string[] = ["__proto__", "prototype", "constructor"];

/** The name as a record key that loads again: a forbidden word gets a capital letter. */
export function safeKey(name: string): string {
  if (!FORBIDDEN_KEYS.includes(name)) return name;
  const word = name.replaceAll("_", "");
  return word.charAt(0).toUpperCase() + word.slice(1);
}

/** What may be a list or its only entry, as a list; nothing, false and "" have no entries. */
export function listOf(value: unknown): unknown[] {
  if (Array.isArray(value)) return value;
  return value ? [value] : [];
}
