import type { HeroView } from "../record";

/** Turns in the save and in the chapters that left it. */
export function turnCount({ saga }: HeroView): number {
  return (saga?.turns?.length ?? 0) + (saga?.archive?.count ?? 0);
}
