/*
 * Gathers the dice modules into one object and hangs it on `TW`, where the `Dice` service type
 * takes its shape from that same object.
 */
import { TW } from "../tw";
import { evaluate } from "./evaluate";
import { GRAMMAR, parse, valid } from "./expression";
import { luck } from "./luck";
import { showLuck } from "./luck-dialog";
import { hasLucky } from "./lucky";
import { mount, toggle } from "./panel";
import { onRoll, onThrow, replay, roll } from "./roll";
import { borrowed, myStyle, type NextStyle } from "./style";
import "./three-d";
import { setMode, tray } from "./tray";

/** Every die that the program rolls: decided here at once, then shown. */
export const dice = {
  GRAMMAR,
  valid,
  parse,
  evaluate,
  hasLucky,
  roll,
  replay,
  onThrow,
  onRoll,
  myStyle,
  // Reads through to `borrowed`, so a style set on either side is seen on both.
  get nextStyle(): NextStyle | null {
    return borrowed.next;
  },
  set nextStyle(next) {
    borrowed.next = next;
  },
  mount,
  toggle,
  setMode,
  luck,
  showLuck,
  // A function, so that callers get the mode of the moment, not the one at load.
  mode: () => tray.mode,
};

type Roller = typeof dice;

declare module "../campaign/neighbours/services" {
  interface Dice extends Roller {}
}

TW.dice = dice;
