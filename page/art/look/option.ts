import type { Era } from "./eras";

/** One thing that can be chosen for a look. */
export interface Option {
  /** What the look builder calls it. */
  label: string;
  /** Where it belongs; empty for every era. The others offer it last. */
  eras: readonly Era[];
}

export function option(label: string, ...eras: Era[]): Option {
  return { label, eras };
}
