import { changeEvent } from "../basics/change-event";
import {
  type DiceOutcome,
  landed,
  type RollListener,
  type RollOptions,
  type RollResult,
  type StampedRoll,
} from "../campaign/figures/rolls";
import { get } from "../campaign/live/open";
import { peekUndo, undoDepth } from "../campaign/live/undo";
import { saveSoon } from "../campaign/saves/saves";
import { refuse } from "../kit/notices";
import { activeId } from "../rules/heroes/model";
import { guestLock } from "../rules/party/keyboard";
import { TW } from "../tw";
import { evaluate } from "./evaluate";
import { valid } from "./expression";
import { show } from "./show";
import { takeStyle } from "./style";
import { type ShownOutcome, setMode, tray } from "./tray";

const LOG_LENGTH = 40;

const decided = changeEvent<Parameters<RollListener>>();

/** Hears of each roll as soon as it is decided, before the player sees it. */
export const onThrow: (listener: RollListener) => void = decided.onChange;

/** Hears of each roll once the player has seen it. */
export const onRoll: (listener: RollListener) => void = landed.onChange;

/** Whose roll it is and where the campaign stands: both may be others when the dice have landed. */
function stamped(options: RollOptions): StampedRoll {
  const state = get();
  return {
    ...options,
    label: options.label || options.expr,
    mode: options.mode ?? tray.mode,
    style: options.style ?? takeStyle(),
    campaignId: state.campaign.id,
    heroName: state.character.name,
    heroId: activeId(state),
    undoDepth: undoDepth(),
    undoTop: peekUndo(),
  };
}

/** The history is no step of play: it is written beside the commits, without a way back. */
function log({ label, expr, crit }: RollOptions & { label: string }, outcome: DiceOutcome): void {
  const { total, natural: nat } = outcome;
  const { rolls } = get();
  rolls.unshift({ label, expr, total, nat, at: Date.now(), crit: !!crit });
  rolls.splice(LOG_LENGTH);
  saveSoon("roll");
}

/**
 * At a friend's table the host's app throws a guest's dice: there everybody sees them, and the Game
 * Master hears of them. Quiet ones belong to a step on the guest's own sheet.
 */
function thrownByHost({ label, expr, mode = tray.mode, crit, quiet }: RollOptions): boolean {
  // Dice that can't be read are refused here, and without the host there is nobody else to throw.
  if (quiet || !guestLock() || !valid(expr) || TW.coop?.hostLost) return false;
  TW.coop?.act("dice", { label, expr, mode, crit });
  if (mode === tray.mode && mode !== "normal") setMode("normal");
  return true;
}

/**
 * Rolls dice before the player's eyes. The result is decided at once and given back; nothing
 * when the expression can't be read, which the player is told, or when the host throws them.
 */
export function roll(given: RollOptions): RollResult | null {
  if (thrownByHost(given)) return null;
  const options = stamped(given);
  let outcome: DiceOutcome;
  try {
    outcome = evaluate(options);
  } catch (error) {
    refuse(error, "These dice could not be rolled.");
    return null;
  }
  // Advantage chosen on the tray counts for one d20.
  if (!given.mode && tray.mode !== "normal" && outcome.natural !== null) setMode("normal");
  const shown = show(options, outcome).then(() => result);
  const result: RollResult = { ...outcome, shown };
  decided.changed(options, result);
  void shown.then(() => landed.changed(options, result));
  log(options, outcome);
  return result;
}

/** Shows a throw that was decided on another computer. */
export async function replay(options: RollOptions, outcome: ShownOutcome): Promise<ShownOutcome> {
  const copy = { ...outcome };
  await show({ ...options }, copy);
  return copy;
}
