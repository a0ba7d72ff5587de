import type { Slide } from "./slides";

const LEAST_MS = 4500;
const LETTER_MS = 62;

/** What the narrator reads of a slide. */
export function spoken({ kind, sub, title, text }: Slide): string {
  return kind === "intro" ? `${sub} ${title}. ${text}`.trim() : text || title;
}

/** How long a slide takes to be read by eye. */
export function readingTime(slide: Slide): number {
  return Math.max(LEAST_MS, LETTER_MS * spoken(slide).length);
}
