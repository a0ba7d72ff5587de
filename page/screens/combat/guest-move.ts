import { guestLock } from "../../rules/party/keyboard";
import { TW } from "../../tw";

/**
 * The fight is the host's: dice that a guest throws here would change nothing in it. What they do
 * is a move in the story instead, for which the Game Master asks the dice; false for all others.
 */
export function toldAsMove(words: string): boolean {
  if (!guestLock()) return false;
  if (TW.sendMove?.(words)) TW.go?.("story");
  return true;
}
