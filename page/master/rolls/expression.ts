import { get } from "../../campaign/live/open";
import { byName } from "../../rules/party/names";
import { attack, spell, weaponDamage } from "./attacks";
import { ability, deathSave, initiative, type Rule, savingThrow, skill, tested } from "./checks";
import { asksDamage, type RollExpression, type Wanted } from "./wanted";

/** The first that knows the request decides. */
const RULES: readonly Rule[] = [
  deathSave,
  skill,
  savingThrow,
  ability,
  spell,
  weaponDamage,
  attack,
  initiative,
];

/** The dice of a roll, from the live sheet of the hero who makes it. */
export function rollExpr(request: Wanted): RollExpression {
  const state = get();
  const hero = (request.hero && byName(state, request.hero)?.view) || state;
  for (const rule of RULES) {
    const found = rule(request, hero);
    if (found) return found;
  }
  // The Game Master's dice count only where the sheet has none.
  const own = { expr: request.expr || "1d20", note: "" };
  if (asksDamage(request)) return { ...own, damage: true };
  return request.skill || request.ability ? tested(own, hero, { test: "check" }) : own;
}
