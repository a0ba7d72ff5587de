/* Small notes of this browser. A private window refuses them: then they last for a visit. */

export function noted(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

export function note(key: string, text: string): void {
  try {
    localStorage.setItem(key, text);
  } catch {
    // Asked again at the next start.
  }
}
