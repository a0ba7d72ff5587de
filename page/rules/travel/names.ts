const LONGEST = 40;

/** A hero's name from a friend's device: what could pass for markup, or can't be seen, is left out. */
export function heroName(value: unknown): string {
  const typed = typeof value === "string" || typeof value === "number" ? String(value) : "";
  return typed
    .replace(/[\p{Cc}<>]/gu, "")
    .trim()
    .slice(0, LONGEST);
}
