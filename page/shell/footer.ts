/*
 * Draws the line at the foot of the page: the release, the test report button, where campaigns are
 * saved, and the keys. The website link needs an address in `WEBSITE`.
 */
import { html, type Markup } from "../basics/markup";
import { BUILD, isDesktop, RELEASE } from "../campaign/release";
import { WEBSITE } from "../kit/website";
import { core } from "../rules/core";

/**
 * The hint about backups hangs on `core` having a key `exportAll`, whatever its value.
 */
export const footer = (): Markup => html`
  <span id="foot-ver" title="Build ${BUILD}">Lanternfall ${RELEASE}</span>
  <button type="button" class="btn ghost small" data-report>Copy test report</button>
  ${WEBSITE && html`<a href="${WEBSITE}" target="_blank" rel="noopener">Quarrendel website</a>`}
  <span id="foot-save">${isDesktop ? "Autosaves on this computer" : "Autosaves in this browser"}</span>
  ${"exportAll" in core && html`<span>Back up every campaign in <a href="#/settings" data-goto="settings">Settings</a></span>`}
  <span class="keys">
    <span><kbd>R</kbd> dice</span>
    <span><kbd>1</kbd>–<kbd>9</kbd> switch tabs</span>
    <span><kbd>Ctrl+Z</kbd> undo</span>
  </span>`;
