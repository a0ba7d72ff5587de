/*
 * Raw model text goes in, and out come the story a player reads and the update block kept apart
 * from it. The first table runs whole replies through split, then runs each reply again at every
 * shorter length, since a reply is also split while it is being written. The later tables cover
 * notes, page marks and loops, and their expected stories go through clean once more and must come
 * back unchanged. The remaining cases feed in very long texts, endless rows of one sign, and a
 * small save that cleanSaved changes in place.
 */
import { describe, expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { clean, cleanSaved, split } from "./split";

const FENCE = "```";
const story = "The door creaks open. What do you do?";
/**
 * The check for half-written replies looks for the names rolls, dc and advance, so other keys here
 * would leave it with nothing to find. The length counts too: the row for an update cut off takes
 * the first 40 characters, which end right behind "dc": 13, with the brackets still open.
 */
const update = '{"rolls": [{"skill": "Stealth", "dc": 13}], "time": {"advanceMinutes": 10}}';

/**
 * Both tests below read this table, so a new row is also tried at each shorter length. A null
 * block means that no update was found, and several blocks are joined by a line break. Blank lines
 * in the expected story come from readFences: "Rain." is trimmed and gets one break where the
 * block stood, and the text behind the fence begins with its own, which gives "Rain.\n\nDrip."
 */
const REPLIES: [how: string, text: string, narration: string, block: string | null][] = [
  ["no update", story, story, null],
  ["a tagged fence", `${story}\n\n${FENCE}tolve-update\n${update}\n${FENCE}`, story, update],
  [
    "a fence with words after it",
    `Rain.\n${FENCE}json\n${update}\n${FENCE}\nDrip.`,
    "Rain.\n\nDrip.",
    update,
  ],
  [
    "a line that leads over to it",
    `${story}\n\nHere is the update for the app:\n\n${FENCE}json\n${update}\n${FENCE}`,
    story,
    update,
  ],
  [
    "news that are read out",
    `The crier shouts.\nThe update: two barges lost.\nUpdate the ledger:\n${story}`,
    `The crier shouts.\nThe update: two barges lost.\nUpdate the ledger:\n${story}`,
    null,
  ],
  ["a fence that never closes", `${story}\n${FENCE}tolve-update\n${update}`, story, update],
  [
    "a tagged fence without braces",
    `${story}\n${FENCE}tolve-update\nten gold\n${FENCE}`,
    story,
    "ten gold",
  ],
  [
    "a letter in a fence, and a poem",
    `${story}\n${FENCE}\nDear Tamsin,\ncome home.\n${FENCE}\nYou fold it.\n${FENCE}text\nO moon!`,
    `${story}\n\nDear Tamsin,\ncome home.\n\nYou fold it.\n\nO moon!`,
    null,
  ],
  [
    "two blocks",
    `${story}\n${FENCE}tolve-update\n{}\n${FENCE}\n${FENCE}tolve-update\n${update}\n${FENCE}`,
    story,
    `{}\n${update}`,
  ],
  [
    "a letter beside the update",
    `A note:\n${FENCE}\nFlee!\n${FENCE}\n${FENCE}tolve-update\n${update}\n${FENCE}`,
    "A note:\n\nFlee!",
    update,
  ],
  [
    "the tag above the fence",
    `${story}\ntolve-update\n${FENCE}json\n${update}\n${FENCE}`,
    story,
    update,
  ],
  ["the tag with a blank", `${story}\n${FENCE}tolve update\n${update}\n${FENCE}`, story, update],
  ["no fence, and words after it", `${story}\n${update}\nDrip.`, `${story}\n\nDrip.`, update],
  ["no fence, a trailing comma", `${story}\n\n{"gold": [],}`, story, '{"gold": [],}'],
  ["thoughts first", `<think>\nGold {"gold": 1}?\n</think>\n${story}`, story, null],
  [
    "a conversation with itself",
    `<|im_start|>assistant\n${story}\n${update}<|im_end|>\n<|im_start|>user\nI run.\n{"gold": 1}`,
    story,
    update,
  ],
  ["no fence", `${story}\n${update}`, story, update],
  ["no fence, glued to the story", `${story}[]${update}`, story, update],
  ["no fence, but its tag", `${story}\ntolve-update\n${update}`, story, update],
  ["no opening fence", `${story}\n${update}\n${FENCE}`, story, update],
  ["the secret plan first", `${story}\n{"plan": {"sites": []}}`, story, '{"plan": {"sites": []}}'],
  ["an update cut off", `${story}\n${update.slice(0, 40)}`, story, update.slice(0, 40)],
  [
    "braces inside the story",
    'The rune {"time": 1} glows. Then it fades.',
    'The rune {"time": 1} glows. Then it fades.',
    null,
  ],
  ["nothing but the update", update, "", update],
];

describe("a reply is its story and its update block", () => {
  test.each(REPLIES)("%s", (_how, text, narration, block) => {
    expect(split(text)).toMatchObject({ narration, block });
  });

  test.each(REPLIES)("%s: no word of the update shows while it is written", (_how, text) => {
    // The index of each character serves as a length, so the cuts run from the empty text to one
    // character short of the whole reply; the test above covers the whole.
    const shown = Array.from(text, (_, end) => split(text.slice(0, end)).narration);
    // Besides the keys of an update, this finds a story that ends on an open brace, with or
    // without a quote behind it, and one that is nothing but one or two backticks. The bare tag
    // counts only with a brace after it.
    const code = /advance|"rolls|"plan|"?dc"|tolve-update\s*\{|\{\s*"?$|^`{1,2}$/;
    // Comparing with an empty list, rather than counting, makes a failure print the very stories
    // that let code through.
    expect(shown.filter((narration) => code.test(narration))).toEqual([]);
  });
});

/**
 * A glued tail needs one strong sign and three in all: "Need 2-4 options; roll optional." has one
 * strong and four weak. Separate sentences need two strong and four in all. In the second row even
 * "The bell rings." looks like a note, having only three words, but withoutTrailingNotes never
 * drops the first sentence. The rows about the morning hour and the guards hold weak signs alone,
 * so stripNotes returns before it weighs them.
 */
const NOTES: [how: string, text: string, kept: string][] = [
  [
    "glued to the last sentence",
    "The bell rings.Need 2-4 options; roll optional.",
    "The bell rings.",
  ],
  [
    "a tail of several sentences",
    "The bell rings. Must tolve-update block. Item ids EQ-012? Maybe roll. Stop.",
    "The bell rings.",
  ],
  [
    "one sign is not enough",
    "She reads the schema; it is old.",
    "She reads the schema; it is old.",
  ],
  [
    "a short last line of dialogue",
    'He stares at the json. "Run now!"',
    'He stares at the json. "Run now!"',
  ],
  [
    "a receipt that names a slot",
    "Rain falls.\n[APP RESULT — authoritative: APPLIED: unequipped Sword (wrong slot); +3 gp]\nYou wait.",
    "Rain falls.\nYou wait.",
  ],
  [
    "the morning hour, though the rest looks like notes",
    "It is 8:00 a.m. in Zizuziru, and the square fills with carts. A drummer begins a slow roll; perhaps a parade? Then they all stop.",
    "It is 8:00 a.m. in Zizuziru, and the square fills with carts. A drummer begins a slow roll; perhaps a parade? Then they all stop.",
  ],
  [
    "guards, dice and drums, though they look like notes",
    "The watch changes at dusk. Perhaps 2-4 guards remain; they roll dice by the gate. Then the drums stop.",
    "The watch changes at dusk. Perhaps 2-4 guards remain; they roll dice by the gate. Then the drums stop.",
  ],
  ["a receipt cut off", "Rain falls. ⟦APP RESULTS: APPLIED", "Rain falls."],
  ["a receipt without brackets", "Rain.\nAPP RESULT: +3 gp\nYou wait.", "Rain.\n\nYou wait."],
];

test.each(NOTES)("what the model should have kept to itself goes: %s", (_how, text, kept) => {
  expect(clean(text)).toBe(kept);
  // Cleaning has to settle after one pass, because history in request.ts cleans every Game Master
  // turn again for each request. A text that went on shrinking would change messages already sent.
  expect(clean(kept)).toBe(kept);
});

test.each([
  ["### Dock 9\n\nIt **hums**.", "**Dock 9**\n\nIt **hums**."],
  ["## **The lock** ##\nIt hums.", "**The lock**\nIt hums."],
  ["Prices:\n| Item | Price |\n|---|:--:|\n| Fuel | 15 |", "Prices:\nItem · Price\nFuel · 15"],
  ["It hums.\n\n---\n\nYou wait.", "It hums.\n\nYou wait."],
  ["The screen says `NO AIR`. _Teo._", "The screen says *NO AIR*. *Teo.*"],
  ["The log:<br>> Day 212.\n> Run.", "The log:\nDay 212.\nRun."],
  ['**[[Teo|m]]:** "Run."', '[[Teo|m]] "Run."'],
  ["**Game Master:** It hums.\n\nPlayer: I run.\nGM: You fall.", "It hums."],
  ["Sure! Here's the next scene of your adventure:\n\nIt hums.", "It hums."],
  // What only looks like such marks.
  ["Here is the key:\n\nIt hums.", "Here is the key:\n\nIt hums."],
  ["Sure enough, the sign reads:\nKeep out!", "Sure enough, the sign reads:\nKeep out!"],
  [
    "The record player: broken.\nThe players: gone.",
    "The record player: broken.\nThe players: gone.",
  ],
  ["It reads:\nUser: teo\nPassword: ?\nWell?", "It reads:\nUser: teo\nPassword: ?\nWell?"],
  ["***Run.***\n--- static ---", "***Run.***\n--- static ---"],
  ["A <small> light says <OK>.", "A <small> light says <OK>."],
  ["Berth #9 is free. #9 it is.", "Berth #9 is free. #9 it is."],
  ["He whispers — — — and stops.", "He whispers — — — and stops."],
  ["The file is log_2187_final, it says.", "The file is log_2187_final, it says."],
  ["Name: ____ Rank: ____", "Name: ____ Rank: ____"],
  ["5 | 7 is scratched into the wall.", "5 | 7 is scratched into the wall."],
  ["She leaves ` on the slate.", "She leaves ` on the slate."],
])("marks that the story doesn't know become ones it knows: %s", (text, told) => {
  expect(split(text).narration).toBe(told);
  expect(clean(told)).toBe(told);
});

/**
 * At 59 characters this is above the 40 from which withoutLoops counts a sentence. "You duck." and
 * "Knock." are below it and stay however often they come. Two tellings are allowed; from the third
 * on, only the first is kept.
 */
const LOOP = "Somewhere a siren begins to whine, and the lights turn red.";
test.each([
  [
    "a sentence over and over",
    `You run. ${`${LOOP} `.repeat(9)}You stop.`,
    `You run. ${LOOP} You stop.`,
  ],
  [
    "a paragraph over and over",
    `You run.\n\n${`${LOOP} You duck.\n\n`.repeat(3)}`,
    `You run.\n\n${LOOP} You duck.\n\nYou duck.\n\nYou duck.`,
  ],
  ["a sentence that comes again", `${LOOP}\n\nYou stop. ${LOOP}`, `${LOOP}\n\nYou stop. ${LOOP}`],
  ["a refrain", "Knock. ".repeat(9).trim(), "Knock. ".repeat(9).trim()],
])("a model that lost its thread is cut short: %s", (_how, text, told) => {
  expect(split(text).narration).toBe(told);
  expect(clean(told)).toBe(told);
});

test("a text made to be slow to read is read all the same", () => {
  // The word json in the first text gets stripNotes past its early return, to the search for glued
  // sentences, which tries no more than the last 100 places. Others pile up openings without an
  // end, such as brackets, backticks and half a closing tag.
  const hostile = [
    `json ${"a.a".repeat(30_000)}`,
    '{"time":1}'.repeat(10_000),
    `x${" ".repeat(100_000)}x`,
    `x${"\n".repeat(100_000)}x`,
    "[".repeat(100_000),
    `x${" ".repeat(100_000)}x{"time": 1}`,
    `x ${'{"time":1}'.repeat(20_000)} y`,
    "`".repeat(100_000),
    `${"tolve-update ".repeat(10_000)}x`,
    '"'.repeat(100_001),
    `<think>${"</thin".repeat(20_000)}`,
    "|a".repeat(50_000),
    `# ${"# ".repeat(50_000)}`,
    "_a".repeat(50_000),
  ];
  // A story may grow: row turns the bar between two cells into three characters, so "a|" becomes
  // "a · ", four for two. The limit is therefore twice the length.
  for (const text of hostile)
    expect(split(text).narration.length).toBeLessThanOrEqual(2 * text.length);
});

const ROWS = ["*", "A", "é", "1"];

test.each(ROWS)(
  "a model that lost its thread leaves no endless row of %s, in story or sheet",
  (sign) => {
    const row = sign.repeat(20_000);
    const { narration, block } = split(
      `Rain ${row}\n\`\`\`tolve-update\n{"meta":"${row}"}\n\`\`\``,
    );
    // Each row is cut to 80 signs: "Rain " adds 5 to make 85, and the 11 characters of {"meta":""}
    // make 91. Both are short because splitWhole cuts rows before readFences divides the text.
    expect([narration.length, block?.length]).toEqual([85, 91]);
  },
);

test("saved replies are cleaned, and none is left without a text", () => {
  // The middle reply is nothing but an update. Its narration is empty, so clean falls back to the
  // text itself, where split would give an empty story.
  const texts = [`${story} { "rolls": []}`, '{"rolls": []}', story];
  const turns = texts.map((text) => ({ role: "gm", text }));
  // The cast is enough because cleanSaved reads only the turns of the saga.
  const state = cleanSaved({ saga: { turns } } as unknown as CampaignState);
  expect(state.saga.turns.map(({ text }) => text)).toEqual([story, '{"rolls": []}', story]);
});
