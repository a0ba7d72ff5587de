/*
 * Builds the Creator screen from what `held` contains, and changes nothing there. `screen` is the
 * way in: without statistics it gives the head and one line that says "loading" or names the
 * error. With them it hands the same object to the builders of figures, players, newcomers,
 * reports and roster, and sets their markup into panels.
 */
import { html, type Markup } from "../../basics/markup";
import { icon } from "../../kit/icons";
import { empty } from "../../kit/pieces";
import { signupChart } from "./chart";
import { figures } from "./figures";
import { held, isLoading, type Report, type Statistics } from "./statistics";
import { accounts, topPlayers } from "./tables";
import { count, date } from "./words";

const clock = (time: number): string => {
  const at = new Date(time);
  // In the reader's own time zone. Only the minutes are padded: five past nine reads "9:05".
  return `${at.getHours()}:${String(at.getMinutes()).padStart(2, "0")}`;
};

function head(statistics?: Statistics): Markup {
  // `screen` calls this without statistics until the first answer is there, and then no time is
  // shown. The time is the one in the answer, not the moment it arrived.
  const updated = statistics ? ` · updated ${clock(statistics.at)}` : "";
  // Asked once, so that the button's word and its disabled state agree. A press during a question
  // would do nothing in any case, since `load` returns at once.
  const loading = isLoading();
  return html`
    <header class="page-head owners-head">
      <h1>${icon("star")}Creator</h1>
      <p>Only you and Wumple see this tab. Live from the game's server${updated} · updates every 15 minutes.</p>
      <div class="row">
        <button type="button" class="btn" data-poll-new title="Ask every tester to vote on an idea (Wumple #50)">${icon("plus")}New poll</button>
        <button type="button" class="btn ghost" data-act="refreshNumbers" data-creator="refresh"${loading && html` disabled`}>${icon("undo")}${loading ? "Loading…" : "Refresh"}</button>
      </div>
    </header>`;
}

const panel = (title: string, note: string, body: Markup): Markup => html`
  <section class="panel"><h2 class="eyebrow">${title}<small>${note}</small></h2>${body}</section>`;

const fact = (name: string, words: string): Markup => html`<dt>${name}</dt><dd>${words}</dd>`;

/**
 * An empty list joins to an empty text, which then reads "none yet".
 */
const joined = (parts: string[]): string => parts.join(" · ") || "none yet";

function newcomers({ signups, devices, saves, gm }: Statistics): Markup {
  const kept = `${count(saves.campaigns)} campaigns from ${count(saves.players)} players (${count(saves.mb)} MB)`;
  return html`
    ${signupChart(signups)}
    <dl class="owner-facts">
      ${fact("Devices (month)", joined(devices.map(({ device, n }) => `${device} ${count(n)}`)))}
      ${fact("Cloud saves", kept)}
      ${fact("GM models this week", joined(gm.models.map(({ model, replies }) => `${model} ${count(replies)}`)))}
    </dl>`;
}

function report({ id, name, unread, summary, at, kind, importance, version }: Report): Markup {
  // An importance of 4 reads "4/5", and without one the part drops out in the filter below. The
  // version stays in any case, as "v?" when it isn't known.
  const foot = [date(at), kind, importance && `${importance}/5`, `v${version || "?"}`];
  return html`
    <article class="owner-report"><h3>#${id} · ${name || "Someone"}${unread && html` <b>· NEW</b>`}</h3>
      <p>${summary}</p><small>${foot.filter(Boolean).join(" · ")}</small></article>`;
}

function reports({ reports: { latest } }: Statistics): Markup {
  // Below this line there is at least one report, on which `latest[0]!` relies.
  if (!latest.length) return empty("No reports yet.");
  return html`
    <div class="owner-reports">${latest.map(report)}</div>
    <p class="faint">A whole report is read on the server, by its number: <code>npm run report ${latest[0]!.id}</code></p>`;
}

/**
 * The value comes from `held`, so the words typed are still there when the whole screen is drawn
 * again.
 */
const search = (): Markup => html`
  <input type="search" value="${held.search}" placeholder="Search name or email" aria-label="Search name or email" data-field="searchAccounts" data-creator="search">`;

/** What the owners want to know, from the most to the least asked. */
export function screen(): Markup {
  const { statistics, error } = held;
  // Numbers win over an error: when a later question fails, the earlier figures stay on the
  // screen, and the error is told only if there are none.
  if (!statistics) {
    const words = error ? `Couldn't load the numbers: ${error}` : "Loading the numbers…";
    // The head keeps its Refresh button here, so a first question that failed can be asked again.
    return html`${head()}${empty(words)}`;
  }
  // The panel's heading counts the whole roster, whatever is being searched for.
  const { reports: of, roster } = statistics;
  const order = "by time in the app (players at a friend's table count too), then GM replies";
  return html`
    ${head(statistics)}
    <div class="owners">
      <div class="owner-figures">${figures(statistics)}</div>
      ${panel("Top 10 players", order, topPlayers(statistics))}
      <div class="owner-side">
        ${panel("New accounts", "last 14 days", newcomers(statistics))}
        ${panel("Test reports", `${count(of.unread)} unread of ${count(of.total)}`, reports(statistics))}
      </div>
      <div class="owner-roster">${panel("Everyone who signed up", `${count(roster.length)} accounts, newest first`, html`${search()}${accounts(statistics)}`)}</div>
    </div>`;
}
