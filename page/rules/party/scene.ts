import type { CampaignState, PartyHero } from "../../campaign/record";
import { recordParticipants } from "../combat/heroes";
import { removeCombatant } from "../combat/order";
import { activeId } from "../heroes/model";
import { switchTo } from "./keyboard";

/** The first other hero who is here and can take the keyboard. */
export function standIn(st: CampaignState, id: string): PartyHero | undefined {
  return st.party?.heroes.find((row) => row.id !== id && !row.away && row.present !== false);
}

/** Takes a hero out of the running fight; the others go on where they were. */
export function leaveFight(st: CampaignState, id: string): void {
  const rows = st.combat.list.filter((row) => row.hero === id);
  for (const row of rows) removeCombatant(st, row.id);
}

/** Takes a hero out of the scene: another has the keyboard, and the fight goes on. */
export function leaveScene(st: CampaignState, id: string, next: PartyHero | undefined): void {
  // First, so that who leaves a fight keeps the credit for it.
  recordParticipants(st);
  if (next && id === activeId(st)) switchTo(st, next.id);
  leaveFight(st, id);
}
