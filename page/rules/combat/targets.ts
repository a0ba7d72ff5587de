import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { Combatant, HeroView } from "../../campaign/record";
import type { PartyEntry } from "../heroes/list";
import { activeId } from "../heroes/model";
import { changeHp, sendsHp } from "../party/harm";
import { byName } from "../party/names";
import type { CombatChange } from "./change";
import { findFoe } from "./names";

interface Target {
  foe?: Combatant;
  hero?: PartyEntry;
  /** Why the name can't be used. */
  issue?: string;
}

/** Whom a blow is meant for: a foe, or a hero whom the Game Master wrote among them. */
export function targetOf(state: HeroView, name: unknown): Target {
  const { foe, issue } = findFoe(state.combat.list, name);
  const hero = byName(state, textOf(name));
  if (!hero || (foe && [foe.name, foe.id].some((one) => sameName(one, textOf(name))))) {
    return { foe, issue };
  }
  if (!(foe || issue) || sameName(hero.name, textOf(name))) return { hero };
  return { issue: `Both a hero and a foe match ${textOf(name)}. Use the complete name.` };
}

/** The same, where a doubtful name refuses the update. */
export function exactTarget(state: HeroView, name: unknown): Target {
  const target = targetOf(state, name);
  if (target.issue) throw new Refusal(target.issue);
  return target;
}

/** A hero's hit points follow their own rule, unless the update sends them as a figure. */
export function heroChanges(
  { state, block, op }: CombatChange,
  { id }: PartyEntry,
  kind: "damage" | "heal",
  amount: number,
): void {
  if (!amount || sendsHp(state, block, id, activeId(state))) return;
  op(changeHp(state, id, kind, amount));
}
