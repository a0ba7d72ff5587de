import type { HeroView } from "../campaign/record";

/** What the Game Master tells, without its update code. */
export const withoutBlocks = (text: string): string => text.replace(/```.*?(?:```|$)/gs, "").trim();

/** The story so far as the summary holds it, without any update code. */
export function memory({ saga }: HeroView): string {
  return withoutBlocks(saga.summary);
}
