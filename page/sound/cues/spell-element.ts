/*
 * Picks the sound of a spell from its listed entry, its damage type and its name. A listed healing
 * spell settles it at once; otherwise words are matched row by row, and what matches nothing is
 * "arcane".
 */
import type { SpellSound } from "../../campaign/neighbours";
import { find } from "../../rules/spells/list";

/**
 * The first matching row wins: the text "ice storm" is lightning, since "storm" stands above
 * "ice".
 */
const ELEMENTS: readonly (readonly [element: SpellSound, words: RegExp])[] = [
  ["fire", /\bfire|flame|burn|scorch|inferno|blaze|ember|ignit|hellish/],
  ["lightning", /lightning|thunder|shock|storm|spark|static|electric/],
  ["cold", /\bcold|frost|\bice\b|icy|freez|chill|snow|glacial|rime/],
  ["radiant", /radiant|sacred|holy|divine|smite|sunbeam|\blight\b|guiding bolt|dawn/],
  ["necrotic", /necrotic|poison|acid|death|wither|blight|vampir|inflict|decay|rot\b|venom|toxic/],
  ["heal", /\bheal|cure|mend|regenerat|restor/],
];

const elementIn = (text: string): SpellSound | undefined =>
  ELEMENTS.find(([, words]) => words.test(text))?.[0];

/** What a spell sounds like. Its damage tells before its name: "Chill Touch" is no frost. */
export function spellElement(name: string, damageType = ""): SpellSound {
  const spell = name ? find(name) : undefined;
  if (spell?.kind === "heal") return "heal";
  // The listed type goes before the one handed in.
  const type = String(spell?.type ?? damageType).toLowerCase();
  const [first = ""] = type.split(" ");
  // The first word goes alone: "cold or fire" gives cold, though the whole text would match the
  // fire row first.
  return elementIn(first) ?? elementIn(`${type} ${String(name).toLowerCase()}`) ?? "arcane";
}
