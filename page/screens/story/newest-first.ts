import { get } from "../../campaign/live/open";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";

const lastTurn = (): string => [get().campaign.id, get().saga.turns.at(-1)?.id].join();

let isAsking = false;

/**
 * Plays on once this device has what another one may have played: two that each tell on would part
 * the tale. When there is something new, the player reads it first and plays then.
 */
export function afterNewest(play: () => unknown): void {
  if (isAsking) return;
  // A move that waits in line for the Game Master belongs to the turn that is being told.
  const asked = TW.gm?.busy ? undefined : TW.cloud?.newest?.();
  if (!asked) {
    play();
    return;
  }
  const before = lastTurn();
  isAsking = true;
  void asked.then(() => {
    isAsking = false;
    if (lastTurn() === before) play();
    else toast("This campaign went on on another device: here is its newest state.", "good");
  });
}
