/*
 * Gathers the casting rules of the neighbouring modules into one object. Importing it has effects:
 * the object is put on TW, and the "spells" key of an update is registered with applyUpdate to
 * carry it out.
 */
import type { Spells } from "../../campaign/neighbours";
import { TW } from "../../tw";
import { registerKeys } from "../keys/table";
import { brief } from "./brief";
import { CASTERS, CLASS_KEY, classOf } from "./casters";
import { cast, knownSpell, notReady } from "./casting";
import { diceFor, slotFor } from "./dice";
import { stats } from "./figures";
import { find, LIST } from "./list";
import { ensure, migrate, newSpell } from "./record";
import { rest } from "./resting";
import { free, maxSlots, ORD, openSlots } from "./slots";
import { applyUpdate } from "./update";

/** What heroes cast, and with which slots. */
const rules = {
  LIST,
  CASTERS,
  CLASS_KEY,
  ORD,
  find,
  classOf,
  maxSlots,
  stats,
  free,
  openSlots,
  ensure,
  migrate,
  newSpell,
  knownSpell,
  notReady,
  diceFor,
  slotFor,
  cast,
  rest,
  applyUpdate,
  brief,
};

type Rules = typeof rules;

/**
 * Merges the type of the object above into the shared interface, so a rule added there is typed
 * without a second declaration.
 */
declare module "../../campaign/neighbours/rules" {
  // Open: the dialogs of casting add themselves while they load.
  interface Spells extends Rules {}
}

export const spells: Spells = rules;

TW.spells = spells;

// The taught text shows the form of the update; apply is what carries it out.
registerKeys({
  key: "spells",
  taught:
    '{"slots": {"<slot level>": −spent or +regained}, "learn": [names or {"name", "level", "notes"}], "forget": [names]}',
  apply: applyUpdate,
});
