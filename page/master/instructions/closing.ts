/*
 * Wording for two closing lists of the standing instructions, one about keeping the sheet in step
 * with the story and one about story design. Nothing is decided here: `standingInstructions`
 * filters both lists each time it builds the text and puts "- " before every rule that stays.
 * `SHEET` is filtered by what the campaign has, `DESIGN` by which update keys are registered.
 * Within a list, the order here is the order in which the Game Master reads the rules.
 */
import type { UpdateName } from "../../rules/keys/table";
import type { Rule } from "./campaign-has";

/**
 * A plain string is told in every campaign, an object only while `meant` finds its subject in the
 * state. A campaign with guide text but no skill track yet gets the "guide" rule, which asks for
 * the track to be created, and not the "tracks" rule; that one joins once `progression.tracks` or
 * `progression.smithLevels` has an entry.
 */
export const SHEET: readonly Rule[] = [
  `The inventory always matches the story, in the same reply. What leaves the hero's hands (hidden, stashed, left behind, lent) is a "move"; what is gone (eaten, drunk, worked, sold, given, broken) is a negative "items" change; what is caught, gathered or picked up is in "newItems". Bait comes off when the hook is baited, even when that reply asks for a roll.`,
  `Hurt in the story means hurt on the sheet in the same reply: "character": {"hp": {"cur": N}} for the acting hero, under "heroes" with the hero's name for another. Never narrate damage to a hero without it.`,
  `Where gear is decides what the hero has on them: what is set down, stored or with someone else is not. Only what a hero was wearing gets wet, muddy, torn or bloodied.`,
  `When the brief disagrees with the story about an item the player asks about, say so and fix it. Never say that an item cannot be changed or split.`,
  `Take item ids from the brief. Give no gold, items or XP that the player did not earn, and take no quantity below zero.`,
  {
    of: "tracks",
    text: `Skill tracks (listed in the brief): award XP with "xp" entries that name the "track" whenever a hero earns it, with the campaign guide's amounts where it gives them. When a hero reaches a level without a written milestone, decide one and record it with "tracks".`,
  },
  {
    of: "guide",
    text: `When the campaign guide asks for a skill with its own levels that is not yet on the sheet, create it with "tracks" in your first reply.`,
  },
  {
    of: "party",
    text: `Another hero's belongings are that hero's player's call: ask that player first, and change nothing until they agree in their own message. Taking without asking is theft: roll Sleight of Hand (or Stealth) against the owner's passive Perception. Shared camp stores belong to no one's inventory.`,
  },
];

/**
 * Unlike a `Rule`, this depends on the table of keys and not on the campaign's state.
 */
interface DesignRule {
  /** The key it speaks of: without that key there is no such rule. */
  needs?: UpdateName;
  /**
   * Written without a leading dash, since `listed` adds it.
   */
  text: string;
}

/**
 * With neither "plan" nor "quests" registered, two of the seven rules remain under the heading.
 * The rule about the SECRET PLAN section has to stay first: a test looks for it on the line right
 * after STORY DESIGN.
 */
export const DESIGN: readonly DesignRule[] = [
  {
    needs: "plan",
    text: `Plan ahead in secret with "plan": the brief's SECRET PLAN section shows your plan, and the players never see it.`,
  },
  {
    needs: "plan",
    text: `Every dungeon, cave, ruin, mine or tunnel gets a "site" before the party goes deep: 5–10 areas, a goal, a final challenge, a treasure, a secret tie to the wider story, what remains. Stay inside it and steer to its final challenge; "done": true once it is resolved. Never tell the players how many areas or enemies there are.`,
  },
  {
    text: `Every area has something: a fight, treasure, a trap, a puzzle, a clue, a person, a hazard or lore. Never two empty passages in a row.`,
  },
  {
    needs: "plan",
    text: `Every curiosity has a purpose: for a key, seal, map, strange stone or odd object that you place, decide the real purpose, record it in the plan's "items", and plant clues that lead there. Chain places together.`,
  },
  {
    needs: "plan",
    text: `Keep 1–3 "threads" going. When the players drift or ask what to do, bring in a hook from one; what the party takes on becomes a quest.`,
  },
  {
    needs: "quests",
    text: `A quest counts only once it is on the sheet: send it in the same reply in which the hero takes it on, and every find that matters as a "note" on it. Close a finished one with its status, a one-line summary and a "journal" line, which will remind you of it later, and pay a gold reward with "gold" in the same reply.`,
  },
  {
    text: `Reward the journey: loot that suits the heroes' level as they go, a real reward at the end, and character XP for quests, discoveries, solved puzzles, disarmed traps and clever solutions, not only for fights.`,
  },
];
