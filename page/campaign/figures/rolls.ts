import { changeEvent } from "../../basics/change-event";
import type { Loose } from "../../basics/data";

/** What everybody who asks for dice, shows them or hears of them knows of a roll. */

/** Advantage and disadvantage act on a single d20 only. */
export type RollMode = "normal" | "adv" | "dis";

/** What decides the numbers. */
export interface DiceRequest {
  /** Such as "1d20+5" or "2d6 - 1". */
  expr: string;
  mode?: RollMode;
  /** Critical damage: every die is thrown twice. */
  crit?: boolean;
  /** The first die that shows a 1 is thrown again. */
  heavyHammer?: boolean;
  /** A natural 1 on a single d20 is thrown again. */
  lucky?: boolean;
}

export interface ShownDie {
  sides: number;
  /** The face it lands on. */
  value: number;
  /** The die of a pair that doesn't count. */
  dim?: boolean;
}

export interface DiceOutcome {
  total: number;
  /** The face that counted on a single d20. */
  natural: number | null;
  /** A natural 20; doubled damage dice are the request's `crit`. */
  crit: boolean;
  /** A natural 1. */
  fumble: boolean;
  /** The breakdown; `<b>` stands around the face that counts of a pair, and nowhere else. */
  text: string;
  hhUsed: boolean;
  luckyUsed: boolean;
  /** Every die in the order in which it was thrown; of a pair, both. */
  dice: ShownDie[];
  mode: RollMode;
}

/** A set of dice as its owner chose it. */
export interface DiceStyle {
  theme: string;
  font: string;
  /** The owner's design, with the theme "custom". */
  custom?: Loose;
}

export interface RolledWeapon {
  name: string;
  type?: string;
  notes?: string;
  improvised?: boolean;
  props?: string;
  category?: string;
}

export interface RollOptions extends DiceRequest {
  /** What the card, the history and the Game Master call the roll; the expression without it. */
  label?: string;
  /** Without it, the tray's own choice holds. */
  mode?: RollMode;
  /** Leaves the tray shut while tumbling dice show the roll. */
  quiet?: boolean;
  /** The Game Master's module made this roll and records it itself. */
  story?: boolean;
  style?: DiceStyle;
  /** A foe's: it answers no hero's request, and stands under no hero's name. */
  foe?: boolean;
  /** Goes with the step before it, such as a spell's damage with its cast. */
  partOfLast?: boolean;
  weapon?: string | RolledWeapon;
  spell?: string;
  attack?: boolean;
  damage?: boolean;
  /** The armor class or difficulty to reach. */
  dc?: number;
  /** Why it goes as it does, for the player: "disadvantage (poisoned)". */
  why?: string;
}

/** The options as listeners get them: whose roll it was, and where the campaign stood. */
export interface StampedRoll extends RollOptions {
  label: string;
  mode: RollMode;
  style: DiceStyle;
  campaignId: string;
  heroName: string;
  heroId: string;
  undoDepth: number;
  undoTop: string | null;
}

export interface RollResult extends DiceOutcome {
  /** Resolves with this same result once the player has seen it. */
  shown: Promise<RollResult>;
}

export type RollListener = (options: StampedRoll, result: RollResult) => void;

/**
 * Tells of every roll once the player has seen it. It stands below the dice and those who listen
 * to them, so that neither has to load before the other.
 */
export const landed = changeEvent<Parameters<RollListener>>();
