import { isDead } from "../campaign/figures/conditions";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState, GameMasterTurn, HeroView } from "../campaign/record";
import { acting } from "../rules/combat/order";
import { eligible, nextUp, type PartyEntry } from "../rules/heroes/list";
import { activeId } from "../rules/heroes/model";
import { switchTo } from "../rules/party/keyboard";
import { heroOf } from "./combatant";
import { live } from "./live";
import { isMove } from "./turns";

/** Their death is still to be resolved, and that is theirs to do. */
const hasFallen = (hero: HeroView): boolean =>
  hero.character.hp.cur <= 0 && hero.character.deathSaves.fail >= 3 && !isDead(hero);

/** The player's hero to whom the fight has passed: it has an order of its own. */
function calledByFight(state: CampaignState): PartyEntry | undefined {
  const row = acting(state.combat);
  const hero = row && heroOf(state, row);
  return hero && !hero.active && !hero.gm && eligible(hero) ? hero : undefined;
}

/** Passes the keyboard on after a reply when the players take turns. */
export function handOff({ rolls = [] }: GameMasterTurn): void {
  const state = get();
  if (!state.party?.takeTurns || rolls.some(({ done }) => !done)) return;
  const next = calledByFight(state) ?? nextUp(state);
  const from = activeId(state);
  const asked = state.saga.turns.findLast(isMove);
  // Who answered for a friend's waiting move has not had a turn of their own.
  const hadTurn = asked && (!asked.heroId || asked.heroId === from);
  if (!next || !hadTurn || hasFallen(state)) return;
  const before = live.voiceHandoff;
  live.voiceHandoff = { campaign: state.campaign.id, from, to: next.id };
  try {
    const label = `${next.name}'s turn`;
    commit(label, (st) => switchTo(st, next.id), { silent: true, noUndo: true });
  } finally {
    live.voiceHandoff = before;
  }
}
