type Part = string | false | null | undefined;

/** The parts of one line that are there. */
export function line(...parts: Part[]): string {
  return parts.filter(Boolean).join(" · ");
}

/** A time of day as this device writes it, to the second. */
export function clock(at: number): string {
  return new Date(at).toLocaleTimeString([], {
    hour: "2-digit",
    minute: "2-digit",
    second: "2-digit",
  });
}
