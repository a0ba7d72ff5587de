/*
 * Turns a campaign into one HTML document, from the title page through the turns to a closing
 * line. `pieces` yields it in order, and the parts make a whole only when joined, as the first
 * opens tags that the last closes. `build` joins them at once, while a caller with other work can
 * take them one by one.
 */
import { html, type Markup, raw } from "../../../basics/markup";
import type { CampaignState, Turn } from "../../../campaign/record";
import { list } from "../../../rules/heroes/list";
import { on } from "../../../rules/heroes/model";
import { TW } from "../../../tw";
import { prose } from "../../story/prose";
import look from "./book.css?inline";
import { entries } from "./entries";

const localDate = (at: number): string => new Date(at).toLocaleDateString();

/**
 * Turns without a time are passed over, and the first and last times are taken in the order of the
 * turns, without sorting. If none has a time, only the days are told.
 */
function dates(state: CampaignState, turns: readonly Turn[]): string {
  if (!turns.length) return "The tale has not begun yet";
  const stamps = turns.flatMap(({ at }) => at || []);
  const days = `Day 1 to Day ${state.meta.day}`;
  if (!stamps.length) return days;
  return `${localDate(stamps[0]!)} – ${localDate(stamps.at(-1)!)} · ${days}`;
}

function titlePage(state: CampaignState, turns: readonly Turn[]): Markup {
  const heroes = list(state).map(
    ({ name, player }, index) =>
      html`${index > 0 && " · "}${name}${player && html` <small>(${player})</small>`}`,
  );
  const { ancestry, classPath } = state.character;
  const kin = on(state) ? "" : [ancestry, classPath].filter(Boolean).join(" ");
  return html`<header><h1>${state.campaign.name}</h1><p class="heroes">${heroes}</p>${kin && html`<p class="meta">${kin}</p>`}<p class="meta">${dates(state, turns)}</p></header>`;
}

/** The book piece by piece: one of years takes a while, and the page has other things to do. */
export function* pieces(state: CampaignState, fonts = ""): Generator<Markup> {
  // A copy, so that turns added while the generator rests between two pieces don't get into the
  // book.
  const turns = [...state.saga.turns];
  const summary = TW.gm?.memory(state);
  yield html`<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${state.campaign.name} — a Lanternfall story</title>
<style>${raw(fonts)}
${raw(look)}</style>
</head>
<body>
<main class="book">`;
  yield titlePage(state, turns);
  if (summary) yield html`<aside><h2>The story so far</h2>${prose(summary)}</aside>`;
  // The first hero's name serves turns that name no speaker, so the party needs at least one hero.
  yield* entries(turns, list(state)[0]!.name);
  yield html`<p class="end">${turns.length > 0 && "To be continued…"}</p>
<p class="colophon">Written at the table with Lanternfall · ${localDate(Date.now())}</p>
</main>
</body>
</html>`;
}

/** The whole story as one document that opens in any browser. */
export function build(state: CampaignState, fonts = ""): string {
  return [...pieces(state, fonts)].join("\n");
}
