import { isRecord, type Loose } from "../basics/data";

/** Which sections the player left open or folded on a phone; kept on this device. */
const FOLDS_KEY = "talewright.folds.v1";

function stored(): Loose {
  try {
    const folds: unknown = JSON.parse(localStorage.getItem(FOLDS_KEY) ?? "{}");
    return isRecord(folds) ? folds : {};
  } catch {
    return {};
  }
}

const folds = new Map(Object.entries(stored()));

/** True for a section that was left open, false for a folded one, nothing for one not touched yet. */
export function openedBefore(key: string): boolean | undefined {
  const open = folds.get(key);
  return open === undefined ? undefined : open === true;
}

export function rememberFold(key: string, open: boolean): void {
  folds.set(key, open);
  try {
    // Another window may have folded others since.
    localStorage.setItem(FOLDS_KEY, JSON.stringify({ ...stored(), [key]: open }));
  } catch {
    // The section stays as it is until the page closes.
  }
}
