/*
 * Gathers the dialogs and actions of play into one object, reachable as the exported flows and as
 * TW.flows. Its type is merged into the Flows interface of the neighbours module, so an entry
 * added to the object is typed there without a second list.
 */
import type { Flows } from "../../campaign/neighbours";
import { applyHp } from "../../rules/actions/hit-points";
import { TW } from "../../tw";
import { deathSave, recordDeathSave } from "./death-saves";
import { defeat, raise, recoverCache, respawn } from "./fallen";
import { featureUse, secondWind } from "./features";
import { conditionNote, exhaustion, hp } from "./hit-points";
import { itemEvent, newItem } from "./items";
import { levelUp } from "./level-up";
import { gold, moveGold, purseFor } from "./money";
import { journal, xp } from "./notes";
import { hitDice, longRest, shortRest } from "./rests";
import { CATEGORIES, LOCATIONS, REASONS } from "./words";

/** The dialogs through which the player drives the actions of play: each ends in one step. */
const dialogs = {
  hp,
  applyHp,
  exhaustion,
  conditionNote,
  deathSave,
  recordDeathSave,
  shortRest,
  hitDice,
  longRest,
  featureUse,
  secondWind,
  levelUp,
  defeat,
  raise,
  respawn,
  recoverCache,
  purseFor,
  gold,
  moveGold,
  itemEvent,
  newItem,
  xp,
  journal,
  REASONS,
  CATEGORIES,
  LOCATIONS,
};

/**
 * An interface cannot extend a typeof expression directly, so the type needs a name.
 */
type Dialogs = typeof dialogs;

declare module "../../campaign/neighbours/page" {
  interface Flows extends Dialogs {}
}

export const flows: Flows = dialogs;

// Runs when this module is loaded, so TW.flows is set from here on.
TW.flows = flows;
