import { withoutEndlessRows } from "../../basics/texts";
import type { CampaignState } from "../../campaign/record";
import { bareUpdate, type Split } from "./bare-update";
import { readFences } from "./fences";
import { withoutLoops } from "./loops";
import { withStoryMarks } from "./marks";
import { stripNotes } from "./notes";
import { withoutThoughts } from "./thoughts";

/** A closing fence whose opening one was forgotten. */
const LONE_FENCE = /`{1,3}$/;
/** The first signs of a block that is still being written, from the last to the first. */
const BEGUN = [/\{\s*(?:"\w*"?)?\s*$/, /(?:\[{1,2}\]?|tolve-update)\s*$/i, /(?<=\s)`{1,2}$/];
/** So long can they be. */
const LONGEST_BEGUN = 40;

/** They would flicker in the story. */
function withoutBegun(text: string): string {
  const story = text.slice(0, -LONGEST_BEGUN);
  return story + BEGUN.reduce((end, sign) => end.replace(sign, ""), text.slice(-LONGEST_BEGUN));
}

/** The same with every word of the story: what a summary says is no note, whatever it looks like. */
export function splitWhole(text: string): Split {
  const { story, blocks } = readFences(withoutEndlessRows(withoutThoughts(text)));
  if (blocks.length) return { narration: story, block: blocks.join("\n") };
  const bare = bareUpdate(story.replace(LONE_FENCE, "").trimEnd());
  return bare ?? { narration: withoutBegun(story).trim(), block: null };
}

const told = (story: string): string => withStoryMarks(withoutLoops(stripNotes(story)));

/** A reply as a story and its update block, also while it is still being written. */
export function split(text: string): Split {
  const { narration, ...rest } = splitWhole(text);
  return { narration: told(narration), ...rest };
}

/** A recorded reply without what should never have been part of its text. */
export function clean(text: string): string {
  return told(bareUpdate(text)?.narration || text);
}

/** Cleans the replies of an older save, in place; none is ever left without a text. */
export function cleanSaved(state: CampaignState): CampaignState {
  for (const turn of state.saga.turns) {
    if (turn.role === "gm") turn.text = clean(turn.text) || turn.text;
  }
  return state;
}
