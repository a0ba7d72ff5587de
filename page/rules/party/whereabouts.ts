/*
 * Moves companions out of the scene and back, or out of the party for good. Both ways first see to
 * it that another hero can take the keyboard, then change the party and write a journal entry.
 * Refusals and the false result come before anything is changed.
 */
import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import type { CampaignState } from "../../campaign/record";
import { activeId, hero, view } from "../heroes/model";
import { switchTo } from "./keyboard";
import { remove } from "./leaving";
import { leaveScene, standIn } from "./scene";

const MOST_ASSIGNMENT = 300;

/** Records whether a companion is with the party, or where they stay and what they do there. */
export function setPresence(
  st: CampaignState,
  id: string,
  present: unknown,
  location = "",
  assignment = "",
): void {
  const row = hero(st, id);
  const place = location.trim();
  if (!row?.companion) throw new Refusal("Select a companion.");
  if (typeof present !== "boolean") throw new Refusal("Presence must be true or false.");
  if (!present) {
    if (!place) throw new Refusal("Record where the companion is staying.");
    const next = standIn(st, id);
    if (!next && id === activeId(st)) throw new Refusal("At least one present hero must remain.");
    leaveScene(st, id, next);
  }
  row.present = present;
  row.location = present ? "" : place;
  row.assignment = assignment.slice(0, MOST_ASSIGNMENT);
  const { name } = view(st, id).character;
  const where = present ? `${name} rejoins the scene.` : `${name} stays at ${place}.`;
  journal(st, "Companion whereabouts", [where, row.assignment].filter(Boolean).join(" "));
}

/** A companion parts ways for good; false when nobody else could take the keyboard. */
export function dismiss(st: CampaignState, id: string): boolean {
  const row = hero(st, id);
  if (!row?.companion) return false;
  // Read before remove takes the hero out, since the journal entry still needs the name.
  const { name } = view(st, id).character;
  if (id === activeId(st)) {
    const others = st.party!.heroes.filter((other) => other !== row);
    // A hero who is no companion goes first, wherever they stand in the list; another companion
    // takes over only when there is none.
    const next = others.find((other) => !other.companion) ?? others[0];
    if (!next) return false;
    switchTo(st, next.id);
  }
  remove(st, id);
  const member = st.guild?.members.find((one) => one.id === row.memberId);
  if (member) delete member.inParty;
  journal(st, `${name} leaves the party`, `${name} parts ways with the party.`);
  return true;
}
