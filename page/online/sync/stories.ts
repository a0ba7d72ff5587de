import { heavy } from "../../campaign/heavy";
import type { AccountCopy } from "./decide";
import type { Seen } from "./surveys";

/** The ids of a chapter's turns; none when it can't be had. */
export type ChapterIds = (chapter: Seen["chapters"][number]) => Promise<readonly string[]>;

/** One version of a campaign, and how its chapters are read. */
export interface Version {
  seen: Seen;
  idsOf: ChapterIds;
}

const total = ({ turns, chapters }: Seen): number =>
  chapters.reduce((sum, chapter) => sum + chapter.turns, turns.length);

/**
 * Whether a campaign has all turns of the other one. Only the ids can tell: two devices count their
 * turns alike. On the device that is ahead, the other's newest turns may be chapters.
 */
async function holds({ seen: one, idsOf }: Version, { seen: other }: Version): Promise<boolean> {
  if (total(one) < total(other)) return false;
  const missing = new Set(other.turns);
  for (const id of one.turns) missing.delete(id);
  for (const chapter of one.chapters.toReversed()) {
    if (!missing.size) break;
    for (const id of await idsOf(chapter)) missing.delete(id);
  }
  return !missing.size;
}

/** How the account's version stands to the one here, when nobody knows what each has changed. */
export async function compared(here: Version, account: Version): Promise<AccountCopy["story"]> {
  const hasAll = async (one: Version, other: Version): Promise<boolean> =>
    (await holds(one, other)) && heavy("holdsLogs", one.seen.text, other.seen.text);
  if (await hasAll(account, here)) return "ahead";
  return (await hasAll(here, account)) ? "behind" : "apart";
}

/** The same for two that went on from one text, which is at hand: only the tale can part them. */
export async function comparedSince(
  { turns }: Seen,
  here: Version,
  account: Version,
): Promise<AccountCopy["story"]> {
  const last = turns.at(-1);
  // The newest turns never leave for a chapter.
  if (here.seen.turns.at(-1) === last) return "ahead";
  if (account.seen.turns.at(-1) === last) return "behind";
  // Both have told on, or taken back: they are one only when one of them goes on from the other.
  const isTakenBack = [here, account].some(({ seen }) => last && !seen.turns.includes(last));
  if (isTakenBack) return "apart";
  if (await holds(account, here)) return "ahead";
  return (await holds(here, account)) ? "behind" : "apart";
}
