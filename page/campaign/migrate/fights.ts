/*
 * Brings the stored fight, the encounter receipts, the enemy presets and the rolls into the shape
 * that the rules read. Everything is changed in place on the save, and each combatant of the
 * running fight is also mended field by field.
 */
import { asText, clone, isRecord, type Loose } from "../../basics/data";
import { isNumeric, numberOrNull, round } from "../../basics/numbers";
import { coerce } from "../figures/collections";
import { randomId, square } from "../figures/combatants";
import { spelledConditions } from "../figures/conditions";
import { DEFAULT_PRESETS } from "../figures/foes";
import { fillIn, namesOf, recordIn, rowsIfAny, rowsIn, toNumbers } from "./stored";

export function shapeFights(save: Loose): void {
  const combat = fillIn(recordIn(save, "combat"), { active: false });
  // Whole numbers: no place of the order is the one and a halfth.
  combat.round = Math.max(1, round(combat.round, 0));
  combat.turn = Math.max(0, round(combat.turn, 0));
  for (const combatant of rowsIn(combat, "list", ["id", "name"])) shapeCombatant(combatant);
  rowsIn(combat, "log", ["text"]);
  rowsIfAny(combat, "gone", ["name"]);
  rowsIfAny(combat, "participants", ["id", "name"]);
  for (const receipt of rowsIfAny(save, "encounters")) {
    rowsIn(receipt, "participants", ["id", "name"]);
    rowsIn(receipt, "foes", ["id", "name"]);
  }
  // Only a missing or broken list gets the defaults; one that was emptied stays empty.
  if (!Array.isArray(save.enemyPresets)) save.enemyPresets = clone(DEFAULT_PRESETS);
  for (const preset of rowsIn(save, "enemyPresets", ["name", "attack", "notes"])) {
    coerce("enemyPresets", preset);
  }
  rowsIn(save, "rolls");
}

function shapeCombatant(combatant: Loose): void {
  // An id of 'a"b' becomes "ab", and one with nothing left gets a random id.
  combatant.id = asText(combatant.id).replace(/[^\w-]/g, "") || randomId();
  toNumbers(combatant, ["hp", "maxHp", "ac", "initBonus"]);
  combatant.init = numberOrNull(combatant.init);
  combatant.conditions = spelledConditions(namesOf(combatant.conditions));
  const { pos } = combatant;
  // A position needs both coordinates; with one missing, the combatant has no place at all.
  if (isRecord(pos) && isNumeric(pos.x) && isNumeric(pos.y)) {
    combatant.pos = { x: square(pos.x), y: square(pos.y) };
  } else delete combatant.pos;
}
