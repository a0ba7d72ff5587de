/*
 * Draws the crafting jobs under way, each with a bar of its hours, and a button to the Forge where
 * that screen exists.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState, CraftingProject } from "../../campaign/record";
import { bar, empty, qty, tag } from "../../kit/pieces";
import { plate } from "./card";
import { button, toScreen } from "./press";

function project({ name, status, hoursDone, hoursReq }: CraftingProject): Markup {
  const done = num(hoursDone);
  // Zero hours needed count as 1, which keeps the division below from failing; the label then says
  // 1 too.
  const needed = num(hoursReq) || 1;
  return html`
    <div class="card hub-job">
      <span class="hub-name">${tag(status)}<b>${name}</b></span>
      ${bar(done / needed, "cyan")}
      <small>${qty(done)} / ${qty(needed)} hr</small>
    </div>`;
}

/** What is being made. */
export function anvil({ campaign }: CampaignState, { activeCrafts }: Figures): Markup | false {
  // Without this screen the plate appears only for running crafts. With it, an idle anvil shows
  // the hint instead, which names the Forge tab.
  const forge = toScreen("forge");
  // Without the forge's own screen there is nothing to plan, only what is under way.
  if (!campaign.modules.includes("business") || !(forge || activeCrafts.length)) return false;
  const none = empty("The anvil is cold. Plan a job in the Forge tab.");
  return plate(
    "On the anvil",
    activeCrafts.length ? activeCrafts.map(project) : none,
    button("Forge", forge, "ghost small"),
  );
}
