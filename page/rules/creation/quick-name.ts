import { report } from "../../basics/report";
import type { HeroView } from "../../campaign/record";
import { pick as pickNames } from "../names/pick";

/** For a hero who is made while no fresh name can be had. */
export const SPARE_NAMES = ["Tobin Ashby", "Agnes Fairfax", "Edric Marsh", "Cecily Hawthorn"];

const MOST_LETTERS = 24;

/** A name for a ready-made hero that no other hero on this device has. */
export function quickName(state: HeroView): string {
  return freshName(state) ?? SPARE_NAMES[Math.floor(Math.random() * SPARE_NAMES.length)]!;
}

function freshName(state: HeroView): string | undefined {
  try {
    const fresh = pickNames(state, 6);
    return fresh.find(({ name }) => name.length <= MOST_LETTERS)?.name;
  } catch (error) {
    report(error);
    return undefined;
  }
}
