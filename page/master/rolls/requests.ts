import { own } from "../../basics/data";
import { ABILITY_NAMES } from "../../campaign/figures/skills";
import { get } from "../../campaign/live/open";
import type {
  CampaignState,
  GameMasterTurn,
  HeroView,
  RollRequest,
  Turn,
} from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { byName, isActing } from "../../rules/party/names";
import { TW } from "../../tw";
import { ownerOf } from "../turns";
import { rollExpr } from "./expression";
import type { Wanted } from "./wanted";
import { weaponIssue } from "./weapon";

const UNREADABLE = "The GM wrote dice the app can't read — use “Roll a check…” below.";

export function heroWithId(state: HeroView, id: string | null): PartyEntry | undefined {
  return list(state).find((entry) => entry.id === id);
}

/** The request with the name of the hero who owes it: the reply's own, when it names none. */
export function reqFor<Request extends Wanted>(
  state: CampaignState,
  turn: Turn,
  request: Request,
): Request {
  const { hero = "" } = request;
  if (hero && byName(state, hero)) return request;
  // Who plays alone rolls for themselves, by whatever name the Game Master knows them.
  if (!on(state)) return hero ? { ...request, hero: "" } : request;
  const owner = heroWithId(state, ownerOf(state, turn));
  const isOwners = !hero || isActing(hero);
  return isOwners && owner ? { ...request, hero: owner.name } : request;
}

/** Why a request can't be rolled by anybody now, in words for its card; empty when it can. */
export function whyNotRolled(state: CampaignState, turn: Turn, request: RollRequest): string {
  try {
    const asked = reqFor(state, turn, request);
    const expression = rollExpr(asked);
    if (expression.error) return expression.error;
    if (TW.dice?.valid(expression.expr) === false) return UNREADABLE;
    const roller = asked.hero
      ? byName(state, asked.hero)
      : list(state).find(({ active }) => active);
    if (!roller) return `Nobody here is called ${asked.hero}.`;
    if (roller.away) return `${roller.name} is away from the table.`;
    return roller.present
      ? weaponIssue(roller, expression)
      : `${roller.name} is at ${roller.location}.`;
  } catch {
    // An old save may hold a request that nobody can read: the table must not wait for it.
    return UNREADABLE;
  }
}

/** Whether a reply still waits for dice that can be thrown. */
export function canStillRoll(state: CampaignState, turn: GameMasterTurn): boolean {
  return !!turn.rolls?.some((request) => !request.done && !whyNotRolled(state, turn, request));
}

/** The newest reply, while the story waits for a roll that it asked for. */
export function openRequest(): GameMasterTurn | null {
  const state = get();
  const turn = state.saga.turns.at(-1);
  if (turn?.role !== "gm" || turn.rollsSent) return null;
  return canStillRoll(state, turn) ? turn : null;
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
