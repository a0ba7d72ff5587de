/*
 * What an update did is written down for the Game Master, in its own keys and ids. Players read
 * the same lines in their words, and nothing of what only the Game Master has a use for.
 */

/** Told with their figures already, or shown beside the story. */
const TOLD = ["hp", "conditions", "conditionNotes", "deathSaves"];

const FIELDS = new Map([
  ["ac", "armor class"],
  ["tempHp", "temporary hit points"],
  ["abilities", "ability scores"],
  ["saveProfs", "saving throws"],
  ["skillProfs", "skills"],
  ["customSkills", "skills"],
  ["classPath", "class"],
  ["spellcasting", "spells"],
  ["equipped", "gear in use"],
  ["inspiration", "Inspiration"],
]);

/** "newItems" is a word for the Game Master. */
export const spaced = (key: string): string => key.replace(/[A-Z]/g, " $&").toLowerCase();
const fieldIn = (key: string): string => FIELDS.get(key) ?? spaced(key);

function sheet(_line: string, who = "", keys = ""): string {
  const fields = keys.split(", ").filter((key) => !TOLD.includes(key));
  const named = [...new Set(fields.map(fieldIn))].join(", ");
  return named && `${who}New on the sheet: ${named}`;
}

const COLLECTIONS =
  "contacts|contracts|crafting|forge|items|features|recipes|sellerStock|layout|attacks|enemyPresets";
const ID = "[A-Z]{1,8}-\\d+";

type Rewritten = string | ((line: string, ...parts: string[]) => string);

/** Each mends what the ones before it have left; a line that comes out empty isn't shown. */
const WORDS: readonly [written: RegExp, told: Rewritten][] = [
  [/^Campaign \w+ updated$/, ""],
  [/^([^:]+: )?Character: (.+)$/, sheet],
  [new RegExp(`^(?:[^:]+: )?(?:${COLLECTIONS}): (?:(?:added|updated|removed) )?${ID}.*$`), ""],
  [new RegExp(`^([^:]+: )?(?:${COLLECTIONS}): (added|updated|removed) (.+)$`), "$1$3 $2"],
  [/^Encounter \S+ saved; (.+) per participant$/, "$1 for everyone in the fight"],
  [/^Recovered cache .+$/, "What was left behind is recovered"],
  [/^Ignored meta\..+$/, ""],
  [/^(?:[^:]+: )?Skipped .+ already (?:recorded|awarded).*$/, ""],
  [/^(?:[^:]+: )?(?:ID )?EQ-\d+ .*already (?:exists|belongs to) .+$/, ""],
  // How it is written is for the Game Master.
  [
    /^([^:"]+: )?Nothing was recorded of "[^"]*"(?: \((.+?)\)| for ([^:]+?), owned already)?[.:].*$/,
    (_line, who = "", subjects = "", owned = "") => {
      const what = subjects || owned;
      return `${who}Something in this reply could not be recorded${what && `: ${what}`}.`;
    },
  ],
  [/^Transfer (?:needs|refused).*$/, "A gift between heroes could not be recorded."],
  [
    /^Unsupported hero update field "[^"]*" for (.+); it was not applied\..*$/,
    "Something that the Game Master changed for $1 could not be recorded.",
  ],
  [
    /^([^:]+: )?Character (\w+) could not be read and stays as it was\.$/,
    (_line, who = "", key = "") => `${who}A change of ${fieldIn(key)} could not be recorded.`,
  ],
  [/^([^:]+: )?Survival: .+ is not a carried .+$/, ""],
  [/ dropped into CACHE-\d+/, " left behind"],
  [new RegExp(` \\(added to ${ID}\\)| (?:for|from) ${ID}$`), ""],
  [/\b(?:EQ|TL|MT|DOC|MM|NPC|LOC|QUEST|COM)-\d+ /g, ""],
];

/** A line of an update's log as a player reads it; empty for one that tells them nothing. */
export function inWords(line: string): string {
  // Both kinds of a replacement are called the same, which the types don't know.
  return WORDS.reduce((text, [written, told]) => text.replace(written, told as string), line);
}
