/*
 * Condenses the casting figures, the free slots and the prepared spells into one line of text. It
 * only reads the hero, and gives an empty string for who has no spellcasting record.
 */
import { signed } from "../../campaign/figures/skills";
import type { HeroView } from "../../campaign/record";
import { stats } from "./figures";
import { free, ORD } from "./slots";

/** What the hero casts, and with what, in one line for the Game Master. */
export function brief(state: HeroView): string {
  const figures = stats(state);
  const record = state.character.spellcasting;
  if (!figures || !record) return "";
  const { ability, dc, attack, slots } = figures;
  // A level 5 warlock with one of two slots spent gets "3rd 1/2": free slots before the total.
  const left = Object.entries(slots).map(
    ([level, all]) => `${ORD(Number(level))} ${free(state, Number(level))}/${all}`,
  );
  const pact = record.type === "pact" ? " (pact magic: back on a short rest)" : "";
  const ready = record.spells
    .filter(({ prepared }) => prepared)
    .map(({ name, level }) => `${name} (${ORD(level).toLowerCase()})`);
  return [
    `Spellcasting (${ability}): save DC ${dc}, spell attack ${signed(attack)}`,
    `Slots: ${left.join(", ") || "none yet"}${pact}`,
    `Spells: ${ready.join(", ") || "none"}`,
  ].join(" · ");
}
