import type { GameMasterTurn } from "../campaign/record";
import type { Replaced } from "./replaced";

/** The new turn of the Game Master's; null when there is none. */
export type Answer = Promise<GameMasterTurn | null>;
type Asker = (replaced?: Replaced) => Answer;

let asker: Asker;

/**
 * Asks for the story's next turn. What makes the request and reads the answer comes after the first
 * paint: a turn begins with a press, and every press waits until it is here.
 */
export const ask: Asker = (replaced) => asker(replaced);

export function askWith(made: Asker): void {
  asker = made;
}
