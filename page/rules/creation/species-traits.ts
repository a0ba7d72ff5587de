/*
 * Gives the pickers what speaks for and against each species, together with the ability points
 * that drawbacks cost. The pros and cons are text to be read, while penalty holds the numbers; the
 * two are written separately, so a changed penalty needs its "House rule:" line changed as well.
 * The bonuses named in the pros repeat those of the species table, and the types don't keep the
 * two in step. They do demand a row for each SpeciesName, so a new species won't compile until it
 * has one here.
 */
import type { AbilityChanges, SpeciesName } from "./species";

/**
 * Text alone, with no numbers to reckon with; SpeciesTraitRow adds those.
 */
export interface TraitRow {
  /** One line beside the name in pickers. */
  tag: string;
  /**
   * In a species row the ability line comes first, and no other line may begin with a plus and a
   * digit. The table test looks for that pattern in each line and expects it at index 0 only, so
   * "+2 Constitution" has to stay ahead of "Darkvision 60 ft".
   */
  pros: readonly string[];
  /** A weakness that begins "House rule:" applies only with drawbacks on. */
  cons: readonly string[];
}

/**
 * Losses are stored as negative numbers, so they have to be added, not subtracted: a dwarf's {
 * CHA: -1 } makes 9 out of a Charisma of 10. An empty object means no loss of scores, not that
 * drawbacks do nothing: a Half-Elf has an empty penalty and still has a "House rule:" line.
 */
export interface SpeciesTraitRow extends TraitRow {
  /** What drawbacks take from the ability scores. */
  penalty: AbilityChanges;
}

/**
 * Apart from Human and Half-Elf, each row takes a single point and says so in cons, as Gnome does
 * with { STR: -1 } and "House rule: −1 Strength". The text uses a typographic minus, so a search
 * for "-1" finds the numbers but misses the lines. A weakness without the prefix, such as a speed
 * of 25 ft, holds with drawbacks off too; a new optional one therefore needs the prefix spelled
 * the same way.
 */
export const SPECIES_TRAITS: Readonly<Record<SpeciesName, SpeciesTraitRow>> = {
  Human: {
    tag: "Versatile: +1 to every ability",
    pros: [
      "+1 to all six abilities",
      "Speed 30 ft",
      "Fits in anywhere — no prejudice against your kind",
    ],
    cons: ["No darkvision: you need light in the dark", "No special senses or resistances"],
    penalty: {},
  },
  Dwarf: {
    tag: "Tough: poison-resistant, darkvision",
    pros: [
      "+2 Constitution",
      "Darkvision 60 ft",
      "Dwarven Resilience: advantage on saves vs poison, resistance to poison damage",
      "Heavy armor never slows you down",
    ],
    cons: [
      "Speed 25 ft (slower)",
      "House rule: −1 Charisma — blunt and stubborn",
      "House rule: disadvantage on Insight to read non-dwarves",
    ],
    penalty: { CHA: -1 },
  },
  Elf: {
    tag: "Graceful: keen senses, charm-proof",
    pros: [
      "+2 Dexterity",
      "Darkvision 60 ft",
      "Keen Senses: trained in Perception",
      "Fey Ancestry: advantage vs being charmed; magic can’t put you to sleep",
      "Trance: 4 hours instead of 8 hours of sleep",
    ],
    cons: [
      "House rule: −1 Constitution — slight build",
      "House rule: uneasy underground and in crowded cities (disadvantage on Wisdom checks there)",
    ],
    penalty: { CON: -1 },
  },
  Halfling: {
    tag: "Lucky: rerolls natural 1s, brave",
    pros: [
      "+2 Dexterity",
      "Lucky: reroll a natural 1 on attacks, checks and saves",
      "Brave: advantage vs being frightened",
      "Nimble: move through the space of bigger creatures",
    ],
    cons: [
      "Speed 25 ft (slower)",
      "Small: disadvantage with Heavy weapons",
      "House rule: −1 Strength",
    ],
    penalty: { STR: -1 },
  },
  Dragonborn: {
    tag: "Fearsome: breath weapon, damage resistance",
    pros: [
      "+2 Strength, +1 Charisma",
      "Breath Weapon: 2d6 damage in an area (recharges on a rest)",
      "Resistance to your dragon ancestry’s damage type",
    ],
    cons: [
      "No darkvision",
      "House rule: −1 Dexterity — big and heavy",
      "House rule: conspicuous — disadvantage on Stealth in towns and crowds",
    ],
    penalty: { DEX: -1 },
  },
  Gnome: {
    tag: "Clever: resists magic, darkvision",
    pros: [
      "+2 Intelligence",
      "Darkvision 60 ft",
      "Gnome Cunning: advantage on Intelligence, Wisdom and Charisma saves vs magic",
    ],
    cons: [
      "Speed 25 ft (slower)",
      "Small: disadvantage with Heavy weapons",
      "House rule: −1 Strength",
    ],
    penalty: { STR: -1 },
  },
  "Half-Elf": {
    tag: "Charming: flexible, darkvision",
    pros: [
      "+2 Charisma (and +1 to two others in the full rules)",
      "Darkvision 60 ft",
      "Fey Ancestry: advantage vs being charmed",
      "Skill Versatility: two extra skills",
    ],
    cons: [
      "House rule: belongs nowhere — traditional elves and humans treat you as an outsider (disadvantage on the first Persuasion with them)",
    ],
    penalty: {},
  },
  "Half-Orc": {
    tag: "Ferocious: refuses to fall, darkvision",
    pros: [
      "+2 Strength, +1 Constitution",
      "Darkvision 60 ft",
      "Relentless Endurance: drop to 1 HP instead of 0 (once per long rest)",
      "Savage Attacks: an extra weapon die on critical hits",
      "Menacing: trained in Intimidation",
    ],
    cons: [
      "House rule: −1 Intelligence",
      "House rule: feared — disadvantage on Persuasion with wary townsfolk",
    ],
    penalty: { INT: -1 },
  },
  Goliath: {
    tag: "Giant-blooded: huge, strong, fast (35 ft)",
    pros: [
      "+2 Strength, +1 Constitution",
      "Speed 35 ft",
      "Giant ancestry: a giant's gift (teleport, fire, frost, knockdown, stone skin or thunder)",
      "Powerful Build: carry, push and grapple like someone bigger",
      "Large Form from level 5",
    ],
    cons: [
      "No darkvision",
      "House rule: −1 Dexterity — big and heavy",
      "House rule: stands out everywhere; hard to hide in crowds",
    ],
    penalty: { DEX: -1 },
  },
  Orc: {
    tag: "Relentless: sees in the dark, bursts of speed",
    pros: [
      "+2 Strength, +1 Constitution",
      "Darkvision 120 ft",
      "Adrenaline Rush: dash as a bonus action and gain temporary HP",
      "Relentless Endurance: drop to 1 HP instead of 0 (once per long rest)",
    ],
    cons: [
      "House rule: −1 Intelligence",
      "House rule: feared by some townsfolk — first impressions are harder",
    ],
    penalty: { INT: -1 },
  },
  Tiefling: {
    tag: "Infernal: fire resistance, innate magic",
    pros: [
      "+2 Charisma, +1 Intelligence",
      "Darkvision 60 ft",
      "Hellish Resistance: resistance to fire damage",
      "Infernal Legacy: the Thaumaturgy cantrip (more spells at higher levels)",
    ],
    cons: [
      "House rule: −1 Wisdom",
      "House rule: distrusted — merchants may charge 10–20% more; superstitious folk start hostile",
    ],
    penalty: { WIS: -1 },
  },
};
