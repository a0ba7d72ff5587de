import { SKILLS } from "../../campaign/figures/skills";
import type { CampaignState } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { isPerson, isPlace } from "../../rules/world/contacts";

/** What every table says. */
export const TERMS: readonly string[] = [
  "initiative",
  "perception",
  "investigation",
  "insight",
  "stealth",
  "athletics",
  "acrobatics",
  "persuasion",
  "deception",
  "intimidation",
  "sleight of hand",
  "saving throw",
  "death save",
  "short rest",
  "long rest",
  "sneak attack",
  "second wind",
  "action surge",
  "inspiration",
  "longsword",
  "shortsword",
  "longbow",
  "shortbow",
  "crossbow",
  "greataxe",
  "greatsword",
  "warhammer",
  "rapier",
  "scimitar",
  "quarterstaff",
  "graveyard",
  "monastery",
  "dungeon",
  "tavern",
  "goblin",
  "zombie",
  "ghoul",
  "skeleton",
  "necromancer",
];

const SHORTEST = 3;
const LONGEST = 40;

function* names(state: CampaignState): Generator<unknown> {
  const { character, items, story } = state;
  yield* list(state).map(({ name }) => name);
  for (const contact of story.contacts) {
    if (isPlace(contact) || isPerson(contact)) yield contact.name;
  }
  yield* items.map(({ name }) => name);
  yield* character.attacks.map(({ name }) => name);
  for (const spell of character.spellcasting?.spells ?? []) {
    yield typeof spell === "string" ? spell : spell.name;
  }
  yield* Object.keys(SKILLS);
}

/** What the player may well have said: the game's words, and the names of this campaign. */
export function vocabulary(state: CampaignState): string[] {
  const known = new Set(TERMS);
  // An old save may hold a list that can't be read: what was found until then is enough.
  try {
    for (const name of names(state)) {
      const text = String(name ?? "").trim();
      if (text.length >= SHORTEST && text.length <= LONGEST) known.add(text);
    }
  } catch {}
  return [...known];
}
