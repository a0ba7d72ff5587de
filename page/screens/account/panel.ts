/*
 * Draws the account's part of Settings as markup. `panel` asks the cloud whether someone is signed
 * in and picks one of two views, both of which end in the same folded form for the server address.
 * Nothing is kept between draws: the cloud and the preferences are read anew, so a change shows
 * only once the panel is drawn again. The buttons do nothing by themselves; each names its action
 * in `data-cloud`.
 */
import { html, type Markup } from "../../basics/markup";
import { prefs } from "../../campaign/saves/preferences";
import { icon } from "../../kit/icons";
import { cloud } from "../../online/cloud";
import { badgeHtml } from "./badge";
import { words } from "./words";

/** How the campaigns stand with the account, and the tone in which that is told. */
const STATUS: Record<typeof cloud.status, readonly [text: string, tone: string]> = {
  // Signed in, and nothing synced yet.
  off: ["Signed in", ""],
  syncing: ["Syncing…", "busy"],
  synced: ["Synced", "good"],
  offline: [
    "Offline — your campaigns are safe on this device and sync when you're back online",
    "warn",
  ],
  error: ["Sync problem", "bad"],
};

/**
 * These count seconds, while `Date.now()` counts milliseconds; `since` divides by 1000 before it
 * compares.
 */
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago the last good sync ended. */
export function since(time: number): string {
  // Zero means that no sync has ended yet; without this line it would be told as a date around the
  // start of 1970.
  if (!time) return "not yet";
  const seconds = Math.round((Date.now() - time) / 1000);
  // A time slightly ahead of this device's clock gives a negative number and lands here too.
  if (seconds < MINUTE) return "just now";
  // Rounds to the nearest minute, so 90 seconds read "2 min ago" and 3,590 seconds "60 min ago",
  // since the hour branch starts only at 3,600.
  if (seconds < HOUR) return `${Math.round(seconds / MINUTE)} min ago`;
  if (seconds < DAY) return `${Math.round(seconds / HOUR)} h ago`;
  return new Date(time).toLocaleDateString();
}

/** Its button stands in the same form, so that Enter presses it too. */
const serverAddress = (hint: string, label: string): Markup => html`
  <form class="row server-address">
    <input aria-label="Server address" type="url" autocomplete="off" spellcheck="false"
      value="${prefs.get().cloudServer}" placeholder="${hint}">
    <button class="btn" data-cloud="server">${label}</button>
  </form>`;

const signedOut = (server: string): Markup => html`
  ${
    server
      ? html`
        <p>${words.signedOut}</p>
        <p class="row">
          <button type="button" class="btn primary" data-cloud="signin">Sign in</button>
          <button type="button" class="btn ghost" data-cloud="signup">Create account</button>
        </p>`
      : html`<p>${words.signedOut}</p><p>${words.noServer}</p>`
  }
  <details><summary>Server address</summary>${serverAddress(server || "https://…", "Save")}</details>`;

/**
 * The error's own text joins the line only while the status is `error`, so a message left from
 * before does not stand beside "Synced".
 */
function syncState(): Markup {
  const { status, error, lastSync } = cloud;
  const [text, tone] = STATUS[status];
  return html`
    <p class="sync-state"><span class="${tone}">${text}</span> · last synced ${since(lastSync)}
      ${status === "error" && error && html`<br>${error}`}</p>`;
}

/**
 * `server` is only the hint in the address field; the field's value comes from the preferences.
 */
function signedIn(server: string): Markup {
  const { user, notes } = cloud;
  return html`
    <p class="row">
      <span>Username <b>${cloud.username()}</b></span>${badgeHtml(cloud.badge())}
      <button type="button" class="btn small" data-cloud="copyname">${icon("copy")}Copy</button>
      <button type="button" class="btn small" data-cloud="rename">Change</button>
    </p>
    <p class="muted">${user?.email}<br>Friends add you by your username.</p>
    ${syncState()}
    <p class="row">
      <button type="button" class="btn" data-cloud="sync">Sync now</button>
      <button type="button" class="btn ghost" data-cloud="signout">Sign out</button>
    </p>
    ${notes.length > 0 && html`<ul class="list">${notes.map((note) => html`<li>${note}</li>`)}</ul>`}
    <details><summary>Account options</summary>
      <p class="row">
        <button type="button" class="btn" data-cloud="password">Change password</button>
        <button type="button" class="btn danger" data-cloud="delete">Delete account</button>
      </p>
      ${serverAddress(server, "Save server address")}
    </details>`;
}

/** The account in Settings: the way in, or what can be done with it. */
export function panel(): Markup {
  return cloud.signedIn() ? signedIn(cloud.server()) : signedOut(cloud.server());
}
