/* Dark figures against the fire, 100 × 100: each is its right half, mirrored to the left. */

export interface Figure {
  /** Outlines, the farther one first. */
  body: readonly string[];
  /** What is darker than the figure: a face under its hood, the slit of a helmet. */
  hollow?: string;
  /** What is lighter: tusks, bone, a blade. */
  pale?: string;
  /** The middle and the size of the right eye. */
  eye?: readonly [x: number, y: number, size: number];
}

/**
 * Only the right half, like the other outlines here: x 0 is the middle of the figure, and the path
 * closes straight along it. A point moved off that edge would leave a gap or an overlap once the
 * half is mirrored. The soldier and the mage share this piece and list it first, so that head and
 * helmet or hat lie over it.
 */
const SHOULDERS = "M0 58C16 58 40 68 48 100L0 100Z";

/**
 * The satisfies clause checks every entry against Figure yet keeps the exact keys, so the word
 * table below can name only figures that exist. The hood has to stay, as it is the fallback.
 * Optional parts really are missing in places: the ooze has no eye and the wraith no pale part, so
 * whoever draws a figure must allow for that. An eye is given for the right side only: the hood's
 * at x 6 has its twin at −6.
 */
export const FIGURES = {
  hood: {
    body: ["M0 6C16 7 24 20 26 38C27 50 32 56 38 62C46 72 48 84 50 100L0 100Z"],
    hollow: "M0 22C10 23 15 32 14 43C13 54 6 62 0 64Z",
    eye: [6, 42, 2.4],
  },
  soldier: {
    body: [SHOULDERS, "M0 8C14 8 21 18 21 32L22 54C18 62 12 66 0 68Z", "M0 0C5 2 7 8 5 14L0 14Z"],
    hollow: "M0 36L16 33L16 40L4 43L3 62L0 62Z",
    eye: [9, 37.5, 1.9],
  },
  mage: {
    body: [
      SHOULDERS,
      "M0 40L15 36C16 54 10 70 0 84Z",
      "M0 0C5 8 11 22 14 32C24 34 32 38 36 42C24 48 8 47 0 47Z",
    ],
    hollow: "M0 47L12 46C12 52 9 58 0 59Z",
    eye: [6, 51, 2.2],
  },
  brute: {
    body: [
      "M0 46C12 36 26 30 36 38C48 46 50 70 50 100L0 100Z",
      "M0 14C13 14 19 24 19 36C24 34 24 42 18 45C16 58 10 64 0 64Z",
    ],
    pale: "M5 58L8 45L12 57Z",
    eye: [8, 36, 2.4],
  },
  goblin: {
    body: [
      "M0 62C16 62 30 78 32 100L0 100Z",
      "M0 20C12 20 19 27 20 36L48 24C44 42 32 50 19 52C15 62 8 70 0 70Z",
    ],
    pale: "M2 60L4 55L6 60Z",
    eye: [9, 42, 3.4],
  },
  skull: {
    body: [
      "M0 78C20 80 38 84 46 100L0 100Z",
      "M0 8C20 8 28 24 27 40C26 50 22 52 20 60L14 62L13 78L0 80Z",
    ],
    hollow:
      "M4 40C6 32 18 32 20 40C20 50 8 52 4 46ZM0 52L4 60L0 60ZM0 66L10 65L10 67L0 68ZM5 66L5 76L4 76L4 66Z",
    eye: [12, 43, 2.2],
  },
  wraith: {
    body: ["M0 8C18 8 26 24 27 42C28 64 36 82 48 94L34 90L27 100L17 88L8 98L0 90Z"],
    hollow: "M0 58C6 58 8 64 6 72C4 78 2 79 0 79Z",
    eye: [10, 42, 4],
  },
  wolf: {
    body: [
      "M0 62C18 58 38 76 42 100L0 100Z",
      "M0 26L8 25L22 4L27 34C34 44 34 52 24 60L14 67C12 82 7 90 0 90Z",
    ],
    hollow: "M0 78L6 78C6 83 3 86 0 86Z",
    eye: [12, 45, 2.6],
  },
  bear: {
    body: [
      "M0 50C26 46 48 66 50 100L0 100Z",
      "M0 18C6 17 11 18 15 20C17 8 32 11 28 26C35 38 34 52 26 62C20 76 10 82 0 82Z",
    ],
    hollow: "M0 58L8 58C8 65 4 68 0 68Z",
    eye: [12, 42, 2.2],
  },
  rat: {
    body: [
      "M0 60C14 60 28 76 30 100L0 100Z",
      "M0 28C5 26 8 26 11 28C12 6 38 8 32 30C30 40 25 42 22 44C20 64 9 86 0 88Z",
    ],
    hollow: "M0 82L4 81C4 85 2 87 0 87Z",
    eye: [10, 46, 2.8],
  },
  bird: {
    body: [
      "M12 58C34 54 46 74 44 100L30 100Z",
      "M0 56C20 60 31 78 31 100L0 100Z",
      "M0 12C17 12 26 25 26 40C26 55 15 66 0 70Z",
    ],
    pale: "M0 44C6 44 8 49 7 54C6 61 3 67 0 74Z",
    eye: [13, 39, 2.8],
  },
  horse: {
    body: [
      "M0 52C16 54 38 76 42 100L0 100Z",
      "M0 16L6 17L13 0L18 22C21 34 19 48 14 62C15 74 14 86 10 92C7 96 3 97 0 97Z",
    ],
    hollow: "M5 84C8 81 11 84 9 89C7 91 4 89 5 84ZM0 14C5 16 6 26 3 36L0 40Z",
    eye: [14.5, 40, 2],
  },
  spider: {
    body: [
      "M8 46L30 20L46 34L50 60L44 38L31 27L12 52ZM9 52L34 40L48 60L48 88L43 63L33 47L11 58ZM8 58L30 58L40 78L36 100L34 79L27 64L8 64ZM6 40L20 10L30 2L23 14L11 46Z",
      "M0 8C18 8 22 30 15 44C20 54 14 70 0 72Z",
    ],
    pale: "M2 70L6 69L4 80Z",
    eye: [5, 58, 2.8],
  },
  dragon: {
    body: [
      "M6 66L30 16L50 8L48 60L40 50L36 72L28 60L24 80Z",
      "M0 66C16 66 28 80 30 100L0 100Z",
      "M0 24L7 24L22 0L17 30L30 36L19 46C18 60 14 70 11 80C8 87 4 90 0 90Z",
    ],
    hollow: "M4 79L8 76L7 82Z",
    eye: [10, 46, 3],
  },
  ooze: {
    body: ["M0 26C20 24 32 40 34 58C36 76 46 80 50 100L0 100Z"],
    hollow: "M8 72C8 64 20 64 20 72C20 80 8 80 8 72Z",
    pale: "M14 40C20 42 24 48 25 54C20 50 16 46 14 40Z",
  },
} as const satisfies Record<string, Figure>;

/** By the words of a foe's name; the first that fits. */
const WORDS: readonly (readonly [keyof typeof FIGURES, RegExp])[] = [
  ["skull", /skelet|zombie|ghoul|lich|mummy|undead|bone|vampire|drowned/],
  ["wraith", /wraith|ghost|spirit|specter|spectre|wisp|shade|banshee|phantom/],
  ["dragon", /dragon|drake|wyrm|wyvern|hydra|\b(?:snakes?|serpents?|lizards?)\b/],
  ["spider", /spider|scorpion|insect|beetle|centipede|crab/],
  ["ooze", /ooze|slime|jelly|pudding|gelatin|blob/],
  ["goblin", /goblin|kobold|\bimp\b|gremlin|quasit/],
  ["bird", /\b(?:birds?|ravens?|crows?|hawks?|falcons?|eagles?|owls?|vultures?)\b/],
  ["horse", /\b(?:(?:war)?horses?|pony|ponies|mules?|donkeys?|mares?|stallions?)\b/],
  ["rat", /\brats?\b|\bbats?\b|weasel|badger/],
  ["bear", /bear|\bboar\b|\bape\b|\blion\b|tiger|panther|lynx/],
  ["wolf", /wolf|wolves|hound|\bdogs?\b|jackal|hyena|\bfox|beast/],
  ["brute", /\borcs?\b|ogre|troll|giant|bruiser|thug|brute|minotaur|golem|demon|devil/],
  ["mage", /\bmage|wizard|witch|warlock|sorcer|shaman|necromancer|druid/],
  ["soldier", /guard|knight|soldier|captain|veteran|marine|watch|sergeant|sentinel|warrior/],
];

/** A stranger under a hood stands for everybody else. */
export function figureFor(name: string): Figure {
  // The patterns are written in lower case and carry no i flag, so a name such as "Skeleton" would
  // miss its row without this step. They carry no g flag either, which would make test remember
  // its position from one call to the next and give changing answers for the same name.
  const words = name.toLowerCase();
  // The order of the rows decides between several fitting words: "Skeletal Dragon" is a skull
  // because that row comes before the dragon's, and "Orc Warlock" is a brute, not a mage. Patterns
  // without word boundaries also match inside longer words, so "Werewolf" finds the wolf and
  // "Hobgoblin" the goblin. Bounded ones don't: "Pirate" holds "rat" but passes that row, fits no
  // other and ends as the hood, as does an empty name.
  return FIGURES[WORDS.find(([, test]) => test.test(words))?.[0] ?? "hood"];
}
