import { toast } from "../../kit/notices";
import { gm } from "../../master";
import { TW } from "../../tw";
import { scrollToEnd, showTypingBox } from "./log-place";
import { memory } from "./memory";
import { rollPicker } from "./roll-picker";

const typingBox = (): HTMLTextAreaElement | null => document.querySelector("#storyIn");

/** What stands in the box, whoever put it there: voice mode writes into it too. */
export function typedWords(): string {
  return typingBox()?.value ?? "";
}

/** The player's dice are the program's: a result that is typed is never sent. */
function rollInstead(): void {
  const owed = gm.openRequest();
  if (owed) {
    toast("No need to type rolls — the app rolls the real dice for you.", "good");
    void gm.rollAll(owed.id);
  } else {
    toast("Rolls only count from the app dice — pick what to roll.", "good");
    rollPicker();
  }
}

/** Follows the reply that the player is waiting for. */
export function follow(): void {
  memory.stick = true;
  scrollToEnd();
  showTypingBox();
}

/** Sends a move. Words that were not taken stay in the typing box, and the player is told why. */
export function sendMove(text: string): void {
  if (!text.trim()) return;
  if (TW.gm?.claimsRoll?.(text)) {
    rollInstead();
    return;
  }
  if (!gm.send(text)) return;
  memory.draft = "";
  // A move that waits in line doesn't always draw the screen again.
  const box = typingBox();
  if (box) box.value = "";
  TW.coop?.doneTyping?.();
  follow();
}
