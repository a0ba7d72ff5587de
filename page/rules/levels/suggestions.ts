/*
 * Holds the fixed lists that a level's choices are drawn from, and builds the ability score
 * improvements for two given abilities. Every entry is a name with a text for the player, but both
 * are also read by code: names decide what the hero has already, and the wording of an improvement
 * decides which scores rise. A change of wording here can therefore change what a level-up does.
 */
import { ABILITY_NAMES } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";

/** What the player may choose at a level, by name. */
export interface Suggestion {
  /**
   * Compared without regard to case with the hero's features. On a level-up it becomes the name of
   * a new feature, so renaming an entry offers it again to heroes who took it under the old name.
   */
  name: string;
  /**
   * Only a text that begins with "Ability Score Improvement:" makes a level-up raise scores.
   */
  effect: string;
}

/** For a class of the player's own. */
export const CUSTOM_TRAITS: readonly Suggestion[] = [
  { name: "Tough", effect: "+2 maximum HP per level (now and at each level after)." },
  { name: "Combat training", effect: "+1 to attack rolls with one chosen kind of weapon." },
  { name: "Skilled", effect: "Proficiency in one new skill or tool." },
  {
    name: "Signature move",
    effect: "Once per short rest, add 1d6 to one damage roll after you hit.",
  },
  { name: "Quick reflexes", effect: "+2 to initiative." },
];

/**
 * For a hero without a rules class whose ancestry or path names an animal, such as "Beast
 * companion".
 */
export const BEAST_TRAITS: readonly Suggestion[] = [
  { name: "Thick hide", effect: "+1 AC from a tougher hide or coat." },
  {
    name: "Keen senses",
    effect:
      "Advantage on Perception checks that rely on smell or hearing (if not already), +1 passive Perception.",
  },
  {
    name: "Pounce",
    effect:
      "After moving 20 ft straight at a creature and hitting it, it makes a STR save (DC 8 + prof + STR) or falls prone.",
  },
  {
    name: "Guardian bond",
    effect: "Reaction: when a creature within 5 ft hits its bonded ally, impose −2 on that attack.",
  },
  { name: "Swift runner", effect: "+10 ft speed." },
];

/**
 * These names carry no common prefix, so a feature has to be called just "Pact of the Blade" to
 * take that boon off the list.
 */
export const PACT_BOONS: readonly Suggestion[] = [
  {
    name: "Pact of the Blade",
    effect: "Create a pact weapon in your hand as an action; you are proficient with it.",
  },
  {
    name: "Pact of the Chain",
    effect: "Learn Find Familiar; your familiar can be an imp, pseudodragon, quasit or sprite.",
  },
  {
    name: "Pact of the Tome",
    effect: "A Book of Shadows with three cantrips from any class list.",
  },
];

/** What a druid's land teaches at the levels that bring a new rank of spells. */
const landOf = (name: string, spells: string): Suggestion => ({
  name: `Circle of the Land: ${name}`,
  effect: `From level 3 on, ${spells} always prepared. Besides, a druid cantrip and Natural Recovery.`,
});

/**
 * The prefix from landOf() is part of the name, so a feature called only "Forest" doesn't hide the
 * first land.
 */
export const LANDS: readonly Suggestion[] = [
  landOf("Forest", "Barkskin and Spider Climb"),
  landOf("Mountain", "Spider Climb and Spike Growth"),
  landOf("Coast", "Mirror Image and Misty Step"),
  landOf("Grassland", "Invisibility and Pass without Trace"),
  landOf("Swamp", "Darkness and Acid Arrow"),
];

/**
 * The same list serves every level that mentions Metamagic. An option taken earlier is kept as a
 * feature under its full name, prefix included, and so drops out the next time.
 */
export const METAMAGIC: readonly Suggestion[] = [
  {
    name: "Metamagic: Quickened Spell",
    effect: "2 sorcery points: cast a 1-action spell as a bonus action.",
  },
  {
    name: "Metamagic: Twinned Spell",
    effect:
      "Sorcery points equal to spell level: target a second creature with a single-target spell.",
  },
  {
    name: "Metamagic: Careful Spell",
    effect: "1 point: chosen creatures automatically succeed on the spell's save.",
  },
  {
    name: "Metamagic: Extended Spell",
    effect: "1 point: double a spell's duration (max 24 hours).",
  },
  {
    name: "Metamagic: Subtle Spell",
    effect: "1 point: cast without verbal or somatic components.",
  },
];

/**
 * Offered in this order, so with Agonizing Blast known the list begins with Armor of Shadows.
 */
export const INVOCATIONS: readonly Suggestion[] = [
  { name: "Agonizing Blast", effect: "Add CHA to Eldritch Blast damage." },
  { name: "Armor of Shadows", effect: "Cast Mage Armor on yourself at will." },
  {
    name: "Devil's Sight",
    effect: "See normally in magical and normal darkness out to 120 ft.",
  },
  { name: "Mask of Many Faces", effect: "Cast Disguise Self at will." },
  { name: "Repelling Blast", effect: "Eldritch Blast pushes the target 10 ft away." },
];

/**
 * The ability score improvements that suit the hero. The level-up dialog reads the increases
 * back from these names, and knows a feat by its effect's beginning.
 */
export function improvements(main: Ability, second: Ability): Suggestion[] {
  // The names need the full ability words, because the level-up matches each word after "+1" or
  // "+2" against ABILITY_NAMES: "+1 Strength, +1 Constitution" gives two increases of 1. The
  // effects use the short keys, which are only shown. The two abilities must differ, or the split
  // increase would name one of them twice. The feats begin with "Instead of the increase:", so
  // they leave the scores alone.
  const [one, other] = [ABILITY_NAMES[main], ABILITY_NAMES[second]];
  return [
    { name: `+2 ${one}`, effect: `Ability Score Improvement: ${main} +2.` },
    {
      name: `+1 ${one}, +1 ${other}`,
      effect: `Ability Score Improvement: ${main} +1 and ${second} +1.`,
    },
    { name: `+2 ${other}`, effect: `Ability Score Improvement: ${second} +2.` },
    { name: "Feat: Tough", effect: "Instead of the increase: +2 maximum HP per level." },
    {
      name: "Feat: Alert",
      effect:
        "Instead of the increase: +5 to initiative and you can't be surprised while conscious.",
    },
  ];
}
