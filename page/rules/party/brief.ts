/*
 * Writes the part of the Game Master's brief that tells of the whole party. brief() puts a count
 * first, then one roster line for each hero, then the full sheets of those who aren't active, and
 * ends with the standing rules. It only reads the campaign and returns lines for the caller to
 * join.
 */
import type { HeroView } from "../../campaign/record";
import { list, type PartyEntry } from "../heroes/list";
import { hero, on } from "../heroes/model";
import { heroLines } from "./hero-brief";

const COMPANION_RULES = `COMPANION RULES: companions are NPC allies with real sheets above. ABSENT companions remain at their recorded location: keep them out of dialogue, combat, rolls and loot here until an explicit presence update brings them back. A companion controlled by YOU acts and speaks on its own, in character: never ask the players to decide or roll for it (they may still give it orders, which it follows if it would). Take its combat turns yourself, and put every attack or spell it makes in the combat "actions" with its roll, hit or miss and damage; never sum up a turn in one vague sentence. Use its whole sheet like a skilled player: every turn the best of its attacks, spells, features and traits for the moment (a cleric turns undead, blesses or heals when it fits; a beast uses its special bites; reactions trigger when their condition happens). Say which ability it uses, and count down uses and spell slots under "heroes" in the same reply ("features": [{"name":"Channel Divinity","usesLeft":0}], "spells": {"slots":{"1":-1}}). A companion controlled by the players is played like a player hero.`;

/**
 * Changes are keyed by the hero's name here, which is why enroll() in add.ts refuses a second hero
 * of the same name.
 */
const PARTY_RULES = `PARTY RULES: each player message starts with the acting hero's name. Give every hero moments to shine and address them by name. When you ask for a roll, add "hero": "<name>" to it. Put EVERY hero-specific change (HP, conditions, gold, items, moved items, XP, features, equipment) under "heroes": {"<hero name>": {"character": {...}, "gold": [...], "items": [...], "move": [...], "newItems": [...], "xp": [...], "features": [...], "equip": {...}}} — item IDs belong to that hero's own inventory. Shared things (time, meta, journal, contacts, ventures) stay at the top level.`;

/** The party's part of the Game Master's brief, line by line; none while one hero plays alone. */
export function brief(s: HeroView): string[] {
  if (!on(s)) return [];
  const heroes = list(s);
  // Companions are in the same list as the heroes, so they are taken off the count: four entries
  // with two companions give "2 player hero(es) and 2 companion(s)".
  const companions = heroes.filter((entry) => entry.companion).length;
  const allies = companions ? ` and ${companions} companion(s)` : "";
  // The active hero gets no sheet here, since the brief above already describes them. The
  // companion rules are left out when there are no companions.
  return [
    "",
    `## PARTY — ${heroes.length - companions} player hero(es)${allies} at the same table`,
    ...heroes.map((entry) => rosterLine(entry, hero(s, entry.id)?.notes)),
    ...heroes.filter((entry) => !entry.active).flatMap((entry) => heroLines(entry.view)),
    ...(companions ? ["", COMPANION_RULES] : []),
    "",
    PARTY_RULES,
  ];
}

function rosterLine(entry: PartyEntry, notes: string | undefined): string {
  const { name, player, companion, location, assignment } = entry;
  const played = entry.gm ? "YOU (the GM)" : "the players";
  // An empty assignment gives an empty text, and the sentence then goes from the place straight to
  // the semicolon.
  const task = assignment && ` (${assignment})`;
  // Each part brings its own leading space and dash, and those that don't apply come out as false
  // or empty. Their order here is their order in the line: an absent companion is first told as a
  // companion, then as absent, with the notes last.
  const parts = [
    player && ` (player: ${player})`,
    companion && ` — COMPANION, controlled by ${played}`,
    entry.active && " — the brief above describes this hero",
    !entry.present &&
      ` — ABSENT FROM THIS SCENE: stays at ${location}${task}; do not narrate fighting, dialogue or actions here.`,
    entry.away &&
      " — AWAY: player not at the table; keep this hero out of the action and never ask them for rolls",
    companion && notes && ` · personality/notes: ${notes}`,
  ];
  return `- ${name}${parts.filter(Boolean).join("")}`;
}
