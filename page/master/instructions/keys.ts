/*
 * Builds the lines that teach the Game Master each key of the update block. A key's shape comes
 * from the shared table, where the modules of the rules register theirs and this one adds "rolls"
 * and "options" on loading; the advice that goes with it comes from `NOTES`. `keyLines` joins the
 * two for the campaign at hand, leaving out keys and notes whose subject the campaign lacks. As it
 * reads the table on each call, a key registered later is taught from the next call on.
 */
import type { CampaignState } from "../../campaign/record";
import { registerKeys, type UpdateKey, type UpdateName, updateKeys } from "../../rules/keys/table";
import { campaignHas, meant, type Rule, SUBJECT_OF } from "./campaign-has";

// Read with the reply itself: no rule of play has them.
registerKeys(
  {
    key: "rolls",
    taught:
      'list of roll requests: {"label", one of "skill" (a skill name), "save" (an ability abbreviation such as "STR"), "attack" (a weapon\'s or object\'s exact name), "spell" (a spell\'s name), "expr" (dice, such as "2d6+3" or "1d20"); "damage": true for the damage of an attack or spell; "death": true for a death save; optional "dc", "adv": true, "dis": true}',
  },
  { key: "options", taught: "list of 2–4 short texts" },
);

/** What a key's shape alone doesn't say, in the order in which the keys are taught. */
const NOTES: Partial<Record<UpdateName, Rule | readonly Rule[]>> = {
  rolls: `Checks the player must roll now; "dc" only when it isn't hidden. Resolve each attack and its damage before the next with the same weapon or spell. At 0 hit points ask for {"label": "Death save", "death": true}; initiative needs its label alone. The app adds the bonuses, records successes and failures, and spends the ammunition: deduct only what you shoot yourself (companions you play, foes).`,
  options: `Suggested next actions, written as the player would say them. The app shows them as buttons: never list the player's choices in the narration.`,
  time: "Elapsed time.",
  meta: "",
  character: `"name" when the player names the hero.`,
  gold: `+ received, − spent. A plain number is gold pieces; write copper, silver or platinum with the coin ("-8 cp", "+2 sp") and let the app convert (10 cp = 1 sp, 10 sp = 1 gp, 10 gp = 1 pp). "purse": "carried" when it is paid from or into the pocket.`,
  moveGold: `The hero's own coin, taken out of stored gold or put away: neither income nor spending, so never a "gold" entry.`,
  xp: `Foes beaten outside "combat" give, by challenge rating: 1/8 = 25, 1/4 = 50, 1/2 = 100, 1 = 200, 2 = 450, 3 = 700.`,
  tracks: [
    "A skill with levels of its own, apart from the character's.",
    {
      of: "tracks",
      text: "XP from level L to L+1 = base + step × (L − 1). Smithing XP always counts toward a track named Smithing.",
    },
  ],
  items: "Changes to things already in the inventory, by id.",
  newItems: `Things never owned before; the app gives them their ids. "desc" is one vivid sentence, always. Weapons, armor, shields and magic items carry real classic stats in "props" (armor "AC 13 + DEX (max 2) · medium armor", a weapon "1d8 slashing · versatile (1d10)", magic: what it does). "rarity" is one of common, uncommon, rare, very rare, legendary; "value" is in gp, "weight" in lb. One thing made into pieces (cut, split, crafted): decide the yield once, from what was cut (about 4 pieces of bait or 2 fillets per fish, 20 lb of meat from a deer), say the number, and take the source away with "items". The inventory is the count of record: compare a count that a player disputes with it and the earlier story, fix it, and say what you changed.`,
  move: `Still owned but somewhere else. "to" begins with what happened to the item ("Hidden: under the bridge", "With Bessa"); "Carried" or "Equipped" when it is picked back up.`,
  spells: `When a spell is cast in the story. The app's Cast button spends its slot itself and says so.`,
  equip:
    "Slots: head, neck, cloak, body, hands, waist, feet, mainHand, offHand, ranged, ammo, ring1, ring2, trinket.",
  features: "",
  upsert: `"items" here changes what an owned item is (sharpened, repaired, enchanted, broken, engraved, filled, identified), never its quantity.`,
  journal: "",
  remember: `The world memory: in the same reply, every lasting fact you establish about a place or person, every notable object you describe there, and every correction you accept. Short, concrete outcomes, never one already in it; a changed fact names the old one's text in "replaces". Places: "status" is one of cleared, safe, danger, unexplored, visited; "dir" is where it lies from a known place ("east of the camp"), and an "east trail" lies east; "in" is the bigger place around a room, passage or area. People: "g" is m or f; "regular": true for those the heroes will deal with again, with "offers" saying what they sell or do, false for one-scene people.`,
  companions: `An NPC who agrees to travel and fight alongside gets a real sheet and is then played by you. Species and class are as the story says them; an animal has "kind": "beast" and its creature as species, never a class. "present": false stays behind, with the sheet, and leaves the current fight; "leave" parts ways for good.`,
  ventures:
    "Crew skill XP is never the hero's; the crew levels on the same tracks and milestones as the heroes. Give venture gold and stock unique event ids, and reuse one only when you repeat that same event.",
  combat: [
    `Give every foe its challenge rating "cr" (or "xp") and its "dist", in feet from the party. "statBlock" names the standard creature whose statistics a foe with a story name uses ("Zombie"). The app rolls initiative for the foes and for the companions you play; ask only player heroes to roll it.`,
    {
      of: "fight",
      text: `Send "damage" after every hit a player rolls damage for, in the same reply; "positions" whenever anyone moves (or "x" and "y" in 5-foot squares), as the narration tells it; "remove" for a foe that flees. "actions" are your companions' attacks, not repeated in "damage"; what a foe does to a hero is that hero's "hp" in "character". Record each defeated foe by exact name with "defeated", or with enough damage, before "end". The app then awards their XP: send no "xp" for them.`,
    },
  ],
  settleCombat: `Corrects a confirmed, unresolved past outcome that you read from the encounter receipt in the continuity check. The app awards only uncredited XP, to the participants the receipt records: send no separate "xp".`,
  survival: `When a hero eats or drinks in the story. "itemId" when the serving comes from the hero's own inventory. In a party it goes under that hero in "heroes".`,
  rest: "When the present heroes rest. The app advances the clock itself. A long rest restores hit points, half the Hit Dice, abilities and spell slots. After a short one the app offers each hurt player their Hit Dice: tell no healing that they haven't rolled yet.",
  defeat: "When the hero is defeated.",
  summary: "What changed; always present when the state changed.",
  heroes: `Another hero's changes, with the same keys ("items", "newItems", "gold").`,
  give: `From one hero to another; never also remove or add the item.`,
  plan: "",
  quests: `"reward" and "rewardGp" only once the reward is offered or confirmed.`,
};

/**
 * String keys keep the order in which they are written, so moving an entry in `NOTES` moves its
 * line in the instructions: "rolls" is at 0, "options" at 1, "time" at 2. That is also why some
 * entries hold an empty text: they add no words but give their key a place, where a key without an
 * entry would go to the end.
 */
const ORDER = Object.keys(NOTES);

/** Where a key is taught; one without notes comes after all others. */
const placeOf = (key: UpdateName): number => (key in NOTES ? ORDER.indexOf(key) : ORDER.length);

/** The shapes of a fight follow once there is one: until then its beginning is enough. */
function shapeOf(state: CampaignState, { key, taught = "" }: UpdateKey): string {
  // Only "combat" is ever shortened. The check on the key matters, because other shapes may
  // contain "; " as well: the one of "rolls" does, and would lose its "damage" and "death" parts.
  const isLater = key === "combat" && !campaignHas(state, "fight");
  // The parts of the combat shape have to be separated by "; ", with the beginning of a fight
  // first: "A; B; C" is taught as "A" until `combat.active` is set, then in full. A semicolon and
  // space inside the first part would cut it too early. `split` returns at least one piece here,
  // so the assertion holds even for an empty shape.
  return isLater ? taught.split("; ")[0]! : taught;
}

/** The keys of the update block, from the one table: a key that isn't there isn't taught. */
export function keyLines(state: CampaignState): string[] {
  // A key registered without a shape is skipped, and one that `SUBJECT_OF` doesn't list passes in
  // every campaign, since `campaignHas` takes a missing subject as a yes. `filter` makes a new
  // array, so the sorting leaves the table's own order alone. The sort is stable: keys without
  // notes all get the same place and stay in the order in which `updateKeys` gave them.
  return updateKeys()
    .filter(({ key, taught }) => taught && campaignHas(state, SUBJECT_OF[key]))
    .sort((one, other) => placeOf(one.key) - placeOf(other.key))
    .map((row) => {
      // An entry may be one rule, a list of rules or absent; wrapping and flattening turns these
      // into a list of one, the same list, or an empty one. `meant` then drops the notes whose
      // subject is missing: without skill tracks, "tracks" keeps its first sentence and loses the
      // XP formula. The second note of "combat" waits for the same "fight" subject as the rest of
      // its shape, so the two appear together.
      const notes = meant(state, [NOTES[row.key] ?? []].flat());
      // The full stop after the shape is added here, so a `taught` text is registered without one.
      // "options" becomes `- "options": list of 2–4 short texts. Suggested next actions, …`. An
      // empty note still brings the joining space, which `trimEnd` removes: the line for "plan"
      // has to end right after its full stop, as a test expects.
      return `- "${row.key}": ${[`${shapeOf(state, row)}.`, ...notes].join(" ")}`.trimEnd();
    });
}
