import { num } from "../../basics/numbers";
import type { HeroView, JournalEntry } from "../record";

/** Writes an entry into the party's journal, at the campaign clock. */
export function journal(state: HeroView, title: string, text: string): JournalEntry {
  const entry = { k: title, v: text, day: num(state.meta.day), time: state.meta.time };
  state.journal.push(entry);
  return entry;
}
