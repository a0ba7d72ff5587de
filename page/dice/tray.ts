import { changeEvent } from "../basics/change-event";
import type { DiceOutcome, RollMode, RollOptions } from "../campaign/figures/rolls";

/** What a throw decided on another computer brings along. */
export type ShownOutcome = Omit<DiceOutcome, "hhUsed" | "luckyUsed" | "mode"> &
  Partial<DiceOutcome>;

/** A result on its way to the player, or before them. */
export interface Card {
  options: RollOptions;
  outcome: ShownOutcome;
  /** The dice are still in the air. */
  rolling: boolean;
  /** When they were thrown, in milliseconds since 1970. */
  at: number;
}

interface Tray {
  open: boolean;
  /** The newest result shows by itself, for a moment. */
  glance: boolean;
  /** The open tray has made room for the dice, and only its result stands. */
  folded: boolean;
  /** Holds for rolls that bring no mode of their own. */
  mode: RollMode;
  card?: Card;
}

const event = changeEvent();

/** The tray's memory, which is never saved; it changes in `changeTray`. */
export const tray: Readonly<Tray> = { open: false, glance: false, folded: false, mode: "normal" };

export const onTray = event.onChange;

export function changeTray(change: Partial<Tray>): void {
  Object.assign(tray, change);
  event.changed();
}

export function setMode(mode: RollMode): void {
  changeTray({ mode });
}
