/*
 * Applies the blows, defeats, healing and departures of a combat change to the fighters. Names are
 * looked up as foe or hero: foes are changed here, while a hero's harm and healing go through
 * heroChanges. What happens to a foe is noted in the combat and reported through op, and several
 * names that match nobody lead to a warning. The same blow can arrive both as an action and as
 * damage, so foesHurt compares the two lists before it takes hit points off.
 */
import { listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { isDefeated } from "../../campaign/figures/combatants";
import type { CampaignState, CombatAct, Combatant } from "../../campaign/record";
import { type CombatChange, recordsOf } from "./change";
import { note, removeCombatant } from "./order";
import { exactTarget, heroChanges, targetOf } from "./targets";

/** Takes hit points off; gives the end of the line that tells it. */
function hurt(foe: Combatant, amount: number): string {
  // Hit points stop at 0, so a blow of 9 against 4 leaves 0.
  foe.hp = Math.max(0, num(foe.hp) - amount);
  return isDefeated(foe) ? " — defeated" : "";
}

const cut = (value: unknown, length: number): string => textOf(value).slice(0, length);

/** A line for each attack or spell of a companion, with the harm it does. */
export function actionsTold(change: CombatChange): void {
  const { state, value, op, warn } = change;
  const { combat } = state;
  for (const { by, what, attack, target, roll, hit, damage, type } of recordsOf(value.actions)) {
    const { foe, hero } = target ? exactTarget(state, target) : {};
    // A stated miss does no harm even when damage is given; with no word on hit, the damage
    // counts.
    const harm = hit === false ? 0 : Number(damage ?? 0);
    const act: CombatAct = { what: cut(what || attack || "acts", 80) };
    let line = `${textOf(by).trim()}: ${act.what}`;
    // A target that is not found is still named in the line, by the text that was sent.
    if (target) line += ` → ${(foe ?? hero)?.name ?? cut(target, 60)}`;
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
    // Must run before the line is noted, since it supplies the ending that tells of a defeat.
    if (foe) line += hurt(foe, harm);
    note(combat, line, act);
    op(line);
    if (hero) heroChanges(change, hero, "damage", harm);
    // Only lost harm is worth a warning; a miss or a harmless act at an unknown target passes
    // quietly.
    if (target && harm && !(foe || hero)) {
      warn(`No foe "${textOf(target)}" in the Combat tracker: damage not recorded`);
    }
  }
}

/** The same blow may stand among the actions as well. */
function isTold({ state, value }: CombatChange, id: string, amount: number): boolean {
  return recordsOf(value.actions).some(({ target, hit, damage }) => {
    const { foe, hero } = targetOf(state, target);
    // The same blow means the same fighter, the same amount and no stated miss. Fighters are
    // compared by id, as the two lists may name one differently.
    return hit !== false && Number(damage ?? 0) === amount && (foe ?? hero)?.id === id;
  });
}

/** A player may have rolled just what a companion struck for. */
const wasRolled = ({ saga }: CampaignState, amount: number): boolean => {
  const last = saga.turns.at(-1);
  // Looks only at the newest turn: for an amount of 7 it must be a roll whose text holds ": 7 (".
  return last?.role === "roll" && last.text.includes(`: ${amount} (`);
};

export function foesHurt(change: CombatChange): void {
  const { state, value, op, warn } = change;
  const { combat } = state;
  for (const { name, amount, by } of recordsOf(value.damage)) {
    const { foe, hero, issue } = targetOf(state, name);
    if (hero) {
      // A hero's damage that an action already told is dropped, without asking about a roll as is
      // done for foes.
      if (!isTold(change, hero.id, Number(amount)))
        heroChanges(change, hero, "damage", Number(amount));
      continue;
    }
    if (!foe) {
      warn(issue ?? `No foe "${textOf(name)}" in the Combat tracker`);
      continue;
    }
    const harm = Number(amount);
    // If an action dealt 7 to this foe, a damage entry of 7 is skipped as its repeat. When the
    // player has just rolled 7, it counts as a second blow and is taken off too.
    if (isTold(change, foe.id, harm) && !wasRolled(state, harm)) continue;
    const end = hurt(foe, harm);
    const from = by ? ` from ${textOf(by)}` : "";
    note(combat, `${foe.name} takes ${harm} damage${from}${end}`);
    // Read after hurt, so the line shows the hit points that are left.
    op(`${foe.name} −${harm} HP (${foe.hp}/${foe.maxHp})${end}`);
  }
}

export function foesDefeated({ state, value, op, warn }: CombatChange): void {
  for (const name of listOf(value.defeated)) {
    const { foe } = exactTarget(state, name);
    if (!foe) {
      warn(`Unknown defeated foe: ${textOf(name)}`);
      continue;
    }
    // Set directly, whatever was left, so naming a foe who is already at 0 changes no hit points.
    foe.hp = 0;
    note(state.combat, `${foe.name} recorded defeated`);
    op(`${foe.name} defeated`);
  }
}

export function foesHeal(change: CombatChange): void {
  const { state, value, op, warn } = change;
  const { combat } = state;
  for (const { name, amount } of recordsOf(value.heal)) {
    const { foe, hero, issue } = targetOf(state, name);
    if (hero) heroChanges(change, hero, "heal", Number(amount));
    if (issue) warn(issue);
    if (!foe) continue;
    const healed = Number(amount);
    // Healing stops at the maximum: 5 of 7 healed by 4 gives 7.
    foe.hp = Math.min(num(foe.maxHp), num(foe.hp) + healed);
    note(combat, `${foe.name} heals ${healed}`);
    op(`${foe.name} +${healed} HP`);
  }
}

export function foesLeave({ state, value, op }: CombatChange): void {
  for (const name of listOf(value.remove)) {
    const { foe } = exactTarget(state, name);
    // A name that fits no foe is passed over without a warning, unlike in the list of the
    // defeated.
    if (!foe) continue;
    removeCombatant(state, foe.id);
    note(state.combat, `${foe.name} leaves the fight`);
    op(`${foe.name} left the fight`);
  }
}
