/*
 * Builds the workshop that crafting tests start from, with fixed stock, prices, smith levels and
 * clock. Tests count on these exact numbers, so a change here shifts their expected results.
 */
import type { CampaignState, Recipe } from "../../../campaign/record";
import { newItem } from "../../actions/items";
import { withHero } from "../../heroes/model";
import { partyOf } from "../../party/samples";
import { nameMaterial } from "./materials";

/**
 * The workshop's recipe list holds this very object, so a test that alters it alters it for the
 * tests after it.
 */
export const SWORD: Recipe = {
  id: "R-001",
  name: "Longsword",
  iron: 3,
  charcoal: 2,
  handles: 1,
  hours: 3,
  price: 15,
  xp: 25,
  notes: "",
};

const LEVEL_5 = 750;

/** Ash's workshop: 20 lb of iron, 15 lb of charcoal, one handle, and so much smithing XP. */
export function workshop(xp = LEVEL_5, ...others: string[]): CampaignState {
  const state = partyOf("Ash", ...others);
  Object.assign(state.meta, { day: 1, time: "8:00 a.m.", openingGold: 50, goldCarried: 10 });
  state.character.abilities.INT = 14;
  state.settings.resources = { iron: "", charcoal: "", food: "", handles: "" };
  // Each threshold's place gives its level: 450 xp belongs to level 4, 750 to level 5.
  state.progression.smithLevels = [0, 100, 250, 450, 750].map((from, index) => ({
    level: index + 1,
    xp: from,
    bonus: 2,
    unlock: "",
  }));
  // The log is emptied first, so the award below is the only source of smithing xp.
  state.xpLog = [];
  const award = { id: "D1-XP-01", day: 1, activity: "", relatedId: "", charXP: 0, notes: "" };
  state.xpLog.push({ ...award, smithXP: xp });
  state.recipes = [SWORD];
  state.supplies = [
    { name: "Workable iron", price: 0.5, unit: "lb" },
    { name: "Charcoal", price: 0.1, unit: "lb" },
    { name: "Tool handle", price: 0.3, unit: "item" },
  ];
  // Iron is made before charcoal; the month test addresses them as EQ-001 and EQ-002.
  const iron = newItem(state, { name: "Workable iron", unit: "lb", qty: 20, location: "Forge" });
  const coal = newItem(state, { name: "Charcoal", unit: "lb", qty: 15, location: "Forge" });
  newItem(state, { name: "Ash handle", qty: 1, location: "Forge" });
  nameMaterial(state, "iron", iron.id);
  nameMaterial(state, "charcoal", coal.id);
  return state;
}

/** Gives another hero an item under the id of Ash's iron, and so much iron of their own. */
export function bells(state: CampaignState, heroId: string, iron: number): void {
  withHero(state, heroId, (hero) => {
    // The bells must come first to get the id that the iron has in Ash's workshop.
    newItem(hero, { name: "Silver bells", qty: 9, location: "Carried" });
    newItem(hero, { name: "Workable iron", unit: "lb", qty: iron, location: "Carried" });
  });
}
