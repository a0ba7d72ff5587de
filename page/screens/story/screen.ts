import { html, type Markup } from "../../basics/markup";
import type { CampaignState, Turn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { row } from "../../kit/rows";
import { gm } from "../../master";
import { TW } from "../../tw";
import { composer, queuedLines, quickRow } from "./composer";
import { live } from "./live";
import { logHeight } from "./log-size";
import { memory } from "./memory";
import { options } from "./options";
import { turnHTML } from "./turn";
import { turnBanner } from "./turn-banner";

const MOST_DRAWN = 120;
const TURNS_ON_PAGE = 10;

function head({ meta }: CampaignState, isBegun: boolean): Markup {
  const { location, day, time, situation } = meta;
  const where = [location, `Day ${day}, ${time}`, situation].filter(Boolean).join(" · ");
  const guide = html`
    <button type="button" class="btn small ghost" data-act="storyGuide"
      title="Add to the campaign mid-game: your own instructions the Game Master follows from its next reply">${icon("book")}Campaign guide</button>`;
  const skill = html`
    <button type="button" class="btn small ghost" data-act="storySkill"
      title="Level up a new skill, like Fishing, from now on">${icon("plus")}Add a skill</button>`;
  return html`
    <header class="page-head story-head">
      <h1>Story</h1><p>${where}</p>
      ${isBegun && TW.editGuide && guide}
      ${isBegun && TW.trackForm && skill}
    </header>`;
}

function beginning({ journal }: CampaignState): Markup {
  const { ok, why } = gm.ready();
  const words = journal.length > 3 ? "Resume the adventure" : "Begin the adventure";
  return html`
    <section class="leaf story-empty">
      <h2>Your story starts here</h2>
      <p class="prose">Type what your character does — the AI Game Master narrates, asks for rolls, and keeps your sheet, gold, items and clock up to date by itself.</p>
      ${
        ok
          ? html`<button type="button" class="btn ember" data-act="begin">${icon("play")}${words}</button>`
          : html`
            <div class="callout">
              <p><b>Your Game Master</b> <span>${why}</span></p>
              <button type="button" class="btn small" data-goto="settings">${icon("user")}Account settings</button>
            </div>`
      }
    </section>`;
}

/** What stands over the oldest turn: the way to those before it. */
function earlier({ turns, archive }: CampaignState["saga"], hidden: number): Markup | false {
  if (hidden > 0) {
    const words = hidden === 1 ? "1 earlier moment" : `${hidden} earlier moments`;
    return html`<button type="button" class="btn small ghost" data-act="showAll">Show ${words}</button>`;
  }
  const count = archive?.list.length ?? 0;
  if (!turns.length || !count || !TW.chapters) return false;
  return html`
    <button type="button" class="btn small ghost" data-act="chapters">${icon("book")}Older story: ${count} ${count === 1 ? "chapter" : "chapters"}</button>`;
}

/** The turns from a place on. A redraw leaves a whole page alone when its turns are the same. */
function pages(from: number, state: CampaignState): Markup[] {
  const { turns } = state.saga;
  const newest = gm.busy ? undefined : turns.at(-1);
  const drawn = (turn: Turn): Markup =>
    row(`turn-${turn.id}`, turnHTML(turn, state, turn === newest));
  const all: Markup[] = [];
  for (let page = Math.floor(from / TURNS_ON_PAGE); from < turns.length; page++) {
    const to = (page + 1) * TURNS_ON_PAGE;
    const told = turns.slice(from, to).map(drawn);
    all.push(row(`turns-${page}`, html`<div class="turns">${told}</div>`));
    from = to;
  }
  return all;
}

function log(state: CampaignState): Markup {
  const { saga } = state;
  const hidden = memory.showAll ? 0 : Math.max(0, saga.turns.length - MOST_DRAWN);
  return html`
    <div id="storyLog" class="leaf" style="height: ${logHeight()}px" tabindex="0" role="log" aria-label="The story">
      ${earlier(saga, hidden)}
      ${pages(hidden, state)}
      ${gm.busy && live()}
    </div>
    <div class="under-log">
      <button type="button" class="btn small" data-act="jumpDown" hidden>New text ↓</button>
      <div data-story-grip role="separator" aria-orientation="horizontal"
        title="Drag to make the story taller or shorter · double-click to fit the window"></div>
    </div>`;
}

/** What went wrong, and the one button that goes on from there. */
function errorAlert(): Markup | false {
  const { ok, isOffline } = gm.ready();
  const goOn =
    ok || isOffline
      ? html`<button type="button" class="btn small ember" data-act="retryErr">Try again</button>`
      : html`<button type="button" class="btn small ember" data-cloud="signin">Sign in</button>`;
  return (
    !!gm.error &&
    html`
      <div class="alert bad" role="alert">
        <p>${gm.error}</p>
        ${goOn}
        <button type="button" class="btn small ghost" data-goto="settings">Settings</button>
      </div>`
  );
}

/** The whole screen, from its heading to the quick moves under the typing box. */
export function storyScreen(state: CampaignState): Markup {
  const isBegun = state.saga.turns.length > 0;
  return html`
    ${head(state, isBegun)}
    <div class="story-column">
      ${isBegun && TW.party?.glance?.(state)}
      ${isBegun ? log(state) : beginning(state)}
      ${errorAlert()}
      ${options(state)}
      ${isBegun && [turnBanner(state), composer(state)]}
      ${queuedLines(state)}
      ${quickRow()}
    </div>`;
}
