import type { ListedSpell } from "../../campaign/neighbours";

/** A spell as its table writes it: the table tells the level. */
export interface SpellRow
  extends Pick<
    ListedSpell,
    "name" | "cls" | "save" | "dice" | "up" | "upEvery" | "addMod" | "beams" | "type"
  > {
  /** Without one it is a "utility" spell. */
  kind?: ListedSpell["kind"];
  /** What the caster does with it; the sentence's end comes from the other fields. */
  does: string;
  /** Who saves takes half the damage, not none. */
  half?: true;
}

/** Every spell is told in one form: what is done, and after a colon what the other fields say. */
function sentence({ does, kind, save, half, type }: SpellRow): string {
  if (kind === "attack") return `${does}: ${type} damage on a hit.`;
  if (kind !== "save") return `${does}.`;
  if (!type) return `${does}; a ${save} save resists.`;
  return `${does}: ${type} damage, ${half ? "half" : "none"} on a ${save} save.`;
}

export function listed(level: number, rows: readonly SpellRow[]): ListedSpell[] {
  return rows.map((row) => {
    const { does, half, kind = "utility", ...fields } = row;
    return { ...fields, level, kind, text: sentence(row) };
  });
}
