const DEEPEST = 4;
/** Longer lists, such as logs, are written in one go. */
const MOST_PARTS = 12;

/** What writes itself, such as a date, is left to the browser. */
const isPlain = (value: object): boolean =>
  Object.getPrototypeOf(value) === Object.prototype && !("toJSON" in value);

/**
 * What `JSON.stringify` gives for a campaign, in half the time. One letter beyond Latin-1, such as
 * a dash, makes the browser write all around it far more slowly: so each hero's lists, of which
 * most have none, are written by themselves.
 */
export function textOf(value: unknown, depth = 0): string {
  if (typeof value !== "object" || value === null || depth === DEEPEST)
    return JSON.stringify(value);
  if (Array.isArray(value) && value.length <= MOST_PARTS) {
    return `[${value.map((one) => textOf(one, depth + 1) ?? "null").join(",")}]`;
  }
  if (!isPlain(value)) return JSON.stringify(value);
  const parts: string[] = [];
  for (const [key, part] of Object.entries(value)) {
    const text = textOf(part, depth + 1);
    // What is undefined is left out.
    if (text !== undefined) parts.push(`${JSON.stringify(key)}:${text}`);
  }
  return `{${parts.join(",")}}`;
}
