/*
 * Ties the action names on the spell buttons to dialogs, rolls and state changes. The arguments
 * come from the buttons' data attributes as strings, so places and slots are turned into numbers
 * here.
 */
import { own } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { type ClickTable, once } from "../../kit/delegate";
import { ensure } from "../../rules/spells/record";
import { maxSlots } from "../../rules/spells/slots";
import { addDialog } from "./adding";
import { castDialog } from "./casting";
import { configDialog, editSpell } from "./forms";
import { lastCast, spellAttack, spellDice } from "./rolls";

/** A full lantern goes out, an empty one is lit. */
function turnPip(level: string, place: number): void {
  commit(
    "Spell slot",
    ({ character }) => {
      const used = character.spellcasting?.used;
      if (!used) return;
      const most = own(maxSlots(character), level) ?? 0;
      const spent = num(used[level]);
      // The lit pips are the first `most - spent`. With 4 slots and 1 spent, place 2 is lit and
      // spends another, while place 3 is dark and restores one.
      used[level] = clamp(spent + (place < most - spent ? 1 : -1), 0, most);
    },
    { silent: true },
  );
}

/** What the buttons of the Spells tab do, on whatever screen it stands. */
export const spellClicks: ClickTable = {
  spellClass: ({ name = "" }) => {
    commit(`Spellcasting like a ${name}`, (state) => ensure(state, name));
  },
  spellAdd: addDialog,
  spellSetup: configDialog,
  spellCast: once(({ name = "" }) => castDialog(name)),
  // A missing index becomes NaN, which matches no spell, so `editSpell` returns without a dialog.
  spellEdit: ({ i }) => editSpell(Number(i)),
  spellHit: ({ name }) => spellAttack(name),
  spellDice: ({ name = "" }) => {
    const { spell, slot } = lastCast(get(), name);
    if (spell) spellDice(spell, slot);
  },
  spellPip: ({ slot = "", k }) => turnPip(slot, Number(k)),
};
