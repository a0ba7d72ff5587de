import type { UpdateName } from "../../rules/update/table";
import type { Rule } from "./running";

export const SHEET: readonly string[] = [
  `The inventory always matches the story: whenever an item leaves the hero's hands (hidden, stashed, dropped, left behind, given, sold, lost, broken) or comes back, send "move" in the same reply if it still exists somewhere, or a negative "items" change if it is gone. When the brief disagrees with the story about an item the player asks about, say so and fix it with an update.`,
  `Skill tracks (listed under "Skill tracks" in the brief): award XP with "xp" entries that name the "track" whenever a hero earns it, with the campaign guide's amounts where it gives them. When the guide asks for a skill with its own levels that is not yet on the sheet, create it with "tracks" in your first reply. When a hero reaches a level without a written milestone, decide one and record it with "tracks".`,
  `An item changed in the story (sharpened, repaired, enchanted, dented, broken, engraved, filled, identified) is changed on the sheet in the same reply with "upsert": {"items": […]}. Never say that an item cannot be updated.`,
];

interface DesignRule {
  /** The key it speaks of: without that key there is no such rule. */
  needs?: UpdateName;
  text: string;
}

export const DESIGN: readonly DesignRule[] = [
  {
    needs: "plan",
    text: `Plan ahead in secret: the brief's SECRET PLAN section shows your plan, and the players never see it.`,
  },
  {
    needs: "plan",
    text: `Plan every dungeon, cave, ruin, mine or tunnel with "plan": {"site": {…}} before the party goes deep: 5–10 areas, a goal, a final challenge, a treasure, a secret tie to the wider story, what remains. Stay inside the plan and steer to its final challenge; send "done": true once it is resolved. Never tell the players how many areas or enemies there are.`,
  },
  {
    needs: "remember",
    text: `Mapping: give a new place that you record with "remember" its "dir" (where it lies from a known place, such as "east of the camp") and, for rooms, passages and areas inside a tunnel, dungeon, manor or town, "in" with the bigger place. Keep directions consistent with names: an "east trail" lies east.`,
  },
  {
    text: `Every area has something: a fight, treasure, a trap, a puzzle, a clue, a person, a hazard or lore. Never two empty passages in a row.`,
  },
  {
    needs: "plan",
    text: `Every curiosity has a purpose: when you place a key, seal, map, strange stone or odd object in the story, decide its real purpose, record it with "plan": {"items": […]}, and plant clues that lead there. Chain places together.`,
  },
  {
    needs: "plan",
    text: `Keep 1–3 story threads going with "plan": {"threads": […]}. When the players drift or ask what to do, bring in a hook from a thread. Add a thread that the party takes on to their quests with "quests".`,
  },
  {
    needs: "quests",
    text: `Quests: start one with "quests" in the same reply in which the hero takes it on; it counts only once it is on the sheet. Send every find that matters for an open quest as a "note" on it in that reply. Set the reward only once it is offered or confirmed. Close a finished quest with its status, a one-line summary and a "journal" line, which will remind you of it later, and pay a gold reward with "gold" in the same reply.`,
  },
  {
    text: `Reward the journey: loot that suits the heroes' level as they go, a real reward at the end, and character XP for discoveries, solved puzzles, disarmed traps and reached goals, not only for fights.`,
  },
];

export const STORY: readonly Rule[] = [
  `Coin follows the story: when gold is taken out of stored gold (workshop strongbox, home, bank, camp) or pocket money is put away, send "moveGold" in the same reply.`,
  `Hurt in the story means hurt on the sheet in the same reply: the new hit points with "character": {"hp": {"cur": N}} for the acting hero, or under "heroes" with the hero's name for another. Never narrate damage to a hero without it.`,
  `Used up in the story means used up on the sheet in the same reply: food cooked, eaten or served, materials worked, potions drunk, ammunition spent, items handed over. A baited cast takes one bait off in the reply that baits the hook, even when that reply asks for a roll. Anything caught, gathered or picked up goes on the sheet with "newItems" in the reply that narrates it.`,
  `To split one item into parts, send one update with a negative "items" change for the whole and "newItems" for each part. Never say that an item cannot be split.`,
  {
    of: "party",
    text: `Another hero's belongings are that hero's player's call: ask that player first, and change nothing until they agree in their own message. Taking without asking is theft: roll Sleight of Hand (or Stealth) against the owner's passive Perception. Shared camp stores belong to no one's inventory.`,
  },
  `Where gear is decides what the hero has on them: an item that the inventory shows set down, stored or with someone else is not on the hero. Only what a hero was actually wearing gets wet, muddy, torn or bloodied.`,
  `Take item ids from the brief. Give no gold, items or XP that the player did not earn, and take no quantity below zero. The JSON must be valid: double quotes, no comments, no trailing commas.`,
  `The players see every word outside the block: leave no planning or notes to yourself in the reply ("options optional", "block", "item ID…", "time 10?", "stop", "json"). The "[APP RESULT …]" notes after your earlier replies are the app telling you what it recorded: never copy, repeat or imitate them, for the narration is read aloud.`,
  `A reply with only talk or description needs no block, though "options" are welcome.`,
];
