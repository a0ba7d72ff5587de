/*
 * Gathers the name rules into one object, which goes out both as the export `names` and as
 * TW.names. forPrompt is where they work together: it notes the words a campaign has used, picks
 * fresh names and writes both the offer and the bans into one instruction for the Game Master.
 * stats stands apart and only measures the bank. Importing this module has a side effect, as it
 * sets TW.names.
 */
import type { Names } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { TW } from "../../tw";
import { CULTURES, ERA, namesIn, SPECIES } from "./bank";
import { eraIn, one, pick } from "./pick";
import { deviceUsed, noteUsed, used } from "./used";
import { AVOID, tokens } from "./words";

/** Fresh names and the worn-out ones, for the end of every request to the Game Master. */
function forPrompt(state: HeroView): string {
  // Building the prompt also writes: the campaign's used words go onto the device's list, where
  // they stay known when another campaign is open.
  noteUsed(used(state));
  const fresh = pick(state).map(({ name, culture, g }) => `${name} (${culture}, ${g})`);
  // Only the modern era gets the modern list of worn-out names; every other one gets the fantasy
  // list.
  const worn = eraIn(state) === "modern" ? AVOID.modern : AVOID.fantasy;
  return `NAMES FOR NEW PEOPLE: when someone new needs a name, take one from this fresh list (pick what fits the person and place; a first name alone is fine; adjust spelling to suit the setting): ${fresh.join(" · ")}. Never give a new person a first name or family name already used in this campaign (the people in the brief, the heroes, anyone who has spoken). Never use these worn-out names: ${worn}.`;
}

/** How many names there are, and how many full ones they make. */
function stats(): { given: number; families: number; combos: number } {
  // A name that stands in two cultures counts twice, since each culture is measured by itself.
  const sizes = Object.values(CULTURES).map(({ m, f, sur, by, pat }) => {
    const men = namesIn(m).length;
    const given = men + namesIn(f).length;
    const families = namesIn(sur ?? by).length;
    // With `pat` the second part comes from a father, so the men's list stands in for family
    // names: `north` has 82 given names and 44 men, hence 82 * 44 = 3608. A culture with no second
    // part at all would multiply by 0; the 1 keeps its given names as whole ones.
    return { given, families, combos: given * ((pat ? men : families) || 1) };
  });
  // `north` adds nothing to the families, since names after a father are counted only in the
  // combos.
  const sum = (key: "given" | "families" | "combos"): number =>
    sizes.reduce((total, size) => total + size[key], 0);
  return { given: sum("given"), families: sum("families"), combos: sum("combos") };
}

const rules = {
  CULTURES,
  ERA,
  SPECIES,
  AVOID,
  tokens,
  used,
  deviceUsed,
  noteUsed,
  one,
  pick,
  forPrompt,
  stats,
};

type Rules = typeof rules;

/**
 * Names takes its members from the object above, so whatever is added to `rules` becomes part of
 * the shared type without a second declaration.
 */
declare module "../../campaign/neighbours/rules" {
  interface Names extends Rules {}
}

/** The names that new people may get. */
export const names: Names = rules;

TW.names = names;
