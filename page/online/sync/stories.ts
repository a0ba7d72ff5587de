import { heavy } from "../../campaign/heavy";
import type { AccountCopy } from "./decide";
import type { Seen } from "./surveys";

/** The ids of a chapter's turns; none when it can't be had. */
export type ChapterIds = (chapter: Seen["chapters"][number]) => Promise<readonly string[]>;

const total = ({ turns, chapters }: Seen): number =>
  chapters.reduce((sum, chapter) => sum + chapter.turns, turns.length);

/**
 * Whether a campaign holds all that was played in the other one. Only the ids can tell: two devices
 * count their turns alike. On the device that is ahead, the other's newest turns may be chapters.
 */
async function holds(one: Seen, idsOf: ChapterIds, other: Seen): Promise<boolean> {
  if (total(one) < total(other)) return false;
  const missing = new Set(other.turns);
  for (const id of one.turns) missing.delete(id);
  for (const chapter of one.chapters.toReversed()) {
    if (!missing.size) break;
    for (const id of await idsOf(chapter)) missing.delete(id);
  }
  return !missing.size && heavy("holdsLogs", one.text, other.text);
}

/** How the account's version stands to the one here. */
export async function compared(
  here: Seen,
  idsHere: ChapterIds,
  account: Seen,
  idsThere: ChapterIds,
): Promise<AccountCopy["story"]> {
  if (await holds(account, idsThere, here)) return "ahead";
  return (await holds(here, idsHere, account)) ? "behind" : "apart";
}
