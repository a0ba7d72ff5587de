/** A campaign's permanent id: the time, and eight random bytes that no clock can repeat. */
export function newUid(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(8));
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  return `C-${Date.now().toString(36)}-${digits}`;
}
