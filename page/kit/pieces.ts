import { html, Markup, esc as safe } from "../basics/markup";
import { clamp, num, round } from "../basics/numbers";
import { respaced } from "../basics/texts";
import { coins } from "../campaign/figures/money";
import { statusTone } from "../campaign/figures/tones";
import crestPicture from "./crest.svg";

/** The value's text as markup; `html` does the same by itself with every value it is given. */
export function esc(value: unknown): Markup {
  return new Markup(safe(value));
}

/** Puts the blanks back into text that was written without: for showing only, never stored. */
export function tidy(value: unknown): string {
  if (value === null || value === undefined) return "";
  return respaced(String(value)).replace(/\s{2,}/g, " ");
}

export function t(value: unknown): Markup {
  return esc(tidy(value));
}

/** Money as coins: "18 gp 2 sp 4 cp". */
export const gp = coins;

const quantities = new Intl.NumberFormat(undefined, { maximumFractionDigits: 3 });

export function qty(value: unknown): string {
  // A rounded small loss would read "-0".
  return quantities.format(round(value, 3) + 0);
}

export type TagTone = "good" | "warn" | "bad" | "info" | "gold" | "cyan" | "magic" | "muted";

/** A small chip; without a tone, the status words in its text choose one. */
export function tag(text: unknown, tone?: TagTone): Markup {
  return html`<span class="tag ${tone ?? statusTone(text)}">${String(text ?? "")}</span>`;
}

/** A thin bar, filled to a fraction of 0 to 1. */
export function bar(fraction: unknown, extra = ""): Markup {
  const share = clamp(num(fraction) * 100, 0, 100).toFixed(1);
  return html`<div class="bar ${extra}"><i style="width:${share}%"></i></div>`;
}

/** What a list shows when it has no rows. */
export function empty(message: string): Markup {
  return html`<div class="empty">${message}</div>`;
}

export function crest(size = 58): Markup {
  return html`<img class="crest" src="${crestPicture}" width="${size}" height="${size}" alt="">`;
}
