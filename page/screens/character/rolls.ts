/*
 * Turns presses into d20 rolls and damage. Checks and initiative take their bonus from the current
 * state, while roll presses bring label and bonus along in data attributes. Both ask modeOf
 * whether conditions force a mode.
 */
import { ABILITY_NAMES, mod, signed } from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type { Ability } from "../../campaign/record";
import { dice } from "../../dice";
import { type ClickTable, type Hooks, once } from "../../kit/delegate";
import { gm } from "../../master";
import { damage } from "../attack/damage";
import { attack } from "../attack/follow-up";

const D20 = "1d20";

function check(label: string, bonus: number): void {
  const state = get();
  dice.roll({
    label,
    expr: D20 + signed(bonus),
    lucky: dice.hasLucky(state),
    ...modeOf("check"),
  });
}

/** Without a condition that counts, the player's choice on the tray holds. */
function modeOf(test: "check" | "save", ability?: Ability, isHindered = false) {
  // With no forced mode the result is an empty object, so the spread adds no mode key to the roll.
  const mode = gm.conditionMode(get(), test, ability, isHindered);
  return mode ? { mode } : {};
}

/** A save's label begins with the full name of its ability. */
function rollRow({ label = "", bonus, hindered }: Hooks): void {
  const isSave = /\bsave\b/i.test(label);
  // Matches "Wisdom save" to its ability by the start of the label, so changing how save labels
  // are worded breaks the link. A label that starts with no ability name leaves it undefined.
  const [ability] = Object.entries(ABILITY_NAMES).find(([, name]) => label.startsWith(name)) ?? [];
  dice.roll({
    label,
    expr: D20 + signed(Number(bonus)),
    lucky: dice.hasLucky(get()),
    ...modeOf(
      isSave ? "save" : "check",
      isSave ? (ability as Ability | undefined) : undefined,
      hindered === "true",
    ),
  });
}

/**
 * Gives undefined when no attack stands at that place.
 */
const attackAt = ({ i }: Hooks) => get().character.attacks[Number(i)];

export const rollClicks: ClickTable = {
  abil: ({ ability = "STR" }) => {
    const key = ability as Ability;
    check(`${ABILITY_NAMES[key]} check`, mod(get().character.abilities[key]));
  },
  init: () => check("Initiative", get().character.initiative),
  roll: rollRow,
  atk: once((data) => attack(attackAt(data))),
  dmgRoll: (data) => rollDamage(data, false),
  critRoll: (data) => rollDamage(data, true),
};

function rollDamage(data: Hooks, isCritical: boolean): void {
  // Looked up at the press, so an edited attack rolls its present damage; a missing one rolls
  // nothing.
  const row = attackAt(data);
  if (row) damage(row, isCritical);
}
