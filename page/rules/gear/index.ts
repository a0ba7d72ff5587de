/*
 * Gathers the functions of the gear rules into two objects, one for what is worn and wielded and
 * one for what is known of things and their stacks. Both are exported and also hung on TW, and
 * their types are merged into the interfaces that the neighbouring modules declare. Loading it
 * also registers the update key "equip", so it has to be loaded before an update can use that key.
 */
import type { Equipment, Items } from "../../campaign/neighbours";
import { TW } from "../../tw";
import { withYou } from "../actions/with-you";
import { registerKeys } from "../keys/table";
import { ammoFor, ammoKind, attackResourceIssue, isAmmo, resolveAttack } from "./ammunition";
import { gearAC, saveBonusFromGear, syncAC } from "./armor-class";
import { attackList, brief, briefAttacks, wielded } from "./attack-list";
import {
  attackFor,
  attackFromItem,
  attackHere,
  attackItem,
  ensureAttack,
  requiresItem,
} from "./attack-rows";
import { CATALOG, lookup } from "./catalogue/lookup";
import { classify, DAMAGE } from "./classify";
import { migrate, repair } from "./corrections";
import { drawingOf } from "./drawing";
import { enrich, missing } from "./enrich";
import { equip, isTwoHanded } from "./equip";
import { applyUpdate, slotKey } from "./equip-key";
import { compatible, invalid, suggest, sure } from "./placing";
import { rarity, rarityColor } from "./rarity";
import { SLOTS, slot, wearableSlot } from "./slots";
import { stack, stackFor, stacksWith, migrate as takeIn } from "./stacking";
import { unarmed } from "./unarmed";
import { guessWeight, weightOf } from "./weights";

/** What a hero wears and wields, and what follows from it. */
const gear = {
  SLOTS,
  DAMAGE,
  slot,
  wearableSlot,
  twoHanded: isTwoHanded,
  withYou,
  sure,
  suggest,
  compatible,
  invalid,
  // The parameter type is read off classify, so it follows along when classify changes what it
  // accepts.
  acBonus: (item: Parameters<typeof classify>[0]) => classify(item).acBonus,
  gearAC,
  saveBonusFromGear,
  syncAC,
  attackFor,
  attackFromItem,
  ensureAttack,
  attackItem,
  requiresItem,
  attackHere,
  unarmed,
  wielded,
  attackList,
  briefAttacks,
  brief,
  isAmmo,
  ammoKind,
  ammoFor,
  resolveAttack,
  attackResourceIssue,
  rarity,
  equip,
  repair,
  migrate,
  slotKey,
  applyUpdate,
};

/** What the rules know of things by their names, and which rows of the inventory are one. */
const things = {
  CATALOG,
  lookup,
  enrich,
  guessWeight,
  weightOf,
  missing,
  rarityColor,
  drawingOf,
  stacksWith,
  stackFor,
  stack,
  migrate: takeIn,
};

/**
 * Taken from the object itself: a function added to gear is part of the type without a second list
 * to keep.
 */
type Gear = typeof gear;
type Things = typeof things;

declare module "../../campaign/neighbours/rules" {
  // Open: the dialogs of the gear add themselves while they load.
  interface Equipment extends Omit<Gear, "suggest"> {}
  // missing is on the object at run time, but this declaration does not bring it into Items; the
  // same goes for suggest and Equipment above.
  interface Items extends Omit<Things, "missing"> {}
}

/**
 * The same object as gear, not a copy, so what is added to equipment later is found on gear too.
 */
export const equipment: Equipment = gear;

TW.equipment = equipment;
export const items: Items = things;

TW.items = items;

// In the taught example the id puts an item in the main hand, and null empties the off hand.
registerKeys({
  key: "equip",
  taught: '{"mainHand": "EQ-001", "offHand": null}',
  apply: applyUpdate,
});
