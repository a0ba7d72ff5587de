/*
 * Rewords and reworks a sheet that the creation tables have already filled, where the story says
 * something the tables can't. Each function changes the view it is given in place and returns
 * nothing. The species is named first, then the sheet becomes an animal's or takes a subclass, and
 * only then does the caller read the ancestry and class path.
 */
import { own } from "../../basics/data";
import { mod } from "../../campaign/figures/skills";
import type { HeroView } from "../../campaign/record";
import { CLASS_CHOICES } from "../creation/class-choices";
import type { ClassName } from "../creation/classes";
import { lastingFeature } from "../creation/features";
import { OTHER } from "../creation/own-rulebook";
import { diceWith } from "../creation/sheet";
import type { SpeciesReading } from "./companion-reading";
import { natural } from "./making";

const ELSEWHERE = "from the player's books or the story — the Game Master applies its";

/** Gives the companion the species as the story words it: the tables hold few subraces. */
export function nameSpecies(hero: HeroView, { key, label, lineage }: SpeciesReading): void {
  const { character, features } = hero;
  // A species outside the tables already got its label as the name of the custom species.
  if (key === OTHER || label === character.ancestry) return;
  character.ancestry = label;
  const traits = features.find((feature) => feature.type === "Ancestry");
  // Added to the tables' text, not put in its place. "Wood Elf" keeps the Elf traits and gains the
  // sentence; "High Elf" counts as a lineage and is only renamed.
  if (traits && !lineage) traits.effect += ` ${label}: ${ELSEWHERE} extra traits.`;
}

/** Writes down a subclass that the tables don't hold. */
export function nameSubclass(hero: HeroView, cls: ClassName, subclass: string): void {
  const effect = `${subclass}: ${ELSEWHERE} features and spells.`;
  // The feature that the class's own choice fills, such as "Divine Domain" for a Cleric. A Monk of
  // "Shadow" finds none and gets a new feature instead.
  const filled = own(CLASS_CHOICES, cls)?.feature;
  const feature = hero.features.find(({ name }) => name === filled);
  if (feature) feature.effect = effect;
  else hero.features.push(lastingFeature({ name: subclass, type: "Class", effect }));
}

/** Makes an animal of the sheet: no class, no gear, and the weapons it was born with. */
export function becomeBeast(hero: HeroView, kind: string): void {
  const { character } = hero;
  const { STR, DEX } = character.abilities;
  // The better of the two drives attack and damage. With 14 in both, the modifier is 2: armor
  // class 13, attack bonus 4, damage "1d6+2" for a bite.
  const bonus = mod(Math.max(STR, DEX));
  const [name, dice, type] = natural(kind);
  Object.assign(character, {
    classPath: "Beast companion",
    background: "",
    saveProfs: ["STR", "CON"],
    ac: 11 + mod(DEX),
    equipped: {},
    attacks: [{ name, bonus: bonus + 2, damage: diceWith(dice, bonus), type }],
  });
  // Must come before the push, because the new feature is of type "Class" too and would be
  // filtered out.
  hero.features = hero.features.filter((feature) => feature.type !== "Class");
  hero.features.push(
    lastingFeature({
      name: "Beast companion",
      type: "Class",
      effect:
        "An animal ally: no class features. Fights with its natural weapons; armor or gear only if the story gives it some. Gains hit points as it levels.",
    }),
  );
}
