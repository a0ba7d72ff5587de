/*
 * Checks which blows told in a story cost a hero hit points and which don't. The tables send one
 * story at a time through harmIn to damageTold, with Posy as the "you" of the story and Bram Oak
 * beside her. The last two tests go through hear, and so through record, to see what a whole reply
 * does to the stored hit points, its warnings and undo. Every test starts from the game that
 * beforeEach sets up, so a rename or a shield doesn't carry over.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import type { GameMasterTurn } from "../../campaign/record";
import { core } from "../../rules/core";
import { record } from "../recording/record";
import { damageTold } from "./hero-damage";

beforeEach(() => {
  play("Posy", "Bram Oak");
});

/**
 * A row is a story and then the harm it must give, as name and amount. A hero struck twice keeps
 * the first blow, so 6 and then 2 gives "Posy 6". Damage types within one blow add up, 2 piercing
 * plus 4 poison to 6, and a blow that catches both heroes costs each the full number.
 */
const HURT: [story: string, ...harm: string[]][] = [
  ["The rat lunges at Posy. Its teeth catch her for 4 piercing damage.", "Posy 4"],
  ["The arrow hits you for 6 damage.", "Posy 6"],
  ["The arrow hits you for **6 damage**!", "Posy 6"],
  ["[[Guard]] Run!\nA dart strikes Bram for 3 points of damage.", "Bram Oak 3"],
  ["Bram takes 5 fire damage from the blast. You take 7 damage.", "Bram Oak 5", "Posy 7"],
  ["The trap hits you for 6 damage. It hits you again for 2 damage.", "Posy 6"],
  ["You hit the goblin for 5 damage, and it bites you for 3 damage.", "Posy 3"],
  ["The ogre's club slams into your left shoulder for 9 bludgeoning damage.", "Posy 9"],
  ["You stumble back and take 6 damage.", "Posy 6"],
  ["Bram throws himself aside but still takes 3 cold damage.", "Bram Oak 3"],
  ["The blast catches you and Bram for 7 fire damage.", "Posy 7", "Bram Oak 7"],
  ["Bram Oak is struck in the chest for 8 damage.", "Bram Oak 8"],
  ["The wolf sinks its teeth into Bram's arm, dealing 5 piercing damage.", "Bram Oak 5"],
  ["The snake bites you for 2 piercing damage plus 4 poison damage.", "Posy 6"],
  ["The acid deals 4 damage to you.", "Posy 4"],
  ["The trap snaps shut, and you take 4 piercing damage.", "Posy 4"],
  ['"Got you!" The bandit\'s knife slashes across your ribs for 5 damage.', "Posy 5"],
  ["With a crack the ice gives way. You fall hard and take 3 cold damage.", "Posy 3"],
  ["The ogre's club comes down on Bram for 11 bludgeoning damage, and he drops.", "Bram Oak 11"],
  ["The ghoul's claws tear through your padded sleeve, dealing 6 slashing damage.", "Posy 6"],
  ["The wolf leaps, raking you for 6 damage.", "Posy 6"],
  ["Its claws rake your chest: 6 slashing damage.", "Posy 6"],
  ["The vampire drains you and you lose 6 hit points.", "Posy 6"],
  ["The floor gives way and you fall ten feet, taking 4 bludgeoning damage.", "Posy 4"],
  ["The cold takes you and you take 4 cold damage.", "Posy 4"],
  ["The arrow hits you and you take 6 piercing damage.", "Posy 6"],
  ["The arrow hits Bram and he staggers; you take 2 damage from the splinters.", "Posy 2"],
  ["The dart hits you and deals 3 damage.", "Posy 3"],
  ["Fire washes over you and you take 6 fire damage.", "Posy 6"],
  ["Pain explodes in your arm and you take 4 damage.", "Posy 4"],
  ["Before you can react, the blade cuts you for 5 damage.", "Posy 5"],
  ["You try to dodge but take 6 damage.", "Posy 6"],
  ["You can't stop it: the spear hits you for 7 damage.", "Posy 7"],
  ["Bram and you take 3 damage.", "Posy 3", "Bram Oak 3"],
  ["Fire rains on all; you and Bram take 4 fire damage.", "Posy 4", "Bram Oak 4"],
  ["The spider bites you; you take 4 damage.", "Posy 4"],
  ["The bolt strikes you in the shoulder with a wet crunch for 5 damage.", "Posy 5"],
];

/** What a story says of damage without hurting a hero now. */
const HARMLESS = [
  // The heroes' own blows.
  "You swing your longsword. It hits the goblin for 5 damage.",
  "With a roar you bring the axe down, and it bites into the troll for 9 slashing damage.",
  "Posy swings. The blade bites for 6 damage.",
  "You strike hard and deal 6 damage.",
  "Your blade hits. Then you deal 6 damage.",
  "You are hitting hard for 6 damage!",
  "Your arrow catches the wolf at the throat for 7 damage.",
  "The wolf leaps at you. Your spear takes it in the chest for 8 piercing damage.",
  "Bram's hammer lands on the skeleton beside you for 9 damage.",
  "You drive your knee into the bandit for 3 bludgeoning damage.",
  "You hit the goblin with your fist for 2 damage.",
  "The goblin hits you, but your riposte deals 6 damage.",
  "The wolf that bit you takes 6 damage.",
  "Posy watches the witch. The bolt hits her for 5 damage.",
  "You watch the goblin fall and take 6 damage.",
  "Your firebolt explodes around the rats for 10 fire damage.",
  "The mine cart strikes your foe for 12 damage.",
  "The bandit lunges at Posy. She hits him for 6 damage.",
  "The wolf lunges at Bram. Your arrow hits him for 6 damage.",
  "You roar and the goblin takes 5 psychic damage.",
  "You shove the goblins, who fall and take 3 damage.",
  "As it lunges at you, your spear catches it for 8 piercing damage.",
  "You tear through his armor for 7 slashing damage.",
  "You hit the goblin and it takes 6 damage.",
  "You push the goblin and it falls and takes 3 damage.",
  "The arrow hits you and the goblin takes 6 damage.",
  "Bram pushes the goblin and it falls and takes 3 damage.",
  "Bram kicks the goblin and it takes 4 damage.",
  "You cut the rope and the cage falls on the ogre for 9 damage.",
  "You parry and deal 6 damage.",
  "You throw yourself at him and take him down for 5 damage.",
  "The skeleton takes your sword in the ribs for 8 damage.",
  "The trap would have dealt 10 damage to you, but you roll clear.",
  "The goblin you wounded takes 3 damage from the fire.",
  "In the smoke the wolf biting Bram takes 6 damage.",
  "The ogre loses 6 hit points.",
  "The ogre swings at you and your spear deals it 7 damage.",
  // Their blows against what has struck a hero, or is about to.
  "Bram's mace hits the ghoul clawing at you for 6 damage.",
  "You cut into the spider biting you for 8 damage.",
  "You hack at the vine crushing your ribs for 7 slashing damage.",
  "You hit the rat that bit you for 4 damage.",
  "Your arrow drops the archer who shot Bram for 7 damage.",
  "The spear that hit you clatters down; Bram picks it up and deals 6 damage with it.",
  // Other people's and other things' damage.
  "The goblin takes 7 damage from your longsword.",
  "The wolves beside Bram take 6 damage.",
  "The goblins behind you are hit for 6 damage.",
  "The guard beside you is struck for 4 damage.",
  "Everyone but you takes 6 damage.",
  "Everyone but Bram takes 6 damage.",
  "The spider biting Bram takes 8 damage.",
  "The guard beside Bram takes 6 damage.",
  "Your armor takes 6 damage.",
  "The arrow meant for you hits the door for 6 damage.",
  "The arrow hits your shield for 6 damage.",
  "The bear claws your horse for 8 damage.",
  "The bolt hits Bram's mule for 5 damage.",
  "The two ogres brawl; one hits the other for 11 damage while you watch.",
  "The storm does 40 damage to the roof above you.",
  // Threats, rules and what might happen.
  "On a failure you take 6 damage.",
  "If the dart hits you, you take 3 damage.",
  "Touch it and you take 6 damage.",
  "Open the door and you take 6 damage.",
  "Step closer and take 6 damage.",
  "You know that the trap deals 6 damage.",
  "One more step, and you take 10 fire damage.",
  "The trap could hit you for 12 damage.",
  "You take 4 fire damage each turn in the smoke.",
  "The ogre tries to hit you for 9 damage and misses.",
  '"I will hit you for 6 damage," he growls.',
  "“You take 6 damage,” the boy shouts, playing dragon.",
  "'The door hits you for 6 damage,' he laughs.",
  "Do you take 6 damage, or does Bram?",
  // What is past, dreamed or told in jest.
  "The old wound aches where the spear hit you for 9 damage last winter.",
  "You remember the fall: you take 12 damage in every dream of it.",
  "The bard jokes that the soup hits you for 6 damage.",
  "The goblin has hit you for 6 damage so far.",
  "Earlier the trap hit you for 5 damage.",
  // Softened: the figure isn't what the hero loses.
  "You take 8 fire damage, halved by your cloak.",
  "The flame hits you for 8 damage. Your resistance makes it 4.",
  // No blow at all.
  "The ogre hits you for 90 damage.",
  "The arrow does not hit you for 6 damage.",
  "You notice 6 damage marks on the door that hit you.",
  "The scroll deals 6 damage, you read.",
  "The smith asks you for 6 gold to mend the damage.",
  "The bow in your hands deals 6 damage.",
];

/** Told in the update already, or in numbers that are a foe's. */
const SENT: [story: string, update: object][] = [
  ["The arrow hits you for 6 damage.", { character: { hp: { cur: 3 } } }],
  ["Claws rake Bram for 6 damage.", { heroes: { "bram oak": { character: { hp: 3 } } } }],
  ["Claws rake Bram for 6 damage.", { heroes: { Bram: { character: { hp: 3 } } } }],
  ["The arrow hits you for 6 damage.", { combat: { damage: [{ name: "Rat", amount: 6 }] } }],
  ["The arrow hits you for 6 damage.", { combat: { actions: { by: "Rat", damage: 6 } } }],
  ["The rat bites you for 6 damage.", { combat: { damage: { name: "Posy", amount: 3 } } }],
];

/**
 * Passes no owner, so damageTold takes the active hero as the one acting, and "you" means Posy.
 * Flattening to strings such as "Posy 6" keeps the hero's id and the active flag out of the
 * comparison.
 */
const harmIn = (story: string, update: object = {}): string[] =>
  damageTold(story, { ...update }).map(({ name, amount }) => `${name} ${amount}`);

test.each(HURT)("%s", (story, ...harm) => {
  // Both sides are sorted because the order of the heroes is not what is tested: damageTold lists
  // them as it comes upon their blows.
  expect(harmIn(story).sort()).toEqual(harm.sort());
});

// The empty list is expected, so a single false match fails the row. Many rows differ from the
// table above only in who struck whom, or in a word such as "could", "if" or "halved". The blow of
// 90 is ruled out by size: 12 hit points at most plus the 20 of BEYOND_LIFE make 32, and more than
// that is taken for a tale.
test.each(HARMLESS)("nobody is hurt by: %s", (story) => {
  expect(harmIn(story)).toEqual([]);
});

// Two guards are tried here. Hit points sent for a hero rule that hero out, whether the key is the
// full name in lower case or just "Bram". Recorded blows rule out by number, so the Rat's 6 hides
// Posy's 6, and by target, so Posy's recorded 3 hides the told 6. Two rows give a lone object
// where a list could stand.
test.each(SENT)("nothing twice: %s %o", (story, update) => {
  expect(harmIn(story, update)).toEqual([]);
});

// No clock is read: a pattern that backtracks over the long row shows itself by a run that drags
// on. At this length even quadratic work is felt, since "a " alone makes 40,000 characters, and
// pairing every start with every later end would take some 800 million tries. The title uses %j so
// that the trailing space stays visible.
test.each(["a ", "you take ", "hits you in ", "<you>", "claws the blade ", "and, ", "'", "6 "])(
  "twenty thousand %j don't hold up the page",
  (words) => {
    expect(harmIn(`${words.repeat(20_000)} 6 damage`)).toEqual([]);
  },
);

/** Models that lose their thread write such rows; a pattern that can read them in two ways never ends. */
test.each(["finally ", "with ", "and with "])("sixty %j don't hold up the page", (words) => {
  // Sixty words are enough because this cost would double with each one: two readings per word
  // make 2 to the 60th ways, about 10 to the 18th. Here the row stands between a subject and a
  // blow; the line below runs it straight into the number.
  expect(harmIn(`The rat growls and ${words.repeat(60)} you take 6 damage`)).toEqual([]);
  expect(harmIn(`${words.repeat(60)} 6 damage`)).toEqual([]);
});

test("a hero whose name begins with an everyday word is not hurt by that word", () => {
  // Heroes also go by their first name alone, as Bram does in the tables, and here that would be
  // "Your".
  core.commit("Rename", ({ character }) => {
    character.name = "Your Grace";
  });
  expect(harmIn("Your blow hits the goblin. Your axe takes 6 damage.")).toEqual([]);
  // The full name must still be found. Without this line, a hero whom no story could name any more
  // would pass the test too.
  expect(harmIn("The goblin stabs Your Grace for 6 damage.")).toEqual(["Your Grace 6"]);
});

/**
 * Records a raw reply as H-001, who is Posy, and hands back the finished turn. The tests here look
 * at neither ms nor usage.
 */
const hear = (text: string): GameMasterTurn =>
  record(text, { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } })!;

test("the blow is the reply's own change: temporary hit points go first, and undo heals it", () => {
  // A step of its own before the reply, so that the undo below can show that it takes back the
  // blow and leaves the shield.
  core.commit("Shield", ({ character }) => {
    character.tempHp = 5;
  });
  const turn = hear("The arrow hits you for 6 damage.");
  // Posy starts at 9 of 12 hit points. The blow of 6 uses up the 5 temporary ones, and the
  // remaining 1 brings 9 down to 8.
  expect(core.get().character).toMatchObject({ tempHp: 0, hp: { cur: 8 } });
  // The changes line gives the whole blow, −6, beside the hit points left, though only 1 came off
  // them. It comes from applying the heroDamage key, while the warning is pushed by the net
  // itself. The entry is active because the reply belongs to Posy.
  expect(turn).toMatchObject({
    changes: ["Posy −6 HP (8/12)"],
    warnings: ["Posy −6 HP (from the story). Undo takes it back."],
    appHeroDamage: [{ heroId: "H-001", name: "Posy", amount: 6, active: true }],
  });
  // The reply is bare text without a summary, so the net's own fills the label. A summary sent by
  // the Game Master would have been kept.
  expect(core.undo()).toBe("GM: App recorded damage to Posy");
  expect(core.get().character).toMatchObject({ tempHp: 5, hp: { cur: 9 } });
});

test("hit points that the Game Master sends are stored as sent", () => {
  // The shield makes double counting visible: had the told 6 been booked as well, the temporary
  // hit points would no longer be 5.
  core.commit("Shield", ({ character }) => {
    character.tempHp = 5;
  });
  // The update sets the hit points of the hero who was struck, so the net leaves the told blow out
  // and 3 is stored as it came.
  hear(replyWith({ character: { hp: { cur: 3 } } }, "The arrow hits you for 6 damage."));
  expect(core.get().character).toMatchObject({ tempHp: 5, hp: { cur: 3 } });
});
