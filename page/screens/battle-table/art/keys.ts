/*
 * Turns a combatant or a place into picture names, ordered from the closest to the most general,
 * and returns the first one for which uiArt has something. Foes are matched by their name, heroes
 * by kin, sex and trade. When nothing is found the result is an empty string.
 */
import { own } from "../../../basics/data";
import { isFoe } from "../../../campaign/figures/combatants";
import type { CampaignState, Combatant } from "../../../campaign/record";
import { uiArt } from "../../../kit/art";
import { view } from "../../../rules/heroes/model";
import { TW } from "../../../tw";

/* Painted mats and miniatures, for builds that come with them. */

const FOES = [
  "goblin",
  "orc",
  "kobold",
  "bandit",
  "cultist",
  "guard",
  "knight",
  "mage",
  "skeleton",
  "zombie",
  "ghoul",
  "wraith",
  "wolf",
  "bear",
  "giant-spider",
  "giant-rat",
  "troll",
  "ogre",
  "young-dragon",
  "ooze",
];

/** What else a name may say, the closest picture first. */
const WORDS: readonly (readonly [key: string, test: RegExp])[] = [
  ["young-dragon", /dragon|drake|wyrm/],
  ["giant-spider", /spider/],
  ["giant-rat", /rat/],
  ["soldier-modern", /soldier|marine|gunman/],
  ["thug-modern", /thug|gang|raider/],
  ["bandit", /thief|brigand|outlaw|pirate|raider/],
];

function foeKinds({ name }: Combatant): string[] {
  const words = name.toLowerCase().replace(/[\s\d]+$/, "");
  // The first match in the order of FOES wins, and the last part of a key is enough: Young Red
  // Dragon finds young-dragon through dragon.
  const known = FOES.find(
    (kind) => words.includes(kind.replace("-", " ")) || words.includes(kind.split("-").at(-1)!),
  );
  const others = WORDS.filter(([, test]) => test.test(words)).map(([key]) => key);
  // A key may stand here twice, which does no harm, as the search stops at the first picture
  // found.
  return [...(known ? [known] : []), ...others, "beast"];
}

const CASTER = /wizard|sorcer|warlock|cleric|druid|bard|mage|priest/i;
const ROGUE = /rogue|ranger|monk|thief|scout/i;

function heroKinds(state: CampaignState, { hero }: Combatant): string[] {
  const { character } = hero ? view(state, hero) : state;
  const { ancestry, classPath } = character;
  // Casters are tested first, so a class path with both Ranger and Cleric counts as a caster.
  const trade = CASTER.test(classPath) ? "caster" : ROGUE.test(classPath) ? "rogue" : "warrior";
  const kin = /dwarf|elf/i.exec(ancestry)?.[0].toLowerCase() ?? "human";
  const sex = TW.portrait?.of?.(character).sex === "female" ? "f" : "m";
  return [kin, "human"].map((one) => `${one}-${sex}-${trade}`);
}

/** The names under which a combatant's painted miniature may be found, the closest first. */
export function kindOf(one: Combatant, state: CampaignState): string[] {
  return (isFoe(one) ? foeKinds(one) : heroKinds(state, one)).map((kind) => `mini-${kind}`);
}

const firstOf = (keys: readonly string[]): string => keys.map(uiArt).find(Boolean) ?? "";

export const paintedMiniature = (one: Combatant, state: CampaignState): string =>
  firstOf(kindOf(one, state));

const STAND_INS: Readonly<Record<string, string>> = {
  forest: "forest",
  town: "town",
  tavern: "tavern",
  dungeon: "dungeon",
  cave: "cave",
  forge: "castle",
};

export const paintedMat = (place: string): string =>
  firstOf([place, own(STAND_INS, place) ?? "road"].map((one) => `battle-${one}`));
