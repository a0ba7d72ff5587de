/*
 * Puts the full name of the replying hero wherever an update's combat rows or "heroes" keys say
 * "you" or the like. It edits the draft's update in place, so later steps find a name that the
 * party knows.
 */
import { isRecord, type Loose, listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { list } from "../../rules/heroes/list";
import { activeId } from "../../rules/heroes/model";
import { byName, isActing } from "../../rules/party/names";
import { ownerOf } from "../turns";
import type { Draft } from "./draft";

const BLOWS = ["damage", "heal", "actions"];
const WHO = ["name", "target", "by"];

/** "You" are the hero whose reply it is: under that word the sheet would find nobody. */
export function nameActing({ turn, update }: Draft): void {
  const state = get();
  const id = ownerOf(state, turn) ?? activeId(state);
  const owner = list(state).find((entry) => entry.id === id);
  // A word that finds a party member stays as it is, even if it could also mean the acting hero.
  const isOwner = (name: unknown): boolean =>
    !!owner && isActing(textOf(name)) && !byName(state, textOf(name));
  const { combat, heroes } = update;
  const rows = isRecord(combat) ? BLOWS.flatMap((key) => listOf(combat[key])) : [];
  for (const row of rows.filter(isRecord)) {
    for (const key of WHO) if (isOwner(row[key])) row[key] = owner!.name;
  }
  if (!isRecord(heroes)) return;
  const named: Loose = {};
  for (const [name, changes] of Object.entries(heroes)) {
    // If the hero's own key is there too, "you" keeps its name, or one entry would overwrite the
    // other.
    named[isOwner(name) && !(owner!.name in heroes) ? owner!.name : name] = changes;
  }
  update.heroes = named;
}
