import { commit, takeBack } from "../campaign/live/commit";
import { get, setState } from "../campaign/live/open";
import { undoStep } from "../campaign/live/undo";
import type { CampaignState, GameMasterTurn } from "../campaign/record";
import { isGuest } from "./guest";
import { ownSteps } from "./own-steps";

/** The newest reply, while another is written for its place. */
export interface Replaced {
  turn: GameMasterTurn;
  /** So many steps take it back; none for one that changed nothing, whose words alone go. */
  steps: number;
}

const isOnlyWords = ({ changes, rolls }: GameMasterTurn): boolean =>
  !changes?.length && !rolls?.some(({ done }) => done);

/** Whether the newest reply can be written again. */
export function canRewrite(turn: GameMasterTurn): boolean {
  return !isGuest() && (isOnlyWords(turn) || ownSteps(turn.id) > 0);
}

/** The newest reply, if it can go without a trace and takes nothing of the player's with it. */
export function replaceable({ saga }: CampaignState = get()): Replaced | undefined {
  const turn = saga.turns.at(-1);
  if (turn?.role !== "gm") return undefined;
  const steps = ownSteps(turn.id);
  return steps || isOnlyWords(turn) ? { turn, steps } : undefined;
}

function storyBefore({ turn, steps }: Replaced): CampaignState {
  const step = steps ? undoStep(steps - 1) : undefined;
  if (step) return JSON.parse(step.data) as CampaignState;
  const state = get();
  const turns = state.saga.turns.filter((one) => one !== turn);
  return { ...state, saga: { ...state.saga, turns } };
}

/** What `read` finds in the campaign as it was before the reply; nobody else sees it so. */
export function readBefore<Found>(replaced: Replaced, read: () => Found): Found {
  const now = get();
  setState(storyBefore(replaced));
  try {
    return read();
  } finally {
    setState(now);
  }
}

/** Makes room for the new reply; false when the old one can't go any more. */
export function takeAway({ turn }: Replaced): boolean {
  const now = replaceable();
  if (now?.turn.id !== turn.id) return false;
  for (let step = 0; step < now.steps; step++) takeBack();
  if (now.steps) return true;
  const leave = ({ saga }: CampaignState): void => {
    saga.turns = saga.turns.filter(({ id }) => id !== turn.id);
  };
  commit("Reply written again", leave, { silent: true, noUndo: true });
  return true;
}
