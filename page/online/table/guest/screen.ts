import type { Loose } from "../../../basics/data";
import type { DiceOutcome, DiceStyle, RollOptions } from "../../../campaign/figures/rolls";
import type { Tone } from "../../../campaign/neighbours";
import type { CampaignState } from "../../../campaign/record";
import type { Typing } from "../typing";

/** A hero that the player has already played in the host's campaign. */
export interface OwnHero {
  id: string;
  name: string;
  cls: string;
  level: number;
}

/** What the host asks for with a hero. */
export interface Making {
  campaign: string;
  era: string;
  partyLevel: number;
  /** Why the last one was sent back. */
  error: string;
  mine: readonly OwnHero[];
}

export interface Builder {
  making: Making;
  /** What was sent last. */
  prefill?: Loose;
  done(choices: Loose): void;
  /** Closed without a hero. */
  left(): void;
}

/** Where a guest sees and hears the table; tests hand in one without a page. */
export interface GuestScreen {
  /**
   * Shows the host's campaign; why it can't be shown, when it can't. The first copy is tried out
   * like a file from a stranger, which takes too long for each of the many that follow.
   */
  show(campaign: Loose, heroId: string, isFirst: boolean): string;
  shown(): CampaignState;
  /** The player's own campaign comes back. */
  home(): void;
  tell(words: string, tone?: Tone, ms?: number): void;
  master(busy: boolean, stream: string, error: string): void;
  dice(options: RollOptions, outcome: DiceOutcome): void;
  diceStyle(): DiceStyle | undefined;
  typing(typing: Typing): void;
  /** Gives the way to close it again; nothing where no hero can be made. */
  build(builder: Builder): (() => void) | undefined;
  /** Has the player choose between their own heroes and a new one. */
  choose(): void;
}
