/*
 * Tables of recognised phrases and what must come of them: a command only when the whole phrase is
 * one, and text without the recogniser's noise.
 */
import { expect, it } from "vitest";
import { commandOf } from "./commands";
import { withoutNoise } from "./noise";

// A plain object inherits "constructor", so a careless table lookup would find it.
it.each([
  ["Roll.", "roll"],
  ["Say that again!", "repeat"],
  ["Shut up", "stop"],
  ["Stop listening.", "stopListening"],
  ["Roll for initiative.", undefined],
  ["I stop.", undefined],
  ["constructor", undefined],
])("%s is the command %s", (said, command) => expect(commandOf(said)).toBe(command));

it.each([
  ["Thank you so much for watching.", ""],
  ["♪♪", ""],
  ["[door creaks] (laughs)", ""],
  ["Please subscribe to my channel", ""],
  ["Hmm...", ""],
  ["Thank you, Borin.", "Thank you, Borin."],
  ["[noise] I  open the door.", "I open the door."],
  ["So what?", "So what?"],
])("%s is heard as “%s”", (heard, said) => expect(withoutNoise(heard)).toBe(said));
