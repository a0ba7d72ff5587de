import type { CampaignState, PlayerTurn } from "../campaign/record";
import { activeId, hero, on, view } from "../rules/heroes/model";
import { moment } from "./turns";

const LABEL_LENGTH = 40;

/** What the program itself writes: a player who types it would report a roll. */
const OWN_MESSAGE = /\[\s*(?:roll[^\]]*|(?:start|continue)\s*)\]/gi;

/** The words of a move that are the player's to say. */
export function movesOnly(text: string): string {
  // An opening bracket that nothing closes would have the whole rest searched.
  const end = text.lastIndexOf("]") + 1;
  return (text.slice(0, end).replace(OWN_MESSAGE, "") + text.slice(end)).trim();
}

/** The label of the step that brings a move into the story. */
export function labelOf(text: string): string {
  return `You: ${text.slice(0, LABEL_LENGTH)}`;
}

/** A move of one hero of the party; nobody is named while one hero plays alone. */
export function playerTurn(
  state: CampaignState,
  text: string,
  heroId: string | null,
  by = "",
): PlayerTurn {
  const row = heroId && on(state) ? hero(state, heroId) : undefined;
  const { name } = view(state, row?.id ?? activeId(state)).character;
  return {
    ...moment(state),
    role: "player",
    text,
    heroName: row ? name : "",
    heroId: row?.id ?? "",
    by: name,
    player: row ? row.player || by : "",
  };
}
