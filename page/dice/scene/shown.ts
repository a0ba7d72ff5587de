import type { ShownDie } from "../../campaign/figures/rolls";
import type { Wanted } from "../flight/plan";
import { KINDS } from "../solids/kinds";

/** A die that the table shows, and whether it is the one of a pair that doesn't count. */
export interface Showing extends Wanted {
  dim: boolean;
}

const MOST_SHOWN = 14;

function showing({ sides, value, dim = false }: ShownDie): Showing[] {
  if (sides === 100) {
    return [
      { kind: "tens", label: Math.floor(value / 10) % 10, dim },
      { kind: "units", label: value % 10, dim },
    ];
  }
  const kind = ([4, 6, 8, 10, 12, 20] as const).find((one) => one === sides);
  const last = kind ? KINDS.get(kind)!.labels.length - 1 : 0;
  return kind ? [{ kind, label: Math.min(last, Math.max(0, (value || 1) - 1)), dim }] : [];
}

/** The dice on the table for those of a roll: a d100 takes two, and a d3 has no shape. */
export const toShow = (dice: readonly ShownDie[]): Showing[] =>
  dice.flatMap(showing).slice(0, MOST_SHOWN);
