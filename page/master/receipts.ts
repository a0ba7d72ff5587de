import type { GameMasterTurn, Turn } from "../campaign/record";
import { withoutTags } from "./tags";

const MOST_WARNINGS = 8;

/** What became of a reply's changes, in the words that the Game Master is taught to trust. */
function outcome({ pending, refused, badBlock, changes }: GameMasterTurn): string {
  if (refused) return `NOT APPLIED: ${refused}`;
  if (pending || badBlock) return "NOT APPLIED: proposed changes are pending or invalid";
  if (changes?.length) return `APPLIED: ${changes.join("; ")}`;
  return "No sheet changes were recorded for this reply";
}

/** The app's own line under a Game Master turn; empty for every other turn. */
export function appliedReceipt(turn: Turn): string {
  if (turn.role !== "gm") return "";
  const warnings = (turn.warnings ?? []).slice(0, MOST_WARNINGS);
  const told = warnings.length ? `; warnings: ${warnings.join("; ")}` : "";
  return `\n[APP RESULT — authoritative: ${withoutTags(outcome(turn) + told)}]`;
}

const HEAD = "\\s*(?:APP RESULTS?|ROLLS? MADE IN THE APP)\\b";

/** A receipt tells of "(from the story)" too: its own kind of bracket closes it, if one comes soon. */
const COPIED = [
  `\\[{1,2}${HEAD}[^\\]]{0,4000}\\]{1,2}`,
  `⟦{1,2}${HEAD}[^⟧]{0,4000}⟧{1,2}`,
  `【{1,2}${HEAD}[^】]{0,4000}】{1,2}`,
  `[[⟦【(]{1,2}${HEAD}[^\\]⟧】)]*(?:[\\]⟧】)]{1,2}|$)`,
];
const COPIES = new RegExp(`(?<!\\s)\\s*(?:${COPIED.join("|")})`, "gi");
const COPIED_LINE = /^[^\S\n]*APP RESULTS?\b.*$/gim;
const MENTIONED = /APP RESULT|MADE IN THE APP/i;

/** A reply without the app's messages that the model copied: only the app reports results. */
export function stripReceipts(text: string): string {
  // Every saved reply comes by here with every change of the campaign.
  const without = MENTIONED.test(text) ? text.replace(COPIES, "").replace(COPIED_LINE, "") : text;
  return without.replace(/\n{3,}/g, "\n\n").trim();
}
