import { whole } from "./words";

/** A kind of weapon that shoots, known by its names: it hits with Dexterity. */
export interface Shooter {
  /** Its names, as a pattern for whole words. */
  words: string;
  slot: "ranged" | "mainHand";
  drawing: "crossbow" | "bow" | "firearm";
  ammunition: RegExp;
}

/** The first whose names fit: a crossbow is no bow, and a blowgun no gun. */
const SHOOTERS: readonly Shooter[] = [
  {
    words: "crossbows?",
    slot: "ranged",
    drawing: "crossbow",
    ammunition: /\b(?:bolts?|quarrels?)\b/i,
  },
  {
    words: "(?:great|long|short|war)?bows?",
    slot: "ranged",
    drawing: "bow",
    ammunition: /\b(?:arrows?|quivers?)\b/i,
  },
  {
    words: "slings?",
    slot: "ranged",
    drawing: "bow",
    ammunition: /\b(?:sling ?(?:bullets?|stones?)|stones?|shot|pellets?)\b/i,
  },
  {
    words: "blowguns?",
    slot: "mainHand",
    drawing: "bow",
    ammunition: /\b(?:needles?|darts?)\b/i,
  },
  {
    words:
      "firearms?|(?:hand|shot)?guns?|pistols?|rifles?|muskets?|revolvers?|blunderbuss(?:es)?|carbines?|cannons?|launchers?",
    slot: "mainHand",
    drawing: "firearm",
    // Cartridges, shot, power cells: anything but what the others shoot.
    ammunition: /^(?!.*\b(?:arrows?|bolts?|quarrels?|sling|slingstones?|needles?|quivers?)\b)/i,
  },
];

const NAMED = SHOOTERS.map((kind) => ({ kind, name: whole(kind.words) }));

/** The kind that a text names. */
export const shooterIn = (text: string): Shooter | undefined =>
  NAMED.find(({ name }) => name.test(text))?.kind;

export const GUN = SHOOTERS.at(-1)!;

/** What a bow, sling or blowgun shoots is known by its name. */
export const isUsualAmmunition = (name: string): boolean =>
  SHOOTERS.some((kind) => kind !== GUN && kind.ammunition.test(name));

const wordsOf = (kinds: readonly Shooter[]): string => kinds.map(({ words }) => words).join("|");

/** The names of all that goes into the slot for what shoots. */
export const RANGED_WORDS = wordsOf(SHOOTERS.filter(({ slot }) => slot === "ranged"));

/** The names of all that is drawn alike. */
export const drawnAs = (drawing: Shooter["drawing"]): string =>
  wordsOf(SHOOTERS.filter((kind) => kind.drawing === drawing));
