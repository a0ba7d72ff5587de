import { isRecord, parsed } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { gm } from "../../master";
import { memory } from "./memory";

/*
 * What the player has written and the story doesn't hold yet outlives a reload, and a visit to
 * another campaign: it stands in the typing box again.
 */

const KEY = "talewright.unsent-words.v1";

/** The words of each campaign. */
function kept(): Record<string, unknown> {
  try {
    const record = parsed(sessionStorage.getItem(KEY));
    return isRecord(record) ? record : {};
  } catch {
    return {};
  }
}

/** Called whenever the words in the box or those that wait have changed. */
export function keepWords(): void {
  const { id } = get().campaign;
  // Until the box has been drawn for this campaign, it holds another one's words.
  if (memory.campaign !== id) return;
  // A friend's own app keeps theirs.
  const own = gm.queue.filter(({ by }) => !by).map(({ text }) => text);
  const words = [...own, memory.draft].filter((text) => text.trim());
  try {
    const { [id]: _, ...others } = kept();
    const all = words.length ? { ...others, [id]: words.join("\n") } : others;
    sessionStorage.setItem(KEY, JSON.stringify(all));
  } catch {
    // The browser keeps nothing: the words last as long as the page.
  }
}

/** Puts the campaign's own words into the box, when it is drawn for it the first time. */
export function takeUpWords(): void {
  const { id } = get().campaign;
  if (memory.campaign === id) return;
  // Moves that still wait are shown as such.
  memory.isWritten = false;
  memory.draft = gm.queue.length ? "" : textOf(kept()[id]);
  memory.campaign = id;
}
