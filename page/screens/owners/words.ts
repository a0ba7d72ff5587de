/* How the numbers read. */

const counts = new Intl.NumberFormat();

export const count = (value = 0): string => counts.format(value);

/**
 * Small sums keep four decimals so they don't read as nothing: 0.0123 gives $0.0123, 12.5 gives
 * $12.50.
 */
export const cost = (dollars: number): string => `$${dollars.toFixed(dollars < 1 ? 4 : 2)}`;

/**
 * The day is the UTC one, which can differ from the local day near midnight.
 */
export const date = (time?: number): string =>
  time ? new Date(time).toISOString().slice(0, 10) : "—";

const NOW = 15;

export function seen(time?: number): string {
  if (!time) return "never";
  // A time ahead of this clock gives negative minutes and so reads as playing now.
  const minutes = Math.round((Date.now() - time) / 60_000);
  if (minutes < NOW) return "playing now";
  if (minutes < 60) return `${minutes} min ago`;
  if (minutes < 1440) return `${Math.round(minutes / 60)} h ago`;
  return `${Math.round(minutes / 1440)} d ago`;
}

export function duration(value = 0): string {
  // Rounding before the split keeps the rest below 60: 119.6 becomes 120 and reads "2 h", and 0.4
  // becomes a dash.
  const minutes = Math.round(value);
  if (!minutes) return "—";
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  if (!hours) return `${rest} m`;
  return `${count(hours)} h${rest ? ` ${rest} m` : ""}`;
}
