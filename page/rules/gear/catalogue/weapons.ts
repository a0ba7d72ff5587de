/*
 * Joins the simple and martial tables into one list of catalogue rows, with damage, traits and
 * training written as a single line of figures.
 */
import { MARTIAL } from "./martial-weapons";
import { type CatalogueRow, line } from "./row";
import { SIMPLE } from "./simple-weapons";
import type { WeaponRow } from "./weapon-row";

/**
 * Without traits this gives an empty text, which line() drops.
 */
function traitWords({ traits = [], range = [0, 0], versatile }: WeaponRow): string {
  const words = traits.map((trait) => {
    // A range of [20, 60] gives "thrown (20/60)"; without one it would print "(0/0)".
    if (trait === "ammunition" || trait === "thrown") return `${trait} (${range.join("/")})`;
    return trait === "versatile" ? `${trait} (${versatile})` : trait;
  });
  return words.join(", ");
}

export const WEAPONS: readonly CatalogueRow[] = [...SIMPLE, ...MARTIAL].map((row) => ({
  name: row.name,
  category: "Weapon",
  props: line(row.damage, traitWords(row), row.training),
  desc: row.desc,
  value: row.value,
  weight: row.weight,
}));
