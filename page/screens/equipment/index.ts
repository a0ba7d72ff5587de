/*
 * Registers the equipment screen and adds its panel and equipping functions to the shared
 * equipment object of the rules. Other code can then reach them through that object, but only
 * after this module has been loaded, which is why the added members are typed as optional.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { equipment } from "../../rules/gear";
import { pick, quickEquip } from "./choosing";
import { equipmentClicks } from "./clicks";
import { equipmentPanel } from "./panel";

const screen = { render: equipmentPanel, pick, quickEquip };

type Screen = typeof screen;

declare module "../../campaign/neighbours/rules" {
  interface Equipment extends Partial<Screen> {}
}

// Fills the same object that others have imported; replacing it would leave them without these
// functions.
Object.assign(equipment, screen);

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  const { name, ancestry, classPath } = state.character;
  // Empty parts are dropped before joining, so a hero without a name gets no leading dot.
  const who = [name, `${ancestry} ${classPath}`.trim(), `Level ${figures.char.level}`];
  return html`
    <header class="page-head"><h1>Equipment</h1><p>${who.filter(Boolean).join(" · ")}</p>
      <button type="button" class="btn small" data-goto="character">Character sheet</button>
      <button type="button" class="btn small" data-goto="inventory">Inventory</button></header>
    ${equipmentPanel(state, figures)}`;
}

view({
  ...PLACES.equipment,
  render,
  clicks: equipmentClicks,
});
