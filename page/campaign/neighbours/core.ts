import type { ChangeReason } from "../live/events";
import type { CampaignState } from "../record";

/* What other modules add to `core`, and how its steps are asked for. */

export interface CommitOptions {
  /** Folded into the step before: undoing that one takes this one back too. */
  noUndo?: boolean;
  /** No notice. */
  silent?: boolean;
  /** The change reason to tell instead of "commit". */
  why?: ChangeReason;
}

export type Mutator<Result> = (state: CampaignState) => Result;

export interface BriefOptions {
  /** The world memory. */
  contacts?: boolean;
  recipes?: boolean;
  /** The workshop's records. */
  forge?: boolean;
  /** So many of the latest journal entries. */
  history?: number;
  /** The Game Master's secret plan in full: for the model's own request alone. */
  plan?: boolean;
}

/** Members that other modules add to `core` while they load. */
export interface CoreAdditions {
  /** The open campaign as the Game Master reads it. */
  brief?(options?: BriefOptions): string;
  /** What the logs gained since the session began. */
  recap?(): string;
  /** Takes every step while a friend's campaign is on screen. */
  guestCommit?<Result>(
    label: string,
    mutator: Mutator<Result>,
    options: CommitOptions,
  ): Result | undefined;
}
