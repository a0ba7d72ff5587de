/*
 * Connects the fight to the rest of the program. An update from the Game Master arrives under one
 * of two registered keys: "combat" goes on to `combatUpdate`, and "settleCombat" to `settle`,
 * which corrects the receipt of a past fight. The functions for receipts are also put on `TW`.
 */
import { html } from "../../basics/markup";
import { TW } from "../../tw";
import { campaignOf } from "../heroes/model";
import { registerKeys } from "../keys/table";
import { recordParticipants } from "./heroes";
import { close, settle } from "./receipts";
import { combatUpdate } from "./update";

export { removeCombatant } from "./order";
export { nextTurn } from "./turns";
export { combatUpdate };

const receipts = { recordParticipants, close, settle };

type Receipts = typeof receipts;

/** What the screens add: the dialogs in which a receipt is reviewed. */
// biome-ignore lint/suspicious/noEmptyInterface: the screens declare its members.
export interface EncounterDialogs {}

/** The receipts of past fights, through which their XP is awarded. */
export const encounters: Receipts & Partial<EncounterDialogs> = receipts;

/**
 * Merging into `Modules` gives `TW.encounters` its type, dialogs included, without which the
 * assignment below would not compile.
 */
declare module "../../tw" {
  interface Modules {
    encounters: typeof encounters;
  }
}

// This is the same object as `receipts`, not a copy, so a dialog added to it later is seen through
// either name.
TW.encounters = encounters;

registerKeys(
  {
    key: "settleCombat",
    taught: '{"id" (an encounter id such as "ENC-001"), "foes": [{"id", "status", "xp"}]}',
    // The line shows only what this review adds: a share of 50 after 33 already credited is logged
    // as +17. When `settle` throws, nothing is logged.
    apply(state, value, log) {
      const { delta } = settle(campaignOf(state), value);
      log.op(html`Encounter XP reviewed: +${delta} per participant`);
    },
  },
  {
    key: "combat",
    taught:
      '{"start": true, "foes": [{"name", "count", "hp", "ac", "init", "cr", "attack", "dist", "statBlock"}]}; {"foes": [{"name": exact name of one in the fight, "conditions": [all it has now]}]}; {"actions": [{"by", "what", "target", "roll", "hit", "damage", "type"}]}; {"next": true}; {"turn": name}; {"damage": [{"name", "amount"}]}; {"remove": [names]}; {"positions": [{"name", "dist", "from"} or {"name", "x", "y"}]}; {"defeated": [names]}; {"outcome": "retreat"}; {"end": true}',
    // `combatUpdate` gets its chance from outside as a function, here `Math.random`, and the whole
    // block beside its own value.
    apply(state, value, log, block) {
      combatUpdate(
        campaignOf(state),
        value,
        (text, glance) => log.op(html`${text}`, glance),
        (text) => log.warn(html`${text}`),
        Math.random,
        block,
      );
    },
  },
);
