import { isDead } from "../campaign/figures/conditions";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState, GameMasterTurn, HeroView } from "../campaign/record";
import { acting } from "../rules/combat/order";
import { eligible, nextUp, type PartyEntry } from "../rules/heroes/list";
import { view } from "../rules/heroes/model";
import { isPlayedElsewhere, switchTo, turnHolder } from "../rules/party/keyboard";
import { heroOf } from "./combatant";
import { live } from "./live";
import { isMove } from "./turns";

/** Their death is still to be resolved, and that is theirs to do. */
const hasFallen = (hero: HeroView): boolean =>
  hero.character.hp.cur <= 0 && hero.character.deathSaves.fail >= 3 && !isDead(hero);

/** The player's hero to whom the fight has passed: it has an order of its own. */
function calledByFight(state: CampaignState, from: string): PartyEntry | undefined {
  const row = acting(state.combat);
  const hero = row && heroOf(state, row);
  return hero && hero.id !== from && !hero.gm && eligible(hero) ? hero : undefined;
}

/** Passes the turn on, and with it the keyboard, after a reply when the players take turns. */
export function handOff({ rolls = [] }: GameMasterTurn): void {
  const state = get();
  if (!state.party?.takeTurns || rolls.some(({ done }) => !done)) return;
  const from = turnHolder(state);
  const next = calledByFight(state, from) ?? nextUp(state, from);
  const asked = state.saga.turns.findLast(isMove);
  // Who answered for a friend's waiting move has not had a turn of their own.
  const hadTurn = asked && (!asked.heroId || asked.heroId === from);
  if (!next || !hadTurn || hasFallen(view(state, from))) return;
  const before = live.voiceHandoff;
  live.voiceHandoff = { campaign: state.campaign.id, from, to: next.id };
  try {
    const label = `${next.name}'s turn`;
    const pass = (st: CampaignState): void => {
      // Their player has a keyboard of their own.
      if (isPlayedElsewhere(next.id)) st.party!.turn = next.id;
      else {
        delete st.party!.turn;
        switchTo(st, next.id);
      }
    };
    commit(label, pass, { silent: true, noUndo: true });
  } finally {
    live.voiceHandoff = before;
  }
}
