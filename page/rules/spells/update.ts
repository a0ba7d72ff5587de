/*
 * Turns the value of the update key "spells" into changes of the hero's spellcasting record. Slots
 * and learned spells are first read into checked lists, and only then applied: slots, learned
 * spells, forgotten ones. What can't be read throws a Refusal, while a spell already known, or one
 * to forget that isn't there, passes without a log line.
 */
import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { num, wholeIn } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import type { HeroView, KnownSpell, Spellcasting } from "../../campaign/record";
import { known } from "../actions/given";
import type { UpdateLog } from "../keys/table";
import { find, sameSpell } from "./list";
import { ensure, newSpell } from "./record";
import { MOST_LEVEL, MOST_SLOTS, maxSlots, ORD } from "./slots";

/** Who is no caster still learns spells, and has no slots for them. */
function recordOf(state: HeroView): Spellcasting {
  const record = ensure(state) ?? { ability: "INT", type: "custom", used: {}, spells: [] };
  state.character.spellcasting = record;
  return record;
}

/**
 * A negative change spends slots, a positive one gives them back.
 */
interface SlotChange {
  level: number;
  change: number;
}

function readSlots(slots: unknown): SlotChange[] {
  if (slots === undefined) return [];
  if (!isRecord(slots)) throw new Refusal("Spell slots must be a level-to-change object.");
  const changes = Object.entries(slots).map(([key, value]) => {
    const level = wholeIn(key, 1, MOST_LEVEL);
    const change = wholeIn(value, -MOST_SLOTS, MOST_SLOTS);
    // Level can't be 0 here, so a truth test will do. A change of 0 is valid and has to be
    // compared with undefined.
    if (level && change !== undefined) return { level, change };
    throw new Refusal("Spell-slot updates need a level from 1 to 9 and a whole-number change.");
  });
  // Low levels come first in the log, and are the first to be refused.
  return changes.sort((one, other) => one.level - other.level);
}

function readSpell(item: unknown): KnownSpell {
  const said: Loose = isRecord(item) ? known(item) : { name: item };
  const name = typeof said.name === "string" ? said.name.trim() : "";
  if (!name) throw new Refusal("Each learned spell needs a name.");
  const level = wholeIn(said.level, 0, MOST_LEVEL);
  // An undefined level has two causes: none was given, which is fine, or the one given is out of
  // range.
  if (has(said, "level") && level === undefined) {
    throw new Refusal("Spell level must be a whole number from 0 to 9.");
  }
  // The list's spelling wins over the given one. The level is the given one, else the list's, else
  // 1; a cantrip's 0 survives because ?? passes over only null and undefined.
  const entry = find(name);
  return newSpell(entry?.name ?? name, level ?? entry?.level ?? 1, textOf(said.notes));
}

function changeSlots(
  record: Spellcasting,
  all: number,
  { level, change }: SlotChange,
  log: UpdateLog,
): void {
  const ordinal = ORD(level);
  if (!all) throw new Refusal(`This hero has no ${ordinal}-level spell slots.`);
  // The record counts spent slots, so the change is subtracted: 1 spent and a change of -2 make 3.
  // The result must stay between 0 and the hero's total.
  const spent = num(record.used[level]) - change;
  if (spent < 0 || spent > all) {
    throw new Refusal(
      `Spell-slot change exceeds the slots spent or available at ${ordinal} level.`,
    );
  }
  record.used[level] = spent;
  const count = Math.abs(change);
  const slots = `${ordinal}-level spell slot${count > 1 ? "s" : ""}`;
  log.op(html`${change < 0 ? "Spent" : "Regained"} ${count} ${slots}`);
}

/** The update key "spells": slots spent and given back, then spells learned and forgotten. */
export function applyUpdate(state: HeroView, value: unknown, log: UpdateLog): void {
  if (typeof value !== "object" || value === null) return;
  const { slots, learn, forget } = known(value);
  const record = recordOf(state);
  const all = maxSlots(state.character);
  const changes = readSlots(slots);
  // Spells are read before any slot changes, so a nameless spell is refused while the slot counts
  // are still as they were.
  const learned = listOf(learn).map(readSpell);
  for (const change of changes) {
    if (change.change) changeSlots(record, all[change.level] ?? 0, change, log);
  }
  for (const spell of learned) {
    // The record grows within this loop, so a name that comes twice in one update is learned once.
    if (record.spells.some(({ name }) => sameSpell(name, spell.name))) continue;
    record.spells.push(spell);
    log.op(html`Learned the spell <b>${spell.name}</b>`, {
      kind: "xp",
      figure: spell.name,
      text: "New spell",
      tone: "good",
    });
  }
  // Forgetting comes last: a spell both learned and forgotten in one update is gone afterwards.
  for (const name of listOf(forget)) {
    const kept = record.spells.filter((spell) => !sameSpell(spell.name, name));
    if (kept.length === record.spells.length) continue;
    record.spells = kept;
    log.op(html`Forgot ${textOf(name)}`);
  }
}
