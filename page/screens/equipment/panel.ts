/*
 * Puts the equipment panel together from its sections, all drawn from the same state. It only
 * produces markup, so whoever shows it must also connect equipmentClicks, or its buttons do
 * nothing.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { invalid } from "../../rules/gear/placing";
import { figures } from "./figures";
import { spare } from "./spare";
import { stage } from "./stage";
import { wielding } from "./wielding";

/** What the hero at the keyboard wears and wields; `equipmentClicks` answers its buttons. */
export function equipmentPanel(state: CampaignState, derived: Figures): Markup {
  // Built on every call but shown only if at least one piece sits in an invalid slot.
  const warning = html`
    <div class="alert warn gear-wrong"><p>Some equipment is in an invalid slot.</p>
      <button type="button" class="btn small" data-act="gearReview">Review corrections</button></div>`;
  return html`
    <div class="gear-panel">
      ${invalid(state).length > 0 && warning}
      <div class="gear-figures">${figures(state)}</div>
      ${wielding(state)}${stage(state, derived)}${spare(state)}
    </div>`;
}
