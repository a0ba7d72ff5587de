/*
 * Shows armor class, speed and initiative as dials, and compares the armor class on the sheet with
 * the one worked out from the gear. If they differ, a button offers the gear's figure; nothing is
 * changed until it is pressed.
 */
import { html, type Markup } from "../../basics/markup";
import { speedOf } from "../../campaign/figures/conditions";
import { signed, stealthDis } from "../../campaign/figures/skills";
import type { CampaignState } from "../../campaign/record";
import { actionButton, dials } from "../../kit/shared";
import { gearAC } from "../../rules/gear/armor-class";

/** The armor class with what it is made of, speed and initiative. */
export function figures(state: CampaignState): Markup {
  const { ac, initiative } = state.character;
  const gear = gearAC(state);
  const differs = Number(ac) !== gear.ac;
  // The figure travels in data-ac and is turned back into a number by the click handler. A sheet
  // at 10 with gear worth 12 offers "Use AC 12".
  const use = { label: `Use AC ${gear.ac}`, press: html`data-act="gearAC" data-ac="${gear.ac}"` };
  return dials(
    [
      {
        label: "Armor class",
        figure: ac,
        isLarge: true,
        note: differs ? `gear says ${gear.ac}` : "matches your gear",
      },
      { label: "Speed", figure: speedOf(state.character), note: "feet" },
      { label: "Initiative", figure: signed(initiative) },
    ],
    html`<span>${gear.parts.join(" · ")}</span>
      ${differs && actionButton(use, "small")}
      ${stealthDis(state) && html`<span class="warn">Stealth at disadvantage</span>`}`,
  );
}
