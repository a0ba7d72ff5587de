import type { HeroView } from "../../campaign/record";

/** Gives back the slots that a rest restores; what was cast before it counts no more. */
export function rest({ character }: HeroView, kind: "short" | "long"): void {
  const record = character.spellcasting;
  if (!record) return;
  if (kind === "long" || record.type === "pact") record.used = {};
  delete record.lastCast;
  delete record.castSlots;
}
