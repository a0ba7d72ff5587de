/*
 * Applies story updates about companions to the party and writes what happened to the log. Entries
 * are taken in order and each looks its name up afresh, so a later entry finds a companion who
 * joined through an earlier one. An entry then takes one path: leaving, joining, a warning, or a
 * change to a companion who is already there.
 */
import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { CampaignState, ChangeTone, PartyHero } from "../../campaign/record";
import { known } from "../actions/given";
import { hero } from "../heroes/model";
import type { UpdateLog } from "../keys/table";
import { addCompanion, notesFrom } from "./companions";
import { byName } from "./names";
import { dismiss, setPresence } from "./whereabouts";

/** The update key "companions": allies join, stay behind, come back or part ways. */
export function applyCompanions(st: CampaignState, value: unknown, log: UpdateLog): void {
  for (const entry of listOf(value).filter(isRecord).map(known)) {
    const name = textOf(entry.name).trim();
    // An entry without a name, or with only spaces for one, is passed over without a warning.
    if (name) applyEntry(st, name, entry, log);
  }
}

function told(log: UpdateLog, name: string, text: string, tone: ChangeTone): void {
  log.op(html`${name} ${text}`, { kind: "companion", figure: name, text, tone });
}

/**
 * Leaving is tested first, so such an entry never makes a new companion and its other fields are
 * ignored. An unknown name and a dismissal that fails end in the same warning.
 */
function applyEntry(st: CampaignState, name: string, entry: Loose, log: UpdateLog): void {
  const found = byName(st, name);
  if (entry.leave) {
    if (found && dismiss(st, found.id)) told(log, found.name, "leaves the party", "plain");
    else log.warn(html`No companion named "${name}"`);
  } else if (!found) {
    join(st, entry);
    told(log, name, "joins the party as a companion", "good");
  } else if (!found.companion) {
    log.warn(html`${name} is a player hero, not a companion`);
  } else {
    const row = hero(st, found.id)!;
    // An entry with nothing but notes moves nobody and writes no log line.
    if (["present", "location", "assignment"].some((field) => has(entry, field))) {
      place(st, row, entry);
      // Read after the move, so the line tells the new place and not the old one.
      const where = row.present ? "with the party" : `staying at ${row.location}`;
      log.op(html`${found.name}: ${where}`);
    }
    // New notes replace the old ones, cut to the same length as at joining.
    if (has(entry, "notes")) row.notes = notesFrom(entry.notes);
  }
}

/** What the entry leaves out stays as it was; who comes back has done what they stayed for. */
function place(st: CampaignState, row: PartyHero, entry: Loose): void {
  const present = entry.present ?? row.present !== false;
  // Only an explicit return clears the task. Someone assigned to "scout" keeps that when just the
  // location changes, loses it with present: true, and takes a new one if the entry names it.
  const assignment = entry.assignment ?? (entry.present === true ? "" : row.assignment);
  const location = textOf(entry.location ?? row.location);
  setPresence(st, row.id, present, location, textOf(assignment));
}

function join(st: CampaignState, entry: Loose): void {
  // A guild member of the same name fills in the class and level that the entry leaves out.
  const member = st.guild?.members.find((one) => sameName(one.name, entry.name));
  // The spread stands first so that the worked-out fields win over the raw ones.
  const id = addCompanion(st, {
    ...entry,
    cls: entry.class ?? entry.cls ?? member?.role,
    level: entry.level ?? member?.level,
    notes: entry.notes ?? entry.personality,
    memberId: member?.id,
  });
  // The link runs both ways: the hero's row holds the member's id, and the member holds the
  // hero's.
  if (member) member.inParty = id;
  if (has(entry, "present")) place(st, hero(st, id)!, entry);
}
