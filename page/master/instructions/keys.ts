import type { CampaignState } from "../../campaign/record";
import { registerKeys, type UpdateName, updateKeys } from "../../rules/update/table";
import { campaignHas, SUBJECT_OF } from "./campaign-has";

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
const NOTES: Partial<Record<UpdateName, string>> = {
  rolls: `Checks the player must roll now. Leave "dc" out when it is hidden. Resolve each attack and its damage before the next attack with the same weapon or spell. The app adds the bonuses of attacks and spells. At 0 hit points ask for death saves with {"label": "Death save", "death": true}; initiative needs its label alone. The app records successes and failures. The app also spends the ammunition of a player's attack rolled in the app: never send an item change for that shot, and deduct ammunition only for shots you roll yourself (companions you play, foes).`,
  options: `Suggested next actions, written as the player would say them. The app shows them as buttons: never list the player's choices in the narration (no "What do you do? 1. … 2. …").`,
  time: `Elapsed time; never together with "rest".`,
  meta: "",
  character: `Hit points are the new current value. "name" when the player names the hero.`,
  gold: `+ received, − spent. A plain number is gold pieces. Write copper, silver or platinum as text with the coin ("-8 cp", "+2 sp"): the app converts at 10 cp = 1 sp, 10 sp = 1 gp, 10 gp = 1 pp. Never convert them yourself.`,
  moveGold: `Moves the hero's own coin between stored gold and the pocket. It is neither income nor spending: never use a "gold" entry for it, which would create new gold.`,
  xp: "",
  tracks:
    "A skill that the heroes level apart from character level. XP from level L to L+1 = base + step × (L − 1). Smithing XP always counts toward a track named Smithing.",
  items:
    "Changes to things already in the inventory, by id: used up, sold, given away, destroyed, lost for good.",
  newItems: `Things never owned before; the app gives them their ids. Always give a "desc" of one vivid sentence. Weapons, armor, shields and magic items carry real classic stats in "props" (armor "AC 13 + DEX (max 2) · medium armor", a weapon "1d8 slashing · versatile (1d10)", magic: what it does). "rarity" is one of common, uncommon, rare, very rare, legendary; "value" is in gp, "weight" in lb. Cutting, butchering, filleting, splitting or crafting one thing into pieces: decide the yield once, in that same reply, from what was cut (about 4 pieces of cut bait per fish, 2 fillets per fish, about 20 lb of meat from a deer), and say the number; the same update takes the source away with "items" (reason "Cut up") and adds exactly that many pieces with "newItems" (or "items" onto an existing stack). Never decide a yield again afterwards. The inventory is the count of record: compare a count that a player disputes with the inventory and the earlier story, fix it with "items" or "newItems", and say what you changed.`,
  move: `Still owned but somewhere else: hidden, stashed, stored, left with someone. "to" is the new place as text, beginning with what happened to the item ("Hidden: " and the hiding place); "Carried" or "Equipped" when it is picked back up.`,
  spells: `Slots spent or restored when a spell is cast in the story. The app's Cast button already spends them and says so.`,
  equip:
    "Slots: head, neck, cloak, body, hands, waist, feet, mainHand, offHand, ranged, ammo, ring1, ring2, trinket.",
  features: "",
  upsert: `"items" here changes an owned item's name, description, stats, rarity, value or weight by its id, never its quantity.`,
  journal: "",
  remember: `The world memory: every lasting fact you establish about a place or person, and every correction a player makes that you accept, in the same reply. A place's "status" is one of cleared, safe, danger, unexplored, visited. "regular": true for people the heroes will deal with again, with "offers" saying what they sell or do; false for one-scene people (the player sees the regulars as a reference list by town). Short concrete facts, never one already in the memory. For a changed fact, add the new fact and name the old fact's text in "replaces". Outcomes, not momentary states.`,
  companions: `An NPC who agrees to travel and fight alongside gets a real sheet, is then played by you and owns nothing yet: what they carry follows under "heroes" with "newItems". Give species and class as the story says them. An animal companion has "kind": "beast" and its creature as species, never a class. "abilities" and "skills" are optional: give them when the story shows what the person is like. Staying behind keeps the sheet and leaves the current fight; "leave" parts ways for good.`,
  ventures:
    "Crew skill XP is never the hero's; the crew levels on the same tracks and milestones as the heroes. Give venture gold and stock unique event ids, and reuse one only when you repeat that same event.",
  combat: `Give every foe its challenge rating "cr" (or "xp"). Record each defeated foe by exact name with "defeated", or with enough recorded damage, before "end". Give a foe's "dist" (feet from the party) when it enters the scene and "positions" whenever anyone moves (or "x" and "y" in 5-foot squares), consistent with the narration: the app shows the fight on a battle table. "statBlock" names the standard creature whose statistics a foe with a story name uses (a standard zombie under another name: "statBlock": "Zombie"). The app rolls initiative for the foes and for the companions you play; ask only player heroes to roll it. Turns follow the order of the brief's combat section: send "next" after each turn, as a number when you played several in one reply ("next": 3), or "turn" to set whose turn it is. Send "damage" after every hit a player rolls damage for, in the same reply; "remove" for a foe that flees; "end" when the fight is over. "actions" are your companions' attacks, not repeated in "damage"; what a foe does to a hero is that hero's "hp" in "character". On "end" the app awards the XP of every recorded defeated foe by the campaign's XP sharing setting: send no "xp" for them. For foes beaten without the Combat screen send "xp" yourself by challenge rating: CR 1/8 = 25, 1/4 = 50, 1/2 = 100, 1 = 200, 2 = 450, 3 = 700. Quests, clever solutions and big discoveries earn "xp" too.`,
  settleCombat: `Corrects a confirmed, unresolved past outcome that you read from the encounter receipt in the continuity check. The app awards only uncredited XP, to the participants the receipt records: send no separate "xp".`,
  survival: `When a hero eats or drinks in the story. "itemId" when the serving comes from the hero's own inventory. In a party it goes under that hero in "heroes".`,
  rest: "When the present heroes rest (absent companions do not rest remotely). The app restores hit points, Hit Dice, abilities and spell slots and advances the clock itself.",
  defeat: "When the hero is defeated.",
  summary: "What changed; always present when the state changed.",
  heroes: "Another hero's changes, such as hit points and items.",
  plan: "Your secret plan (see STORY DESIGN).",
  quests: `"reward" and "rewardGp" only once the reward is offered or confirmed.`,
};

const ORDER = Object.keys(NOTES);

/** Where a key is taught; one without notes comes after all others. */
const placeOf = (key: UpdateName): number => (key in NOTES ? ORDER.indexOf(key) : ORDER.length);

/** The keys of the update block, from the one table: a key that isn't there isn't taught. */
export function keyLines(state: CampaignState): string[] {
  return updateKeys()
    .filter(({ key, taught }) => taught && campaignHas(state, SUBJECT_OF[key]))
    .sort((one, other) => placeOf(one.key) - placeOf(other.key))
    .map(({ key, taught }) => `- "${key}": ${taught}. ${NOTES[key] ?? ""}`.trimEnd());
}
