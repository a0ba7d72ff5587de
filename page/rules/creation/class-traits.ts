/*
 * Describes the twelve classes in words for a player who is choosing one: a short tag line, then
 * strengths and weaknesses. It is plain text without any calculation, and nothing in it changes a
 * hero's figures. The hit dice, saving throws and limits it quotes repeat values held in the class
 * table, so a change there has to be carried over here by hand. Both imports are types only, so
 * loading this table pulls in no other module.
 */
import type { ClassName } from "./classes";
import type { TraitRow } from "./species-traits";

/**
 * The key type demands a row for each class name, so a new class does not compile until it has its
 * text here. Nothing compares the wording with the rules, however: the Barbarian's "2 per long
 * rest" must follow the 2 uses of Rage in the class table, and the last line of the pros must name
 * the same two saves as the class row. Entries marked with level 2 or 3 announce what comes later
 * and have no counterpart among the starting features; the Ranger's spellcasting is one, which is
 * why the cons say "No spells at level 1".
 */
export const CLASS_TRAITS: Readonly<Record<ClassName, TraitRow>> = {
  Barbarian: {
    tag: "Unstoppable melee: Rage, d12 hit points",
    pros: [
      "d12 hit die, the biggest there is",
      "Rage (level 1): harder hits and resistance to weapon damage",
      "Reckless Attack (level 2): attack with advantage when you dare",
      "Saving throws: Strength and Constitution",
    ],
    cons: [
      "No spellcasting — and no casting or concentrating while raging",
      "Rage ends early if you stop attacking or taking damage",
      "Rage is limited (2 per long rest at level 1)",
    ],
  },
  Bard: {
    tag: "Silver tongue & support magic: Bardic Inspiration",
    pros: [
      "Full spellcaster (Charisma)",
      "Bardic Inspiration (level 1): an ally adds a d6 to a roll",
      "Jack of All Trades (level 2): half your proficiency on untrained checks",
      "Saving throws: Dexterity and Charisma",
    ],
    cons: ["d8 hit die, light armor only", "Weaker in a straight fight early on"],
  },
  Cleric: {
    tag: "Healer & holy warrior: Wisdom magic",
    pros: [
      "Full spellcaster (Wisdom) in armor and with a shield",
      "Divine Domain (level 1): domain spells and a gift from your god",
      "Channel Divinity (level 2): turn the undead",
      "Saving throws: Wisdom and Charisma",
    ],
    cons: [
      "d8 hit die",
      "House rule: bound to your deity’s tenets — defy them and your god may withhold power",
    ],
  },
  Druid: {
    tag: "Nature magic: shapeshifting from level 2",
    pros: [
      "Full spellcaster (Wisdom)",
      "Druidic (level 1): a secret language for hidden messages",
      "Wild Shape (level 2): take the form of a beast",
      "Saving throws: Intelligence and Wisdom",
    ],
    cons: ["d8 hit die", "Won’t wear metal armor or shields", "Few weapon choices"],
  },
  Fighter: {
    tag: "Weapon master: Second Wind, any armor",
    pros: [
      "All armor, shields and weapons",
      "Second Wind (level 1): heal yourself in the middle of a fight",
      "Action Surge (level 2): one more action when it counts",
      "Saving throws: Strength and Constitution",
    ],
    cons: ["No spellcasting", "Few tricks outside of combat"],
  },
  Monk: {
    tag: "Martial artist: fast, many strikes",
    pros: [
      "Needs neither armor nor weapons",
      "Martial Arts (level 1): an unarmed strike as a bonus action",
      "Ki (level 2): extra strikes, dodges and dashes",
      "Saving throws: Strength and Dexterity",
    ],
    cons: [
      "No armor or shields (you lose your abilities in them)",
      "d8 hit die and small weapon damage",
    ],
  },
  Paladin: {
    tag: "Holy knight: heavy armor, healing touch",
    pros: [
      "All armor, shields and weapons",
      "Lay on Hands (level 1): heal by touch",
      "Divine Smite (level 2): spend a spell slot for radiant damage",
      "Saving throws: Wisdom and Charisma",
    ],
    cons: [
      "Needs both Strength and Charisma",
      "House rule: your Oath — break it and lose your powers until you atone",
    ],
  },
  Ranger: {
    tag: "Hunter & tracker: wilderness expert",
    pros: [
      "d10 hit die, medium armor and all weapons",
      "Favored Enemy (level 1): track and know your chosen foes",
      "Spellcasting (level 2): the magic of the wilds",
      "Saving throws: Strength and Dexterity",
    ],
    cons: ["Shines against favored foes and terrain, weaker elsewhere", "No spells at level 1"],
  },
  Rogue: {
    tag: "Sneaky striker: Sneak Attack, expertise",
    pros: [
      "Finesse and ranged weapons",
      "Sneak Attack (level 1): extra damage when a foe is distracted",
      "Cunning Action (level 2): dash, disengage or hide as a bonus action",
      "Saving throws: Dexterity and Intelligence",
    ],
    cons: ["Light armor only, d8 hit die", "Struggles when cornered without Sneak Attack"],
  },
  Sorcerer: {
    tag: "Born with magic: raw power",
    pros: [
      "Full spellcaster (Charisma)",
      "Sorcerous Origin (level 1): a gift of your magical blood",
      "Metamagic (level 3): bend your spells as you cast them",
      "Saving throws: Constitution and Charisma",
    ],
    cons: ["d6 hit die — fragile", "No armor; few spells known"],
  },
  Warlock: {
    tag: "Pact magic: Eldritch Blast, short-rest slots",
    pros: [
      "Pact caster (Charisma): slots return on a short rest",
      "Otherworldly Patron (level 1): a gift from the power you serve",
      "Eldritch Invocations (level 2): lasting magic of your own choice",
      "Saving throws: Wisdom and Charisma",
    ],
    cons: ["Very few spell slots", "House rule: you owe your patron — they will ask favors"],
  },
  Wizard: {
    tag: "Scholar mage: the biggest spell list",
    pros: [
      "Full spellcaster (Intelligence) with a spellbook",
      "Arcane Recovery (level 1): regain spell slots on a short rest",
      "Arcane Tradition (level 2): master one school of magic",
      "Saving throws: Intelligence and Wisdom",
    ],
    cons: [
      "d6 hit die and no armor — fragile",
      "Lose your spellbook and you can’t prepare new spells",
    ],
  },
};
