/*
 * Puts together the foot of the story screen, where the player acts. `desk` stacks the error, the
 * banner, the typing box, the asides and the quick moves, all drawn from the state and from what
 * `gm` reports at that moment. The banner depends on whether a reply is under way.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { actionButton } from "../../kit/shared";
import { gm } from "../../master";
import { latestReply } from "../../master/rolls/requests";
import { TW } from "../../tw";
import { asides, composer, quickRow } from "./composer";
import { choices } from "./options";
import { rollCards } from "./roll-cards";
import { turnBanner } from "./turn-banner";

/** What went wrong, and the one button that goes on from there. */
export function errorAlert(): Markup | false {
  const { ok, isOffline } = gm.ready();
  // Signing in is offered only when it could help: offline, trying again is the way on even though
  // `gm` isn't ready.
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

const stopButton = actionButton({
  label: "Stop",
  look: "danger",
  press: html`data-act="stop" title="Stop the Game Master's reply"`,
});

function banner(state: CampaignState): Markup {
  // While a reply is coming, neither rolls nor choices are shown. A guest gets no stop button; a
  // host or a lone player does.
  if (gm.busy) return turnBanner(state, { stop: TW.coop?.role !== "guest" && stopButton });
  const reply = latestReply(state);
  const rolls = reply && rollCards(reply, state);
  // Rolls that are owed come first, so the suggested moves stay away until there are no roll
  // cards.
  return turnBanner(state, { rolls, choices: rolls ? [] : choices(state) });
}

/** Where the player acts: what the moment asks, the typing box, and the quick moves. */
export function desk(state: CampaignState): Markup {
  return html`
    ${errorAlert()}
    <div class="desk">
      ${banner(state)}
      ${composer(state)}
      ${asides(state)}
      ${quickRow(state)}
    </div>`;
}
