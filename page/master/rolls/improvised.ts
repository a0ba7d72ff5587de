import { mod, signed } from "../../campaign/figures/skills";
import type { Attack, HeroView } from "../../campaign/record";

/** An attack with something that a hero has at hand, or had. */
export interface Weapon extends Attack {
  /** No weapon by itself. */
  improvised?: boolean;
  /** Where it is, when the hero doesn't have it with them. */
  away?: string;
}

const THINGS =
  /\b(?:improvised|table leg|(?:branch|torch)(?:es)?|(?:rock|stone|pebble|brick|bottle|mug|tankard|jug|chair|stool|stick|log|plank|board|pan|pot|shovel|rake|pitchfork|candlestick|skull|bone|lantern|bucket|book|horseshoe|chain|rope|shield)s?)\b/i;
const THROWN = /\b(?:thrown?|hurl|toss|(?:rock|stone|pebble|brick|bottle|mug|horseshoe)s?)\b/i;

const THROWING = /\b(?:thrown?|hurl|toss)\b/gi;
const LEADING = /^(?:an?|the|my|your|improvised)\s+/i;

/** Things that are plainly no weapons fight too: 1d4, without the hero's proficiency. */
export function improvised({ character }: HeroView, name: string): Weapon | undefined {
  const thing = name.replace(THROWING, "").trim().replace(LEADING, "").replace(/\s+/g, " ");
  if (!thing || !THINGS.test(name)) return undefined;
  const isThrown = THROWN.test(name);
  const { STR, DEX } = character.abilities;
  const bonus = mod((isThrown ? DEX : STR) ?? 10);
  const range = isThrown ? " (thrown, range 20/60)" : "";
  return {
    name: thing.charAt(0).toUpperCase() + thing.slice(1),
    bonus,
    damage: `1d4${bonus ? signed(bonus) : ""}`,
    type: "bludgeoning",
    improvised: true,
    natural: true,
    notes: `Improvised weapon${range}: no proficiency bonus.`,
  };
}
