import { toast } from "../../kit/notices";
import { gm } from "../../master";
import { movesOnly } from "../../master/player-turn";
import { cloud } from "../../online/cloud";
import { TW } from "../../tw";
import { keepWords } from "./kept-words";
import { scrollToEnd, showTypingBox } from "./log-place";
import { memory } from "./memory";
import { afterNewest } from "./newest-first";
import { rollPicker } from "./roll-picker";

const typingBox = (): HTMLTextAreaElement | null => document.querySelector("#storyIn");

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

const ROLL = /\broll/i;

/** False when the move was not taken, and the player is told why. */
function say(text: string): boolean {
  if (!text.trim()) return false;
  const isNoMove = !movesOnly(text);
  if (TW.gm?.claimsRoll?.(text) || (isNoMove && ROLL.test(text))) {
    rollInstead();
    return false;
  }
  if (isNoMove) toast("Write what your hero does, or press Continue.");
  if (!gm.send(text)) return false;
  follow();
  return true;
}

/** Sends a move; true when it was taken at once. */
export function sendMove(text: string): boolean {
  let isTaken = false;
  afterNewest(() => {
    isTaken = say(text);
  });
  return isTaken;
}

/** Sends what stands in the typing box; words that were not taken stay there. */
export function sendTyped(): void {
  afterNewest(sayTyped);
}

function sayTyped(): void {
  if (!say(typedWords())) return;
  memory.draft = "";
  memory.isWritten = false;
  keepWords();
  // A move that waits in line doesn't always draw the screen again.
  const box = typingBox();
  if (box) box.value = "";
  TW.coop?.doneTyping?.();
}

/** The button under a failure: what is owed is asked for again, or what was not taken is sent. */
export async function tryAgain(): Promise<void> {
  if (gm.ready().isOffline) await cloud.probe();
  if (gm.owesAnswer() || !typedWords().trim()) void gm.retry();
  else sendTyped();
}
