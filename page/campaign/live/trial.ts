import { Refusal } from "../../basics/refusal";
import type { CommitOptions, Mutator } from "../neighbours";
import { commit } from "./commit";
import { openCopy } from "./open";
import { snapshot } from "./restore-points";

export interface TrialOptions extends CommitOptions {
  /** A restore point to take first; when none can be made, the sentence refuses the step. */
  point?: { label: string; refusal: string };
}

/**
 * A step that may be refused: it is tried on a copy and then committed, so that a refusal
 * changes nothing and costs no restore point.
 */
export function tryThenCommit<Result>(
  label: string,
  mutator: Mutator<Result>,
  { point, ...options }: TrialOptions = {},
): Result | undefined {
  mutator(openCopy());
  if (point && !snapshot(point.label)) throw new Refusal(point.refusal);
  return commit(label, mutator, options);
}
