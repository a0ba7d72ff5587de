import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { acting } from "../rules/combat/order";
import { list, type PartyEntry } from "../rules/heroes/list";
import { on } from "../rules/heroes/model";
import { turnHolder } from "../rules/party/keyboard";
import { byName } from "../rules/party/names";
import { heroOf } from "./combatant";
import { openRequest, reqFor } from "./rolls/requests";

/** Somebody whose move it is. */
export interface Called {
  /** Null for a name that no hero of the party has. */
  id: string | null;
  name: string;
  /** The person playing; empty when unknown. */
  player: string;
}

export type WhoseTurn =
  | { kind: "roll"; heroes: Called[]; what: string }
  | { kind: "combat"; heroes: Called[]; round: number }
  | { kind: "combat-foe"; foe: string; round: number }
  | { kind: "turn" | "addressed"; heroes: Called[] }
  | { kind: "anyone" };

const NAMED_ROLLS = 3;
/** The end of a reply, where the Game Master says who is next. */
const TAIL = 260;

/** Who plays alone needs no name of their own. */
const called =
  (state: CampaignState) =>
  ({ id, name, player }: PartyEntry): Called => ({ id, name, player: on(state) ? player : "" });

/** Whose move it is: owed dice come first, then the fight, then the order of the table. */
export function whoseTurn(state: CampaignState = get()): WhoseTurn {
  return owedRoll(state) ?? inFight(state) ?? atTable(state) ?? { kind: "anyone" };
}

function owedRoll(state: CampaignState): WhoseTurn | undefined {
  const turn = openRequest();
  if (!turn) return undefined;
  const owed = (turn.rolls ?? [])
    .filter((request) => !request.done)
    .map((request) => reqFor(state, turn, request));
  const names = new Set(owed.map(({ hero }) => hero || state.character.name));
  const what = owed
    .slice(0, NAMED_ROLLS)
    .map(({ label, skill, save, attack }) => label || skill || save || attack || "a roll");
  return {
    kind: "roll",
    heroes: [...names].map((name) => whoIs(state, name)),
    what: what.join(", "),
  };
}

/** Whether one of these heroes has yet to throw what the newest reply asked for. */
export function owesDice(isMeant: (heroId: string) => boolean): boolean {
  const turn = whoseTurn();
  return turn.kind === "roll" && turn.heroes.some(({ id }) => id !== null && isMeant(id));
}

function whoIs(state: CampaignState, name: string): Called {
  const heroes = list(state);
  const found = on(state) ? byName(state, name) : heroes[0];
  return found ? called(state)(found) : { id: null, name, player: "" };
}

function inFight(state: CampaignState): WhoseTurn | undefined {
  const { round } = state.combat;
  const row = acting(state.combat);
  if (!row) return undefined;
  const hero = heroOf(state, row);
  return hero
    ? { kind: "combat", heroes: [called(state)(hero)], round }
    : { kind: "combat-foe", foe: row.name, round };
}

/** With several heroes: whose turn the table keeps, else whom the Game Master spoke to. */
function atTable(state: CampaignState): WhoseTurn | undefined {
  if (!on(state)) return undefined;
  const heroes = list(state);
  if (state.party?.takeTurns) {
    const holder = turnHolder(state);
    return { kind: "turn", heroes: heroes.filter(({ id }) => id === holder).map(called(state)) };
  }
  const reply = state.saga.turns.findLast((turn) => turn.role === "gm");
  const tail = (reply?.text ?? "").slice(-TAIL).toLowerCase();
  const named = heroes.filter(({ companion, name }) => {
    const firstName = name.trim().split(/\s/)[0]!.toLowerCase();
    return !companion && firstName && tail.includes(firstName);
  });
  return named.length === 1 ? { kind: "addressed", heroes: named.map(called(state)) } : undefined;
}
