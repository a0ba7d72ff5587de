import type { CampaignState } from "../campaign/record";
import { activeId, hero, view } from "../rules/heroes/model";

/** Why a hero can't act now; empty when they are at the table and in the scene. */
export function absence(state: CampaignState, heroId = activeId(state)): string {
  const row = hero(state, heroId);
  if (!row) return "";
  const { name } = view(state, heroId).character;
  if (row.away) return `${name} is away from the table. Select a player who is here.`;
  if (row.present !== false) return "";
  return `${name} is at ${row.location}. Select a hero in the current scene, or record that the companion has rejoined.`;
}
