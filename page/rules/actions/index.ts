import { journal } from "../../campaign/figures/journal";
import { combatUpdate, removeCombatant } from "../combat";
import { quest } from "../update/quests";
import { remove, upsert } from "../update/records";
import { defeat, recoverCache } from "./defeat";
import { xp } from "./experience";
import { gold, moveGold } from "./gold";
import { hold, holdStatus, releaseHold, releaseHolds, releasePlan } from "./holds";
import { material, newItem, registerItem } from "./items";
import { levelUp } from "./level-up";
import { die, raise, revive } from "./life";
import { moveItem } from "./moving";
import { longRest, shortRest } from "./rests";
import { track } from "./tracks";

/**
 * What changes a campaign in play. Each action works on a campaign or on one hero's view, in
 * place; whoever calls it opens the step, and a refusal takes the whole step back.
 */
export const actions = {
  gold,
  moveGold,
  material,
  registerItem,
  newItem,
  xp,
  journal,
  track,
  moveItem,
  hold,
  releaseHold,
  releaseHolds,
  holdStatus,
  releasePlan,
  shortRest,
  longRest,
  revive,
  levelUp,
  die,
  raise,
  defeat,
  recoverCache,
  combatUpdate,
  removeCombatant,
  quest,
  upsert,
  remove,
};
