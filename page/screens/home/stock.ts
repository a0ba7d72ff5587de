/*
 * Draws the workshop's stock as three tiles: iron and charcoal on hand, counted from the state,
 * and rations from the derived figures. Without the "business" module the card is left out.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { qty } from "../../kit/pieces";
import { materialStock } from "../../rules/economy/crafting/materials";
import { plate } from "./card";

/**
 * Rations below this are marked low: 1 is, 2 isn't.
 */
const FEW_RATIONS = 2;

const tile = (name: string, amount: number, unit = "", look = ""): Markup => html`
  <div class="card ${look}"><small>${name}</small><b>${qty(amount)}</b> ${unit}</div>`;

/** What lies in the workshop. */
export function stock(state: CampaignState, { res }: Figures): Markup | false {
  const { campaign } = state;
  const tiles = html`
    <div class="hub-stock">
      ${tile("Iron", materialStock(state, "iron").onHand, "lb")}
      ${tile("Charcoal", materialStock(state, "charcoal").onHand, "lb")}
      ${tile("Rations", res.food, "", res.food < FEW_RATIONS ? "low" : "")}
    </div>`;
  return (
    campaign.modules.includes("business") &&
    plate(`${campaign.labels.business || "Forge"} stock`, tiles)
  );
}
