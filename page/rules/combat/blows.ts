import { listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { textOf } from "../../campaign/figures/collections";
import { isDefeated } from "../../campaign/figures/combatants";
import type { CombatAct, Combatant } from "../../campaign/record";
import { type CombatChange, recordsOf } from "./change";
import { findFoe } from "./names";
import { note, removeCombatant } from "./order";

function exactFoe(list: readonly Combatant[], name: unknown): Combatant | undefined {
  const { foe, issue } = findFoe(list, name);
  if (issue) throw new Refusal(issue);
  return foe;
}

/** Takes hit points off; gives the end of the line that tells it. */
function hurt(foe: Combatant, amount: number): string {
  foe.hp = Math.max(0, num(foe.hp) - amount);
  return isDefeated(foe) ? " — defeated" : "";
}

const cut = (value: unknown, length: number): string => textOf(value).slice(0, length);

/** A line for each attack or spell of a companion, with the harm it does. */
export function actionsTold({ state: { combat }, value, op, warn }: CombatChange): void {
  for (const { by, what, attack, target, roll, hit, damage, type } of recordsOf(value.actions)) {
    const foe = target ? exactFoe(combat.list, target) : undefined;
    const harm = hit === false ? 0 : Number(damage ?? 0);
    const act: CombatAct = { what: cut(what || attack || "acts", 80) };
    let line = `${textOf(by).trim()}: ${act.what}`;
    if (target) line += ` → ${foe?.name ?? cut(target, 60)}`;
    if (textOf(roll)) line += ` (${cut(roll, 40)})`;
    if (typeof hit === "boolean") {
      act.hit = hit;
      line += hit ? " — hit" : " — miss";
    }
    if (textOf(type)) act.type = cut(type, 20);
    if (harm) {
      act.damage = harm;
      line += `, ${harm} ${act.type ? `${act.type} ` : ""}damage`;
    }
    if (foe) line += hurt(foe, harm);
    note(combat, line, act);
    op(line);
    if (target && harm && !foe) {
      warn(`No foe "${textOf(target)}" in the Combat tracker: damage not recorded`);
    }
  }
}

export function foesHurt({ state: { combat }, value, op, warn }: CombatChange): void {
  for (const { name, amount, by } of recordsOf(value.damage)) {
    const { foe, issue } = findFoe(combat.list, name);
    if (!foe) {
      warn(issue ?? `No foe "${textOf(name)}" in the Combat tracker`);
      continue;
    }
    const harm = Number(amount);
    const end = hurt(foe, harm);
    const from = by ? ` from ${textOf(by)}` : "";
    note(combat, `${foe.name} takes ${harm} damage${from}${end}`);
    op(`${foe.name} −${harm} HP (${foe.hp}/${foe.maxHp})${end}`);
  }
}

export function foesDefeated({ state: { combat }, value, op, warn }: CombatChange): void {
  for (const name of listOf(value.defeated)) {
    const foe = exactFoe(combat.list, name);
    if (!foe) {
      warn(`Unknown defeated foe: ${textOf(name)}`);
      continue;
    }
    foe.hp = 0;
    note(combat, `${foe.name} recorded defeated`);
    op(`${foe.name} defeated`);
  }
}

export function foesHeal({ state: { combat }, value, op, warn }: CombatChange): void {
  for (const { name, amount } of recordsOf(value.heal)) {
    const { foe, issue } = findFoe(combat.list, name);
    if (issue) warn(issue);
    if (!foe) continue;
    const healed = Number(amount);
    foe.hp = Math.min(num(foe.maxHp), num(foe.hp) + healed);
    note(combat, `${foe.name} heals ${healed}`);
    op(`${foe.name} +${healed} HP`);
  }
}

export function foesLeave({ state, value, op }: CombatChange): void {
  for (const name of listOf(value.remove)) {
    const foe = exactFoe(state.combat.list, name);
    if (!foe) continue;
    removeCombatant(state, foe.id);
    note(state.combat, `${foe.name} leaves the fight`);
    op(`${foe.name} left the fight`);
  }
}
