import { asText } from "./data";

/**
 * The value when it is a finite number; else the decimal number its text begins with,
 * and 0 when there is none.
 */
export function num(value: unknown): number {
  if (typeof value === "number" && Number.isFinite(value)) return value;
  const read = Number.parseFloat(asText(value));
  return Number.isFinite(read) ? read : 0;
}

/** A number that may be missing: nothing and an empty text are no 0. */
export function numberOrNull(value: unknown): number | null {
  return value === undefined || value === null || value === "" ? null : num(value);
}

/** `num` of the value to so many decimals, halves going up. */
export function round(value: unknown, decimals = 2): number {
  const scale = 10 ** decimals;
  return Math.round(num(value) * scale) / scale;
}

export function clamp(value: number, least: number, most: number): number {
  return Math.min(most, Math.max(least, value));
}

/** True for a finite number, or a text that reads as one as a whole: "12 gp" does not. */
export function isNumeric(value: unknown): boolean {
  if (typeof value === "string") return value.trim() !== "" && num(value) === Number(value);
  return Number.isFinite(value);
}

/** The value as a whole number within the limits: a number, or a text that reads as one. */
export function wholeIn(value: unknown, least: number, most: number): number | undefined {
  const number = isNumeric(value) ? num(value) : Number.NaN;
  return Number.isInteger(number) && number >= least && number <= most ? number : undefined;
}
