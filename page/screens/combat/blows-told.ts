import { num } from "../../basics/numbers";
import { queueLine } from "../../campaign/figures/queued-lines";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CommitOptions } from "../../campaign/neighbours";
import type { CampaignState, Combat, Combatant } from "../../campaign/record";
import { saveSoon } from "../../campaign/saves/saves";
import { note } from "../../rules/combat/order";
import { spendTurn } from "../../rules/combat/spent-turns";
import type { Blow } from "../attack/blow";

/** The Game Master reads the dice of a blow too, and would change the hit points once more. */
export function tellDone(state: CampaignState, line: string): void {
  if (state.saga.turns.length) queueLine(state, `${line}, already on the sheet`);
}

export const silently = (label: string, text: string, options: CommitOptions = {}): void =>
  void commit(label, ({ combat }) => note(combat, text), { silent: true, ...options });

/** Written after the blow's own step, so that who takes the step back has the turn again. */
export function noteBlow(id: string | undefined): void {
  spendTurn(get().combat, id);
  saveSoon("turn");
}

/** Takes hit points from a foe, and says when it falls. */
export function hurtFoe(combat: Combat, id: string, amount: number): string | undefined {
  const foe = combat.list.find((one) => one.id === id);
  if (!foe) return undefined;
  foe.hp = Math.max(0, num(foe.hp) - amount);
  return foe.hp ? "" : " — defeated";
}

/** What a blow is struck with. */
interface Means {
  name: string;
  /** A shot or a spell is a step already, with which its miss is taken back. */
  isStep: boolean;
}

/** What becomes of a blow of the hero's at a foe, be it struck or cast. */
export function blowAt(
  { id, name: foe, ac }: Combatant,
  hero: string,
  means: () => Means,
): Pick<Blow, "target" | "miss" | "question" | "write"> {
  const told = (total: number): string =>
    `${hero}: ${means().name} → ${foe} (${total} vs AC ${ac})`;
  return {
    target: ac,
    miss: ({ total }) =>
      silently(`${hero} misses ${foe}`, `${told(total)} — miss`, { noUndo: means().isStep }),
    question: ({ total }) => ({
      title: `${hero} hits ${foe}!`,
      text: `${total} damage to ${foe}. Apply it?`,
    }),
    write: ({ total }, { total: harm }) => {
      // It may have been taken off the list while the question stood there.
      if (!get().combat.list.some((one) => one.id === id)) return;
      commit(`${foe} takes ${harm}`, (now) => {
        const end = hurtFoe(now.combat, id, harm);
        note(now.combat, `${told(total)} — hit, ${harm} damage${end}`);
        tellDone(now, `${foe} took ${harm} damage`);
      });
    },
  };
}
