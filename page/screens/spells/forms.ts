/*
 * Sets up two edit forms on top of `editRow`, one for a single known spell and one for the hero's
 * spellcasting as a whole. Each says how to find its row in a state, how to turn it into form
 * values and how to write the changes back. In both `write` functions an undefined field means
 * "leave as it is", and a number that can't be accepted throws a `Refusal`.
 */
import { clamp, num, wholeIn } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { ABILITIES } from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import { editRow, rowByName } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { MOST_LEVEL, MOST_SLOTS, ORD } from "../../rules/spells/slots";

const spellsOf = ({ character }: ReturnType<typeof get>) => character.spellcasting?.spells ?? [];

/** Edits the spell at that place in the hero's list. */
export function editSpell(place: number): void {
  const name = spellsOf(get())[place]?.name;
  // A place outside the list, or NaN, opens nothing.
  if (name === undefined) return;
  editRow(rowByName(spellsOf, place), {
    title: name,
    fields: [
      {
        key: "prepared",
        label: "Ready to cast",
        type: "select",
        options: [
          { value: "yes", label: "Yes — prepared / known" },
          { value: "no", label: "No — in my book, not prepared" },
        ],
      },
      { key: "level", label: "Spell level", type: "number", step: 1 },
      { key: "notes", label: "Notes", type: "textarea" },
    ],
    value: ({ prepared, level, notes }) => ({ prepared: prepared ? "yes" : "no", level, notes }),
    step: `Updated ${name}`,
    write(spell, { prepared, level, notes }) {
      if (prepared !== undefined) spell.prepared = prepared === "yes";
      if (notes !== undefined) spell.notes = notes;
      // An emptied box keeps the level: it would make a cantrip of the spell.
      if (level === undefined || level === null) return;
      // Fractions are refused, but a whole number out of range isn't: it is pulled to the nearest
      // end below, so -2 is stored as 0.
      if (!Number.isInteger(num(level))) {
        throw new Refusal("Spell level must be a whole number from 0 to 9.");
      }
      spell.level = clamp(num(level), 0, MOST_LEVEL);
    },
    remove: {
      step: `Removed ${name}`,
      // `indexOf` compares by identity, so `spell` has to be the object out of this same state. A
      // copy would give -1, and `splice` would then take the last spell.
      run: (state, spell) => spellsOf(state).splice(spellsOf(state).indexOf(spell), 1),
    },
  });
}

const TYPES = [
  { value: "full", label: "Full caster (bard, cleric, druid, sorcerer, wizard)" },
  { value: "half", label: "Half caster (paladin, ranger)" },
  { value: "pact", label: "Pact magic (warlock)" },
  { value: "custom", label: "Custom — set the slots below" },
];

/**
 * Starts at 1, as cantrips use no slots.
 */
const LEVELS = Array.from({ length: MOST_LEVEL }, (_, index) => index + 1);

/** Edits with what the hero casts, and how many slots they have. */
export function configDialog(): void {
  const counts: FormField[] = LEVELS.map((level) => ({
    key: `slots${level}`,
    label: `${ORD(level)}-level slots (custom only)`,
    type: "number",
    step: 1,
  }));
  const fields: FormField[] = [
    {
      key: "ability",
      label: "Spellcasting ability",
      type: "select",
      options: ABILITIES.slice(3),
    },
    { key: "type", label: "Spell slots", type: "select", options: TYPES },
    ...counts,
  ];
  editRow((state) => state.character.spellcasting, {
    title: "Spellcasting setup",
    fields,
    // Levels without a count of their own come out undefined, and a record without `custom` gives
    // that for all of them.
    value: ({ ability, type, custom = {} }) => ({
      ability,
      type,
      ...Object.fromEntries(LEVELS.map((level) => [`slots${level}`, custom[level]])),
    }),
    step: "Spellcasting updated",
    write(record, changed) {
      const { ability = record.ability, type = record.type } = changed;
      // The counts are gathered in a copy, so a refusal at a later level leaves the record
      // untouched until the final assignment.
      const custom = { ...record.custom };
      for (const level of LEVELS) {
        const count = changed[`slots${level}`];
        if (count === undefined) continue;
        if (count !== null && wholeIn(count, 0, MOST_SLOTS) === undefined) {
          throw new Refusal("Custom spell slots must be whole numbers from 0 to 99.");
        }
        // Null (an emptied box) and 0 both remove the entry: { 1: 4, 2: 3 } with level 2 emptied
        // becomes { 1: 4 }.
        if (count) custom[level] = num(count);
        else delete custom[level];
      }
      Object.assign(record, { ability, type, custom });
    },
  });
}
