/** No I, L, O, 0 or 1: a code is read aloud. */
const ALPHA = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
const WORD = "TOLVE";
const LENGTH = 10;
const HALF = LENGTH / 2;

const randomBytes = (count: number): Uint8Array => crypto.getRandomValues(new Uint8Array(count));

export const hexOf = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");

/** A new table's code, such as "TOLVE-KX4RM-9HWQT". */
export function newCode(): string {
  const letters = Array.from(randomBytes(LENGTH), (byte) => ALPHA[byte % ALPHA.length]).join("");
  return `${WORD}-${letters.slice(0, HALF)}-${letters.slice(HALF)}`;
}

/** The code's own ten letters, however a player typed them. */
export function normalize(code: unknown): string {
  const typed = String(code ?? "")
    .trim()
    .toUpperCase();
  const letters = typed.startsWith(WORD) ? typed.slice(WORD.length) : typed;
  return letters.replace(/[^A-Z0-9]/g, "");
}

export function validCode(code: unknown): boolean {
  const letters = normalize(code);
  return letters.length === LENGTH && [...letters].every((letter) => ALPHA.includes(letter));
}

/** What an app is called at one table: who comes back is somebody new. */
export const newPeer = (): string => hexOf(randomBytes(8));
