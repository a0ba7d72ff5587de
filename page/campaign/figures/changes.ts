import type { Change, ChangeKind } from "../record";

/** The order in which a reply's changes are told. */
const ORDER: readonly ChangeKind[] = [
  "hp",
  "condition",
  "quest",
  "xp",
  "gold",
  "item",
  "companion",
  "foe",
];

const isGreat = ({ tone }: Change): boolean => tone === "great";

/** The lines as they stand under a reply: what is great first, then by kind. */
export function linesOf(changes: readonly Change[]): Change[] {
  const lines = ORDER.flatMap((kind) => changes.filter((change) => change.kind === kind));
  return [...lines.filter(isGreat), ...lines.filter((change) => !isGreat(change))];
}

/** Whatever has no line of its own, such as the place, the plans and the clock. */
export function notesOf(changes: readonly Change[]): Change[] {
  return changes.filter(({ kind }) => !ORDER.includes(kind));
}
