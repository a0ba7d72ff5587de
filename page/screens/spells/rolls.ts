import type { RollOptions, RollResult } from "../../campaign/figures/rolls";
import { get } from "../../campaign/live/open";
import type { ListedSpell } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { dice } from "../../dice";
import { gm } from "../../master";
import { diceFor, slotFor } from "../../rules/spells/dice";
import { find } from "../../rules/spells/list";
import { ORD } from "../../rules/spells/slots";
import { rollOf } from "../attack/strike";

/** Rolls to hit with a spell. */
export function spellAttack(name = "", extra: Partial<RollOptions> = {}): RollResult | null {
  const label = name ? `${name} — spell attack` : "Spell attack";
  const options = rollOf(gm.rollExpr({ spell: name || label, attack: "" }));
  return dice.roll({ label, ...options, ...extra });
}

/** What a spell's dice do, as its roll is called: the sounds go by these words. */
const wordOf = ({ kind }: ListedSpell, otherwise = "damage"): string =>
  kind === "heal" ? "healing" : otherwise;

/** Throws a spell's dice as they are with that slot. */
export function spellDice(
  spell: ListedSpell,
  slot: number,
  { word, ...extra }: Partial<RollOptions> & { word?: string } = {},
): RollResult | null {
  const { name, level } = spell;
  const higher = slot > level ? ` (${ORD(slot)} slot)` : "";
  const label = `${name} — ${wordOf(spell, word)}${higher}`;
  return dice.roll({ label, expr: diceFor(get(), spell, slot), ...extra });
}

/** The entry of a hero's spell with the slot that it was last cast with. */
export function lastCast(state: HeroView, name: string): { spell?: ListedSpell; slot: number } {
  const spell = find(name);
  return { spell, slot: slotFor(state, spell?.name ?? name, spell?.level ?? 0) };
}
