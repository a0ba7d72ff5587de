/*
 * Lets a player's hero sit out and come back. setAway() settles the scene first, then sets the
 * flag on the hero's row, and last tells both the Game Master, by a note among the story's turns,
 * and the journal.
 */
import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState } from "../../campaign/record";
import { hero, view } from "../heroes/model";
import { leaveScene, standIn } from "./scene";

/** Tells the Game Master, with the next message, who is at the table; a story must have begun. */
function tableNote({ saga, meta }: CampaignState, text: string): void {
  const { turns } = saga;
  if (!turns.length) return;
  // One reading of the clock serves both the id and the time. After 12 turns the id begins with
  // "N13-".
  const at = Date.now();
  turns.push({
    id: `N${turns.length + 1}-${at.toString(36)}`,
    role: "note",
    at,
    day: meta.day,
    time: meta.time,
    text: `[TABLE NOTE] ${text}`,
  });
}

/** A player leaves the table for now, or is back; false when nothing changed. */
export function setAway(st: CampaignState, id: string, away: boolean): boolean {
  const row = hero(st, id);
  // An unset flag counts as present, so calling a hero back who never left changes nothing, and
  // neither does an unknown id.
  if (!row || !!row.away === away) return false;
  const { name } = view(st, id).character;
  const who = row.player ? `${row.player} (${name})` : name;
  if (away) {
    const next = standIn(st, id);
    // Thrown before the flag, note and journal are touched.
    if (!next) throw new Refusal("At least one hero has to stay at the table.");
    leaveScene(st, id, next);
  }
  row.away = away;
  if (away) {
    tableNote(
      st,
      `${who} has left the table for now. Keep ${name} out of the action (resting, on watch or on another errand — your call, briefly) and do not ask ${name} for rolls until they return. The story continues with the others.`,
    );
    journal(st, `${name} steps away`, `${who} is away; ${name} sits this part out.`);
  } else {
    tableNote(st, `${who} is back at the table. Bring ${name} back into the scene naturally.`);
    journal(st, `${name} rejoins`, `${who} is back; ${name} rejoins the party.`);
  }
  return true;
}
