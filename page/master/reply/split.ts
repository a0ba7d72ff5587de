import type { CampaignState } from "../../campaign/record";
import { bareUpdate, type Split } from "./bare-update";
import { stripNotes } from "./notes";

const TAGGED = /```tolve-update\s*(.*?)(?:```|$)/gis;
const FENCED = /```(?:json)?\s*(.*?)```/is;
const OPENED = /```(?:tolve-update|json)?/i;
/** A closing fence whose opening one was forgotten. */
const LONE_FENCE = /`{1,3}\s*$/;
/** The first signs of a block that is still being written, and the longest they can be. */
const BEGUN = /(?:(?<=\s)`{1,2}|(?:\[{1,2}\]?|tolve-update)?\s*(?:\{\s*(?:"\w*"?\s*)?)?)$/i;
const LONGEST_BEGUN = 40;

/** They would flicker in the story. */
function withoutBegun(text: string): string {
  const story = text.slice(0, -LONGEST_BEGUN);
  return story + text.slice(-LONGEST_BEGUN).replace(BEGUN, "");
}

/** What stands outside the fences and inside. Of several blocks the repair makes one. */
function fenced(text: string, fence: RegExp): Split | null {
  const blocks: string[] = [];
  const narration = text.replace(fence, (_whole, block: string) => {
    blocks.push(block.trim());
    return "";
  });
  if (!blocks.length) return null;
  return { narration: narration.trim(), block: blocks.join("\n") || null };
}

function unclosed(text: string): Split | null {
  const opening = OPENED.exec(text);
  if (!opening) return null;
  const block = text.slice(opening.index + opening[0].length).trim();
  return { narration: text.slice(0, opening.index).trim(), block: block || null };
}

function splitRaw(text: string): Split {
  return (
    fenced(text, TAGGED) ??
    fenced(text, FENCED) ??
    bareUpdate(text.replace(LONE_FENCE, "")) ??
    unclosed(text) ?? { narration: withoutBegun(text).trim(), block: null }
  );
}

/** A reply as a story and its update block, also while it is still being written. */
export function split(text: string): Split {
  const { narration, ...rest } = splitRaw(text);
  return { narration: stripNotes(narration), ...rest };
}

/** A recorded reply without what should never have been part of its text. */
export function clean(text: string): string {
  return stripNotes(bareUpdate(text)?.narration || text);
}

/** Cleans the replies of an older save, in place; none is ever left without a text. */
export function cleanSaved(state: CampaignState): CampaignState {
  for (const turn of state.saga.turns) {
    if (turn.role === "gm") turn.text = clean(turn.text) || turn.text;
  }
  return state;
}
