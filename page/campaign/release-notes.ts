/*
 * Holds the list of what each version brought players and hands it out in two ways: as an export,
 * and as a property of the shared `TW` object. The top entry takes its version and release from
 * `./release`, so it follows whatever those constants say. The older entries, patches 81 down to
 * 33, go through a small helper that builds their version text and drops an empty release. All of
 * this happens once, while the module loads: the array is built first and then put on `TW`, so
 * code that reads it from there depends on this module having run.
 */
import { TW } from "../tw";
import { RELEASE, VERSION } from "./release";

/** What one version brought, in words for players. */
export interface ReleaseNotes {
  /** Chooses the entries that a player missed; never shown. */
  version: string;
  /**
   * Absent, not empty, on entries that were given no release word, so a reader has to allow for
   * `undefined`. It doesn't identify an entry either: patches 56 and 54 both carry "Alpha 0.25",
   * and patch 55 between them carries none. Tell entries apart by `version`.
   */
  release?: string;
  /** "Nov 3". */
  date?: string;
  /**
   * One string for each separate note, in the order in which they were written. The type allows an
   * empty list, so nothing here makes sure that an entry says something. `readonly` holds for the
   * type checker only: the array isn't frozen at run time.
   */
  notes: readonly string[];
}

/**
 * Builds one older entry: `version(81, "Oct 26", "0.50", ...)` gives version "2.6.81" and release
 * "Alpha 0.50". An empty release is falsy, so the spread gets an empty string, which adds no key
 * at all. The "" still has to be written in the call: everything after the third argument is a
 * note, and all of them are plain strings, so leaving it out would turn the first note into the
 * release without a type error. The newest entry is written out by hand because `VERSION` and
 * `RELEASE` go in as they stand, without these prefixes.
 */
const version = (patch: number, date: string, release: string, ...notes: string[]) => ({
  version: `2.6.${patch}`,
  date,
  ...(release && { release: `Alpha ${release}` }),
  notes,
});

/**
 * Newest first. Every version gets an entry of its own before it ships, and a note is written
 * when what it tells of is built.
 */
export const WHATS_NEW_LOG: readonly ReleaseNotes[] = [
  {
    version: VERSION,
    release: RELEASE,
    date: "Nov 3",
    notes: [
      "Test report: the button at the top of every screen asks what happened and adds what helps to find the cause. You see every word of it, and can change it, before anything is sent.",
      "Sign-in tokens, keys and the name of your home folder are taken out of a test report before you see it.",
      "A report can be sent to the team, copied, or saved as a text file.",
    ],
  },
  version(
    81,
    "Oct 26",
    "0.50",
    "Accounts: create one with a username of your own. It stands at the top of the app, and a click copies it.",
    "Forgot your password? Ask for a code by email and choose a new one.",
    "No connection? Your campaigns are on this device, and everything but the Game Master goes on without one.",
  ),
  version(
    80,
    "Oct 21",
    "0.49",
    "Seven colour themes: Settings → Look & play → App theme. Buttons, lines and glows all follow.",
    "My colour: pick any colour at all, and the app mixes a whole theme from it that stays easy to read.",
  ),
  version(
    79,
    "Oct 20",
    "0.48",
    "Your own background: upload any picture, and darken it until the page reads well on top of it.",
    "A picture that is too large to be kept is refused, and your old background stays.",
  ),
  version(
    78,
    "Oct 18",
    "0.47",
    "Page width: drag either edge of the page wider or narrower; a double click brings back the normal width.",
    "Full screen: a button in Settings fills the whole monitor with the game.",
  ),
  version(
    77,
    "Oct 17",
    "0.46",
    "Settings have pages now, and the app remembers the one you were on until you close it.",
    "Story text size: four sizes for the story, from small to extra large.",
  ),
  version(
    76,
    "Oct 17",
    "0.45",
    "On a phone: big buttons at the foot of the screen lead to the story, and More to everything else.",
    "On a phone, long lists begin with their first rows and open whole with one tap.",
  ),
  version(
    75,
    "Oct 17",
    "0.44",
    "The Hub: your hero, the day, where the story left off and what happened lately, all on one screen.",
    "Getting started: a new campaign shows its first steps on the Hub until you have done or hidden them.",
  ),
  version(
    74,
    "Oct 17",
    "0.43",
    "Floating embers drift behind the screens. They rest when your system asks for less movement, and Settings turns them off.",
  ),
  version(
    73,
    "Oct 16",
    "0.42",
    "Suggestions: the Game Master ends a reply with a few things you might do. Press one, or write your own.",
    "Quick moves: buttons under the story let you look around, check your gear or just go on.",
  ),
  version(
    72,
    "Oct 16",
    "0.41",
    "Send next: type your next move while the Game Master is still writing. It goes in right after.",
  ),
  version(
    71,
    "Oct 16",
    "0.40",
    "Not what you hoped for? Have the newest reply written again. All that it changed is taken back first.",
    "Stop: end a reply that leads nowhere, and say what you want another way.",
  ),
  version(
    70,
    "Oct 15",
    "0.39",
    "Every reply lists what it changed on your sheet, and Undo takes the newest one back on the spot.",
    "The same changes never count twice, even when the Game Master sends them again.",
  ),
  version(
    69,
    "Oct 15",
    "0.38",
    "When the connection breaks off before the Game Master has begun to answer, the app tries again by itself.",
    "When it breaks off in the middle of a reply, the words you have read stay in the story.",
    "When a reply fails, the story says why, and Try again sends your move once more.",
  ),
  version(
    68,
    "Oct 15",
    "0.37",
    "Roll buttons: when the Game Master asks for a check, a save or an attack, press Roll. The bonus comes from your sheet.",
    "The results go back to the Game Master by themselves once every roll is made.",
  ),
  version(
    67,
    "Oct 15",
    "0.36",
    "Roll a check: pick any skill, save, ability or attack yourself, with a difficulty and advantage if you like.",
  ),
  version(
    66,
    "Oct 15",
    "0.35",
    "Dice tray: press the d20 in the corner or the R key, on any screen.",
    "The tray keeps a history of your rolls, with a star for a natural 20 and a cross for a natural 1.",
  ),
  version(
    65,
    "Oct 15",
    "0.34",
    "Any dice you like: type 2d6+3 or 1d20+5 into the dice tray.",
    "Advantage and disadvantage: choose one in the tray for your next d20. It goes back to normal by itself.",
  ),
  version(
    64,
    "Oct 15",
    "0.33",
    "Real dice: every number comes from your device's secure source of chance. The Game Master never rolls for you.",
  ),
  version(
    63,
    "Oct 15",
    "0.32",
    "Lucky heroes throw a natural 1 again, once, and the tray shows both numbers.",
  ),
  version(
    62,
    "Oct 15",
    "0.31",
    "Fights: the Game Master brings the foes into the order of the fight, and their hit points are kept.",
    "When a fight is over, its experience is shared among those who took part.",
  ),
  version(
    61,
    "Oct 15",
    "0.30",
    "Companions: someone you meet can join you in the story, with a full sheet of their own.",
    "Each hero of a party has their own gear, gold and experience.",
  ),
  version(
    60,
    "Oct 15",
    "0.29",
    "Gifts: hand an item to another hero in the story, and it moves from one sheet to the other.",
  ),
  version(
    59,
    "Oct 14",
    "0.28",
    "Rests: lie down in the story, and hit points, hit dice and spent features come back as the rules have it, while the clock moves on.",
  ),
  version(
    58,
    "Oct 14",
    "0.27",
    "Experience: the Hub shows how far it is to the next level, and a line at the top tells you when you are there.",
  ),
  version(
    57,
    "Oct 14",
    "0.26",
    "Down at 0 hit points: the line at the top shows how the death saves of your hero stand.",
  ),
  version(
    56,
    "Oct 14",
    "0.25",
    "Exhaustion and every other condition stand on the sheet, and rolls take them into account.",
  ),
  version(
    55,
    "Oct 14",
    "",
    "Campaign clock: click the day at the top to let time pass, or to set the day and the hour.",
    "A note about what happened meanwhile can go into the journal with the same press.",
  ),
  version(
    54,
    "Oct 14",
    "0.25",
    "World memory: the Game Master remembers the places and people you met, and what became of them.",
  ),
  version(
    53,
    "Oct 14",
    "",
    "Long stories: the app keeps a summary of what happened long ago, so that the Game Master forgets nothing that matters.",
  ),
  version(
    52,
    "Oct 14",
    "",
    "The story appears as it is written: no waiting for the whole reply.",
    "Look away while the Game Master writes: a star in the window's title tells you that the reply is there.",
  ),
  version(
    51,
    "Oct 14",
    "",
    "Practice Game Master: on a server without a Game Master, canned replies let you try the Story screen.",
  ),
  version(
    50,
    "Oct 14",
    "",
    "Quests: what you agree to in the story is written down with its pay and its deadline, and the Game Master keeps them in mind.",
  ),
  version(
    49,
    "Oct 13",
    "",
    "Gold ledger: every coin you earn or spend is written down, and your purse is always the sum of it.",
    "Prices in copper, silver and gold are counted exactly and shown as coins.",
  ),
  version(
    48,
    "Oct 13",
    "",
    "Items: what you find, use up or leave behind is counted, and a line at the top warns when a count falls below zero.",
  ),
  version(47, "Oct 13", "", "Journal: the days of your campaign, written down as they happen."),
  version(
    46,
    "Oct 13",
    "",
    "What needs you now stands at the top of every screen: low hit points, a new level, gear waiting to be reclaimed.",
  ),
  version(
    45,
    "Oct 13",
    "",
    "Undo: take back up to 25 steps, one at a time, with the arrow at the top or Ctrl+Z.",
  ),
  version(44, "Oct 13", "", "The keys 1 to 9 switch between the screens."),
  version(
    43,
    "Oct 13",
    "",
    "Several campaigns: each has a tab of its own at the top, and one click opens it where you left off.",
    "Drag the tabs into the order you like.",
  ),
  version(
    42,
    "Oct 13",
    "",
    "Copy a campaign to try another road without losing the first.",
    "Rename a campaign as often as you like.",
  ),
  version(
    41,
    "Oct 13",
    "",
    "Deleting a campaign asks first, and keeps a last copy of it on this device.",
  ),
  version(
    40,
    "Oct 13",
    "",
    "Every change saves by itself. A sign at the top says so, and says just as plainly when a save did not work.",
  ),
  version(
    39,
    "Oct 13",
    "",
    "A save that can't be read is never written over: the app keeps it, tells you, and lets you download it.",
  ),
  version(
    38,
    "Oct 13",
    "",
    "A damaged campaign list repairs itself from the campaigns that are there.",
  ),
  version(
    37,
    "Oct 13",
    "",
    "Long campaigns have room: in the browser they are kept in a database, not in the small store for settings.",
  ),
  version(
    36,
    "Oct 13",
    "",
    "Everything works with the keyboard alone: Tab moves on, Enter presses, Escape closes a dialog.",
  ),
  version(
    35,
    "Oct 13",
    "",
    "A half-typed word stays where it is when the screen changes around it.",
  ),
  version(
    34,
    "Oct 12",
    "",
    "Classic rules: six abilities, eighteen skills, and bonuses that are worked out for you.",
  ),
  version(
    33,
    "Oct 12",
    "",
    "Welcome to Lanternfall: write what your hero does, and the Game Master tells you what happens.",
  ),
];

/**
 * Extends the types of `../tw` from here, so that the list's type is declared beside the list
 * itself. The path has to lead to the same module as the import at the top, or the addition would
 * land on another module's types. This block exists for the type checker alone and sets nothing at
 * run time; the assignment below does that.
 */
declare module "../tw" {
  // Interfaces of the same name merge, so this adds one member to `Modules` and leaves those
  // declared elsewhere in place. If another declaration names the same member, its type has to be
  // identical, or the type check fails.
  interface Modules {
    /**
     * `typeof` takes the type from the constant, here `readonly ReleaseNotes[]`, so a change to
     * its annotation carries over without an edit here. Renaming the constant means changing this
     * member and the assignment below with it.
     */
    WHATS_NEW_LOG: typeof WHATS_NEW_LOG;
  }
}

// Runs as a side effect when the module is first loaded, so an import that brings in only types
// isn't enough to set it. It has to stand below the array, because a `const` can't be read before
// its own line has run. `TW` gets the same array that is exported, not a copy: a change made
// through one would show in the other, which is one more reason to keep to the `readonly` type.
TW.WHATS_NEW_LOG = WHATS_NEW_LOG;
