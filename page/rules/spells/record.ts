/*
 * Makes, checks and repairs the spellcasting record on a hero's sheet. migrate is the way in for a
 * stored hero: a record that exists is checked and then normalized in place, while a missing one
 * is made by ensure if the class casts. A record that fails a check is refused with a message and
 * not repaired.
 */
import { isKeyOf, isRecord, type Loose } from "../../basics/data";
import { num, wholeIn } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import type { HeroView, KnownSpell, Spellcasting } from "../../campaign/record";
import { CASTERS, type CasterName, classOf } from "./casters";
import { find } from "./list";
import { MOST_LEVEL, MOST_SLOTS } from "./slots";

/** A spell that is new to the hero, ready to cast. */
export function newSpell(name: string, level: number, notes = ""): KnownSpell {
  return { name, level, prepared: true, notes };
}

/**
 * Takes the spell's name and level from the list; a name the list lacks, or one that isn't marked
 * with the class's letter, is left out.
 */
function starterSpells(className: CasterName): KnownSpell[] {
  const { spells, letter } = CASTERS[className];
  return spells.flatMap((name) => {
    const spell = find(name);
    return spell?.cls.includes(letter) ? newSpell(spell.name, spell.level) : [];
  });
}

/** The hero's record, made for a caster who has none; a named class decides alone. */
export function ensure(
  { character }: HeroView,
  className: string | undefined = classOf(character),
): Spellcasting | undefined {
  // An existing record is given back untouched, even when another class is named.
  if (character.spellcasting) return character.spellcasting;
  if (!isKeyOf(CASTERS, className)) return undefined;
  const { ability, type } = CASTERS[className];
  character.spellcasting = { ability, type, used: {}, spells: starterSpells(className) };
  return character.spellcasting;
}

const isNamed = (name: unknown): boolean => typeof name === "string" && name.trim() !== "";
/**
 * Compared with undefined because level 0, a cantrip, is valid but falsy.
 */
const isLevel = (level: unknown): boolean => wholeIn(level, 0, MOST_LEVEL) !== undefined;

const isSpell = (spell: unknown): boolean =>
  isRecord(spell) && isNamed(spell.name) && isLevel(spell.level ?? 0);

/**
 * Slot levels start at 1, so a valid one is truthy; a count may be 0 and needs the comparison with
 * undefined.
 */
const areCounts = (counts: Loose): boolean =>
  Object.entries(counts).every(
    ([level, count]) =>
      wholeIn(level, 1, MOST_LEVEL) && wholeIn(count, 0, MOST_SLOTS) !== undefined,
  );

const areCasts = (casts: Loose): boolean =>
  Object.entries(casts).every(([name, slot]) => isNamed(name) && isLevel(slot));

const isCast = (cast: unknown): boolean =>
  isRecord(cast) && typeof cast.name === "string" && isLevel(cast.slot);

/**
 * Makes a field optional: undefined passes, and anything else must be a record that meets the
 * test.
 */
const orNone =
  (test: (value: Loose) => boolean) =>
  (value: unknown): boolean =>
    value === undefined || (isRecord(value) && test(value));

/**
 * Tests the shape alone, so that a wrong type and wrong contents get different messages.
 */
const isMap = orNone(() => true);

type Check = readonly [fits: (record: Loose) => boolean, message: string];

/** The first that a stored record fails refuses the save. */
const CHECKS: readonly Check[] = [
  [({ spells = [] }) => Array.isArray(spells), "Spell list must be a list."],
  [
    ({ spells = [] }) => (spells as unknown[]).every(isSpell),
    "Each saved spell needs a name and a level from 0 to 9.",
  ],
  [({ used, custom }) => isMap(used) && isMap(custom), "Spell slots must be an object."],
  [
    ({ used, custom }) => [used, custom].every(orNone(areCounts)),
    "Saved spell slots need whole levels and counts.",
  ],
  [({ castSlots }) => isMap(castSlots), "Recorded spell casts must be an object."],
  [({ castSlots }) => orNone(areCasts)(castSlots), "Recorded spell casts need levels from 0 to 9."],
  [
    ({ lastCast }) => lastCast === undefined || isCast(lastCast),
    "Last spell cast needs a name and level from 0 to 9.",
  ],
];

function check(record: unknown): void {
  if (!isRecord(record)) throw new Refusal("Spellcasting must be an object.");
  // Stops at the first failure, which the order of CHECKS relies on: spells is known to be a list
  // before its entries are tested.
  const failed = CHECKS.find(([fits]) => !fits(record));
  if (failed) throw new Refusal(failed[1]);
}

/**
 * Expects a record that has passed check. A level "2" becomes 2 and a missing one 0; a spell
 * without a prepared mark becomes prepared.
 */
function normalize(record: Spellcasting): void {
  record.used ??= {};
  record.spells ??= [];
  for (const spell of record.spells) {
    spell.level = num(spell.level);
    spell.prepared = spell.prepared !== false;
  }
  const { used } = record;
  for (const level in used) used[level] = Math.max(0, num(used[level]));
}

/**
 * A class of the player's own rulebook, whose features are called after it, says itself whether it
 * casts: a "Blood Cleric" may be no cleric.
 */
function castsNothing({ character, features }: HeroView): boolean {
  // A path "Blood Cleric" with a feature "Blood Cleric features" gets a record only if a feature
  // "Spellcasting" is there too; otherwise the word Cleric would make it a caster.
  const has = (feature: string): boolean => features.some(({ name }) => sameName(name, feature));
  return has(`${character.classPath} features`) && !has("Spellcasting");
}

/** Checks the stored record and brings it to the shape of today; a caster without one gets it. */
export function migrate<Hero extends HeroView>(state: Hero): Hero {
  const { spellcasting } = state.character;
  // Null is treated like a missing record, not refused.
  if (spellcasting === undefined || spellcasting === null) {
    if (!castsNothing(state)) ensure(state);
  } else {
    check(spellcasting);
    normalize(spellcasting);
  }
  return state;
}
