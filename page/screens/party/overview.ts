/*
 * Builds the markup for the row of heroes at the keyboard and for the party panel on the Hub, both
 * from the campaign state they are given. When `on(state)` is false, the row is empty and the
 * panel becomes an invitation. Nothing is clicked or changed here: buttons carry data attributes,
 * largely taken from `offers`, and other code acts on them. `guestLock()` narrows what is offered.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { goldOf } from "../../campaign/figures/ledger";
import type { CampaignState } from "../../campaign/record";
import { gp } from "../../kit/pieces";
import { heroCards, heroChip } from "../../kit/shared/hero";
import { type Action, actionButton } from "../../kit/shared/press";
import { label, list, type PartyEntry } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { guestLock } from "../../rules/party/keyboard";
import { glanceOf } from "./glance";
import * as offers from "./offers";

/**
 * The action is spread last, so a look of its own wins over "ghost".
 */
const quiet = (action: Action): Markup => actionButton({ look: "ghost", ...action }, "small");

function hint(hero: PartyEntry): string {
  if (hero.away) return `${label(hero)} is away — click when they're back`;
  return hero.active ? `${label(hero)} is playing` : `Switch to ${label(hero)}`;
}

/**
 * An away hero's chip calls them back, any other switches to them. Under the guest lock, chips
 * other than the active hero's are marked as disabled.
 */
function chip(hero: PartyEntry): Markup {
  const { id, active, away } = hero;
  const isLocked = !active && guestLock();
  const press = html`${away ? html`data-party-back="${id}"` : html`data-hero="${id}"`}${isLocked && html` aria-disabled="true"`}`;
  const seen = glanceOf(hero);
  // Who is at the keyboard is lit, dead or alive.
  return heroChip(active ? { ...seen, state: "playing" } : seen, press, hint(hero));
}

/** Who is at the keyboard, and who else may have it. */
export function chips(state: CampaignState): Markup {
  if (!on(state)) return nothing;
  return html`<div class="who-plays" role="group" aria-label="Who is playing">${list(state).map(chip)}</div>`;
}

const invitation = html`
  <section class="panel callout party-call">
    <p><b>Playing with friends?</b> <span>Add a hero for each player. Everyone gets their own sheet, gold and gear, and the Game Master runs the whole party.</span></p>
    ${actionButton({ ...offers.addHero, look: "outline" })}
  </section>`;

/**
 * The order matters: a guest gets no main button, an away hero must come back before they can be
 * played, and the active hero has nothing to switch to.
 */
function mainAction(hero: PartyEntry): Action | undefined {
  if (guestLock()) return undefined;
  if (hero.away) return offers.comeBack(hero);
  return hero.active ? undefined : offers.play(hero);
}

/** The party on the Hub; who plays alone is invited to bring friends. */
export function panel(state: CampaignState): Markup {
  if (!on(state)) return invitation;
  const cards = list(state).map((hero) => {
    const { active, away, present, view } = hero;
    const action = mainAction(hero);
    // Giving is offered only towards a hero who is here and is not the one at the keyboard.
    const canTake = !active && !away && present;
    return {
      hero: glanceOf(hero),
      purse: gp(goldOf(view)),
      words: [offers.stats(hero), ...(canTake ? [offers.give(hero)] : [])],
      more: offers.rareOffers(state, hero),
      ...(action && { action }),
    };
  });
  // A guest is left with the comparison alone, since `partyOffers` drops the loot button for them
  // too.
  const all = [...offers.partyOffers(), ...(guestLock() ? [] : [offers.addHero])];
  return html`
    <section class="party-panel" aria-label="The party">
      ${heroCards(cards)}<div class="row">${all.map(quiet)}</div>
    </section>`;
}
