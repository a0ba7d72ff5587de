import { html, type Markup } from "../../basics/markup";
import { clamp } from "../../basics/numbers";
import type { UpdateState } from "../../campaign/neighbours/desktop/records";

const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;
const MINUTE = 60;
/** Narrower, a fill can't be seen. */
const SLIVER = 2;

function size(bytes: number): string {
  if (bytes < MEGABYTE) return `${Math.max(1, Math.round(bytes / KILOBYTE))} KB`;
  return `${(bytes / MEGABYTE).toFixed(bytes < 100 * MEGABYTE ? 1 : 0)} MB`;
}

function timeLeft({ speed, total, transferred = 0 }: UpdateState): string {
  if (!speed || !total || transferred >= total) return "";
  const seconds = (total - transferred) / speed;
  if (seconds >= MINUTE) return `about ${Math.round(seconds / MINUTE)} min left`;
  return `about ${Math.max(1, Math.round(seconds / 5) * 5)} s left`;
}

/** "12.3 MB of 48.0 MB · 3.2 MB/s · about 10 s left", as far as it is known. */
export function detail(update: UpdateState): string {
  const { transferred = 0, total, speed } = update;
  return [
    total && `${size(transferred)} of ${size(total)}`,
    speed && `${size(speed)}/s`,
    timeLeft(update),
  ]
    .filter(Boolean)
    .join(" · ");
}

/** Without a percent something moves across it: nobody knows how long it takes. */
export function meter(percent?: number): Markup {
  const isKnown = percent !== undefined;
  const width = isKnown && html` style="width:${clamp(percent, SLIVER, 100)}%"`;
  const state = isKnown ? html`aria-valuenow="${percent}"` : html`aria-busy="true"`;
  return html`
    <div class="bar" role="progressbar" aria-label="Update" aria-valuemin="0" aria-valuemax="100" ${state}><i${width}></i></div>`;
}
