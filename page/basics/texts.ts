import { FORBIDDEN_KEYS } from "./data";

/** Lower-case a to z and digits with single hyphens between; never a forbidden record key. */
export function slugged(text: unknown, fallback: string): string {
  const slug = String(text ?? "")
    .trim()
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/^-|-$/g, "");
  if (!slug) return fallback;
  // A campaign with the record key "constructor" could never be loaded again.
  return FORBIDDEN_KEYS.includes(slug) ? `${slug}-${fallback}` : slug;
}

/** A text for use inside a regular expression, every character standing for itself. */
export function literally(text: string): string {
  return text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
}

/** Names compare trimmed and without regard to case. */
export function sameName(one: unknown, other: unknown): boolean {
  return (
    String(one ?? "")
      .trim()
      .toLowerCase() ===
    String(other ?? "")
      .trim()
      .toLowerCase()
  );
}
