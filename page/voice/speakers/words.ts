/* The words from which a speaker is found, and what they tell of them. */

const anyOf = (words: string, flags = "i"): RegExp =>
  new RegExp(`\\b(?:${words.trim().replace(/\s*,\s*/g, "|")})\\b`, flags);

/** A phrase that tells who speaks has one of these. */
export const SAY = `
  says, said, asks, asked, replies, replied, answers, answered, growls, growled, snarls, snarled,
  whispers, whispered, mutters, muttered, shouts, shouted, calls, called, cries, cried, barks, barked,
  hisses, hissed, laughs, laughed, grumbles, grumbled, murmurs, murmured, snaps, snapped, adds, added,
  continues, continued, offers, offered, warns, warned, demands, demanded, insists, insisted, sighs,
  sighed, purrs, purred, booms, boomed, yells, yelled, explains, explained, grunts, grunted, chuckles,
  chuckled, sneers, sneered, bellows, bellowed, rasps, rasped, tells you, told you, tells, told`
  .trim()
  .replace(/\s*,\s*/g, "|");

/**
 * For looking up a whole word, where `anyOf` searches a text. Case counts: a set made with "The"
 * has no "the", and "We're" is found only with the straight apostrophe. The white space around a
 * comma goes with it, line breaks included, so a list may run over several lines; `trim` does the
 * same for its two ends. A comma after the last word would put an empty string into the set, and a
 * lookup of nothing would then succeed.
 */
const setOf = (words: string): ReadonlySet<string> => new Set(words.trim().split(/\s*,\s*/));

/** They have a capital letter and are no names. */
export const COMMON = setOf(`
  The, A, An, You, Your, He, She, It, They, We, I, But, And, Then, When, As, With, In, On, At, One,
  This, That, There, Here, His, Her, Their, Its, What, Who, Why, How, Somewhere, Someone, Something,
  Rain, Night, Day, Morning, Evening, Behind, Outside, Inside, Above, Below, Before, After, Now, Still,
  Just, Even, Only, Yes, No, Fine, Well, Oh, Ah, Not, We're, Let, Give`);

/**
 * Small letters only, so a word must be made lower case before it is looked up: "i" is in here,
 * "I" is not. Each of these also stands in `COMMON` with a capital letter, but not the other way
 * round: "Rain" and "Yes" are only there. A word that should count in both forms has to be added
 * to both lists. Only a bare word matches: "the guard" is not in the set although "the" is.
 */
export const NOT_NAMES = setOf(`
  you, your, i, it, they, then, but, and, she, he, her, his, the, a, an, this, that, there, here, when,
  as, with, in, on, at, one`);

/** "The guard" speaks, "the door" doesn't. */
export const PERSONISH = anyOf(`
  man, woman, men, women, boy, girl, child, kid, lad, lass, guard, soldier, priest, priestess, monk, nun,
  figure, stranger, traveler, traveller, merchant, innkeeper, keeper, barkeep, farmer, elder, widow,
  widower, knight, lady, lord, captain, sergeant, smith, thief, bandit, zombie, ghoul, goblin, orc, dwarf,
  elf, halfling, gnome, creature, survivor, villager, miller, baker, hunter, ranger, wizard, witch, mage,
  cleric, healer, mother, father, son, daughter, husband, wife, brother, sister, uncle, aunt, grandmother,
  grandfather, crone, hag, boss, leader, chief, king, queen, prince, princess, noble, servant, maid,
  butler, cook, driver, sailor, pirate`);

/** What a description tells of a voice. */
export const TELLS = {
  woman: anyOf(`
    she, her, hers, herself, woman, women, girl, lady, queen, princess, duchess, mother, mum, mom,
    grandmother, granny, wife, sister, daughter, aunt, niece, matron, madam, maid, priestess, witch,
    barmaid, hag, crone, baroness, countess, empress, goddess, heroine, widow, nun, she's`),
  man: anyOf(`
    he, him, his, himself, man, men, boy, lord, king, prince, duke, father, dad, grandfather, husband,
    brother, son, uncle, nephew, sir, monk, priest, wizard, baron, count, emperor, god, lad, fellow, guy,
    he's`),
  old: anyOf(`
    old, elder, elderly, aged, ancient, grey-bearded, gray-bearded, grizzled, wizened, withered, crone,
    hag, grandmother, grandfather, granny, gramps, sage, venerable`),
  young: anyOf(`
    young, youth, boy, girl, child, kid, lad, lass, apprentice, squire, urchin, page, teen, novice`),
  creature: anyOf("goblin, kobold, imp, gremlin, sprite, pixie"),
  beast: anyOf(`
    orc, ogre, troll, giant, demon, devil, dragon, beast, monster, undead, zombie, ghoul, wraith, lich,
    abomination, golem, hulk`),
  noble: anyOf(`
    lord, lady, king, queen, prince, princess, duke, duchess, baron, baroness, count, countess, emperor,
    empress, noble, knight, captain, commander, magistrate, regent, high priest`),
  gruff: anyOf(`
    guard, soldier, mercenary, sergeant, smith, blacksmith, brute, thug, bandit, sailor, pirate, dwarf,
    miner, bouncer, warrior, barbarian, gruff, growl, growls, snarl, snarls, barks`),
  sinister: anyOf(`
    cultist, necromancer, assassin, villain, warlock, witch, hag, shadow, sinister, whisper, whispers,
    hisses, purrs`),
};
