/*
 * Draws two tables of players from one Statistics value: a short ranking with bars, and a roster
 * that can be searched and grows in steps. Both build rows from the same small cell helpers and
 * take their wording from the words module. The roster's rows also depend on the shared `held`
 * state, which keeps the search text and the number of rows to show, so the same statistics can
 * give different rows. accounts draws the frame around rosterRows, which can also be called alone
 * for the rows inside that frame.
 */
import { html, type Markup } from "../../basics/markup";
import { bar, empty } from "../../kit/pieces";
import { badgeHtml } from "../account/badge";
import { held, type Member, type Player, type Statistics } from "./statistics";
import { count, date, duration, seen } from "./words";

const lastSeen = ({ lastSeen: time }: Player): Markup => {
  // The class hangs on the exact words that seen returns, so a new wording there must be repeated
  // here or the mark is lost.
  const words = seen(time);
  return html`<td class="${words === "playing now" && "now"}">${words}</td>`;
};

const number = (figure: string): Markup => html`<td class="num">${figure}</td>`;

/** The most active players: the bars compare at a glance, the figures stay exact. */
export function topPlayers({ top }: Statistics): Markup {
  // Leaving early also keeps Math.max below from getting an empty list, which would give minus
  // infinity.
  if (!top.length) return empty("Nobody has played with the Game Master yet.");
  // Missing minutes count as zero; a single undefined would turn the maximum into NaN.
  const most = Math.max(...top.map(({ minutes = 0 }) => minutes));
  // Each bar is a share of the longest time: 300 minutes beside a top of 600 gives 0.5. When
  // nobody has any minutes no bar is drawn, which avoids dividing zero by zero.
  const row = (player: Player, index: number): Markup => html`
    <tr><td class="faint">${index + 1}</td>
      <th scope="row">${player.username || player.email} ${badgeHtml(player.badge ?? "")}</th>
      <td><div class="played">${most > 0 && bar((player.minutes ?? 0) / most)}<span>${duration(player.minutes)}</span></div></td>
      ${number(duration(player.minutesWeek))}${number(count(player.said))}${number(count(player.replies))}
      ${lastSeen(player)}</tr>`;
  return html`
    <div class="table-wrap" tabindex="0" role="region" aria-label="Top 10 players"><table class="player-table">
      <thead><tr><th>#</th><th>Player</th><th>Time in app</th><th class="num">This week</th><th class="num">Messages</th><th class="num">GM replies</th><th>Last seen</th></tr></thead>
      <tbody>${top.map(row)}</tbody></table></div>`;
}

function member(one: Member): Markup {
  // The defaults stand in for undefined fields only, so an account without devices gets a dash and
  // one without guest minutes no second line.
  const { username, email, badge = "", guestMinutes = 0, devices = [] } = one;
  return html`
    <tr><th scope="row">${username || "—"} ${badgeHtml(badge)}<small>${email}</small></th>
      <td>${date(one.joined)}</td>${lastSeen(one)}
      <td>${duration(one.minutes)}${guestMinutes > 0 && html`<small>${duration(guestMinutes)} at friends' tables</small>`}</td>
      ${number(duration(one.minutesWeek))}${number(count(one.said))}${number(count(one.replies))}${number(count(one.campaigns))}
      <td>${devices.join(", ") || "—"}</td></tr>`;
}

/** The accounts that the search finds; thousands of rows would take seconds to draw. */
export function rosterRows({ roster }: Statistics): Markup {
  // A blank search becomes an empty text, which every account contains, so the whole roster is
  // found.
  const words = held.search.trim().toLowerCase();
  const found = roster.filter(({ username = "", email }) =>
    `${username} ${email}`.toLowerCase().includes(words),
  );
  if (!found.length) return html`<tr><td colspan="9">Nobody matches.</td></tr>`;
  // With 120 found and 50 shown, 70 are left. Zero or less means that the rows are all drawn and
  // the button is left out.
  const left = found.length - held.shown;
  return html`
    ${found.slice(0, held.shown).map(member)}
    ${left > 0 && html`<tr><td colspan="9"><button type="button" class="btn small ghost" data-act="moreAccounts">Show more (${count(left)} left)</button></td></tr>`}`;
}

const HINTS = {
  time: "Minutes with the app open and in use, at their own table or a friend's",
  messages: "Messages they sent to the Game Master, also at a friend's table",
  replies:
    "Game Master replies their own app asked for (a guest's turns are answered by the host's app)",
};

/**
 * The nine headings must stay in the order of the cells in member, and match the colspan of the
 * two full-width rows in rosterRows.
 */
export const accounts = (of: Statistics): Markup => html`
  <div class="table-wrap" tabindex="0" role="region" aria-label="Everyone who signed up"><table class="player-table">
    <thead><tr><th>Player</th><th>Joined</th><th>Last seen</th><th title="${HINTS.time}">Time in app</th><th class="num">This week</th><th class="num" title="${HINTS.messages}">Messages</th><th class="num" title="${HINTS.replies}">GM replies</th><th class="num">Saves</th><th>Devices</th></tr></thead>
    <tbody data-creator="roster">${rosterRows(of)}</tbody></table></div>`;
