/** The colours heroes take by their place in the party. */
export const COLORS = ["#ff9c4a", "#39e6d2", "#b481f7", "#4fcb93", "#5cb3ff", "#ff6a8a"] as const;

/** The value when it is a colour; else the colour of that place in the party. */
export function color(value: unknown, index = 0): string {
  if (typeof value === "string" && /^#[0-9a-f]{6}$/i.test(value)) return value;
  return COLORS[index % COLORS.length]!;
}
