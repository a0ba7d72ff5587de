import { TW } from "../tw";
import { type Answer, ask } from "./asking";
import { isGuest } from "./guest";
import { live } from "./live";
import { replaceable } from "./replaced";

/**
 * Asks for another reply in the place of the newest one, which stays with all that it changed
 * until the new one is there. Refuses when the players did something since.
 */
export function rewrite(): Answer | undefined {
  if (live.busy) return undefined;
  const replaced = isGuest() ? undefined : replaceable();
  if (replaced) return ask(replaced);
  TW.ui?.toast("Only the newest reply can be rewritten", "bad");
  return undefined;
}
