import type { ClassName } from "../creation/classes";

/** A companion's class by the one word that names their role. */
export const ROLE_CLASS: ReadonlyMap<string, ClassName> = new Map([
  ["fighter", "Fighter"],
  ["scout", "Ranger"],
  ["healer", "Cleric"],
  ["mage", "Wizard"],
  ["smith", "Fighter"],
  ["quartermaster", "Fighter"],
  ["diplomat", "Bard"],
  ["rogue", "Rogue"],
  ["thief", "Rogue"],
  ["priest", "Cleric"],
  ["archer", "Ranger"],
  ["guard", "Fighter"],
  ["bard", "Bard"],
]);

/** A companion's class by what they do; the first row with a word in the text wins. */
export const ROLE_WORDS: readonly (readonly [ClassName, RegExp])[] = [
  [
    "Cleric",
    /medic|doctor|nurse|healer|first[- ]?aid|surgeon|priest|priestess|cleric|nun|acolyte|chaplain/i,
  ],
  ["Ranger", /scout|hunter|ranger|tracker|trapper|guide|archer|runner|forager|woodsman|courier/i],
  [
    "Rogue",
    /thief|rogue|smuggler|pickpocket|spy|burglar|scavenger|mechanic|engineer|worker|carpenter|tinker|craftsman|technician|driver|laborer|labourer/i,
  ],
  ["Wizard", /mage|wizard|scholar|sage|librarian|alchemist|scientist|teacher|clerk/i],
  ["Bard", /bard|minstrel|singer|diplomat|merchant|trader|innkeeper|barkeep|preacher|negotiator/i],
  [
    "Fighter",
    /guard|soldier|knight|mercenary|warrior|brawler|bouncer|sheriff|deputy|militia|veteran/i,
  ],
];

/** The words that tell an animal. */
export const BEAST =
  /\b(?:wolf|wolves|dog|hound|warg|mastiff|horse|pony|mule|donkey|bear|boar|cat|panther|lion|tiger|lynx|hawk|falcon|eagle|owl|raven|crow|snake|serpent|spider|lizard|fox|ape|beast|animal|familiar)\b/i;

export type NaturalWeapon = readonly [name: string, dice: string, type: string];

export const BITE: NaturalWeapon = ["Bite", "1d6", "piercing"];

/** What an animal attacks with, by its kind; the others bite. */
export const NATURAL_WEAPONS: readonly (readonly [kind: RegExp, weapon: NaturalWeapon])[] = [
  [/hawk|falcon|eagle|owl|raven|crow/i, ["Talons", "1d4", "slashing"]],
  [/horse|pony|mule|donkey/i, ["Hooves", "1d6", "bludgeoning"]],
  [/cat|panther|lion|tiger|lynx|bear/i, ["Claws", "1d6", "slashing"]],
];
