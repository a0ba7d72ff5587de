import { isRecord } from "../../basics/data";
import type { CampaignState, SitePlan, Turn } from "../../campaign/record";
import { KEEPS } from "./apply";
import { planOf } from "./ensure";

/** What friends may know of a site. */
const known = ({ place, done }: SitePlan): SitePlan => ({
  place,
  done,
  areas: 0,
  day: 0,
  goal: "",
  boss: "",
  treasure: "",
  secret: "",
  remaining: "",
});

/**
 * The plan stands in changes that wait and in a block that could not be read, as the model sent
 * it, and a warning may tell how many areas are planned.
 */
function withoutPlan(turn: Turn): Turn {
  if (turn.role !== "gm") return turn;
  const { badBlock: _, refused: __, pending, warnings = [], ...shown } = turn;
  const told = warnings.filter((warning) => !warning.includes(KEEPS));
  if (!isRecord(pending)) return { ...shown, warnings: told };
  const { plan: ___, ...changes } = pending;
  return { ...shown, warnings: told, pending: changes };
}

/**
 * The campaign as friends at a table receive it: of the secret plan only each site's place and
 * whether it is done.
 */
export function forGuests(state: CampaignState): CampaignState {
  const sites = planOf(state).sites.map(known);
  const turns = state.saga.turns.map(withoutPlan);
  return {
    ...state,
    gmPlan: { sites, threads: [], purposes: {} },
    saga: { ...state.saga, turns },
  };
}
