import { own, safeKey } from "../../basics/data";
import { num, wholeIn } from "../../basics/numbers";
import { signed } from "../../campaign/figures/skills";
import type { ListedSpell } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { stats } from "./figures";
import { sameSpell } from "./list";
import { MOST_LEVEL } from "./slots";

const LEADING = /^(\d+)(d\d+)/;

/** The hero levels at which a cantrip's dice grow once more. */
const GROWTH = [1, 5, 11, 17];

function cantripDice(dice: string, level: number): string {
  const times = GROWTH.filter((step) => level >= step).length || 1;
  return dice.replace(LEADING, (_, count, sides) => num(count) * times + sides);
}

/** The expression with so many times more: dice of one kind are counted together. */
function withMore(dice: string, more: string, times: number): string {
  const [term, count, sides] = LEADING.exec(more) ?? [];
  const [lead, leadCount, leadSides] = LEADING.exec(dice) ?? [];
  if (lead && term === more && sides === leadSides) {
    return num(leadCount) + times * num(count) + dice.slice(leadCount!.length);
  }
  return dice + `+${more}`.repeat(times);
}

/** A life cleric's healing restores 2 more, and as many as the slot's level. */
function healingBonus({ features }: HeroView, { kind, addMod }: ListedSpell, slot: number): number {
  const isHealing = kind === "heal" && !!addMod && slot > 0;
  const isDisciple = features.some(({ name, effect }) =>
    /disciple of life/i.test(`${name} ${effect}`),
  );
  return isHealing && isDisciple ? 2 + slot : 0;
}

/** The dice of a spell cast with that slot; empty when it has none. */
export function diceFor(state: HeroView, spell: ListedSpell | undefined, slot: number): string {
  if (!spell?.dice) return "";
  const { level, beams, up, upEvery = 1, addMod } = spell;
  const grows = level === 0 && !beams;
  let dice = grows ? cantripDice(spell.dice, num(state.character.level)) : spell.dice;
  const steps = Math.floor(Math.max(0, num(slot) - level) / upEvery);
  if (steps && up) dice = withMore(dice, up, steps);
  const modifier = addMod ? (stats(state)?.mod ?? 0) : 0;
  const added = modifier + healingBonus(state, spell, Math.max(num(slot), level));
  return added ? dice + signed(added) : dice;
}

/**
 * The slot that the spell's later rolls use: the one it was last cast with. A spell that the
 * hero has learned at a higher level than its own is never below that.
 */
export function slotFor({ character }: HeroView, name: string, level: number): number {
  const { castSlots = {}, lastCast, spells = [] } = character.spellcasting ?? {};
  const learned = spells.find((spell) => sameSpell(spell.name, name));
  const least = Math.max(num(level), num(learned?.level));
  const cast = own(castSlots, safeKey(name)) ?? (lastCast?.name === name ? lastCast.slot : 0);
  return Math.max(least, wholeIn(cast, 0, MOST_LEVEL) ?? 0);
}
