/*
 * Casts a spell from the hero's own list. The spell is looked up, its level and the asked slot are
 * checked, and a slot is spent; then the cast is recorded, so that slotFor can find the slot for
 * later rolls. What can't be cast is refused with a message for the player.
 */
import { asText, has, safeKey } from "../../basics/data";
import { num, wholeIn } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import type { HeroView, KnownSpell } from "../../campaign/record";
import { find, sameSpell } from "./list";
import { free, MOST_LEVEL, maxSlots, ORD } from "./slots";

/** The hero's own spell of that name. */
export function knownSpell({ character }: HeroView, name: unknown): KnownSpell | undefined {
  return character.spellcasting?.spells.find((spell) => sameSpell(spell.name, name));
}

function levelIn(what: string, value: unknown): number {
  const level = wholeIn(value, 0, MOST_LEVEL);
  if (level === undefined) throw new Refusal(`${what} must be a whole number from 0 to 9.`);
  return level;
}

/** Why the spell can't be cast at all; empty when it can. */
export function notReady({ name, level, prepared }: KnownSpell): string {
  // A cantrip needs no preparing, and a spell without the mark counts as prepared; only an
  // explicit false holds it back.
  if (level === 0 || prepared !== false) return "";
  return `${find(name)?.name ?? name} isn't prepared — mark it ready to cast first (the edit button)`;
}

export const withSlot = (level: number): string => `with a ${ORD(level)}-level slot`;

/**
 * Spends the slot of a spell that the hero casts, the lowest one when none is named; gives the
 * line that tells it to the Game Master.
 */
export function cast(state: HeroView, name: string, slot?: unknown): string {
  const { spellcasting: record, name: hero } = state.character;
  if (!record) throw new Refusal(`${hero} doesn't cast spells`);
  const known = knownSpell(state, name);
  if (!known) {
    const missing = asText(name ?? "").trim() || "this spell";
    throw new Refusal(`Add ${missing} to this hero’s spell list before casting it.`);
  }
  const level = levelIn("Spell level", known.level);
  // Zero stands for no slot named, and so loses to the spell's own level below.
  const asked = slot === undefined || slot === null ? 0 : levelIn("Spell slot", slot);
  const issue = notReady(known);
  if (issue) throw new Refusal(issue);
  const spell = find(known.name)?.name ?? known.name;
  // A cantrip stays at 0 whatever slot is asked for. A 2nd-level spell asked with slot 4 spends 4,
  // and asked with slot 1 still spends 2.
  const spent = level && Math.max(level, asked);
  // Comes before the cast is recorded, because it throws when no slot is left and the record must
  // then stay as it was.
  if (spent) spend(state, spent);
  record.lastCast = { name: spell, slot: spent, at: Date.now() };
  record.castSlots = { ...record.castSlots, [safeKey(spell)]: spent };
  if (!spent) return `${hero} cast ${spell} (cantrip)`;
  const left = free(state, spent);
  return `${hero} cast ${spell} ${withSlot(spent)} (${left} left at that level)`;
}

function spend(state: HeroView, slot: number): void {
  const { character } = state;
  // Tells a level the hero has no slots of from one whose slots are spent.
  if (!has(maxSlots(character), slot)) throw new Refusal(`No ${ORD(slot)}-level slots`);
  if (!free(state, slot)) throw new Refusal(`No ${ORD(slot)}-level slots left`);
  const { used } = character.spellcasting!;
  used[slot] = num(used[slot]) + 1;
}
