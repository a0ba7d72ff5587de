import { isRecord } from "../../basics/data";

/**
 * The JSON text of an update in which the order of keys and of list entries says nothing.
 * Saves hold fingerprints of it: the least change here makes old updates apply again.
 */
function canonicalText(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonicalText).sort().join()}]`;
  if (!isRecord(value)) return JSON.stringify(value);
  const texts: Record<string, string> = {};
  for (const key of Object.keys(value).sort()) {
    texts[key] = `${JSON.stringify(key)}:${canonicalText(value[key])}`;
  }
  // An object gives its whole-number keys first, in the order of their numbers.
  return `{${Object.values(texts).join()}}`;
}

/** The same for two updates that say the same in another order. */
export function fingerprint(update: unknown): string {
  const text = canonicalText(update);
  let sum = 5381;
  let mix = 52711;
  for (let index = 0; index < text.length; index++) {
    const code = text.charCodeAt(index);
    sum = (Math.imul(sum, 33) + code) >>> 0;
    mix = (Math.imul(mix, 33) ^ code) >>> 0;
  }
  return `${sum.toString(36)}${mix.toString(36)}-${text.length}`;
}
