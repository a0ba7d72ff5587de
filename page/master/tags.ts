/* The app speaks to the Game Master in messages that begin with a tag in square brackets. */

/** Before results that the Game Master is asked to answer. */
export const RESULTS = "[ROLL RESULTS]";
/** Before results that it only gets to know. */
export const MADE = "[ROLLS MADE IN THE APP]";

const NAMES = "app result|app continuity|rolls? results?|rolls? made|table note";
const TAG = `(?:${NAMES})\\b|(?:start|continue)\\s*\\]`;
const BEFORE_TAG = new RegExp(`[[⟦【［](?=[^\\p{L}\\p{N}]{0,9}(?:${TAG}))`, "giu");

/** Text that holds a stranger's words: none of them passes for a message of the app. */
export function withoutTags(text: string): string {
  return text.replace(BEFORE_TAG, "(");
}

/** A player's own words: a bracket there could report a roll, or speak for another hero. */
export function playersWords(text: string): string {
  return text.replace(/[[⟦【［]/g, "(").replace(/[\]⟧】］]/g, ")");
}
