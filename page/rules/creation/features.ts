/*
 * Writes the features that a new hero's sheet opens with: one for each feature row of the class,
 * then one for the ancestry. All are built through lastingFeature, which supplies the defaults.
 * The hero must be fully read beforehand, because the number of uses depends on the final
 * modifiers and the texts on choices that newHero has already checked.
 */
import { own } from "../../basics/data";
import type { Feature } from "../../campaign/record";
import type { Modifiers } from "./armor";
import { CLASS_CHOICES } from "./class-choices";
import type { ClassFeature } from "./classes";
import { DRAGONS, type DragonRow } from "./dragons";
import { flexAbilities, type NewHero } from "./new-hero";

/** A feature that is always there; the fields given say what differs. */
export function lastingFeature(
  fields: Pick<Feature, "name" | "type" | "effect"> & Partial<Feature>,
): Feature {
  // The given fields come last so that they win over these defaults.
  return {
    usesMax: null,
    usesLeft: null,
    recovery: "Permanent",
    status: "Confirmed",
    notes: "",
    ...fields,
  };
}

export function startingFeatures(hero: NewHero): Feature[] {
  return [...hero.cls.row.features.map((row) => classFeature(hero, row)), ancestryFeature(hero)];
}

function classFeature(hero: NewHero, [name, effect, uses, recovery]: ClassFeature): Feature {
  // The same number goes into the maximum and what is left, so a feature starts with all its uses.
  const most = usesOf(uses, hero.modifiers);
  return lastingFeature({
    name,
    type: "Class",
    effect: chosenEffect(hero, name, effect),
    usesMax: most,
    usesLeft: most,
    ...(recovery && { recovery }),
  });
}

/**
 * At least one use remains however low the charisma. A modifier of −1 gives 1 in both cases; a
 * modifier of 3 gives 3 for "CHA" and 4 for "CHA+1". Null means that uses are not counted.
 */
function usesOf(uses: ClassFeature[2], { CHA }: Modifiers): number | null {
  if (uses === "CHA") return Math.max(1, CHA);
  if (uses === "CHA+1") return 1 + Math.max(0, CHA);
  return uses ?? null;
}

/** The effect as the player's level-1 choices fill it in. */
function chosenEffect(hero: NewHero, name: string, effect: string): string {
  const { answers, choice } = hero;
  const row = own(CLASS_CHOICES, hero.cls.key);
  // A main choice replaces the row's general text, while a second choice is only put in front of
  // it.
  if (choice && name === row?.feature) {
    const chosen = `${choice}: ${row.options[choice]}`;
    if (choice !== "Draconic Bloodline") return chosen;
    return `${chosen} Dragon ancestor: ${hero.dragon} (${dragonRow(hero)[0]}).`;
  }
  const second = answers.choice?.second;
  if (second && name === row?.feature2) return `${row.label2}: ${second}. ${effect}`;
  if (name === "Expertise" && answers.expertise?.length) {
    return `Double proficiency in ${answers.expertise.slice(0, 2).join(" and ")}.`;
  }
  return effect;
}

function dragonRow({ dragon }: NewHero): DragonRow {
  // A color that the table lacks takes the damage and breath of Red.
  return own(DRAGONS, dragon) ?? DRAGONS.Red;
}

/**
 * Must match the wording in the species table to the letter, or the replacement in traitsOf finds
 * nothing and the general text stays.
 */
const FREE_CHOICE = "+1 to two other abilities of your choice";

/** What was to be chosen is told as it was chosen: it is in the scores by now. */
function traitsOf({ species, answers }: NewHero): string {
  // With species bonuses switched off no flexible points were added, so none are reported. The
  // sentence is rewritten only when two valid picks exist.
  const chosen = answers.applySpecies === false ? [] : flexAbilities(answers);
  const { traits } = species.row;
  return chosen.length === 2 ? traits.replace(FREE_CHOICE, `+1 ${chosen.join(" and ")}`) : traits;
}

function ancestryFeature(hero: NewHero): Feature {
  const { species, lineage } = hero;
  return lastingFeature({
    name: `${lineage?.name ?? species.name} traits`,
    type: "Ancestry",
    effect:
      species.key === "Dragonborn"
        ? dragonEffect(hero)
        : [traitsOf(hero), lineage?.traits].filter(Boolean).join(" "),
  });
}

function dragonEffect(hero: NewHero): string {
  const [damage, breath] = dragonRow(hero);
  return `${hero.dragon} dragon ancestry: breath weapon ${damage} (${breath}; 2d6, DC 8 + CON + proficiency, once per short or long rest); resistance to ${damage} damage.`;
}
