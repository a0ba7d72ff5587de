import { num } from "../../basics/numbers";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { isDead } from "../../campaign/figures/conditions";
import type { CampaignState, Combatant } from "../../campaign/record";
import { isDying } from "../../rules/actions/death-save";
import { parseAtk } from "../../rules/combat/foes";
import { acting } from "../../rules/combat/order";
import { blowsOf, blowsStruck } from "../../rules/combat/spent-turns";
import { takesTurns } from "../../rules/combat/turns";
import { list } from "../../rules/heroes/list";
import { isPlayedElsewhere } from "../../rules/party/keyboard";

/**
 * What goes on with a fight. One button glows for each, wherever it stands on the screen: the
 * hero's own deeds, which are a choice, share a quieter glow.
 */
export type Moment =
  | "add foes"
  | "begin"
  | "foe attacks"
  | "hero acts"
  | "death save"
  | "fallen"
  | "hand over"
  | "next"
  | "end";

const FAILURES = 3;

/** What a hero between life and death has to do before anything else. */
function rescue(state: CampaignState): "death save" | "fallen" | undefined {
  if (!isDying(state)) return undefined;
  return state.character.deathSaves.fail >= FAILURES ? "fallen" : "death save";
}

/** The turn of the hero at the keyboard. */
function ownTurn(state: CampaignState, row: Combatant): Moment {
  const struck = blowsStruck(state.combat);
  if (isDead(state)) {
    const others = state.combat.list.filter((one) => !isFoe(one) && one !== row);
    return others.some((one) => takesTurns(state, one)) ? "next" : "end";
  }
  const own = rescue(state);
  if (own) return own === "death save" && struck ? "next" : own;
  return num(state.character.hp.cur) > 0 && struck < blowsOf(state) ? "hero acts" : "next";
}

/** Whether the player of that hero sits at this keyboard too. */
function isPlayedHere(state: CampaignState, heroId: string | undefined): boolean {
  const hero = list(state).find(({ id }) => id === heroId);
  return !!hero && !hero.gm && !isPlayedElsewhere(heroId);
}

export function momentOf(state: CampaignState): Moment {
  const { combat, character } = state;
  const foes = combat.list.filter(isFoe);
  if (!combat.active) return rescue(state) ?? (foes.length ? "begin" : "add foes");
  const current = acting(combat);
  const own = current?.pc ? ownTurn(state, current) : "next";
  if (own === "death save" || own === "fallen") return own;
  // The experience comes with the end, which nobody looks for in a plain row of buttons.
  if (foes.length && foes.every(isDefeated)) return "end";
  if (!current || current.pc) return own;
  if (current.hero) return isPlayedHere(state, current.hero) ? "hand over" : "next";
  const canAttack = !isDefeated(current) && parseAtk(current.attack) && num(character.hp.cur) > 0;
  return canAttack && !blowsStruck(combat) ? "foe attacks" : "next";
}
