/*
 * Answers what the dice last said from the hero's saga and combat list: which weapon struck, which
 * results just came in, who threw them and which foes still stand. The saga is read from its end,
 * so the order of its turns decides the answers.
 */
import { num } from "../../basics/numbers";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import type { Combatant, GameMasterTurn, HeroView, RollRequest } from "../../campaign/record";
import { list } from "../../rules/heroes/list";
import { idOf, on } from "../../rules/heroes/model";
import { byName } from "../../rules/party/names";
import type { Weapon } from "../rolls/improvised";
import { asksDamage } from "../rolls/wanted";
import { weaponAttack } from "../rolls/weapon";

/**
 * Counts the Game Master's replies, not turns, because the filter on the role runs before the
 * slice.
 */
const RECENT = 4;

/** The weapon of the hero's latest attack roll, while it isn't long ago. */
export function lastAttackWeapon(hero: HeroView): Weapon | undefined {
  const replies = hero.saga.turns.filter((turn) => turn.role === "gm").slice(-RECENT);
  const isOwn = ({ rollerId }: RollRequest): boolean => !rollerId || rollerId === idOf(hero);
  // A request without a rollerId counts as the hero's own.
  const attack = replies
    .flatMap(({ rolls = [] }) => rolls)
    .findLast((one) => one.done && one.attack && !one.damage && !one.spell && isOwn(one));
  return attack && weaponAttack(hero, attack.attack);
}

/** The rolls that the players just sent: those of the reply before the newest results. */
export function lastRolls({ saga }: HeroView): RollRequest[] {
  if (saga.turns.at(-1)?.role !== "roll") return [];
  // If a player's turn is nearer to the results than a reply, the empty object below has no
  // rollsSent and nothing is returned.
  const before = saga.turns.findLast((turn) => turn.role === "gm" || turn.role === "player");
  const { rolls = [], rollsSent } = (
    before?.role === "gm" ? before : {}
  ) as Partial<GameMasterTurn>;
  // A total of 0 is a result and stays.
  return rollsSent ? rolls.filter(({ done, total }) => done && total !== undefined) : [];
}

export function isDamage(request: RollRequest): boolean {
  return asksDamage(request) && !/heal/i.test(request.label ?? "");
}

/** The hero who made a roll. */
export function rollerOf(hero: HeroView, { hero: name, rollerId }: RollRequest): string {
  // An unknown name is kept as written.
  if (name) return byName(hero, name)?.name ?? name;
  const roller = on(hero) && list(hero).find(({ id }) => id === rollerId);
  return roller ? roller.name : hero.character.name;
}

export function livingFoes({ combat }: HeroView): Combatant[] {
  if (!combat.active) return [];
  // A foe whose hit points aren't recorded counts as living.
  return combat.list.filter((one) => isFoe(one) && (one.hp === undefined || !isDefeated(one)));
}

export function armorOf({ ac }: Combatant): number {
  return num(ac) || 10;
}
