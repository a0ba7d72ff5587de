import { num, numberOrNull } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import type { Feature, HeroSlots } from "../record";

/** "Action Surge (1 use)", "Rage 3/day": what a new feature's name counts can be used up. */
const COUNTED = /(?<=^|[,;()])([^,;(]+) \(?(\d+)(?:\/day\b| uses?(?=\)))\)?/gi;
/** "Pool of 5 × paladin level HP": so much more with every level. */
const POOL = /^Pool of (\d+) × \w+ level\b/;
/** All others come back with a long rest alone. */
const BACK_SOON = /^(?:action surge|channel divinity|second wind)$/i;

const withoutCount = (name: string): string => name.replace(/ \(.*/s, "");

function raise(feature: Feature, uses: number): void {
  const more = uses - num(feature.usesMax);
  // A player may have given the hero more.
  if (more <= 0) return;
  feature.usesLeft = num(feature.usesLeft) + more;
  feature.usesMax = uses;
  if (/\(\d+ uses?\)/.test(feature.name)) {
    feature.name = feature.name.replace(/\(\d+ uses?\)/, `(${uses} uses)`);
  }
}

/**
 * The uses that a new feature begins with. What the hero can do already is done more often from
 * now on; null when the name says nothing else.
 */
export function countedUses(
  { features }: Pick<HeroSlots, "features">,
  name: string,
): Partial<Feature> | null {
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

/** Fills the hero's pools up to what the level gives; one without limit stays so. */
export function growPools(features: readonly Feature[], level: number): void {
  for (const feature of features) {
    const [, each] = POOL.exec(feature.effect) ?? [];
    if (each && numberOrNull(feature.usesMax) !== null) raise(feature, num(each) * level);
  }
}
