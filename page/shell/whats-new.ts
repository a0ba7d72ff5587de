/*
 * Shows a returning player at most one dialog after an update and remembers it in the preferences.
 * whatsNew compares the stored minor version with the current one and opens the feature cards if
 * there are any; otherwise it hands over to patchNotes, which compares full versions and lists the
 * notes in between. Both write their record before the dialog opens, so it doesn't come back at
 * the next start, however it was closed.
 */
import { own } from "../basics/data";
import { html, type Markup } from "../basics/markup";
import { num } from "../basics/numbers";
import { library, shelf } from "../campaign/library/library";
import { RELEASE, VERSION } from "../campaign/release";
import { type ReleaseNotes, WHATS_NEW_LOG } from "../campaign/release-notes";
import { prefs } from "../campaign/saves/preferences";
import { delegate } from "../kit/delegate";
import { modal } from "../kit/dialogs";
import { icon } from "../kit/icons";
import { TW } from "../tw";
import { type FeatureCard, WHATS_NEW } from "./feature-cards";
import { go } from "./router";
import { MINOR } from "./seen-versions";

const SHOWN_ENTRIES = 3;

/** Versions compare as numbers: 2.6.100 is newer than 2.6.99. */
function versionNumber(version: string): number {
  // Each part gets three decimal digits, so 2.6.100 becomes 2,006,100 and 2.6.99 becomes
  // 2,006,099. That holds for parts below 1000 and for versions with equally many parts.
  return version.split(".").reduce((sum, part) => sum * 1000 + num(part), 0);
}

/** The entries of the release-notes log, each under its date. */
export function whatsNewHtml(entries: readonly ReleaseNotes[]): Markup {
  return html`${entries.map(
    ({ date, release, notes }) => html`
      <section class="release">
        <h3>${date} ${release && html`<small>${release}</small>`}</h3>
        <ul>${notes.map((note) => html`<li>${note}</li>`)}</ul>
      </section>`,
  )}`;
}

const LETS_PLAY = { label: "Let's play", primary: true };

/** The notes of the versions that this device missed, once. */
function patchNotes(isVeteran: boolean): void {
  const seen = String(prefs.get().seenPatch ?? "");
  if (seen === VERSION) return;
  // Recorded before the checks below, so a first run or a newcomer without campaigns counts as up
  // to date and isn't shown these notes later.
  prefs.set({ seenPatch: VERSION });
  if (shelf.firstRun || (!seen && !isVeteran)) return;
  // The version seen last is left out and the current one is included; entries newer than the
  // running version stay hidden.
  const missed = WHATS_NEW_LOG.filter(
    ({ version }) =>
      versionNumber(version) > versionNumber(seen) &&
      versionNumber(version) <= versionNumber(VERSION),
  );
  if (!missed.length) return;
  modal({
    title: `What's new in Lanternfall ${RELEASE}`,
    wide: true,
    body: whatsNewHtml(missed.slice(0, SHOWN_ENTRIES)),
    actions: [LETS_PLAY],
    guard: false,
  });
}

function card({ icon: sign, title, text, screen }: FeatureCard): Markup {
  return html`
    <section class="card feature">
      ${icon(sign)}
      <div>
        <b>${title}</b>
        <p>${text}</p>
        ${screen && html`<button type="button" class="btn small" data-act="show" data-screen="${screen}">Show me</button>`}
      </div>
    </section>`;
}

function showCards(cards: readonly FeatureCard[]): void {
  modal({
    title: `New in Lanternfall ${RELEASE}`,
    wide: true,
    // Voices and microphones of the large kind are spared the small devices.
    body: html`<div class="cards">${cards
      .filter((one) => !TW.lightDevice || one.icon !== "mic")
      .map(card)}</div>`,
    actions: [LETS_PLAY],
    guard: false,
    onMount(root, close) {
      delegate(root, {
        show({ screen }) {
          close();
          // Only a card with a screen gets the button, so there is one to go to.
          go(screen!);
        },
      });
    },
  });
}

/** After an update, once: the new features of a minor version, or else the notes that were missed. */
export function whatsNew(): void {
  const seen = String(prefs.get().seenVersion ?? "");
  const isVeteran = library().campaigns.some(({ placeholder }) => !placeholder);
  const cards = own(WHATS_NEW, MINOR) ?? [];
  // News needs a sign of earlier play: a stored version or a campaign that is no placeholder.
  const isNews = seen !== MINOR && (seen || isVeteran) && !shelf.firstRun;
  if (isNews && cards.length) {
    // Setting seenPatch as well keeps patchNotes from following up with the same update's notes at
    // the next start.
    prefs.set({ seenVersion: MINOR, seenPatch: VERSION });
    showCards(cards);
    return;
  }
  if (seen !== MINOR) prefs.set({ seenVersion: MINOR });
  patchNotes(isVeteran);
}

declare module "../tw" {
  interface Modules {
    whatsNew(): void;
    whatsNewHtml(entries: readonly ReleaseNotes[]): Markup;
  }
}

TW.whatsNew = whatsNew;
TW.whatsNewHtml = whatsNewHtml;
