/*
 * Opens two kinds of sheets: one about a single hero, one about all that is known beside the
 * story. Both hand a title and a drawing function to open, which also connects the clicks and turn
 * fields once the content is mounted. The drawing functions fetch the campaign with get each time
 * they run, so a sheet drawn again shows the present state and not the one it was opened with.
 */
import { html, type Markup } from "../../../basics/markup";
import { derive } from "../../../campaign/figures/derive";
import { get } from "../../../campaign/live/open";
import { delegate, fields } from "../../../kit/delegate";
import { actionButton, type HeroCard, heroCard } from "../../../kit/shared";
import { sheet } from "../../../kit/sheet";
import { list, type PartyEntry } from "../../../rules/heroes/list";
import { on } from "../../../rules/heroes/model";
import { guestLock } from "../../../rules/party/keyboard";
import { glanceOf } from "../../party/glance";
import { heroOffers, partyOffers } from "../../party/offers";
import { takeTurns, turnFields } from "../turn-taking";
import { marginClicks } from "./actions";
import { fight } from "./fight";
import { ownCard, ownHero, screensOf } from "./hero";
import { scene } from "./scene-head";
import { known } from "./side";

/* On a phone the margin's cards lie in sheets that open from below. */

function open(title: string, body: () => Markup): void {
  sheet({
    title,
    body,
    onMount(content) {
      delegate(content, marginClicks);
      fields(content, {}, turnFields);
    },
  });
}

function cardOf(entry: PartyEntry): HeroCard {
  const state = get();
  // Just the active hero gets purse and quick skills, for which the figures are derived; the
  // others get a glance.
  if (entry.active) return ownCard(state, derive(state));
  // Under a guest lock this is false, and spreading false adds no key to the card.
  const inspire = !guestLock() && { inspire: html`data-gl-insp="${entry.id}"` };
  return { hero: glanceOf(entry), ...inspire };
}

function aboutHero(id: string): Markup {
  const state = get();
  const entry = list(state).find((one) => one.id === id);
  // The id was found when the sheet was opened, but the list is read again here and the hero may
  // be gone by then.
  if (!entry) return html`<p class="muted">This hero has left the party.</p>`;
  const isParty = on(state);
  const tools = heroOffers(entry);
  // In the party's buttons "ghost" stands before the spread, so an offer that brings its own look
  // keeps it.
  return html`
    <div class="story-side hero-sheet">
      ${heroCard(cardOf(entry))}
      <div class="sheet-buttons">${tools.map((one) => actionButton(one))}</div>
      ${entry.active && html`<div class="sheet-buttons">${screensOf(state).map((one) => actionButton(one))}</div>`}
      ${isParty && html`<div class="sheet-buttons">${partyOffers().map((one) => actionButton({ look: "ghost", ...one }))}</div>`}
      ${takeTurns(state)}
    </div>`;
}

/** One hero with everything that the strip has no room for. */
export function heroSheet(id: string): void {
  const name = list(get()).find((one) => one.id === id)?.name;
  // An unknown id or an empty name opens nothing. The title is fixed here, unlike the body.
  if (name) open(name, () => aboutHero(id));
}

function aboutPlace(): Markup {
  const state = get();
  const figures = derive(state);
  // With a party on, the own hero is left out; heroSheet shows a hero in full.
  return html`
    <div class="story-side known-sheet">
      ${scene(state)}
      ${fight(state)}
      ${!on(state) && ownHero(state, figures)}
      ${known(state, figures)}
    </div>`;
}

/** What is known beside the story: the scene, its people, the hero's things, the Game Master. */
export function knownSheet(): void {
  open(get().meta.location || "Somewhere", aboutPlace);
}
