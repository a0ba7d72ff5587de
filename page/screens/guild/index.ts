/*
 * Draws the guild screen: the heading with the main actions, the figures, the roster with what is
 * rarely needed folded below it, and the missions beside them. Everything is worked out anew from
 * the campaign at each drawing, and nothing is kept here. The active members are the base for the
 * heading, the wages and the counts by status. Clicks are answered by tables from the forms, the
 * mission dialog and the end of the day, joined into one for the view.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import type { CampaignState, Guild } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { bar, empty, gp, qty } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { type Drawer, dials, drawers } from "../../kit/shared";
import { view } from "../../kit/views";
import { wagesOf } from "../../rules/economy/guild/day";
import { activeMembers, isAvailable } from "../../rules/economy/guild/members";
import { standingOf } from "../../rules/economy/guild/roster";
import { TW } from "../../tw";
import { endDayButton, endDayClicks } from "../holdings/end-day";
import { formClicks } from "./forms";
import { missions } from "./missions";
import { roster, teamsOf } from "./roster";
import { missionDialog } from "./sending";

function head(state: CampaignState, guild: Guild): Markup {
  const members = activeMembers(guild);
  // Parts that are missing, such as a motto not yet written, are filtered out before joining, so
  // no stray dots are left.
  const about = [
    guild.motto && `“${guild.motto}”`,
    standingOf(guild),
    counted(members.length, "member"),
    `wages ${gp(wagesOf(members))}/day`,
  ];
  // One available member is enough to make a mission possible.
  const canSend = members.some((member) => isAvailable(state, member));
  // One button glows: what the moment asks for.
  const asked = canSend ? "mission" : members.length ? "endDay" : "recruit";
  // Compares a button with the chosen act: with three members and none available, "endDay" gets
  // the glow; with no members at all, "recruit" does.
  const look = (act: string): string => (act === asked ? "ember" : "");
  // The end-day button stands here just for campaigns without holdings.
  return html`
    <header class="page-head works-head"><h1>${guild.name}</h1><p>${about.filter(Boolean).join(" · ")}</p>
      <button type="button" class="btn ghost" data-act="details" aria-label="Guild details">${icon("edit")}<span>Guild details</span></button>
      <button type="button" class="btn ${look("recruit")}" data-act="recruit">${icon("plus")}Recruit</button>
      ${!state.holdings && endDayButton(look("endDay"))}
      <button type="button" class="btn ${look("mission")}" data-act="mission">${icon("swords")}Send a mission</button></header>`;
}

function figures(guild: Guild): Markup {
  const members = activeMembers(guild);
  // Counts the active members with exactly this status. The tone colours the figure from one
  // upward, so a zero stays plain.
  const count = (label: string, wanted: string, tone: string) => {
    const found = members.filter(({ status }) => status === wanted).length;
    return { label, figure: html`<span class="${found > 0 && tone}">${found}</span>` };
  };
  // Reputation runs from 0 to 100 while the bar takes a share, so 65 fills it to 0.65.
  return dials([
    {
      label: "Reputation",
      figure: qty(guild.reputation),
      unit: "/ 100",
      note: html`${bar(num(guild.reputation) / 100)}${standingOf(guild)}`,
    },
    count("Ready", "Ready", "good"),
    count("On missions", "On mission", "warn"),
    count("Injured", "Injured", "bad"),
  ]);
}

/** What is rarely looked up: who is in which team, the rules, the ranks. */
function folded(guild: Guild): Markup {
  const { charter, ranks } = guild;
  const teams = teamsOf(guild);
  // The teams drawer gives false when there are no teams and is dropped before drawing. Charter
  // and ranks stay even when empty, as the button for adding a rule lies inside the charter
  // drawer.
  const all: (Drawer | false)[] = [
    teams.length > 0 && {
      key: "guild-teams",
      title: "Teams",
      count: teams.length,
      peek: teams.map(({ name }) => name).join(", "),
      body: html`<div class="cards">${teams.map(
        ({ name, members, ready }) => html`
          <div class="card"><h3>${name}</h3>
            ${members.map((one) => html`<p>${one.name} L${one.level ?? 1} ${one.role}</p>`)}<small>${ready}</small></div>`,
      )}</div>`,
    },
    {
      key: "guild-charter",
      title: "Charter — guild rules",
      count: charter.length,
      peek: charter.map(({ k }) => k).join(", "),
      body: html`
        <div class="cards">${charter.map(
          ({ k, v }, at) =>
            html`<div class="card" data-act="rule" data-i="${at}"><h3>${k}</h3><p>${v}</p></div>`,
        )}</div>
        <p class="row muted">Your Game Master follows these rules.
          <button type="button" class="btn small" data-act="addRule">${icon("plus")}Add a rule</button></p>`,
    },
    {
      key: "guild-ranks",
      title: "Ranks",
      count: ranks.length,
      peek: ranks.join(", "),
      body: html`<p class="row">${ranks.map((rank, at) => html`<span class="tag">${at + 1}. ${rank}</span>`)}</p>`,
    },
  ];
  // The filter also narrows the type, so that drawers gets real entries and no false.
  return html`<div class="works-last">${drawers(all.filter((one) => one !== false))}</div>`;
}

function render(_root: HTMLElement, state: CampaignState): Markup {
  const { guild } = state;
  // The parts below take a guild for granted, so a campaign without one has to stop here.
  if (!guild) return empty("No guild yet.");
  // The staff panel is drawn if the ventures have put one on TW; otherwise its place stays empty.
  return html`
    ${head(state, guild)}
    ${figures(guild)}
    <div class="works-columns">
      <div>${roster(state, guild)}${TW.ventures?.crewPanel?.(state, "guild", "Guild staff")}${folded(guild)}</div>
      <div>${missions(guild)}</div>
    </div>`;
}

// The tables are spread in order, so an act named in two of them would go to the later one; names
// must differ between forms and end of day.
view({
  ...PLACES.guild,
  render,
  clicks: { mission: missionDialog, ...formClicks, ...endDayClicks },
});
