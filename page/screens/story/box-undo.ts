import { focusScreen } from "../../kit/focus";
import { memory } from "./memory";

/**
 * Ctrl+Z in the typing box takes back a step of the campaign, unless something was written there
 * that the browser can bring back: the box has the focus whenever the story waits for a move.
 */
export function leaveUndo(event: KeyboardEvent): void {
  const isUndo = (event.ctrlKey || event.metaKey) && !event.shiftKey;
  if (!isUndo || event.key.toLowerCase() !== "z" || memory.isWritten) return;
  // The page hears the key next, and leaves alone what belongs to a box with the focus.
  focusScreen();
}
