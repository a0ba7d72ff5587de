import type { Era } from "./eras";
import { FACE_OPTIONS } from "./face-options";
import type { Option } from "./option";
import { OUTFIT_OPTIONS } from "./outfit-options";

const TABLES = { ...FACE_OPTIONS, ...OUTFIT_OPTIONS };

export type OptionKey = keyof typeof TABLES;

/** Everything a look is chosen from, in the order of the look builder's buttons. */
export const OPTIONS: Readonly<Record<OptionKey, Readonly<Record<string, Option>>>> = TABLES;

/** The values of the table by whether they belong to the era, each in the table's order. */
export function order(key: OptionKey, era: Era): { mine: string[]; other: string[] } {
  const fits = ({ eras }: Option): boolean => !eras.length || eras.includes(era);
  const values = Object.entries(OPTIONS[key]);
  const keysOf = (rows: typeof values): string[] => rows.map(([value]) => value);
  return {
    mine: keysOf(values.filter(([, row]) => fits(row))),
    other: keysOf(values.filter(([, row]) => !fits(row))),
  };
}
