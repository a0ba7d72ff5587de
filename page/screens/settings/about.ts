/*
 * Draws the facts about the app, followed by the release notes and the credits, both of which fold
 * away. The notes and the function that draws them are taken from TW at each drawing, while the
 * credits come from their own module.
 */
import { html, type Markup } from "../../basics/markup";
import { BUILD, isDesktop, RELEASE } from "../../campaign/release";
import { native } from "../../campaign/saves/native";
import { row } from "../../kit/rows";
import { WEBSITE } from "../../kit/website";
import { TW } from "../../tw";
import { credits } from "./credits";
import type { Section } from "./section";

/** In a window of its own: the credits below would be a long way off. */
function whatsNew(): Markup | undefined {
  const { WHATS_NEW_LOG: log, whatsNewHtml: draw } = TW;
  // Needs both the log and its drawing function; without either, this part is left out.
  if (!log || !draw) return undefined;
  const notes = html`
    <div class="release-log" role="region" aria-label="What's new" tabindex="0">${draw(log)}</div>`;
  return html`<details open><summary>What's new</summary>${row("release-log", notes)}</details>`;
}

/**
 * On the desktop the fixed path is shown only when native() can't tell the folder or gives an
 * empty one.
 */
const saves = (): string =>
  isDesktop
    ? native()?.info?.().dataDir || "Documents\\Talewright"
    : "In this browser (use Back up all campaigns above)";

/**
 * Built once at load, as the address is a constant; draw() decides whether it is shown.
 */
const website = html`
  <div><dt>Quarrendel</dt><dd><a class="btn small" href="${WEBSITE}" target="_blank" rel="noopener">Website</a></dd></div>`;

export const about: Section = {
  id: "about",
  title: "About",
  draw: () => html`
    <dl class="facts">
      <div><dt>Version</dt><dd>Lanternfall ${RELEASE} <small>· build ${BUILD}</small></dd></div>
      <div><dt>Saves</dt><dd>${saves()}</dd></div>
      <div><dt>Feedback</dt><dd><button type="button" class="btn small" data-report>Copy test report</button></dd></div>
      ${WEBSITE && website}
    </dl>
    ${whatsNew()}
    <details><summary>Credits &amp; licenses</summary><div class="credits">${credits()}</div></details>`,
};
