import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import type { Feature, HeroView } from "../../campaign/record";

/** "Action Surge (1 use)", "Rage (2/day)": what a new feature's name counts can be used up. */
const COUNTED = /([^,;(]+) \((\d+)(?: uses?|\/day)\)/gi;
/** All others come back with a long rest alone. */
const BACK_SOON = /^(?:action surge|channel divinity|second wind)$/i;

const withoutCount = (name: string): string => name.replace(/ \(.*/s, "");

function raise(feature: Feature, uses: number): void {
  feature.usesLeft = num(feature.usesLeft) + Math.max(0, uses - num(feature.usesMax));
  feature.usesMax = uses;
  if (/\(\d+ uses?\)/.test(feature.name)) {
    feature.name = feature.name.replace(/\(\d+ uses?\)/, `(${uses} uses)`);
  }
}

/**
 * The uses that a new feature begins with. What the hero can do already is done more often from
 * now on; null when the name says nothing else.
 */
export function countedUses({ features }: HeroView, name: string): Partial<Feature> | null {
  let begun: Partial<Feature> = {};
  let rest = name;
  for (const [said, words = "", count] of name.matchAll(COUNTED)) {
    const called = words.trim();
    const uses = Number(count);
    const known = features.find((one) => one.usesMax && sameName(withoutCount(one.name), called));
    if (known) {
      raise(known, uses);
      rest = rest.replace(said, "");
    } else {
      const recovery = BACK_SOON.test(called) ? "Short / long rest" : "Long rest";
      begun = { usesMax: uses, usesLeft: uses, recovery };
    }
  }
  return /\p{L}/u.test(rest) ? begun : null;
}
