const MOST_PIXELS = 3_600_000;
const SHARPEST = 2;

/** Pixels of the picture for each of the page: a large, dense screen would cost too much. */
export function pixelRatio(width: number, height: number, device = 1): number {
  return Math.min(SHARPEST, device || 1, Math.sqrt(MOST_PIXELS / Math.max(1, width * height)));
}
