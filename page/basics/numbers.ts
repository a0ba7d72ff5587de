/**
 * The value when it is a finite number; else the decimal number its text begins with,
 * and 0 when there is none.
 */
export function num(value: unknown): number {
  if (typeof value === "number" && Number.isFinite(value)) return value;
  const read = Number.parseFloat(String(value));
  return Number.isFinite(read) ? read : 0;
}

/** `num` of the value to so many decimals, halves going up. */
export function round(value: unknown, decimals = 2): number {
  const scale = 10 ** decimals;
  return Math.round(num(value) * scale) / scale;
}

export function clamp(value: number, least: number, most: number): number {
  return Math.min(most, Math.max(least, value));
}
