import type { Loose } from "../../basics/data";
import type { CampaignState, Combatant } from "../../campaign/record";
import { beginFight } from "./heroes";
import { combatUpdate } from "./update";

export const fighter = (name: string, parts: Partial<Combatant> = {}): Combatant => ({
  id: name,
  name,
  init: 10,
  initBonus: 0,
  ac: 10,
  hp: 7,
  maxHp: 7,
  conditions: [],
  ...parts,
});

/** A fight of these, the first of them acting. */
export function fightOf(state: CampaignState, ...list: Combatant[]): CampaignState {
  state.combat.list = list;
  beginFight(state);
  return state;
}

/** Applies what the Game Master wrote; every die shows 11, or what is handed in. */
export function told(state: CampaignState, value: Loose, ...given: (number | Loose)[]): string[] {
  const dice = given.filter((one) => typeof one === "number");
  const block = given.find((one) => typeof one === "object");
  const lines: string[] = [];
  const op = (text: string): void => void lines.push(text);
  const warn = (text: string): void => void lines.push(`! ${text}`);
  combatUpdate(state, value, op, warn, () => ((dice.shift() ?? 11) - 1) / 20, block);
  return lines;
}
