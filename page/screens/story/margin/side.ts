/*
 * Fills the column beside the story: the hero and the fight on top, below them the cards for
 * spells, people, pack, recent changes and the Game Master. The whole column comes from side, the
 * lower cards alone from known, so that they can be drawn in another place too. A part with
 * nothing to tell gives false, which card passes on, and no empty frame is drawn. State and
 * figures have to belong together, because some cards read one and some the other.
 */
import { html, type Markup } from "../../../basics/markup";
import type { Figures, StockedItem } from "../../../campaign/figures/derive";
import type { CampaignState } from "../../../campaign/record";
import { prefs } from "../../../campaign/saves/preferences";
import { icon } from "../../../kit/icons";
import { qty } from "../../../kit/pieces";
import { row } from "../../../kit/rows";
import { foldOut } from "../../../kit/shared";
import { on } from "../../../rules/heroes/model";
import { toldChanges } from "../changes";
import { fight } from "./fight";
import { ownHero } from "./hero";
import { master } from "./master";
import { people } from "./people";
import { spells } from "./spells";

function amount({ onHand, unit, location }: StockedItem): string {
  // The number goes before the place: three equipped pieces show their quantity and unit, a single
  // one shows "equipped", and a single carried one shows nothing.
  if (onHand !== 1) return `${qty(onHand)} ${unit}`;
  return location === "Equipped" ? "equipped" : "";
}

/** What the hero has at hand. */
function pack({ items }: Figures): Markup | false {
  const own = items.filter(
    ({ onHand, location }) => onHand > 0 && ["Equipped", "Carried"].includes(location),
  );
  // The note counts entries and not pieces: one entry with 20 arrows adds 1.
  return (
    own.length > 0 &&
    foldOut({
      key: "story-pack",
      title: "On me",
      note: own.length,
      body: html`
        <ul class="margin-list">${own.map((item) => html`<li><span>${item.name}</span> <small>${amount(item)}</small></li>`)}</ul>
        <button type="button" class="btn small ghost" data-goto="inventory">Inventory</button>`,
    })
  );
}

const MOST_REPLIES = 4;
/**
 * Counted for each reply: of six changes the first four are shown and the others left out without
 * a sign, so the card has at most 16 lines.
 */
const MOST_LINES = 4;

/** What the last replies changed. */
function recent({ saga }: CampaignState): Markup | false {
  const last: string[][] = [];
  // Walks back from the newest turn until enough replies with changes are found. Replies without
  // changes don't count: if only turns 9, 7 and 2 of ten changed something, all ten are visited
  // and three lists are kept, newest first.
  for (let place = saga.turns.length - 1; place >= 0 && last.length < MOST_REPLIES; place--) {
    const turn = saga.turns[place]!;
    const changes = turn.role === "gm" ? toldChanges(turn) : [];
    if (changes.length) last.push(changes);
  }
  const line = (words: string): Markup => html`<li>${words}</li>`;
  return (
    last.length > 0 &&
    foldOut({
      key: "story-changes",
      title: "Recent changes",
      body: html`
        ${last.map((changes) => html`<ul class="margin-list">${changes.slice(0, MOST_LINES).map(line)}</ul>`)}
        <button type="button" class="btn small ghost" data-undo>${icon("undo")}Undo last change</button>`,
    })
  );
}

/** A card whose words are the same is left alone by a redraw. */
const card = (name: string, drawn: Markup | false): Markup | false =>
  drawn && row(`story-${name}`, drawn);

/** The cards that wait closed while room is short. */
export function known(state: CampaignState, figures: Figures): Markup {
  return html`
    <div class="side-known">
      ${card("spells", spells(state))}
      ${card("people", people(state))}
      ${card("pack", pack(figures))}
      ${card("changes", recent(state))}
      ${card("master", master(state))}
    </div>`;
}

/** Everything else that is worth knowing, beside the story or below it. */
export function side(state: CampaignState, figures: Figures): Markup | false {
  // The wish for a wide story hides the column only once there is a turn; with none told yet the
  // cards are still drawn.
  if (prefs.get().storyWide && state.saga.turns.length) return false;
  return html`
    <aside class="story-side">
      <div class="side-hero ${on(state) && "brief"}">${card("hero", ownHero(state, figures))}${card("fight", fight(state))}</div>
      ${known(state, figures)}
    </aside>`;
}
