import { own } from "../../basics/data";
import { get } from "../../campaign/live/open";
import type {
  CampaignState,
  GameMasterTurn,
  HeroView,
  RollRequest,
  Turn,
} from "../../campaign/record";
import { ABILITY_NAMES } from "../../rules/levels/suggestions";
import { list, type PartyEntry } from "../../rules/party/list";
import { on } from "../../rules/party/model";
import { byName } from "../../rules/party/names";
import { ownerOf } from "../turns";
import { rollExpr } from "./expression";
import type { Wanted } from "./wanted";

export function heroWithId(state: HeroView, id: string | null): PartyEntry | undefined {
  return list(state).find((entry) => entry.id === id);
}

/** The request with the name of the hero who owes it: the reply's own, when it names none. */
export function reqFor<Request extends Wanted>(
  state: CampaignState,
  turn: Turn,
  request: Request,
): Request {
  if (request.hero || !on(state)) return request;
  const owner = heroWithId(state, ownerOf(state, turn));
  return owner ? { ...request, hero: owner.name } : request;
}

function canBeRolled(state: CampaignState, turn: Turn, request: RollRequest): boolean {
  try {
    return !request.done && !rollExpr(reqFor(state, turn, request)).error;
  } catch {
    // An old save may hold a request that nobody can read: the table must not wait for it.
    return false;
  }
}

/** The newest reply, while the story waits for a roll that it asked for. */
export function openRequest(): GameMasterTurn | null {
  const state = get();
  const turn = state.saga.turns.at(-1);
  if (turn?.role !== "gm" || turn.rollsSent) return null;
  return turn.rolls?.some((request) => canBeRolled(state, turn, request)) ? turn : null;
}

/** What a roll's label must hold to answer the request; empty when only its own card can. */
function reqKey({ skill, save, ability, attack, label = "" }: Wanted): string {
  const fullName = (name: string): string => own(ABILITY_NAMES, name.toUpperCase()) ?? name;
  const key =
    skill ||
    (save && `${fullName(save)} save`) ||
    (ability && `${fullName(ability)} check`) ||
    attack ||
    label;
  return key.toLowerCase();
}

/** The newest reply, whatever came after it. */
export function latestReply({ saga }: HeroView): GameMasterTurn | undefined {
  return saga.turns.findLast((turn) => turn.role === "gm");
}

/** The request of a reply that a roll answers which was made elsewhere. */
export function answeredBy(
  state: CampaignState,
  turn: GameMasterTurn | null | undefined,
  heroId: string,
  title: string,
): RollRequest | undefined {
  if (!turn?.rolls || turn.rollsSent) return undefined;
  const words = title.toLowerCase();
  const ownerId = ownerOf(state, turn) ?? heroId;
  return turn.rolls.find((request) => {
    const key = reqKey(request);
    if (request.done || !key || !words.includes(key)) return false;
    const { hero } = reqFor(state, turn, request);
    return (hero ? byName(state, hero)?.id : ownerId) === heroId;
  });
}
