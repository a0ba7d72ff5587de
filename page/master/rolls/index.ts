import { landed } from "../../campaign/figures/rolls";
import { attackWith } from "./attacks";
import { conditionFlags, conditionMode } from "./conditions";
import { pendingHit } from "./critical";
import { rollExpr } from "./expression";
import { answerRoll, setInit } from "./heard";
import { improvised } from "./improvised";
import { manualRoll } from "./manual";
import { openRequest, reqFor, whyNotRolled } from "./requests";
import { isRolling, roll, rollAll } from "./roll";
import { sendRolls } from "./sending";
import { sfxInfo } from "./sounds";
import { canInspire, modeFor, modeWhy } from "./wanted";
import { weaponAttack } from "./weapon";

/** The rolls that the Game Master asks for, and what the sheet makes of them. */
export const rolls = {
  openRequest,
  reqFor,
  whyNotRolled,
  pendingHit,
  roll,
  rollAll,
  isRolling,
  sendRolls,
  manualRoll,
  rollExpr,
  attackWith,
  weaponAttack,
  improvised,
  conditionFlags,
  conditionMode,
  modeFor,
  modeWhy,
  canInspire,
  sfxInfo,
};

// In this order: a fight's order stands before the Game Master is asked to go on.
landed.onChange(setInit);
landed.onChange(answerRoll);
