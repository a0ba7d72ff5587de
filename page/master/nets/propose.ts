import type { GameMasterTurn } from "../../campaign/record";

type Proposals = "itemCheck" | "booksCheck" | "countCheck";

/**
 * Puts questions under a reply. One that is read again, with its changes mended, keeps what the
 * player has answered since; what the changes hold by now is no question any more.
 */
export function propose<Key extends Proposals>(
  turn: GameMasterTurn,
  key: Key,
  found: NonNullable<GameMasterTurn[Key]>,
): void {
  if (!turn[key] && !found.length) return;
  if (!turn[key] || !found.length) turn[key] = found;
}
