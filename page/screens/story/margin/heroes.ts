import { html, type Markup } from "../../../basics/markup";
import type { CampaignState } from "../../../campaign/record";
import { type Action, actionButton, heroRows } from "../../../kit/shared";
import { list } from "../../../rules/heroes/list";
import { on } from "../../../rules/heroes/model";
import { guestLock } from "../../../rules/party/keyboard";
import { glance } from "../../party/glance";
import { heroOffers, partyOffers } from "../../party/offers";
import { hasMargin } from "./room";

const small = (one: Action): Markup => actionButton(one, "small");

/** The party: rows beside the story, or a strip over it. */
export function heroesBeside(state: CampaignState): Markup | false {
  // In a fight the others' hit points stand in the order of battle.
  if (!on(state) || (state.combat.active && hasMargin())) return false;
  const rows = list(state).map((entry) => ({
    hero: glance(state, entry.id)!,
    tools: heroOffers(entry).map(small),
    ...(!guestLock() && { inspire: html`data-gl-insp="${entry.id}"` }),
  }));
  return html`
    <section class="story-party" aria-label="The party">
      ${heroRows(rows, hasMargin())}
      <p class="party-links">${partyOffers().map((one) => small({ look: "ghost", ...one }))}</p>
    </section>`;
}
