// @vitest-environment happy-dom
import { beforeEach, describe, expect, it } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { knownGender, voiceFor } from "./cast";
import { newContext, parts } from "./parts";
import { POOL } from "./pick-voice";
import { speaker } from "./speaker";

/**
 * One string for each line, with the speaker's name before it and the gender if one is known;
 * narration stands bare.
 */
const told = (text: string): string[] =>
  parts(text, true).map(({ t, who }) => (who ? `${who.name}${who.g && ` (${who.g})`}: ${t}` : t));

describe("who says it", () => {
  // "someone-0" has the number 0 although "The door creaks." comes first, since the count is taken
  // before that narration is added. The mark after 6 opens no quote, as the next one lies beyond a
  // line's end, and `""` is empty, so both stay narration. Three dots alone hold no letter or
  // digit and give no line.
  it.each([
    ["[[Mara Venn|f|old|stern]]“Sit.”", ["Mara Venn (f): Sit."]],
    ["“Halt!” barks the guard.", ["the guard: Halt!", "barks the guard."]],
    ["“Well?” Mara says.", ["Mara: Well?", "Mara says."]],
    ["The smith growls quietly: “No.”", ["The smith growls quietly:", "The smith: No."]],
    ["Nell looks up. “Who?” she whispers.", ["Nell looks up.", "Nell (f): Who?", "she whispers."]],
    [
      "The old woman lifts her hand. “Stop.”",
      ["The old woman lifts her hand.", "old woman (f): Stop."],
    ],
    ["The door creaks. “Hello?”", ["The door creaks.", "someone-0: Hello?"]],
    ["“One.” says Tam. He nods. “Two.”", ["Tam: One.", "says Tam. He nods.", "Tam: Two."]],
    [
      "“He pays 2.5 gold. Yes.” says Constructor",
      ["Constructor: He pays 2.5 gold. Yes.", "says Constructor"],
    ],
    ['A 6" blade.\n"Mine," says Tam. ""', ['A 6" blade.', "Tam: Mine,", 'says Tam. ""']],
    ["2d6+3 [Note] 🎲", ["2 d 6 plus 3"]],
    ["[Note: nothing] 🎲 …", []],
  ])("%s", (text, lines) => expect(told(text)).toEqual(lines));

  it("is the same person from one piece of a reply to the next", () => {
    // The seven sentences about snow have 350 characters, more than the 300 after which `parts`
    // forgets the last speaker; the short narration before "Sit down." leaves Borin speaking.
    const context = newContext();
    parts("“Come in,” says Borin. ", true, context);
    expect(parts("It is warm here. “Sit down.”", true, context).at(-1)?.who?.name).toBe("Borin");
    parts("Snow falls on the roofs, and nobody is out there. ".repeat(7), true, context);
    expect(parts("“Listen!”", true, context)[0]?.who?.name).toBe("someone-0");
  });
});

describe("lines", () => {
  it("begin with a short one, and none is longer than a breath", () => {
    const lines = parts(
      `${"The rain falls on the old mill. ".repeat(9)}${"word ".repeat(99)}`,
      true,
    );
    // At 31 characters the first sentence is just over the 30 that end the very first line.
    expect(lines[0]?.t).toBe("The rain falls on the old mill.");
    expect(Math.max(...lines.map(({ t }) => t.length))).toBeLessThanOrEqual(220);
    // Nine sentences of seven words and 99 single ones: no word is lost or split where a line is
    // cut.
    expect(
      lines
        .map(({ t }) => t)
        .join(" ")
        .split(" "),
    ).toHaveLength(9 * 7 + 99);
  });
});

describe("a character's voice", () => {
  const NARRATOR = "am_michael";
  beforeEach(() => {
    localStorage.clear();
    play();
  });

  it("follows from what the story tells", () => {
    const mara = speaker("Mara Venn", { g: "f", age: "old", tone: "stern" });
    const choice = { voice: "af_kore", pitch: 0.96, speed: 0.9, fx: null, g: "f" };
    expect(voiceFor(mara, NARRATOR)).toEqual(choice);
    expect(voiceFor(speaker("Mara"), NARRATOR)).toEqual(choice);
    expect(knownGender(speaker("Mara"))).toBe("f");
    // Nothing here tells the guard's gender: `pickVoice` takes "f" from an even hash, then the
    // first of the gruff voices, which is `af_kore` again.
    const guard = speaker("the guard", { hint: "barks the guard" });
    expect(voiceFor(guard, NARRATOR)).toEqual({ ...choice, pitch: 0.95, speed: 0.96 });
  });

  it("is not taken by somebody else of the same first name", () => {
    const guard = speaker("Guard", { g: "m" });
    const brena = speaker("Guard Brena", { g: "f" });
    const first = [voiceFor(guard, NARRATOR), voiceFor(brena, NARRATOR)];
    expect(first.map(({ g }) => g)).toEqual(["m", "f"]);
    // Asked a second time, to show that Brena's choice did not replace the guard's.
    expect([voiceFor(guard, NARRATOR), voiceFor(brena, NARRATOR)]).toEqual(first);
  });

  // Every plain object inherits a `constructor`, so a lookup by this name can find a function
  // instead of nothing.
  it("can be that of Constructor", () => {
    expect(voiceFor(speaker("Constructor"), NARRATOR).voice).toMatch(/^[ab][fm]_/);
  });

  it("is one of 28", () => {
    // The lists share voices: they have 42 entries, 28 of them different.
    const all = Object.values(POOL).flatMap((kinds) => Object.values(kinds).flat());
    expect(new Set(all).size).toBe(28);
  });
});
