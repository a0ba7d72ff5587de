import { numberOrNull } from "../../basics/numbers";
import type { RollMode } from "../../campaign/figures/rolls";
import type { HeroView, RollRequest } from "../../campaign/record";
import { TW } from "../../tw";
import { modeOf } from "./conditions";
import type { Weapon } from "./improvised";

/** A roll that is asked for, by the Game Master or by the player. */
export type Wanted = Partial<Omit<RollRequest, "dc">> & { dc?: number | null };

/** What the sheet makes of it. */
export interface RollExpression {
  /** Empty with an error. */
  expr: string;
  /** What is rolled, for a request without a label. */
  note: string;
  /** Why it can't be rolled, in a sentence for the player. */
  error?: string;
  death?: boolean;
  atk?: Weapon;
  /** The spell that attacks. */
  spellAttack?: string;
  damage?: boolean;
  /** The attack spell whose damage it is. */
  criticalSpell?: string;
  /** The weapon whose damage it is. */
  weapon?: string;
  /** Where the weapon is, when the hero doesn't have it with them. */
  away?: string;
  adv?: boolean;
  advWhy?: string;
  dis?: boolean;
  disWhy?: string;
}

export function titleOf({ label }: Wanted, { note }: RollExpression): string {
  return label || note || "Roll";
}

/** The number to reach; 0 is one too. */
export function targetOf({ dc }: Wanted): number | null {
  return numberOrNull(dc);
}

export function asksDamage({ damage, label = "" }: Wanted): boolean {
  return !!damage || /\bdamage\b/i.test(label);
}

export function modeFor(request: Wanted, expression: RollExpression): RollMode {
  return modeOf(request.adv || expression.adv, request.dis || expression.dis);
}

/** Why the roll goes as it does, to be read after its dice. */
export function modeWhy(request: Wanted, expression: RollExpression): string {
  const because = (asked: unknown, why = ""): string => (why && !asked ? ` (${why})` : "");
  const mode = modeFor(request, expression);
  if (mode === "adv") return `, advantage${because(request.adv, expression.advWhy)}`;
  if (mode === "dis") return `, disadvantage${because(request.dis, expression.disWhy)}`;
  const cancelled = request.adv || expression.adv;
  return cancelled ? " (advantage and disadvantage cancel)" : "";
}

/** Whether the hero may spend Inspiration; against disadvantage it helps too. */
export function canInspire(
  request: Wanted,
  { expr, adv }: RollExpression,
  { character }: HeroView,
): boolean {
  const hasD20 = /d20/i.test(expr) && !!TW.dice?.valid(expr);
  return !!character.inspiration && hasD20 && !request.adv && !adv;
}
