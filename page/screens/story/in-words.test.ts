/*
 * Feeds single log lines to inWords and compares what a player would read with the second column.
 * An empty second column means that nothing of the line is left for players. The rows cover lines
 * that vanish, lines that are reworded and lines that pass through unchanged.
 */
import { expect, test } from "vitest";
import { inWords } from "./in-words";

// The order of the rules decides some rows: "contacts: added NPC-001" is emptied by the rule for
// bare ids before the general one could make "NPC-001 added" of it. In the Birch row hp is
// filtered out, while ac and saveProfs are looked up as field names.
test.each([
  ["Campaign nextAction updated", ""],
  ["Character: hp, conditions", ""],
  ["Birch: Character: hp, ac, saveProfs", "Birch: New on the sheet: armor class, saving throws"],
  ["contacts: added NPC-001", ""],
  ["contacts: NPC-009 not found", ""],
  ["attacks: updated Longsword", "Longsword updated"],
  ["New item EQ-003 Pie ×2", "New item Pie ×2"],
  ["+2 Torch (added to EQ-001)", "+2 Torch"],
  ["Held 1 item of Rope for COM-001", "Held 1 item of Rope"],
  ["Encounter ENC-001 saved; 50 XP per participant", "50 XP for everyone in the fight"],
  [
    'Nothing was recorded of "holdings" (A stone house). The app knows "rolls", "options".',
    "Something in this reply could not be recorded: A stone house.",
  ],
  ["Ignored meta.savedAt — the app manages that itself", ""],
  ["Character equipped could not be read and stays as it was.", /gear in use could not be/],
  [
    'Nothing was recorded of "combat.conditions" (Keeper). It is written as "combat": {"foes": []}.',
    "Something in this reply could not be recorded: Keeper.",
  ],
  [
    'Birch: Nothing was recorded of "spellSlots". The app knows "rolls", "options".',
    "Birch: Something in this reply could not be recorded.",
  ],
  [
    'Nothing was recorded of "inventory" for Rope, owned already: the number could be a total. What was gained is written as "items": [].',
    "Something in this reply could not be recorded: Rope.",
  ],
  [
    'Unsupported hero update field "mood" for Birch; it was not applied. It is written as "gold": [].',
    "Something that the Game Master changed for Birch could not be recorded.",
  ],
  ["Survival: EQ-006 is not a carried food serving; the meter still rose.", ""],
  ["−2 sp — Toll for the bridge", "−2 sp — Toll for the bridge"],
  ["Journal: A letter: Character: brave", "Journal: A letter: Character: brave"],
  ["Remembered Old Tom (new person)", "Remembered Old Tom (new person)"],
  ["This reply was cut off. Press Try again.", "This reply was cut off. Press Try again."],
])("%s", (line, told) => {
  const words = inWords(line);
  // Strings are compared whole, since toMatch with an empty string would accept whatever came
  // back.
  if (typeof told === "string") expect(words).toBe(told);
  else expect(words).toMatch(told);
});
