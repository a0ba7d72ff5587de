/*
 * Feeds single sentences to the nets and compares everything they catch with tables of expected
 * results. Before each test a fresh game is built with a known stock, known attacks and some
 * stored gold, and the expected numbers rest on those values. The first tables go through one
 * helper that runs several nets at once and flattens their findings into short strings, so a
 * sentence meant for one net also proves that the others stay silent. Later tests call single
 * nets, some of them after setting up a fight with rolls just sent. The last test gives the nets
 * very long repeated text.
 */
import { beforeEach, expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import type { Loose } from "../../basics/data";
import { NUMBER_WORDS } from "../../basics/spelled";
import type { Combatant, HeroView, RollRequest } from "../../campaign/record";
import { core } from "../../rules/core";
import { booksCheck } from "./books-told";
import { splitOptions } from "./choices";
import { claimsChange, claimsRoll } from "./claims";
import { countCheck } from "./counts-told";
import { missingDamage, unrecordedDamage } from "./forgotten-damage";
import { unrecordedGoldMove } from "./gold-moved";
import { itemCheck } from "./items-parted";
import { detectRolls } from "./rolls-told";

/**
 * The quantities are what the count cases are measured against: "You have two torches in your
 * pack" is caught because 4 are on hand, while "You have four torches" agrees and is not. Two
 * kinds of arrows are stocked on purpose for the cases, as "12 arrows left" fits both and must
 * catch nothing, but "12 silver arrows left" fits one. Changing a name, unit or quantity here
 * changes what the sentences below should give.
 */
const ITEMS = [
  { id: "EQ-001", name: "Longsword", category: "Weapon" },
  { id: "EQ-002", name: "Honey cake", unit: "piece", qty: 5 },
  { id: "EQ-003", name: "Iron arrows", category: "Ammunition", qty: 20 },
  { id: "EQ-004", name: "Silver arrows", category: "Ammunition", qty: 20 },
  { id: "EQ-005", name: "Potion of healing", qty: 2 },
  { id: "EQ-006", name: "Torch", qty: 4 },
  { id: "EQ-007", name: "Wolf pelts", qty: 3 },
  { id: "EQ-008", name: "Axe" },
  { id: "EQ-009", name: "Rations", unit: "day", qty: 6 },
];

// Tests overwrite the turns and the combat of the current game, so each one, including each row of
// a table, starts from a newly built state.
beforeEach(() => {
  // Posy is the hero whose view the nets get, and Bram Oak is the second hero. The requests below
  // expect the short "Bram" of a sentence to come back as the full "Bram Oak" in the hero field.
  const state = play("Posy", "Bram Oak");
  for (const item of ITEMS) {
    // The defaults stand before the spread, so an item's own quantity wins: the Torch keeps its 4,
    // while the Longsword and the Axe, which give none, get 1. That 1 matters to itemCheck, which
    // takes "the axe" as all there is only when no more than one is on hand.
    core.actions.newItem(state, { qty: 1, location: "Carried", ...item });
  }
  // Expected dice depend on both values: initiative 2 appears as "1d20+2" for Posy, against
  // "1d20+0" for Bram, and 3d6 is what Sneak Attack rolls at level 5.
  Object.assign(state.character, { level: 5, initiative: 2 });
  // Requests that name no weapon, such as "Roll for damage.", are expected to come back for the
  // Longsword, and the crossbow is expected only where the sentence names it.
  state.character.attacks = [
    { name: "Longsword", bonus: 5, damage: "1d8+3", type: "slashing" },
    { name: "Light crossbow", bonus: 4, damage: "1d8+2", type: "piercing" },
  ];
  // Gold that lies in a purse of its own rather than in the pocket. The cases about a strongbox, a
  // bank or savings tell of moving such gold, which is neither income nor expense, so they expect
  // "to the pocket" and no "gold" entry.
  core.actions.gold(state, { desc: "Savings", change: 40, purse: "forge" });
});

/**
 * A function and not a constant, because the game exists only once beforeEach has run and is a new
 * one for each test.
 */
const here = (): HeroView => core.get();

function say(text: string): void {
  // Replaces the whole history with one turn. The role has to be "player": itemCheck isn't handed
  // the text but looks up the last move in the saga, and it gets an empty string if that search
  // ends at a reply of the Game Master. With no turn after the move, nothing can count as booked
  // already except what the update itself holds.
  core.get().saga.turns = [{ id: "T1", role: "player", text, at: 0, day: 1, time: "8:00 a.m." }];
}

/** What every net makes of a text, whether the player or the Game Master wrote it. */
function caughtIn(text: string, update: Loose = {}): string[] {
  // The turn must be in place before the nets run, since itemCheck finds its text only there. The
  // other nets get the text as an argument.
  say(text);
  const hero = here();
  // Kept apart because it gives at most one move where the books, counts and items give lists. Its
  // gp is a number or the word "all", as in "to the pocket all".
  const move = unrecordedGoldMove(hero, update, text);
  // The expected rows are compared in order, so a row with several findings has to list them in
  // the order of these lines. Only the books, the items and the gold move are given the update;
  // the other nets judge by the text, or by the text and the hero, and can't be silenced by it.
  return [
    ...detectRolls(hero, text).map(({ label, dc }) => `roll ${label}${dc ? ` DC ${dc}` : ""}`),
    ...booksCheck(hero, update, text).map(({ kind, amount }) => `${kind} ${amount}`),
    ...countCheck(hero, text).map(({ name, said, have }) => `${name} ${said}, not ${have}`),
    ...itemCheck(hero, update).map(({ name }) => `parted ${name}`),
    ...(move ? [`to the pocket ${move.gp}`] : []),
    ...(claimsChange(text) ? ["claims a change"] : []),
    ...(claimsRoll(text) ? ["claims a roll"] : []),
    ...splitOptions(text).options.map((option) => `option ${option}`),
  ];
}

/**
 * Each row is a sentence and then the full list of what is caught, so a second, unexpected finding
 * fails the row as well. Amounts are in gold, with silver as a tenth and copper as a hundredth,
 * positive when the hero receives and negative when the hero pays. Several sums in one sentence
 * become one figure: paying 5 gold and receiving 2 silver back is -5 + 0.2 = -4.8. A count reads
 * as told, then on hand: "Four pieces remain" finds the honey cake by its unit and gives 4, not 5.
 */
const CAUGHT: [text: string, ...caught: string[]][] = [
  // Coin.
  ["You pay the smith 5 gold.", "gold -5"],
  ["You pay 1,200 gp for the house.", "gold -1200"],
  ["You pay Alvarez fifty credits.", "gold -50"],
  ["You find 5 gold and 3 silver.", "gold 5.3"],
  ["You nod to the ferryman and hand over 2 silver.", "gold -0.2"],
  ["You sell the pelts and the trader pays you 12 gp.", "gold 12"],
  ['"Done," says the smith, and she hands you 15 gold pieces.', "gold 15"],
  ["The ferry costs you 3 copper.", "gold -0.03"],
  ["You buy a healing potion for 5 gold.", "gold -5"],
  ["You buy a rope, a lantern and three torches for 12 silver.", "gold -1.2"],
  ["You buy a potion for 5 gold and the barkeep slides it over without a word.", "gold -5"],
  ["You buy a hemp rope for 1 gold and a lantern for 5 silver.", "gold -1.5"],
  ["You pay 5 gold for the room and 2 silver for the stew.", "gold -5.2"],
  ["The dwarf sells you the axe for 15 gold.", "gold -15"],
  ["You nod and buy bread and cheese for 4 copper.", "gold -0.04"],
  ["With a grin you hand the boy 5 gold.", "gold -5"],
  ["You can't talk him down, so you pay the 5 gold.", "gold -5"],
  ["You leave 2 silver on the table and slip out.", "gold -0.2"],
  ["You rent the corner room for 5 silver.", "gold -0.5"],
  ["You sell the silver ring for 30 gold.", "gold 30"],
  ["You sell him the pelts and the old saddle for 12 gold.", "gold 12"],
  ["She counts 12 gold into your hand.", "gold 12"],
  ["The reeve presses a pouch of 20 gold into your hands.", "gold 20"],
  ["The merchant buys your ring for 12 gold.", "gold 12"],
  ["The chief gives you the ring, a cloak and 20 gold.", "gold 20"],
  ["The innkeeper takes your 5 silver and hands you a key.", "gold -0.5"],
  ["You buy the dagger for 2 gold and tuck it into your belt.", "gold -2"],
  ["Inside the chest you find 14 gold, 6 silver and a jade ring.", "gold 14.6"],
  ["The reeve nods and pays you the promised purse: he gives you 40 gold.", "gold 40"],
  ["You find 12 gp under the floor.", "gold 12"],
  ["You find 12 gold beneath the loose board.", "gold 12"],
  ["Under the bed you find a pouch with 8 silver.", "gold 0.8"],
  ["You find a silver key and 12 gp.", "gold 12"],
  ["You take the 40 gold pieces and the silver heron brooch.", "gold 40"],
  ["You take 15 gp from the dead bandit's strongbox and put it into your purse.", "gold 15"],
  ["You pay 5 gold and you receive 2 silver back.", "gold -4.8"],
  [
    "The savings of a lifetime: you take 10 gold from the widow and slip it into your purse.",
    "gold 10",
  ],
  ["Your safe return earns applause. You take 10 gold and slip it into your purse.", "gold 10"],
  ["You take the 10 gold that lies on your chest and slip it into your pocket.", "gold 10"],
  // Hit points.
  ["The arrow hits you for 6 damage.", "damage 6"],
  ["You drink deep and regain 7 hit points.", "heal 7"],
  ["Her prayer heals you for 5 HP.", "heal 5"],
  ["The salve gives you 5 hit points back.", "heal 5"],
  ["The potion restores 7 hit points to you.", "heal 7"],
  ["You drink the potion and get 6 hit points back.", "heal 6"],
  ["Warmth floods your chest, and you regain 4 HP.", "heal 4"],
  ["The cold takes you and you take 4 cold damage.", "damage 4"],
  // Counts.
  ["Four pieces remain.", "Honey cake 4, not 5"],
  ["You have 12 silver arrows left.", "Silver arrows 12, not 20"],
  ["You light one, leaving three torches.", "Torch 3, not 4"],
  ["You have two torches in your pack.", "Torch 2, not 4"],
  ["You still have one potion of healing.", "Potion of healing 1, not 2"],
  // Things that the player parts with.
  ["I hide my longsword under the bed.", "parted Longsword"],
  ["i drop the axe and run", "parted Axe"],
  ["I stow the axe away under the floor.", "parted Axe"],
  ["I give Mara my potions of healing.", "parted Potion of healing"],
  ["We nod, then bury the old wolf pelts behind the mill.", "parted Wolf pelts"],
  // Stored gold.
  ["You scoop the 15 gp from the strongbox into your purse.", "to the pocket 15"],
  [
    "You take all your gold from the bank and tuck your savings into your pouch.",
    "to the pocket all",
  ],
  // What is claimed.
  ["I've added the rope to your inventory.", "claims a change"],
  ["Your sheet has been updated.", "claims a change"],
  ["Your gold has been recorded.", "claims a change"],
  ["The quest is now set in your journal.", "claims a change"],
  ["I rolled a 16", "claims a roll"],
  ["nat 20!", "claims a roll"],
  ["I attack. Rolled 14 to hit.", "claims a roll"],
  ["I got an 18 on Stealth", "claims a roll"],
  ["17 on my perception check", "claims a roll"],
  ["I rolled 17 + 5 = 22 for stealth", "claims a roll"],
  ["I rolled a 17", "claims a roll"],
  ["With a roll of 12 I climb", "claims a roll"],
  ["Stealth: 22", "claims a roll"],
  // Choices.
  [
    "What do you do?\n1. Open the door\n2. Search the room",
    "option Open the door",
    "option Search the room",
  ],
  ['You could:\n- **Run.**\n- "Hide",', "option Run", "option Hide"],
];

const NOTHING = [
  // Offers, prices, debts and other people's coin.
  "The merchant offers 20 gold for the sword.",
  "The sword costs 15 gold.",
  "A fuel cell costs 15 credits.",
  "The screen shows 3 credits, then nothing.",
  "You find a room for 2 silver a night.",
  "You get the horse for 30 gold, or so he says.",
  "You owe the guild 50 gold.",
  "He would give you 10 gold for it.",
  "You find 3 gold rings in the ashes.",
  "You find a sword worth 50 gp.",
  "You find a poster: 500 gold for the bandit queen.",
  "You find the merchant counting 50 gold.",
  "You watch a farmer who pays 3 silver for a goose.",
  '"You pay me 10 gold," the giant growls.',
  "If you pay 5 gold, the gate opens.",
  "You paid 5 gold for it last winter.",
  "The bandits divide 40 gold among themselves.",
  "You count 12 gp in your purse.",
  "You pay no mind to the 10 gold on the table.",
  "You pay attention as she counts 50 gold into a sack.",
  "You buy Bram a drink while he counts his 12 gold.",
  "Mara gives you a look and pockets the 5 gold.",
  "Do you pay the 5 gold?",
  "You get a drink and the barkeep pockets 2 silver.",
  "You buy a drink while the merchant counts 50 gold.",
  "You buy the story, and she wins 10 gold from the sailor.",
  "You take the job for 50 gold.",
  "You take the path that leads to the 3 silver towers.",
  "You take 5 gold from your purse and weigh it in your hand.",
  "You take a seat as the gambler rakes in 12 gold.",
  "You find the tavern full, and a bed there is 2 silver.",
  "You find him asleep on 40 gold.",
  "You give the guard a nod and he pockets his 5 silver.",
  "You hand the letter to the clerk, who files it for 2 copper.",
  "You sell nothing today; a room is 3 silver.",
  "You could sell the ring for 30 gold.",
  "The ring would sell for 30 gold.",
  "You tell her what you paid for it: 5 gold.",
  "You slip 5 gold into your purse.",
  "Nobody pays you the 10 gold.",
  "You buy the dagger, and Hask throws in a sheath for 1 silver more.",
  "You offer 3 gold; he shakes his head.",
  "You put the 5 gold back on the table.",
  "You leave the 5 gold where it lies.",
  "You leave with the 5 gold.",
  "You hand the 5 gold back to her.",
  "Hask counts 25 gold onto the counter and takes the pelts.",
  "Two guards find 20 gold on you and keep it.",
  "You split the 40 gold with Bram.",
  "You take a closer look at the 12 gold coins on the altar.",
  "You pocket the ring and leave the 12 gold behind.",
  "You hand Bram the lantern, and he pays the ferryman 2 silver.",
  "You buy time while Bram counts out 5 gold.",
  "The guards collect 5 gold from each traveler and wave you through.",
  "The dwarf sells Bram the axe for 15 gold.",
  "She still has to pay you 10 gold.",
  "The thief takes 5 gold from the miller and you give chase.",
  "You leave the inn; a stable boy runs after you with 2 silver.",
  "You lose sight of the man with the 20 gold.",
  // Hit points that nobody gets or loses now.
  "You would regain 7 hit points by resting.",
  "You heal Bram for 5 hit points.",
  "You regain 2 hit dice.",
  "You gain 5 temporary hit points.",
  "The potion restores 7 hit points to Bram.",
  "The potion on the shelf restores 7 hit points when drunk.",
  "The salve gives Bram 5 hit points back.",
  "You have 5 hit points left.",
  "You need 5 hit points more.",
  "The troll regains 10 hit points.",
  "You watch the troll regain 10 hit points.",
  "The goblin takes 7 damage from your longsword.",
  "On a failure you take 6 damage.",
  // Counts of other things, and of other people's.
  "If you eat one, two pieces remain.",
  "You have 12 arrows left.",
  "Two torches remain on the wall.",
  "The goblin looks into its quiver. Two silver arrows remain.",
  "You have two choices left.",
  "You have four torches.",
  "Three guards remain.",
  "The goblins flee, leaving two axes.",
  "You see the goblins flee, leaving two axes.",
  "You have one more torch to light before the altar opens.",
  "Two hours remain.",
  "You have one day left.",
  "You have one piece of advice left.",
  "You have one potion in your hand.",
  "You have one silver arrow in your shoulder.",
  // Things that stay, or that nobody meant to part with.
  "I leave the room with my longsword drawn.",
  "I throw my longsword at the wolf!",
  "I drop to one knee and ready my longsword.",
  "I don't drop my longsword.",
  "Should I sell my longsword?",
  "I give the guard a look and lift my torch.",
  "I want to sell my longsword one day.",
  "I drop one torch into the well.",
  "I give Mara a potion of healing.",
  "I throw the axe over my shoulder and walk on.",
  "I bury the axe in the troll's neck!",
  "I hide the axe under my cloak.",
  "I dump the axe out on the table.",
  "I hide behind the axe.",
  "I leave my wolf pelts on and step out.",
  "I bury the axe into the beam.",
  "I stow my axe and raise my hands.",
  "I leave the thief's axe where it is.",
  "I lose my patience and grab the torch.",
  "I store the memory of the torch in my heart.",
  "I throw a punch, torch in hand.",
  '"Drop the sword!" I shout.',
  "I search for the lost longsword.",
  "I ask who left the torch here.",
  // Coin that stays where it is, or that is new.
  "Your 15 gp remains stored here, not in your purse.",
  "You force the strongbox open. You scoop 15 gp into your purse.",
  "You move the crates, then slip the key of the strongbox into your pocket.",
  "You take the map for 5 gp and slip the key of the strongbox into your purse.",
  "You put 10 gold from your purse into the strongbox.",
  "You pull the door of the strongbox shut and slip the key into your pocket.",
  // No roll is asked for.
  "Save your strength, you will need it.",
  "You need to roll up your sleeves; this house has history.",
  "Barrels roll off the cart and the damage is done.",
  "The guard rolled a Perception check; you try to keep still.",
  "The guard must make a Dexterity saving throw.",
  "Thunder rolls, and the attack begins.",
  "Make your way through the history section.",
  "You need all your wisdom to save the village.",
  "Try the stew; its survival is a wonder.",
  "The guard strikes (roll 1d20+4 = 17) and misses.",
  "Roll 2 barrels down the ramp.",
  "Roll the stone away, and the arcana of the tomb is yours.",
  "Give me your dexterity and I will give you my strength.",
  "It takes insight to check a ledger like this.",
  "You make a stealthy retreat and roll under the cart.",
  "Make no attack until the bell rings.",
  "Make your attack with the captain at dawn.",
  "They call for medicine, and you roll out the bandages.",
  "No need to make a Stealth check here.",
  "You make a Stealth check and slip past the guard.",
  "You crouch low and make a Stealth check that would shame a cat.",
  "If you want to sneak past, make a Stealth check.",
  "You could make an Athletics check to climb, or walk round.",
  "Roll a dex save",
  "The drummer begins a slow roll; nature itself seems to listen.",
  "Time for the performance of her life.",
  "I need medicine, and I need it now.",
  "Attempt nothing: the damage to the bridge is plain to see.",
  // Nothing is claimed.
  "I rolled 3 barrels away",
  "I roll the dice",
  "I rolled 2 cigars and waited.",
  "I rolled 1, 2, 3 barrels down the ramp.",
  "I rolled 20 feet down the hill",
  "I got a 10 for that ring.",
  "He rolled a 6 and took the pot.",
  "I buy a roll of 10 parchments.",
  "I look for a natural 20 foot drop.",
  "I got a 5 for the horse",
  "I rolled 3 + 2 barrels into the yard.",
  "With a roll of parchment I climb.",
  "With a roll of 12 parchments under my arm I climb.",
  "Stealth is my answer to 22 guards.",
  "I meet them at the gate: 22 guards.",
  'I say: "I rolled a 16!" and grin at the sailors.',
  "I rolled a 20 pound stone against the door.",
  '"I have added your name to the map," the scribe says.',
  "I have changed my mind about the map.",
  "The old map has been set on fire.",
  "Your memory has been stirred.",
  "A line has been added to the song.",
  // No choices.
  "Where do you go?",
  "She packs:\n- a rope\n- a lamp",
  "Who is there?\n- Only the wind.\nYou go on.",
];

// Vitest spreads a row over the parameters, so the sentence becomes the title and the rest
// parameter gathers the expected findings.
test.each(CAUGHT)("%s", (text, ...caught) => {
  // Compares length, order and content, so a finding too many fails just as a missing one does.
  expect(caughtIn(text)).toEqual(caught);
});

test.each(NOTHING)("nothing is caught in: %s", (text) => {
  // An empty list means that every net run by caughtIn stayed silent, not just the one the
  // sentence was written for.
  expect(caughtIn(text)).toEqual([]);
});

/** Coin and hit points as most stories tell them: "You pay the smith five gold." */
const spelled = (text: string): string =>
  text.replace(
    /(?<![\d,.+])(\d+)(?= (?:gp|gold|silver|copper|hit points|cold damage|damage))/g,
    (digits) => NUMBER_WORDS[Number(digits) - 1] ?? digits,
  );

/**
 * Wraps each silent sentence in a row of its own. Such a row leaves the rest parameter below
 * empty, so one test can serve both tables.
 */
const ALL = [...CAUGHT, ...NOTHING.map((text): [string] => [text])];

// Leaves out sentences that spelling doesn't change, as they would only repeat the tests above.
// "You pay 1,200 gp for the house" is one of them: the 1 isn't followed by a coin, and the 200
// comes after a comma, which the pattern refuses. A number past the end of the word list also
// keeps its digits. "12 silver arrows" does match, because silver is among the words looked for,
// so that count is tried in words too.
test.each(ALL.filter(([text]) => spelled(text) !== text))(
  "the same is caught with its numbers in words: %s",
  (text, ...caught) => {
    // The expected strings keep their digits: "You pay the smith five gold." must still give "gold
    // -5", so the nets have to turn the words back into numbers.
    expect(caughtIn(spelled(text))).toEqual(caught);
  },
);

/** The update holds it already. */
const TOLD: [text: string, update: Loose][] = [
  ["You pay the smith 5 gold.", { gold: [{ desc: "Smith", change: -5 }] }],
  ["You pay the smith 5 gold.", { heroes: { Posy: {} } }],
  ["You scoop the 15 gp from the strongbox into your purse.", { moveGold: { gp: 15 } }],
  ["The arrow hits you for 6 damage.", { character: { hp: 3 } }],
  ["The arrow hits you for 6 damage.", { combat: { damage: { name: "Posy", amount: 6 } } }],
  ["You sleep well and regain 7 hit points.", { rest: "long" }],
  ["I hide my longsword under the bed.", { move: [{ itemId: "EQ-001", to: "Bed" }] }],
  ["I hide my longsword under the bed.", { items: [{ id: "?", name: "longsword", qty: -1 }] }],
];

// The same sentences are caught, or would be, with an empty update. In the longsword rows
// itemCheck turns the update into lower-case JSON and looks for the id or the name: the first
// holds "eq-001", the second holds "longsword", and either is enough. The update needn't repeat
// the amount: an entry for Posy under heroes is expected to silence the 5 gold, and a long rest
// the 7 hit points.
test.each(TOLD)("nothing twice: %s %o", (text, update) => {
  expect(caughtIn(text, update)).toEqual([]);
});

/**
 * Each request lists only the fields that matter to its row, but the number of requests is exact.
 * Asking twice for Stealth in one text gives one request, and of four different skills only the
 * first three come back. A name counts when its bearer is told to roll, as in "Bram, make a
 * Stealth check", and not when it is merely mentioned, as in "While Bram talks". Two skills to
 * choose from come as one request, "Acrobatics or Athletics", whatever their order in the sentence
 * above.
 */
const ASKED: [text: string, ...requests: Partial<RollRequest>[]][] = [
  ["Make a DC 13 Stealth check.", { label: "Stealth", skill: "Stealth", dc: 13 }],
  ["**Roll Perception** to spot it.", { label: "Perception", skill: "Perception" }],
  ["Make a Wisdom (Perception) check (DC 12).", { skill: "Perception", dc: 12 }],
  ["Give me an Athletics or Acrobatics check!", { skill: "Acrobatics or Athletics" }],
  ["Could you give me a Sleight of Hand check?", { skill: "Sleight of Hand" }],
  ["The floor gives way: roll a Dexterity saving throw.", { label: "DEX save", save: "DEX" }],
  ["You need to roll a DEX save", { label: "DEX save", save: "DEX" }],
  ["I need a Strength check from you.", { label: "STR check", ability: "STR" }],
  ["Make a death saving throw.", { label: "Death save", death: true }],
  ["Roll initiative!", { label: "Initiative", expr: "1d20+2" }],
  [
    "Roll initiative for Posy and Bram.",
    { label: "Posy: Initiative", hero: "Posy", expr: "1d20+2" },
    { label: "Bram: Initiative", hero: "Bram Oak", expr: "1d20+0" },
  ],
  ["Bram, make a Stealth check.", { label: "Bram: Stealth", hero: "Bram Oak" }],
  ["Bram must make a Stealth check.", { label: "Bram: Stealth", hero: "Bram Oak" }],
  ["While Bram talks, make a Stealth check.", { label: "Stealth" }],
  ["In initiative order, roll your attack.", { label: "Longsword attack", attack: "Longsword" }],
  ["You must succeed on a DC 12 Constitution saving throw.", { save: "CON", dc: 12 }],
  [
    "Posy, roll Nature; Bram, go ahead, make that Stealth check.",
    { hero: "Posy" },
    { hero: "Bram Oak" },
  ],
  ["Roll to hit with your light crossbow.", { attack: "Light crossbow" }],
  ["Roll damage for your light crossbow.", { label: "Light crossbow damage", damage: true }],
  ["Roll for damage.", { label: "Longsword damage", attack: "Longsword", damage: true }],
  ["Roll 1d8+3 for damage.", { label: "Longsword damage", attack: "Longsword", damage: true }],
  ["The flames catch you: roll 2d6 fire damage.", { label: "Fire damage", expr: "2d6" }],
  ["Roll 1d20+5 for Stealth.", { label: "Stealth", skill: "Stealth" }],
  ["Now roll 2d4+2 for healing.", { label: "Healing", expr: "2d4+2" }],
  [
    "Roll your Longsword damage and Sneak Attack damage.",
    { label: "Longsword damage", damage: true },
    { label: "Sneak Attack damage", expr: "3d6" },
  ],
  ["Make a DC 13 Stealth check. Quick, roll Stealth!", { label: "Stealth", dc: 13 }],
  [
    "Roll Stealth. Roll Nature. Roll Arcana. Roll History.",
    { skill: "Stealth" },
    { skill: "Nature" },
    { skill: "Arcana" },
  ],
];

test.each(ASKED)("%s", (text, ...requests) => {
  // The sentence goes straight to the net and isn't put into the saga, so the turns are those that
  // the fixture left.
  const found = detectRolls(here(), text);
  expect(found).toHaveLength(requests.length);
  expect(found).toMatchObject(requests);
  // A partial match overlooks extra fields, so a request wrongly tied to a hero would pass the
  // line before. This looks at the first request only, and relies on each row having at least one.
  if (!requests[0]!.hero) expect(found[0]!.hero).toBeUndefined();
});

/**
 * Starts with 9 of 9 hit points, so the foe isn't out of the fight before the story is told. The
 * armor class is the one value that the cases vary, as it decides whether an attack roll hits.
 */
const foe = (name: string, ac: number): Combatant => ({
  id: name,
  name,
  ac,
  hp: 9,
  maxHp: 9,
  init: 1,
  initBonus: 0,
  conditions: [],
});

/** A fight with these foes, in which the players have just sent these rolls. */
function fight(foes: Combatant[], ...rolls: Partial<RollRequest>[]): void {
  const moment = { at: 0, day: 1, time: "8:00 a.m." };
  // The defaults come before the spread, so a case can replace them. Passing attack as undefined
  // counts as replacing: that is how a skill check or falling damage loses its Longsword.
  const asked = rolls.map((roll) => ({ done: true, attack: "Longsword", ...roll }));
  // With no foes given the fight is still active, only its list is empty. Those rows therefore
  // test a blow at something that isn't a combatant, not a blow outside combat.
  Object.assign(core.get().combat, { active: true, list: foes });
  // This is the shape that lastRolls looks for: the newest turn holds results, and the nearest
  // reply before it has rollsSent. Both turns carry the same moment, so their order in the array
  // is all that tells which came first. A roll also needs a total, which each case has to supply,
  // or it doesn't count as made.
  core.get().saga.turns = [
    { ...moment, id: "T1", role: "gm", text: "Roll!", rolls: asked, rollsSent: true },
    { ...moment, id: "T2", role: "roll", text: "[ROLL RESULTS]" },
  ];
}

/**
 * Armor 12 and 15 leave room for a total of 14, which hits the rat and misses the knight. Both
 * objects are shared by all fights and put into the combat list as they are, so a net that changed
 * one would spoil later cases.
 */
const RAT = foe("Rat", 12);
const KNIGHT = foe("Knight", 15);

test("a roll that was just made is asked for again only in so many words", () => {
  // Taking the attack away makes this a plain skill check, and the total marks it as rolled.
  fight([], { attack: undefined, skill: "Stealth", total: 15 });
  // Here the story only repeats the request that has just been answered, so asking again would
  // make the player roll twice. The word "another" in the next sentence is what makes it a new
  // request.
  expect(detectRolls(here(), "Quick, make a Stealth check, and you are past him.")).toEqual([]);
  expect(detectRolls(here(), "Make another Stealth check.")).toHaveLength(1);
});

// Damage is asked for when the attack hit and the target is clear. Against the rat's armor of 12 a
// total of 14 hits and 11 misses, but the die itself comes first: a natural 20 hits with 11, and a
// natural 1 misses with 25. With two foes the story has to tell whom the blow met, so the same 14
// counts for the rat and not for the knight, whose armor is 15.
test.each<[foes: Combatant[], roll: Partial<RollRequest>, story: string, isAsked: boolean]>([
  [[RAT], { total: 14, nat: 9 }, "You hit the rat.", true],
  [[RAT, KNIGHT], { total: 14, nat: 9 }, "You hit the rat.", true],
  [[RAT, KNIGHT], { total: 14, nat: 9 }, "Your blade glances off the knight's shield.", false],
  [[RAT], { total: 11, nat: 6 }, "The rat squeals.", false],
  [[RAT], { total: 11, nat: 20 }, "The rat squeals.", true],
  [[RAT], { total: 25, nat: 1 }, "The rat squeals.", false],
  [[], { total: 14, nat: 9 }, "The straw doll shakes.", false],
])("damage after a hit: %o %o %s", (foes, roll, story, isAsked) => {
  fight(foes, roll);
  // The roll names neither a hero nor a rollerId, yet the request must name Posy, the hero whose
  // view is used.
  const asked = { label: "Longsword damage", attack: "Longsword", damage: true, hero: "Posy" };
  const found = missingDamage(here(), {}, story);
  // An exact comparison: apart from undefined fields, the request may hold nothing beyond these
  // and done set to false.
  expect(found).toEqual(isAsked ? [{ ...asked, done: false }] : []);
  // Runs for every row, also for those where the blow hit: once the update records an outcome of
  // the fight, no damage may be asked for.
  expect(missingDamage(here(), { combat: { defeated: "Rat" } }, story)).toEqual([]);
});

// A row without a name expects nothing to be proposed. A lone foe takes the 7 damage even if the
// story says only "It squeals", whereas with two foes one must be named. Nothing is proposed
// either when the rat resists half, since 7 is then no longer the amount, when the damage came
// from a fall and not from an attack, or when there is no foe to take it.
test.each<[foes: Combatant[], roll: Partial<RollRequest>, story: string, name?: string]>([
  [[RAT], { total: 7, damage: true }, "It squeals.", "Rat"],
  [[RAT, KNIGHT], { total: 7, damage: true }, "The knight reels.", "Knight"],
  [[RAT, KNIGHT], { total: 7, damage: true }, "It reels."],
  [[RAT], { total: 7, damage: true }, "The rat resists half of it."],
  [[RAT], { total: 7, attack: undefined, label: "Falling damage" }, "You land hard."],
  [[], { total: 7, damage: true }, "Splinters fly."],
])("rolled damage reaches the one it can belong to: %o %o %s", (foes, roll, story, name) => {
  fight(foes, roll);
  const found = unrecordedDamage(here(), {}, story);
  // Without a name the expected value is undefined, so the net has to return undefined and not an
  // empty proposal.
  expect(found).toEqual(name && { name, amount: 7, by: "Posy's Longsword" });
});

/**
 * Beginnings of phrases that the nets look for, and single characters such as a digit, a quotation
 * mark or a space. Repeated without ever being completed, they make a pattern with nested or
 * overlapping repeats try very many ways to match before it gives up. A new pattern in a net
 * deserves its own opening words here.
 */
const WORDS = [
  "a ",
  "you pay ",
  "1,",
  "9",
  "roll ",
  "and roll a ",
  "'a ",
  "“",
  "- ",
  " ",
  "you take all ",
  "I drop the ",
  "your sheet ",
  "I've added ",
];

// The title uses %j because it prints the string in quotes, which keeps a lone space visible.
test.each(WORDS)("forty thousand letters of %j don't hold up the page", (words) => {
  // The repeat count is cut to a whole number: 13 letters go into 40,000 about 3,076.9 times, so
  // "you take all " is repeated 3,076 times and gives 39,988 letters.
  const text = words.repeat(40_000 / words.length);
  // The text is tried twice in one call, once closed by a question mark and once running on to the
  // end of the input, as a pattern may fail differently at each. No time is measured here, so
  // slowness fails the test only through the runner's own timeout. The empty result also shows
  // that no half phrase is taken for a finding.
  expect(caughtIn(`${text}?\n${text}`)).toEqual([]);
});
