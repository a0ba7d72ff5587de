/*
 * Fills the inventory of a hero whose sheet has already been made, under the ids that the sheet's
 * equipped slots point to. giveStartingGear chooses between nothing at all and the class's gear,
 * followed by a chosen kit if there is one. Ammunition is tied to the sheet's first attack, so
 * startingSheet has to come before this.
 */
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { wornArmorClass } from "./armor";
import { type FirstItem, giveItem } from "./first-items";
import type { NewHero } from "./new-hero";
import { GEAR_ID } from "./sheet";

/** Gives the hero the class's own gear, the starting kit that was chosen, or none at all. */
export function giveStartingGear(state: CampaignState, hero: NewHero): void {
  const { answers } = hero;
  // The sheet was built with a weapon, an attack and an armor class, so going without gear means
  // taking them back. The armor class is worked out again only after the equipped slots are
  // emptied.
  if (answers.noStartingGear) {
    const sheet = state.character;
    sheet.equipped = {};
    sheet.attacks = [];
    sheet.ac = wornArmorClass(state);
    return;
  }
  if (!state.campaign.modules.includes("character")) return;
  giveClassGear(state, hero);
  if (answers.loadout || answers.era) TW.startingGear?.apply(state, answers);
}

function giveClassGear(state: CampaignState, { cls, armor }: NewHero): void {
  const [weapon, die, , type] = cls.row.weapon;
  wear(state, GEAR_ID.weapon, "Weapon", weapon, `${die} ${type}`);
  if (armor.armor) wear(state, GEAR_ID.armor, "Armor", ...armor.armor);
  if (armor.shield) wear(state, GEAR_ID.shield, "Armor", "Shield", "+2 AC");
  giveAmmunition(state, weapon);
  add(state, {
    id: GEAR_ID.pack,
    name: "Explorer's pack",
    category: "Equipment",
    props: "Backpack, bedroll, tinderbox, torches, waterskin, rope",
  });
  const rations = { id: GEAR_ID.rations, name: "Rations", category: "Consumable" };
  add(state, { ...rations, unit: "portions" }, 5);
  state.settings.resources.food = rations.id;
}

function giveAmmunition(state: CampaignState, weapon: string): void {
  // Only the crossbow alternative is captured: "Light crossbow" fills bow[1] and gets bolts, while
  // "Longbow" leaves it undefined and gets arrows.
  const bow = /(crossbow)|longbow|shortbow/i.exec(weapon);
  const [attack] = state.character.attacks;
  if (!bow || !attack) return;
  const id = GEAR_ID.ammunition;
  const name = bow[1] ? "Bolts" : "Arrows";
  add(state, { id, name, category: "Ammunition", props: `Matches ${weapon}` }, 20);
  attack.ammo = id;
}

function wear(
  state: CampaignState,
  id: string,
  category: string,
  name: string,
  props: string,
): void {
  add(state, { id, name, category, props, location: "Equipped" });
}

function add(state: CampaignState, piece: FirstItem, qty = 1): void {
  // Numbered from the length of the log: with an empty one, the first piece gets D1-START-01.
  const place = String(state.materialLog.length + 1).padStart(2, "0");
  giveItem(state, piece, qty, `D1-START-${place}`);
}
