import { get, open } from "../campaign/live/open";
import { activeId, hero } from "../rules/heroes/model";

export interface Wanted {
  turnId?: string;
  heroId?: string;
}

/**
 * Remembers the open campaign for work that comes back after a wait. The answer tells whether
 * that campaign is still the open one and still holds the turn and the hero that are asked for.
 */
export function stillCurrent(): (wanted?: Wanted) => boolean {
  const { id, uid } = get().campaign;
  const { remote } = open;
  return ({ turnId, heroId } = {}) => {
    const state = get();
    return (
      state.campaign.id === id &&
      state.campaign.uid === uid &&
      open.remote === remote &&
      (turnId === undefined || state.saga.turns.some((turn) => turn.id === turnId)) &&
      (heroId === undefined || heroId === activeId(state) || !!hero(state, heroId))
    );
  };
}
