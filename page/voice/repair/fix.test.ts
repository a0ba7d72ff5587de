/*
 * Checks sound keys by themselves, then sends whole sentences through fix: some must get a name
 * put in, others must come back letter for letter.
 */
import { describe, expect, it } from "vitest";
import { COMMON } from "./common";
import { fix } from "./fix";
import { soundKey } from "./sound-key";
import { TERMS } from "./vocabulary";

it.each([
  ["knight", "nigt"],
  ["phone", "fone"],
  ["cellar", "selar"],
  ["xylophone", "ksilofone"],
  ["judge", "juje"],
  ["Merrick", "merik"],
])("%s sounds like %s", (word, key) => expect(soundKey(word)).toBe(key));

/**
 * "mark" against "marek" scores 1 - 1/5 = 0.8, just enough for a one-word name, so only its place
 * in COMMON keeps the "mark" below.
 */
const NAMES = ["Brannock", "Ilsa Marr", "Osric", "Vell", "Marek", "Fire Bolt", "constructor"];
const heard = (text: string): string => fix(text, [...TERMS, ...NAMES]);

describe("a misheard name", () => {
  // "elsamar" and "ilsamar" differ in one letter of seven, about 0.86, and the equal "mar" at the
  // end makes up for the different beginning.
  it.each([
    ["I greet Brannuck, and wait.", "I greet Brannock, and wait."],
    ["Elsa Marr nods.", "Ilsa Marr nods."],
    ["Ozrick knows Vel.", "Osric knows Vell."],
    ["I cast firebolt!", "I cast Fire Bolt!"],
    ["my long sword and the goblins", "my longsword and the goblin"],
    ["role for initiative", "roll for initiative"],
    ["Rule a d20", "Roll a d20"],
    ["let's role", "let's roll"],
  ])("%s", (said, meant) => expect(heard(said)).toBe(meant));
});

describe("everyday words stay", () => {
  it.each([
    "I make a mark on the wall.",
    "I cast fire bolt at him.",
    "I rolled a d20 and left",
    "That was his role",
    "Don’t open the door, just look.",
    "We go back to the mill, and rest.",
    "Élan is all I have: 12 coins.",
  ])("%s", (said) => expect(heard(said)).toBe(said));

  it("are as many as there were", () => expect([COMMON.size, TERMS.length]).toEqual([205, 39]));
});
