import { copied } from "../../../basics/data";
import type { CampaignState, Turn } from "../../../campaign/record";
import { turnHolder } from "../../../rules/party/keyboard";
import { TW } from "../../../tw";

/** The story's summary covers what came before. */
const MOST_TURNS = 250;

function shown(turn: Turn): Turn {
  if (turn.role !== "gm") return turn;
  const { usage: _, badBlock: __, ...rest } = turn;
  return rest;
}

/**
 * The campaign as it goes to the guests, sharing its parts with the open one: it is written as
 * text at once. The long story is cut before anything of it is looked at.
 */
export function forTable(state: CampaignState): CampaignState {
  const { tokens: _, queued: __, ...saga } = state.saga;
  const cut = Math.max(0, saga.turns.length - MOST_TURNS);
  const told = {
    ...state,
    // A guest's copy has their own hero at the keyboard.
    ...(state.party && { party: { ...state.party, turn: turnHolder(state) } }),
    meta: { ...state.meta, appliedUpdates: [] },
    saga: {
      ...saga,
      turns: saga.turns.slice(cut).map(shown),
      summarizedUpTo: Math.max(0, saga.summarizedUpTo - cut),
    },
  } as unknown as CampaignState;
  // Without the module that knows what is secret, nothing of the plan may leave at all.
  const gmPlan = { sites: [], threads: [], purposes: {} };
  return TW.plan?.forGuests(told) ?? { ...told, gmPlan };
}

/** A copy of the campaign without what is only the host's and the Game Master's. */
export const publicState = (state: CampaignState): CampaignState => copied(forTable(state));
