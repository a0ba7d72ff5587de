/*
 * Puts the home screen together from card functions and registers it as a view with its click
 * handlers. Each card gets the campaign state and the figures derived from it, and answers with
 * markup or with something falsy. `render` draws one list across the screen and two as columns
 * below it, and leaves out cards that have nothing to show.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { PLACES } from "../../kit/places";
import { row } from "../../kit/rows";
import { view } from "../../kit/views";
import { clicks } from "./actions";
import { activity } from "./activity";
import { anvil } from "./anvil";
import { banner } from "./banner";
import type { Card } from "./card";
import { figureTiles } from "./figure-tiles";
import { gettingStarted } from "./getting-started";
import { jobs } from "./jobs";
import { leftOff } from "./left-off";
import { partyPanel } from "./party-panel";
import { quickActions } from "./quick-actions";
import { resources } from "./resources";
import { stock } from "./stock";

/** The cards from top to bottom: across the whole screen, then in two columns. */
const ACROSS: readonly Card[] = [banner, gettingStarted, partyPanel, figureTiles];
const LEFT: readonly Card[] = [leftOff, quickActions, activity];
/**
 * The index in the list is part of the row's key, so `hub-right-3` stays the anvil even when the
 * jobs before it aren't drawn.
 */
const RIGHT: readonly Card[] = [stock, resources, jobs, anvil];

/** Where the open campaign stands, and what to do next. */
function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  // A card that hasn't changed is left alone.
  const draw = (place: string, cards: readonly Card[]): Markup =>
    html`${cards.map((card, index) => {
      const markup = card(state, figures) || nothing;
      return markup.text ? row(`hub-${place}-${index}`, markup) : nothing;
    })}`;
  return html`
    <div class="hub">
      ${draw("across", ACROSS)}
      <div class="hub-column">${draw("left", LEFT)}</div>
      <div class="hub-column">${draw("right", RIGHT)}</div>
    </div>`;
}

view({ ...PLACES.home, render, clicks });
