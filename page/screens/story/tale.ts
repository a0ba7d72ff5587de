import { type Drawable, html, type Markup } from "../../basics/markup";
import { remembered } from "../../campaign/live/open";
import type { CampaignState, Turn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { row } from "../../kit/rows";
import { gm } from "../../master";
import { TW } from "../../tw";
import { draggedHeight } from "./dragged-height";
import { live } from "./live";
import { memory } from "./memory";
import { resumeCard } from "./resume";
import { turnHTML } from "./turn";

const MOST_DRAWN = 120;
/** Letters after which a page is full enough: what follows a roll begins another. */
const HALF_A_PAGE = 700;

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

/**
 * The turns in pages: each begins with a move, or with the dice that follow a long reply; moves
 * that are answered together share one. The last page is as high as the log, so a reply is
 * written on the line where it then stays.
 */
export function pagesOf(turns: readonly Turn[]): Turn[][] {
  const pages: Turn[][] = [];
  let letters = 0;
  for (const [at, turn] of turns.entries()) {
    const isMove = turn.role === "player" && turns[at - 1]?.role !== "player";
    const isNew = isMove || (turn.role === "roll" && letters > HALF_A_PAGE);
    if (isNew || !pages.length) {
      pages.push([]);
      letters = 0;
    }
    pages.at(-1)!.push(turn);
    letters += turn.text.length;
  }
  return pages;
}

/** A redraw leaves a whole page alone when its turns are the same. */
function page(turns: readonly Turn[], state: CampaignState, look = "", end?: Drawable): Markup {
  const newest = gm.busy ? undefined : state.saga.turns.at(-1);
  const drawn = turns.map((turn) => row(`turn-${turn.id}`, turnHTML(turn, state, turn === newest)));
  return row(`page-${turns[0]!.id}`, html`<div class="page ${look}">${drawn}${end}</div>`);
}

/** The last page holds the reply that is being written, and the greeting after a while. */
function pages(hidden: number, state: CampaignState): Drawable {
  const { turns } = state.saga;
  const all = pagesOf(hidden ? turns.slice(hidden) : turns);
  const last = all.pop()!;
  // While the campaign is the same, so are they: the Game Master's work draws the screen too.
  const before = remembered(state, `pages from ${hidden}`, () => {
    return html`${all.map((told) => page(told, state))}`;
  });
  const greeting = resumeCard(state);
  const look = greeting ? "now greeting" : "now";
  return [before, page(last, state, look, [gm.busy && live(), greeting])];
}

/** The story itself: height belongs to it alone. */
export function tale(state: CampaignState): Markup {
  const { saga } = state;
  const hidden = memory.showAll ? 0 : Math.max(0, saga.turns.length - MOST_DRAWN);
  const dragged = draggedHeight();
  return html`
    <div id="storyLog" class="leaf"${dragged > 0 && html` style="height: ${dragged}px"`} tabindex="0" role="log" aria-live="off" aria-label="The story">
      ${earlier(saga, hidden)}
      ${pages(hidden, state)}
    </div>
    <div class="under-log">
      <button type="button" class="btn small" data-act="jumpDown" hidden>New text ↓</button>
      <div data-story-grip role="separator" aria-orientation="horizontal"
        title="Drag to make the story taller or shorter · double-click to fit the window"></div>
    </div>`;
}
